/*
 * Supplies the styled parts of the search bar. The container sets its children in a row, where the
 * summary takes the free width and cuts off long terms while lines and buttons keep their size.
 * The platform is asked in two ways: position and inset follow App.isMobile, padding, borders and
 * width follow classes on the html element, so both must agree.
 */
import type { Ref } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { colors, safeAreaInsets } from '@/design/shared/theme';
import './onPageSearch.css';

/** On phones at the end of the page, on the desktop above the end of the window. */
export const PageSearchContainer = styled.section`
  position: ${() => (App.isMobile ? 'absolute' : 'fixed')};
  inset: ${() => (App.isMobile ? 'auto 0 0' : 'auto 80px calc(24px + var(--dock-height, 0px))')};
  z-index: 100;
  display: flex;
  gap: 12px;
  align-items: center;
  box-sizing: border-box;
  min-height: 54px;
  padding-inline: 16px;
  background: ${colors.backgroundBase};
  color: ${colors.text};
  font-size: 15px;

  html.mobile & {
    padding-right: max(16px, env(safe-area-inset-right, 0px));
    padding-left: max(16px, env(safe-area-inset-left, 0px));
    border-top: 1px solid ${colors.borderSolid};
  }

  html.mobile:not(.with-toolbar) & {
    min-height: calc(54px + ${safeAreaInsets.bottom});
    padding-bottom: ${safeAreaInsets.bottom};
  }

  html.desktop & {
    max-width: 709px;
    margin-inline: auto;
    border-radius: 12px;
    box-shadow:
      0 0 0 1px ${colors.borderTranslucent},
      0 8px 24px rgb(0 0 0 / 16%);
  }

  @media (max-width: 600px) {
    html.desktop & {
      inset-inline-start: 16px;
    }
  }
`;

/** Takes the room that the buttons leave. */
export const Summary = styled.div`
  flex: 1;
  min-width: 0;
  overflow: hidden;
  text-overflow: ellipsis;
  white-space: nowrap;

  small {
    display: block;
    color: ${colors.textTertiary};
    font-size: 12px;
    line-height: 16px;
  }
`;

/**
 * Without "flex: none" a crowded row could squeeze the line below its single pixel.
 */
export const Separator = styled.span`
  flex: none;
  width: 1px;
  height: 24px;
  background: ${colors.borderSolid};
`;

interface BarButtonProps {
  name: 'cancel' | 'down' | 'search' | 'upArrow';
  label: string;
  onClick: () => void;
  ref?: Ref<HTMLButtonElement>;
}

/**
 * A ref comes in among the other props and is passed on with them, which lets the results focus a
 * button. Only the glyph's name is held back, to be looked up as a character.
 */
export const BarButton = ({ name, ...button }: BarButtonProps) => (
  <SmallButton type="button" char={ICON_GLYPHS[name]} {...button} />
);

/**
 * The pseudo-element reaches beyond the button and makes the area to press 34 by 44 pixels: 22 + 2
 * × 6 wide, 22 + 2 × 11 high.
 */
const SmallButton = styled(IconFontButton)`
  position: relative;
  flex: none;
  width: 22px;
  height: 22px;
  font-size: 14px;

  /* Fingers need more room than the glyph. */
  &::after {
    position: absolute;
    inset: -11px -6px;
    content: '';
  }
`;
