/*
 * Styles the slider's empty text, its loading placeholder and the container around the slides,
 * dots and arrows. The container adapts Swiper through its custom properties and class names, so
 * those parts must be rendered inside it. The row of dots takes 10px of margin and 28px of height,
 * which together make the 38px margin below the placeholder; change them together.
 */
import styled from 'styled-components';
import { PREVENT_CLICKS_CLASS } from '@/core/focus';

export const Blankslate = styled.div.withConfig({ displayName: 'Blankslate' })`
  padding: 24px 0;
  color: ${({ theme }) => theme.colors.textGreyBase};
`;

/** As high as the slides with their dots, so that nothing below moves when they come. */
export const Loading = styled.div`
  position: relative;
  aspect-ratio: 16 / 9;
  margin-bottom: 38px;
  background: ${({ theme }) => theme.colors.backgroundLevel2};
`;

/**
 * While the class that prevents clicks is set, the slides take no pointer events, so the end of a
 * swipe does not open a link. The layer of arrows covers the whole picture but lets the pointer
 * through; only its buttons take events back, which leaves the area between them free for swiping.
 */
export const Container = styled.div`
  position: relative;
  width: 100%;
  cursor: grab;

  &.${PREVENT_CLICKS_CLASS} .swiper {
    pointer-events: none;
  }

  .news-slider-pagination {
    --swiper-pagination-bottom: 0;
    --swiper-pagination-bullet-horizontal-gap: 0;
    --swiper-pagination-bullet-inactive-color: currentcolor;
    --swiper-pagination-bullet-inactive-opacity: 0.43;
    --swiper-pagination-color: ${({ theme }) => theme.colors.clientPrimaryA11y};

    position: relative;
    display: flex;
    align-items: center;
    justify-content: center;
    height: 28px;
    margin-top: 10px;
  }

  /* Room for a finger around the dot. */
  .news-slider-pagination > .swiper-pagination-bullet {
    padding: 8px;
    background-clip: content-box;
  }

  /* The buttons stand at the middle of the pictures. */
  .news-slider-navigation {
    position: absolute;
    inset: 0 0 auto;
    z-index: 2;
    display: flex;
    align-items: center;
    justify-content: space-between;
    aspect-ratio: 16 / 9;
    padding: 0 12px;
    pointer-events: none;

    button {
      display: grid;
      place-items: center;
      width: 40px;
      height: 40px;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: rgb(255 255 255 / 90%);
      color: ${({ theme }) => theme.colors.text};
      font-size: 20px;
      cursor: pointer;
      pointer-events: auto;
    }

    .swiper-button-disabled {
      opacity: 0.4;
      cursor: default;
    }

    .swiper-button-lock {
      display: none;
    }

    &:dir(rtl) svg {
      transform: scaleX(-1);
    }
  }
`;
