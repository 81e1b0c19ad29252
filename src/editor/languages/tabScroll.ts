/** Widths of the part that shows and of all tabs, in pixels. */
export interface Strip {
  visible: number;
  list: number;
}

/** Tabs have fractions of a pixel, the strip has whole ones. */
const ROUNDING = 1;
/** The buttons at both ends lie over the tabs. */
const BUTTON_WIDTH = 44;
const STEP = 300;

/** How far the strip has to move for a tab to show. */
export function offsetToShow(
  { start, end }: { start: number; end: number },
  { visible, list }: Strip,
): number {
  if (end <= visible + ROUNDING) return 0;
  return list < start + visible ? list + BUTTON_WIDTH - visible : start - BUTTON_WIDTH;
}

export const offsetAfter = (offset: number, { visible, list }: Strip): number =>
  offset + Math.min(list - (visible + offset), STEP);

export const offsetBefore = (offset: number): number => offset - Math.min(offset, STEP);

/** Whether the first and the last tab show as a whole. */
export function edgesInView(offset: number, { visible, list }: Strip, first: number, last: number) {
  const isInView = (start: number, end: number) =>
    start >= offset - ROUNDING && end <= offset + visible + ROUNDING;
  return { isFirstInView: isInView(0, first), isLastInView: isInView(list - last, list) };
}
