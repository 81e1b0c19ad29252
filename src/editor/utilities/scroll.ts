import type { Editor } from 'hugerte';
import { AuthMgr } from '@/auth/session/AuthMgr';

/** Kept free above and below what has been scrolled to. */
const MARGIN = 100;

/** Brings the place where somebody writes into view; with `alignTop` to the top. */
export function scrollToSelection(
  { iframeElement, selection }: Pick<Editor, 'iframeElement' | 'selection'>,
  alignTop = false,
): void {
  scrollToNode(iframeElement, selection.getNode(), alignTop);
}

/** The editor's frame is as high as its text: what scrolls is the page around it, or the dialog. */
export function scrollToNode(frame: HTMLElement | null, node?: Element | null, alignTop = false): void {
  const scroller = AuthMgr.isAdminPanel() ? window : document.querySelector('.editor-dialog');
  const target = node && placeOf(node);
  const frameTop = frame?.getBoundingClientRect().top;
  if (!scroller || !target || !frameTop) return;
  const toolbar = frame?.closest('.tox')?.querySelector('.tox-editor-header');
  const toolbarHeight = toolbar?.getBoundingClientRect().height ?? 0;
  const rectangle = target.getBoundingClientRect();
  const [top, bottom] = [frameTop + rectangle.top, frameTop + rectangle.bottom];
  const [isAbove, isBelow] = [top < toolbarHeight, bottom > window.innerHeight];
  // Nothing would show more of it.
  if (isAbove === isBelow) return;
  const down = bottom - window.innerHeight + MARGIN;
  const up = top - toolbarHeight - MARGIN;
  const distance = isAbove
    ? Math.min(0, Math.max(down, up))
    : alignTop
      ? up
      : Math.max(0, Math.min(down, up));
  scroller.scrollBy(0, distance);
}

/** Beside a widget the editor holds the caret in an element of its own. */
function placeOf(node: Element): Element | null {
  const side = node.getAttribute('data-mce-caret');
  if (side === null) return node.localName === 'body' ? null : node;
  return side === 'before' ? node.nextElementSibling : node.previousElementSibling;
}
