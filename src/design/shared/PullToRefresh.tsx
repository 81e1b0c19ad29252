/*
 * Turns a downward pull at the top of a scrolling element into a call of `onLoad`, with an
 * indicator that grows along the way. `usePull` listens for touches and holds the distance and the
 * loading state, which the component draws. A release at the full threshold sets `isLoading`,
 * which takes the touch listeners away and starts the load; when that settles, both states are
 * reset and the listeners return.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { LoaderComponent } from '../legacy/LoaderComponent';
import { IconGlyph } from './icons/IconGlyph';
import { colors } from './theme/colors';

interface PullToRefreshProps {
  /** Starts the refresh; the indicator stays until its promise settles. */
  onLoad: () => Promise<unknown>;
  /** The scrolling element whose touches count. */
  parent?: HTMLElement | null;
}

/** Smaller moves are no pull. */
const SLACK = 10;
const SPIN_OPTIONS = { color: colors.text };

/** Refreshes a list that is pulled down while it is scrolled to its top. */
export function PullToRefresh({ onLoad, parent }: PullToRefreshProps) {
  const { distance, isLoading, threshold } = usePull(onLoad, parent ?? document.documentElement);
  if (!App.isMobile || (distance === 0 && !isLoading)) return null;
  // On iOS the indicator stands in the flow and pushes down what follows; elsewhere it lies on
  // top. Half the threshold gives a scale of 0.5, and below three tenths it stays at 0.3.
  return (
    <PTRContainer
      className={`ptr ptr--state-${isLoading ? 'loading' : 'active'}`}
      style={{ height: distance, position: App.isIOS ? 'relative' : 'absolute' }}
    >
      <PTRWrapper
        className="ptr__wrapper"
        style={{ transform: `translateX(-50%) scale(${Math.max(distance / threshold, 0.3)})` }}
      >
        {isLoading ? (
          <LoaderComponent className="ptr__spinner" spinOptions={SPIN_OPTIONS} />
        ) : (
          <IconGlyph
            name="reload"
            className="ptr__icon"
            style={{ transform: `rotate(${distance * 2}deg)` }}
          />
        )}
      </PTRWrapper>
    </PTRContainer>
  );
}

function usePull(onLoad: () => Promise<unknown>, parent: HTMLElement) {
  const threshold = App.isIOS ? 80 : 90;
  const [distance, setDistance] = useState(0);
  const [isLoading, setIsLoading] = useState(false);
  // Calls the latest `onLoad` without being a dependency; otherwise a new function at a rendering
  // would start the load again.
  const load = useEffectEvent(onLoad);

  useEffect(() => {
    if (isLoading) return;
    let start: number | null = null;
    let pulled = 0;
    // iOS reports negative values while the page bounces.
    const isAtTop = () => parent.scrollTop <= 0;

    const onStart = ({ touches }: TouchEvent) => {
      if (isAtTop()) start = touches[0]?.screenY ?? null;
    };
    const onMove = ({ touches }: TouchEvent) => {
      if (start === null || !isAtTop() || !touches[0]) return;
      // Because of the cap a pull of 95 counts as 80 on iOS, and the indicator never grows past
      // its full size.
      const next = Math.min(touches[0].screenY - start, threshold);
      if (next <= SLACK) return;
      pulled = next;
      setDistance(next);
    };
    const onEnd = (event: TouchEvent) => {
      // A touch that the system cancels never refreshes, however far it went.
      const refreshes = event.type === 'touchend' && isAtTop() && pulled >= threshold;
      start = null;
      pulled = 0;
      // On a refresh the distance stays at the threshold, so the loader keeps its place.
      if (refreshes) setIsLoading(true);
      else setDistance(0);
    };

    const passive = { passive: true };
    parent.addEventListener('touchstart', onStart, passive);
    parent.addEventListener('touchmove', onMove, passive);
    parent.addEventListener('touchend', onEnd, passive);
    parent.addEventListener('touchcancel', onEnd, passive);
    return () => {
      parent.removeEventListener('touchstart', onStart);
      parent.removeEventListener('touchmove', onMove);
      parent.removeEventListener('touchend', onEnd);
      parent.removeEventListener('touchcancel', onEnd);
    };
  }, [parent, threshold, isLoading]);

  useEffect(() => {
    if (!isLoading) return;
    const reset = () => {
      setDistance(0);
      setIsLoading(false);
    };
    // A failed refresh is the caller's to report.
    load().then(reset, reset);
  }, [isLoading]);

  return { distance, isLoading, threshold };
}

const PTRContainer = styled.div`
  top: 0;
  right: 0;
  left: 0;
  z-index: 5;
`;

/**
 * Hangs 20px above the container's lower edge and so comes down as that grows: at a height of 30
 * its own lower edge is 10px below the top.
 */
const PTRWrapper = styled.div`
  position: absolute;
  bottom: 20px;
  left: 50%;
  display: flex;
  align-items: center;
  justify-content: center;
  width: 40px;
  height: 40px;
  border-radius: 50%;
  background: ${colors.backgroundBase};
  box-shadow: 0 2px 6px rgba(0, 0, 0, 0.25);

  .ptr__icon {
    color: ${colors.textGreyBase};
    font-size: 20px;
    font-weight: bold;
  }
`;
