/*
 * Checks the centred cut for pictures flatter and taller than the ratio, and that a NaN spoils a
 * crop.
 */
import { expect, test } from 'vitest';
import { getCropInfo, isCropInfo } from './crop';

// In the first row 1200 / 3 = 400, which leaves 600 - 400 = 200 to split above and below.
test.each([
  [{ width: 1200, height: 600 }, 3, { x: 0, y: 100, width: 1200, height: 400 }],
  [{ width: 3000, height: 500 }, 3, { x: 750, y: 0, width: 1500, height: 500 }],
  [{ width: 1000, height: 1000 }, 16 / 9, { x: 0, y: 218.75, width: 1000, height: 562.5 }],
])('of a picture of %o a part of the ratio %f shows', (size, ratio, crop) => {
  expect(getCropInfo(size, ratio)).toEqual(crop);
});

test('a cut with a missing number is none', () => {
  expect(isCropInfo({ x: 0, y: 0, width: 3, height: Number.NaN })).toBe(false);
  expect(isCropInfo({ x: 0, y: 0, width: 3, height: 1 })).toBe(true);
});
