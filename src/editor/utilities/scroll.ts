import type { Editor } from 'hugerte';
import { isClosed } from '../richtext/regions';

/** Kept free above and below what has been scrolled to. */
const MARGIN = 100;

/** Brings the line in which somebody writes into view; with `alignTop` to the top. */
export function scrollToSelection(
  { iframeElement, selection }: Pick<Editor, 'iframeElement' | 'selection'>,
  alignTop = false,
): void {
  if (placeOf(selection.getNode())) scrollInto(iframeElement, caretOf(selection), alignTop);
}

export function scrollToNode(frame: HTMLElement | null, node?: Element | null, alignTop = false): void {
  scrollInto(frame, node ? placeOf(node)?.getBoundingClientRect() : undefined, alignTop);
}

/** The editor's frame is as high as its text: what scrolls is the page around it, or a part of that. */
function scrollInto(frame: HTMLElement | null, rectangle: DOMRect | undefined, alignTop: boolean): void {
  const frameTop = frame?.getBoundingClientRect().top;
  if (!rectangle || !frameTop) return;
  const { scroller, upperEdge, lowerEdge, covered } = viewOf(frame);
  const [top, bottom] = [frameTop + rectangle.top, frameTop + rectangle.bottom];
  const [isAbove, isBelow] = [top < upperEdge, bottom > lowerEdge];
  // Nothing would show more of it.
  if (isAbove === isBelow) return;
  const down = bottom - lowerEdge - covered + MARGIN;
  const up = top - upperEdge - MARGIN;
  const distance = isAbove
    ? Math.min(0, Math.max(down, up))
    : alignTop
      ? up
      : Math.max(0, Math.min(down, up));
  scroller.scrollBy(0, distance);
}

/** Where a text shows on the screen: below its toolbar, and above the buttons that may stand over its end. */
export function viewOf(frame: HTMLElement) {
  const scroller = findScroller(frame);
  const toolbar = frame.closest('.tox')?.querySelector('.tox-editor-header')?.getBoundingClientRect();
  const { top, bottom } = scroller.getBoundingClientRect();
  const covered = Number.parseFloat(getComputedStyle(scroller).scrollPaddingBottom) || 0;
  const lowerEdge = Math.min(window.innerHeight, bottom) - covered;
  return {
    scroller,
    upperEdge: toolbar?.bottom ?? 0,
    lowerEdge,
    covered,
    /** Of a text that fills it. */
    height: lowerEdge - Math.max(0, top) - (toolbar?.height ?? 0),
  };
}

export function findScroller(element: Element | null): Element {
  const parent = element?.parentElement;
  if (!parent || parent === document.body) return document.documentElement;
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : findScroller(parent);
}

/** Where the caret shows in the frame: at the end of what is selected, or on all of a widget. */
export function caretOf(selection: Editor['selection']): DOMRect {
  const node = selection.getNode();
  const place = placeOf(node) ?? node;
  const isWhole = place !== node || isClosed(place);
  const lines = isWhole ? [] : [...selection.getRng().getClientRects()];
  return lines.at(selection.isForward() ? -1 : 0) ?? place.getBoundingClientRect();
}

/** Beside a widget the editor holds the caret in an element of its own. */
function placeOf(node: Element): Element | null {
  const side = node.getAttribute('data-mce-caret');
  if (side === null) return node.localName === 'body' ? null : node;
  return side === 'before' ? node.nextElementSibling : node.previousElementSibling;
}
