import type { Editor, HugeRTE } from 'hugerte';
import { extendedSanitizationElements } from '@/core/util/html';

/** The body in which somebody writes, in an editor's frame. */
const EDITOR_BODY = '.mce-content-body';

/** Where blocks draw. */
const PLACES = `#wrapper, .page, .overlay, .content-review, ${EDITOR_BODY}`;

/** Inside the wrapper of an older widget, which has title, card and audience. */
const LEGACY_WRAPPED =
  '.content-widget-wrapper > .content-widget, .content-widget-wrapper > .content-widget > *';

/** Older widgets are drawn before the blocks in their markup. Of a selected block the editor keeps a copy. */
const NEVER = '[data-widget-src], .mce-offscreen-selection';

/** Each block cleans and draws all that stands in it: no text means so many within each other. */
const DEEPEST = 10;

export const shouldRender = (block: Element): boolean =>
  block.isConnected &&
  block.closest(PLACES) !== null &&
  !block.closest(NEVER) &&
  countBlocksAround(block) <= DEEPEST;

function countBlocksAround(block: Element): number {
  let count = 0;
  for (let around = block.parentElement; around; around = around.parentElement) {
    if (extendedSanitizationElements.has(around.localName)) count += 1;
  }
  return count;
}

export const isInEditor = (block: Element): boolean => block.closest(EDITOR_BODY) !== null;

export const isLegacyWrapped = (block: Element): boolean => block.matches(LEGACY_WRAPPED);

/** The editor in whose frame a block stands. Its code is loaded by whoever opens it, and found by its global name. */
export function editorOf({ ownerDocument }: Element): Editor | null {
  const { hugerte } = window as Window & { hugerte?: HugeRTE };
  return hugerte?.get(ownerDocument.body?.dataset.id ?? '') ?? null;
}

/** One step for whoever undoes it. Outside editors the work is simply done. */
export function undoTransact(block: Element, work: () => void): void {
  const editor = editorOf(block);
  if (editor) editor.undoManager.transact(work);
  else work();
}
