/** To which side a row slides; its options wait on the other one. */
export type SwipeDirection = 'left' | 'right';

/** Near the right edge of the screen the system has its own gestures. */
const EDGE_MARGIN = 20;

interface SwipeRelease {
  direction: SwipeDirection;
  /** How far (px) the finger has moved to the right. */
  deltaX: number;
  /** How far it has to move towards the options to open them. */
  swipeToggleThreshold: number;
}

const towardsOpening = (direction: SwipeDirection, deltaX: number): number =>
  direction === 'right' ? deltaX : -deltaX;

export const shouldOpenSwipeMenu = ({ direction, deltaX, swipeToggleThreshold }: SwipeRelease): boolean =>
  towardsOpening(direction, deltaX) > swipeToggleThreshold;

export const shouldCloseSwipeMenu = ({ direction, deltaX, swipeToggleThreshold }: SwipeRelease): boolean =>
  -towardsOpening(direction, deltaX) > 0.3 * swipeToggleThreshold;

export const startsAtEdge = (startX: number, pageWidth: number): boolean => pageWidth - startX < EDGE_MARGIN;

interface SwipePosition {
  direction: SwipeDirection;
  /** Of the options. */
  width: number;
  isOpen: boolean;
  deltaX: number;
}

/** Where the row is while the finger moves: never beyond its closed or its open place, which is 0 or `width` away. */
export function getRowOffset({ direction, width, isOpen, deltaX }: SwipePosition): number {
  const uncovered = Math.min(Math.max((isOpen ? width : 0) + towardsOpening(direction, deltaX), 0), width);
  return direction === 'right' ? uncovered : -uncovered || 0;
}
