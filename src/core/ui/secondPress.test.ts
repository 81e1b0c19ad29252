/*
 * Presses at one point, moves a mocked clock on, and asks whether the cover then lies on top there
 * and 200 px to the right.
 */
import { expect, test, vi } from 'vitest';
import { notePresses } from './lastPress';
import { ignoreSecondPress } from './secondPress';

test.each([
  ['just pressed, from the frame of a text', 0, true, { beneath: true, elsewhere: false }],
  ['pressed a while ago', 2000, false, { beneath: true, elsewhere: false }],
  ['pressed in the frame itself', 2000, true, { beneath: true, elsewhere: true }],
])('a window takes no second press: %s', (_, ago, isInFrame, expected) => {
  notePresses();
  document.body.innerHTML = '<iframe></iframe>';
  if (isInFrame) document.querySelector('iframe')?.focus();
  window.dispatchEvent(new PointerEvent('pointerdown', { clientX: 100, clientY: 100 }));
  // With 2000 the 500 ms are over by about 1500, so only a focused frame still makes the cover
  // span the window; with 0 the frame does not count.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + ago);
  ignoreSecondPress();
  const cover = document.body.lastElementChild;
  const isCovered = (x: number) => document.elementFromPoint(x, 100) === cover;
  expect({ beneath: isCovered(100), elsewhere: isCovered(300) }).toEqual(expected);
  vi.restoreAllMocks();
  cover?.remove();
});
