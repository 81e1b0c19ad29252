/*
 * Checks the arithmetic of swiping apart from any component: where the row lies during a swipe,
 * what letting go does and which touches start at the screen's edge. The cases run in both
 * directions, since the sign of deltaX turns around with them.
 */
import { expect, test } from 'vitest';
import { getRowOffset, shouldCloseSwipeMenu, shouldOpenSwipeMenu, startsAtEdge } from './swipe';

const [left, right] = ['left', 'right'] as const;

test.each([
  { direction: left, isOpen: false, deltaX: -50, offset: -50 },
  { direction: left, isOpen: false, deltaX: -500, offset: -192 },
  { direction: left, isOpen: false, deltaX: 50, offset: 0 },
  { direction: left, isOpen: true, deltaX: 0, offset: -192 },
  { direction: left, isOpen: true, deltaX: 50, offset: -142 },
  { direction: right, isOpen: false, deltaX: 50, offset: 50 },
  { direction: right, isOpen: false, deltaX: -50, offset: 0 },
  { direction: right, isOpen: true, deltaX: -500, offset: 0 },
])(
  'the row follows the finger between its two places: $direction $isOpen $deltaX',
  ({ offset, ...position }) => {
    // With options 192 wide, -500 stops at -192. toBe tells -0 from 0, so a closed row sliding
    // left has to give a plain 0.
    expect(getRowOffset({ ...position, width: 192 })).toBe(offset);
  },
);

// The threshold itself is not enough: 96 stays, 97 opens. Closing needs more than 0.3 * 96 = 28.8,
// hence 29 but not 28.
test.each([
  { direction: left, deltaX: -97, opens: true, closes: false },
  { direction: left, deltaX: -96, opens: false, closes: false },
  { direction: left, deltaX: 29, opens: false, closes: true },
  { direction: left, deltaX: 28, opens: false, closes: false },
  { direction: right, deltaX: 97, opens: true, closes: false },
  { direction: right, deltaX: -29, opens: false, closes: true },
])('half of the options opens, a third of that closes: $direction $deltaX', ({ opens, closes, ...swipe }) => {
  const release = { ...swipe, swipeToggleThreshold: 96 };
  expect([shouldOpenSwipeMenu(release), shouldCloseSwipeMenu(release)]).toEqual([opens, closes]);
});

test('the right edge belongs to the system', () => {
  // On a page 390 wide, 371 leaves 19 and lies within the margin of 20; 370 leaves exactly 20 and
  // lies outside.
  expect([375, 371, 370].map((x) => startsAtEdge(x, 390))).toEqual([true, true, false]);
});
