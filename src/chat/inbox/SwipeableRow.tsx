import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type SwipeEventData, useSwipeable } from 'react-swipeable';
import styled from 'styled-components';
import { App } from '@/core/app';
import { useLatest } from '@/design/shared/hooks';
import { useInterfaceRtl } from '../direction';
import {
  getRowOffset,
  type SwipeDirection,
  shouldCloseSwipeMenu,
  shouldOpenSwipeMenu,
  startsAtEdge,
} from './swipe';

interface SwipeableRowProps {
  /** Wait beside the row until it slides away from them. */
  options: ReactNode;
  isMenuOpen: boolean;
  onChange: (isOpen: boolean) => void;
  children: ReactNode;
}

/** Share of the options that a finger has to uncover, so that they stay in sight. */
const THRESHOLD = 0.5;
const TRANSITION = 300;

/** A row that a finger pushes aside to reach its options. */
export function SwipeableRow({ options, isMenuOpen, onChange, children }: SwipeableRowProps) {
  const isRtl = useInterfaceRtl();
  const direction: SwipeDirection = isRtl ? 'right' : 'left';
  const optionsBox = useRef<HTMLDivElement>(null);
  const width = optionsBox.current?.offsetWidth ?? 0;
  /** How far the finger has moved. */
  const [deltaX, setDeltaX] = useState(0);
  const [isFollowing, setIsFollowing] = useState(false);
  const gesture = useRef<'scroll' | 'swipe' | 'followed' | undefined>(undefined);
  /** The touch has moved or closed the row: it must not open what the row stands for. */
  const isSpent = useRef(false);

  const close = useLatest(() => onChange(false));
  useEffect(() => {
    if (!isMenuOpen) return;
    const onTouch = ({ target }: TouchEvent) => {
      if (!optionsBox.current?.contains(target as Node)) close.current();
    };
    document.addEventListener('touchstart', onTouch);
    return () => document.removeEventListener('touchstart', onTouch);
  }, [isMenuOpen, close]);

  const follow = ({ deltaX: moved, dir, initial, event }: SwipeEventData) => {
    // The first movement decides; a finger that scrolls may stray.
    gesture.current ??= dir === 'Left' || dir === 'Right' ? 'swipe' : 'scroll';
    if (gesture.current === 'scroll' || (App.isIOS && startsAtEdge(initial[0], window.innerWidth))) return;
    const isClosing = isMenuOpen && (direction === 'left' ? moved > 0 : moved < 0);
    if (!isClosing || moved < 0) event.stopPropagation();
    if (isClosing) return;
    gesture.current = 'followed';
    isSpent.current = true;
    setIsFollowing(true);
    setDeltaX(moved);
  };
  const rest = () => {
    gesture.current = undefined;
    setIsFollowing(false);
    setDeltaX(0);
  };
  const release = ({ deltaX: moved, event }: SwipeEventData) => {
    const isFollowed = gesture.current === 'followed';
    rest();
    if (!isFollowed) return;
    event.stopPropagation();
    const swipe = { direction, deltaX: moved, swipeToggleThreshold: width * THRESHOLD };
    if (shouldOpenSwipeMenu(swipe)) onChange(true);
    else if (shouldCloseSwipeMenu(swipe)) onChange(false);
  };

  const offset = getRowOffset({ direction, width, isOpen: isMenuOpen, deltaX });
  const dir = isRtl ? 'rtl' : 'ltr';
  return (
    <SwipeHandler
      {...useSwipeable({ delta: 1, onSwiping: follow, onSwiped: release })}
      onTouchCancel={rest}
      data-testid="swipe-handler"
      // The drawer beside the page leaves these swipes alone.
      data-snap-ignore="true"
    >
      <SwipeRef
        data-testid="swipe-ref"
        style={{
          transform: `translateX(${offset}px)`,
          transitionDuration: `${isFollowing ? 0 : TRANSITION}ms`,
        }}
      >
        <div
          dir={dir}
          data-testid="swipe-child"
          onTouchStartCapture={() => {
            isSpent.current = isMenuOpen;
          }}
          onClickCapture={(event) => isSpent.current && event.stopPropagation()}
        >
          {children}
        </div>
        <SwipeOptions ref={optionsBox} dir={dir} data-testid="swipe-options" $direction={direction}>
          {options}
        </SwipeOptions>
      </SwipeRef>
    </SwipeHandler>
  );
}

const SwipeHandler = styled.div`
  overflow: clip;
  touch-action: pan-y;
`;

const SwipeRef = styled.div`
  position: relative;
  transition: transform;

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;

const SwipeOptions = styled.div<{ $direction: SwipeDirection }>`
  position: absolute;
  inset-block: 0;
  ${({ $direction }) => $direction}: 100%;
  display: flex;
`;
