/*
 * Checks where each key leads from a focused icon among 20, where index 19 is the last and index 0
 * stands apart.
 */
import { expect, test } from 'vitest';
import { moveFocus } from './moveFocus';

test.each([
  ['Home', 5, 1],
  ['End', 5, 19],
  ['ArrowLeft', 0, 0],
  ['ArrowRight', 0, 0],
  ['ArrowDown', 0, 1],
  ['ArrowLeft', 1, 19],
  ['ArrowRight', 19, 1],
  ['ArrowRight', 3, 4],
  ['PageUp', 3, 0],
  ['ArrowDown', 3, 10],
  ['PageDown', 16, 19],
  ['Enter', 3, undefined],
])('%s leads from the icon %i of 20 to %s', (key, focused, next) => {
  expect(moveFocus(key, focused, 20)).toBe(next);
});
