/*
 * Checks the arithmetic of moving, resizing and fixing a ratio on one small box, without any page.
 */
import { expect, test } from 'vitest';
import { type Handle, leadOf, move, resize, type Selection, takeRatio } from './selection';

const bounds = { width: 400, height: 300 };
/**
 * Leaves 140 to the right and 110 below; its right edge is at 260, its bottom at 190.
 */
const start = { left: 100, top: 100, width: 160, height: 90 };
/**
 * Height by width, 9 / 16: the start box has it already, as 160 * 0.5625 = 90.
 */
const WIDE = 0.5625;
const numbers = ({ left, top, width, height }: Selection) => [left, top, width, height].map(Math.round);

test.each<[Handle, number, number, number | undefined, number[]]>([
  ['br', 20, 30, undefined, [100, 100, 180, 120]],
  ['rc', 20, 30, undefined, [100, 100, 180, 90]],
  ['tc', 20, -30, undefined, [100, 70, 160, 120]],
  ['br', 16, 1, WIDE, [100, 100, 176, 99]],
  ['br', 1, 18, WIDE, [100, 100, 192, 108]],
  // The opposite corner holds, also when the pull is quick or goes beyond the picture.
  ['tl', -500, -500, undefined, [0, 0, 260, 190]],
  ['tl', -500, 0, WIDE, [0, 44, 260, 146]],
  ['bl', -500, 0, WIDE, [0, 100, 260, 146]],
  ['br', 900, 900, WIDE, [100, 100, 300, 169]],
  // No side gets shorter than 50.
  ['br', -500, -500, undefined, [100, 100, 50, 50]],
  ['tl', 500, 500, WIDE, [171, 140, 89, 50]],
])('pulling %s by %i, %i with the ratio %s', (handle, dx, dy, ratio, expected) => {
  // Pulling "tl" by -500, 0 lets the width lead: it stops at 260, the height becomes 146.25, and
  // the top 190 - 146.25 = 43.75.
  expect(numbers(resize(start, handle, [dx, dy], bounds, ratio, leadOf(handle, dx, dy)))).toEqual(expected);
});

test('the box stays within the picture, and takes a ratio from its shorter side', () => {
  expect(numbers(move(start, 900, -900, bounds))).toEqual([240, 0, 160, 90]);
  // 45 / 0.5625 gives a width of 80, raised to 88.9 so that the height reaches 50.
  expect(numbers(takeRatio({ ...start, height: 45 }, WIDE, bounds))).toEqual([100, 100, 89, 50]);
  expect(numbers(takeRatio({ ...start, width: 90, height: 160 }, WIDE, bounds))).toEqual([100, 100, 90, 51]);
});
