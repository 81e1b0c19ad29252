import { type RefObject, useEffect, useState } from 'react';
import styled from 'styled-components';
import { calmScroll } from '@/core/ui/scroll';
import { ChevronLeftIcon, ChevronRightIcon, designTokens } from '@/design/system';

/** How much of the visible row a press moves it by. */
const STEP = 0.8;

/** Lead along a row for whoever has a plain mouse. Fingers swipe, and keys go from card to card. */
export function RowArrows({ row }: { row: RefObject<HTMLElement | null> }) {
  const [hasMoreBefore, setHasMoreBefore] = useState(false);
  const [hasMoreBehind, setHasMoreBehind] = useState(false);
  // With each rendering: the row grows, and changes with the window.
  useEffect(() => {
    const element = row.current;
    if (!element) return;
    const look = () => {
      const { scrollLeft, clientWidth, scrollWidth } = element;
      // From right to left it counts below zero.
      const passed = Math.abs(scrollLeft);
      setHasMoreBefore(passed > 1);
      setHasMoreBehind(passed + clientWidth < scrollWidth - 1);
    };
    look();
    element.addEventListener('scroll', look, { passive: true });
    return () => element.removeEventListener('scroll', look);
  });
  const move = (direction: 1 | -1) => {
    if (!row.current) return;
    const ahead = getComputedStyle(row.current).direction === 'rtl' ? -direction : direction;
    row.current.scrollBy({ left: ahead * STEP * row.current.clientWidth, behavior: calmScroll() });
  };
  return (
    <Arrows aria-hidden="true">
      <button type="button" tabIndex={-1} hidden={!hasMoreBefore} onClick={() => move(-1)}>
        <ChevronLeftIcon />
      </button>
      <button type="button" tabIndex={-1} hidden={!hasMoreBehind} onClick={() => move(1)}>
        <ChevronRightIcon />
      </button>
    </Arrows>
  );
}

const { color } = designTokens;

const Arrows = styled.div`
  display: none;

  @media (hover: hover) and (pointer: fine) {
    display: contents;
  }

  button {
    position: absolute;
    inset-inline-start: -20px;
    top: calc(50% - 20px);
    display: grid;
    place-items: center;
    width: 40px;
    height: 40px;
    padding: 0;
    border: 0;
    border-radius: 50%;
    background: ${color.neutralBackgroundSurface};
    box-shadow: ${designTokens.shadow.level2};
    color: ${color.neutralIconStrong};
    font-size: 20px;
    cursor: pointer;

    &:hover {
      background: ${color.neutralBackgroundSurfacePressed};
    }

    &:last-child {
      inset-inline: auto -20px;
    }

    &[hidden] {
      display: none;
    }

    &:dir(rtl) svg {
      transform: scaleX(-1);
    }
  }
`;
