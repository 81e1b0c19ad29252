/*
 * Moves a covering modal in and out, and lets an iOS page be pushed away to the right. The `shown`
 * state drives it: it follows `isShown`, goes false in `close`, and TimedTransition turns it into
 * the entered or exited state that `motion` translates into styles. While a finger drags, its
 * offset replaces those styles. A wide swipe leaves through the same `close` that the contents
 * get; a parent that sets `isShown` to false starts the way out without `onClose`.
 */
import {
  type CSSProperties,
  type MouseEvent,
  type ReactNode,
  type Touch,
  type TouchEvent,
  useEffect,
  useRef,
  useState,
} from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { ignoreSecondPress } from '@/core/ui/secondPress';
import { useHistoryBackClose } from './hooks';
import { TimedTransition, type TransitionState } from './TimedTransition';

type ModalKind = 'page' | 'modal';

interface MobileModalProps {
  children: (close: () => void) => ReactNode;
  isShown?: boolean;
  kind?: ModalKind;
  /** Stands in its place from the first rendering. */
  disableAnimation?: boolean;
  /** After the way out. */
  onClose?: () => void;
  /** At its beginning. */
  onSyncClose?: () => void;
  onDidMount?: () => void;
  className?: string;
}

/** How long (ms) the modal moves, for callers that wait for it. */
export const mobileModalDuration = (): number => (App.isAndroid ? 150 : 300);

/** Covers the page on small screens and comes and goes as the device's own pages do. */
export function MobileModal({
  children,
  isShown = true,
  kind = 'modal',
  disableAnimation = false,
  onClose,
  onSyncClose,
  onDidMount,
  className,
}: MobileModalProps) {
  const duration = mobileModalDuration();
  // Begins as false even when `isShown` is true, so that there is a change to animate; with
  // `disableAnimation` the modal begins as entered.
  const [shown, setShown] = useState(disableAnimation);
  const didMount = useRef(onDidMount);
  useEffect(() => {
    setShown(isShown);
    if (isShown) ignoreSecondPress();
  }, [isShown]);
  useEffect(() => void didMount.current?.(), []);

  const close = () => {
    setShown(false);
    // Waits for the movement, 150ms on Android and 300 elsewhere: a parent that removes the modal
    // in `onClose` would otherwise cut it off.
    setTimeout(() => onClose?.(), duration);
    onSyncClose?.();
  };
  useHistoryBackClose(shown, close, kind === 'page' ? 'screen' : 'window');
  // Elsewhere the handlers still keep the events from outer elements, but follow nothing.
  const { offset, swipeHandlers } = useSwipeRight(App.isIOS && kind === 'page', close);

  return (
    <TimedTransition isShown={shown} duration={duration}>
      {(state) => (
        <ModalStyled
          data-testid="mobile-modal-container"
          // The page around it would go with the same swipe.
          data-snap-ignore="true"
          className={className}
          style={
            offset > 0
              ? { transform: `translateX(${offset}px)`, transition: 'none', pointerEvents: 'none' }
              : motion(kind, state)
          }
          {...swipeHandlers}
        >
          {children(close)}
        </ModalStyled>
      )}
    </TimedTransition>
  );
}

const IOS_CURVE = 'cubic-bezier(0.1, 0.5, 0.1, 1)';
const FADE_CURVE = 'cubic-bezier(0.55, 0.055, 0.675, 0.19)';
const SINK_CURVE = 'cubic-bezier(0.47, 0, 0.745, 0.715)';

function motion(kind: ModalKind, state: TransitionState): CSSProperties {
  const isEntered = state === 'entered';
  const duration = mobileModalDuration();
  const pointerEvents = isEntered ? 'auto' : 'none';
  if (App.isAndroid) {
    // On the way in both movements take 150ms; on the way out the sinking takes 100 and the fading
    // 150.
    const move = isEntered ? `${FADE_CURVE} ${duration}ms` : `${SINK_CURVE} ${duration - 50}ms`;
    return {
      pointerEvents,
      opacity: isEntered ? 1 : 0,
      transform: `translateY(${isEntered ? '0' : '40px'})`,
      transition: `opacity ${FADE_CURVE} ${duration}ms, transform ${move}`,
    };
  }
  const axis = kind === 'page' ? 'X' : 'Y';
  // The extra tenth takes a page's shadow out of sight too: at a width of 390px it adds 39, and
  // the shadow reaches about 28 to the left. Outside iOS and Android nothing moves.
  const transform = App.isIOS ? `translate${axis}(${isEntered ? '0' : '110%'})` : 'none';
  return { pointerEvents, opacity: 1, transform, transition: `transform ${duration}ms ${IOS_CURVE}` };
}

/** A wider swipe closes; a shorter one springs back. */
const CLOSING_SHARE = 0.4;
/**
 * Time (ms) for TimedTransition to reach its exited state. Were the offset cleared at once, the
 * entered style would first pull the page back to 0.
 */
const RESET_DELAY = 10;

type Direction = 'Left' | 'Right' | 'Up' | 'Down';

type SwipeEvent = TouchEvent | MouseEvent;

/** Follows a finger (or a pressed mouse) that moves to the right; swipes never reach outer elements. */
function useSwipeRight(isEnabled: boolean, onSwiped: () => void) {
  const swipe = useRef<{ startX: number; startY: number; first?: Direction } | null>(null);
  const [offset, setOffset] = useState(0);

  const onStart = (event: SwipeEvent) => {
    event.stopPropagation();
    const { clientX, clientY } = positionOf(event);
    swipe.current = isEnabled ? { startX: clientX, startY: clientY } : null;
  };
  const onMove = (event: SwipeEvent) => {
    event.stopPropagation();
    if (!swipe.current) return;
    const { x, direction } = measure(event, swipe.current);
    // The first direction holds for the whole gesture: one that begins downwards never drags the
    // page, wherever it goes later.
    swipe.current.first ??= direction;
    if (swipe.current.first === 'Right') setOffset(Math.max(x, 0));
  };
  const onEnd = (event: SwipeEvent) => {
    event.stopPropagation();
    if (!swipe.current) return;
    const { x, direction } = measure(event, swipe.current);
    const isRight = swipe.current.first === 'Right' && direction === 'Right';
    swipe.current = null;
    // In a window of 400px a swipe of 160 springs back and one of 161 closes.
    if (!isRight || event.type === 'touchcancel' || x / window.innerWidth <= CLOSING_SHARE) {
      setOffset(0);
      return;
    }
    onSwiped();
    // The way out goes on from where the finger let go.
    setTimeout(() => setOffset(0), RESET_DELAY);
  };

  return {
    offset,
    swipeHandlers: {
      onTouchStart: onStart,
      onTouchMove: onMove,
      onTouchEnd: onEnd,
      onTouchCancel: onEnd,
      onMouseDown: onStart,
      onMouseMove: onMove,
      onMouseUp: onEnd,
    },
  };
}

function positionOf(event: SwipeEvent): { clientX: number; clientY: number } {
  // At the end of a touch the lifted finger is no longer in `touches`, only in `changedTouches`.
  return 'changedTouches' in event ? (event.changedTouches[0] as Touch) : event;
}

function measure(event: SwipeEvent, { startX, startY }: { startX: number; startY: number }) {
  const { clientX, clientY } = positionOf(event);
  const [x, y] = [clientX - startX, clientY - startY];
  const horizontal: Direction = x > 0 ? 'Right' : 'Left';
  const vertical: Direction = y > 0 ? 'Down' : 'Up';
  // 30 to the right and 10 down is Right; a tie counts as vertical.
  return { x, direction: Math.abs(x) > Math.abs(y) ? horizontal : vertical };
}

/**
 * The `!important` is needed against the inline transition. The timers keep their length, so the
 * modal still stays mounted for the full duration.
 */
const ModalStyled = styled.section`
  position: absolute;
  top: 0;
  left: 0;
  z-index: 2;
  width: 100%;
  min-height: 100%;
  background: white;
  box-shadow: -8px 0 20px rgba(0, 0, 0, 0.3);

  @media (prefers-reduced-motion: reduce) {
    transition-duration: 1ms !important;
  }
`;
