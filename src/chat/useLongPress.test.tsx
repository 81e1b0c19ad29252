/*
 * Plays touches against a button that uses the hook and counts the callbacks, with `setTimeout`
 * under the test's control so that no real time has to pass. The last check tells whether the hook
 * kept the touch from turning into a click.
 */
import { useRef } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { useLongPress } from './useLongPress';

const onLongPress = vi.fn();
const onClick = vi.fn();

function Balloon() {
  const ref = useRef<HTMLButtonElement>(null);
  useLongPress({ ref, callback: onLongPress });
  return (
    <button type="button" ref={ref} onClick={onClick}>
      Hello
    </button>
  );
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

/** Moves (px) after so many ms, and how long the finger then rests. */
test.each([
  ['a resting finger', 0, 400, 1],
  ['a trembling one, which has to rest again', 10, 400, 1],
  ['a trembling one that lets go too early', 10, 300, 0],
  ['a finger that scrolls', 25, 1000, 0],
])('%s', async (_, distance, rest, calls) => {
  const screen = await render(<Balloon />);
  const target = screen.getByRole('button').element();
  const touch = (type: string, clientX: number) => {
    const touches = [new Touch({ identifier: 1, target, clientX, clientY: 0 })];
    const event = new TouchEvent(type, { touches, changedTouches: touches, bubbles: true, cancelable: true });
    target.dispatchEvent(event);
    return event;
  };
  touch('touchstart', 0);
  vi.advanceTimersByTime(distance ? 300 : 0);
  // A move of 10 px starts the 400 ms anew: after the first 300, resting for 400 calls back, while
  // resting for 300 does not, although 600 have passed in all. At 25 px the press is given up.
  if (distance) touch('touchmove', distance);
  vi.advanceTimersByTime(rest);
  expect(onLongPress).toHaveBeenCalledTimes(calls);
  // The browser makes a click of every touch whose end is not prevented.
  expect(touch('touchend', distance).defaultPrevented).toBe(calls > 0);
});
