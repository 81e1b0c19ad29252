export const READER_MOVES = ['wheel', 'touchmove', 'keydown', 'pointerdown'];
/** Texts, pictures and rows around it have come by then (ms). */
const SETTLED = 2000;

/** Scrolls to an element, and keeps it there while what is around it still grows, until the reader moves. */
export function holdInView(element: Element, place: ScrollIntoViewOptions, signal: AbortSignal): void {
  const sizes = new ResizeObserver(() => element.scrollIntoView(place));
  const stop = () => sizes.disconnect();
  for (let box = element.parentElement; box; box = box.parentElement) sizes.observe(box);
  setTimeout(stop, SETTLED);
  signal.addEventListener('abort', stop);
  for (const move of READER_MOVES) addEventListener(move, stop, { once: true, signal });
}
