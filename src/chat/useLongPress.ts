/*
 * Tells a long press from a tap or a scroll by a single timer. Pressing starts it, small movements
 * start it anew, and moving too far, letting go or leaving the element stops it. `wasLong` records
 * that the time ran out, and the end of a touch reads it to suppress the click.
 */
import { type RefObject, useEffect } from 'react';
import { App } from '@/core/app';
import { useLatest } from '@/design/shared/hooks';

interface LongPressOptions {
  callback: () => void;
  ref: RefObject<HTMLElement | null>;
  enabled?: boolean;
}

/** How long (ms) a press lasts until it counts, and how far (px) the finger may move meanwhile. */
const LONG_PRESS = 400;
const FINGER_WIDTH = 20;

/** Calls back after a long press on the element. No click follows it. */
export function useLongPress({ ref, enabled = true, callback }: LongPressOptions): void {
  // Keeps the listeners in place when a render passes a new callback.
  const latest = useLatest(callback);
  useEffect(() => {
    const element = ref.current;
    return element && enabled ? followPresses(element, () => latest.current()) : undefined;
  }, [ref, enabled, latest]);
}

type Point = Pick<Touch, 'clientX' | 'clientY'>;

function followPresses(element: HTMLElement, callback: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let start: Point | undefined;
  let wasLong = false;
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      wasLong = true;
      callback();
    }, LONG_PRESS);
  };
  const begin = (point?: Point) => {
    start = point;
    wasLong = false;
    wait();
  };
  const move = (point?: Point) => {
    if (!start || !point || wasLong) return;
    const distance = Math.hypot(point.clientX - start.clientX, point.clientY - start.clientY);
    // The distance counts from where the press began: 12 px across and 16 down make 20 and restart
    // the timer, 15 and 20 make 25 and stop it. `start` stays, so coming back into range starts it
    // again.
    if (distance <= FINGER_WIDTH) wait();
    else clearTimeout(timer);
  };
  const stop = () => {
    clearTimeout(timer);
    // `wasLong` is left as it is, because `onTouchEnd` calls this first and reads it afterwards.
    start = undefined;
  };

  const onTouchStart = ({ touches, target }: TouchEvent) => {
    // Links keep what the system does with them. To prevent the event would also end scrolling and clicks.
    const isLink = (target as Element).closest('a');
    if (App.isIOS && !isLink) (target as HTMLElement).style.setProperty('-webkit-touch-callout', 'none');
    begin(touches[0]);
  };
  const onTouchEnd = (event: TouchEvent) => {
    stop();
    if (!wasLong) return;
    event.stopPropagation();
    if (event.cancelable) event.preventDefault();
  };

  if (App.isIOS) element.style.setProperty('-webkit-user-select', 'none');
  const listeners = new AbortController();
  const options = { signal: listeners.signal, passive: true };
  element.addEventListener('mousedown', begin, options);
  element.addEventListener('mousemove', move, options);
  element.addEventListener('mouseup', stop, options);
  element.addEventListener('mouseleave', stop, options);
  element.addEventListener('touchstart', onTouchStart, options);
  element.addEventListener('touchmove', ({ changedTouches }) => move(changedTouches[0]), options);
  // Not passive, since a passive listener could not prevent the click.
  element.addEventListener('touchend', onTouchEnd, { signal: listeners.signal });
  element.addEventListener('touchcancel', stop, options);
  return () => {
    listeners.abort();
    // Otherwise a timer still running would call back after the listeners are gone.
    stop();
  };
}
