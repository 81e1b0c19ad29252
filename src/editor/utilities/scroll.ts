import type { Editor } from 'hugerte';

/** Kept free above and below what has been scrolled to. */
const MARGIN = 100;

/** Brings the place where somebody writes into view; with `alignTop` to the top. */
export function scrollToSelection(
  { iframeElement, selection }: Pick<Editor, 'iframeElement' | 'selection'>,
  alignTop = false,
): void {
  scrollToNode(iframeElement, selection.getNode(), alignTop);
}

/** The editor's frame is as high as its text: what scrolls is the page around it, or a part of that. */
export function scrollToNode(frame: HTMLElement | null, node?: Element | null, alignTop = false): void {
  const target = node && placeOf(node);
  const frameTop = frame?.getBoundingClientRect().top;
  if (!target || !frameTop) return;
  const scroller = findScroller(frame);
  const toolbar = frame.closest('.tox')?.querySelector('.tox-editor-header');
  const upperEdge = toolbar?.getBoundingClientRect().bottom ?? 0;
  const rectangle = target.getBoundingClientRect();
  const [top, bottom] = [frameTop + rectangle.top, frameTop + rectangle.bottom];
  const lowerEdge = Math.min(window.innerHeight, scroller.getBoundingClientRect().bottom);
  // Buttons may stand over the end of what scrolls.
  const covered = Number.parseFloat(getComputedStyle(scroller).scrollPaddingBottom) || 0;
  const [isAbove, isBelow] = [top < upperEdge, bottom > lowerEdge - covered];
  // Nothing would show more of it.
  if (isAbove === isBelow) return;
  const down = bottom - lowerEdge + MARGIN;
  const up = top - upperEdge - MARGIN;
  const distance = isAbove
    ? Math.min(0, Math.max(down, up))
    : alignTop
      ? up
      : Math.max(0, Math.min(down, up));
  scroller.scrollBy(0, distance);
}

export function findScroller(element: Element | null): Element {
  const parent = element?.parentElement;
  if (!parent || parent === document.body) return document.documentElement;
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : findScroller(parent);
}

/** Beside a widget the editor holds the caret in an element of its own. */
function placeOf(node: Element): Element | null {
  const side = node.getAttribute('data-mce-caret');
  if (side === null) return node.localName === 'body' ? null : node;
  return side === 'before' ? node.nextElementSibling : node.previousElementSibling;
}
