/** Icons in a row of the menu. */
export const COLUMNS = 7;

type Move = (focused: number, last: number) => number;

/**
 * Where the keys lead from an icon. The first one stands apart: only up and down lead there and away from it.
 */
const MOVES: Record<string, Move> = {
  Home: () => 1,
  End: (_, last) => last,
  ArrowLeft: (focused, last) => (focused === 0 ? 0 : focused > 1 ? focused - 1 : last),
  ArrowRight: (focused, last) => (focused === 0 ? 0 : focused === last ? 1 : focused + 1),
  ArrowUp: (focused) => Math.max(0, focused - COLUMNS),
  ArrowDown: (focused, last) => (focused === 0 ? 1 : Math.min(focused + COLUMNS, last)),
};
const PAGE_KEYS: Record<string, string> = { PageUp: 'ArrowUp', PageDown: 'ArrowDown' };

/** The icon that a key leads to; nothing for the other keys. */
export const moveFocus = (key: string, focused: number, count: number): number | undefined =>
  MOVES[PAGE_KEYS[key] ?? key]?.(focused, count - 1);
