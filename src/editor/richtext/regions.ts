import type { Editor } from 'hugerte';

/** What a text holds beside mere text: things of one piece, and the places in them in which one can write. */
const REGION = '[contenteditable]:not(body)';

/** The title of a panel has one line. */
export const TITLE = '[data-title]';

export const regionOf = (node?: Node | null): Element | null => elementOf(node)?.closest(REGION) ?? null;

export const isClosed = (region?: Element | null): region is Element =>
  region?.getAttribute?.('contenteditable') === 'false';

export const isOpen = (region?: Element | null): region is Element =>
  region?.getAttribute?.('contenteditable') === 'true';

export const elementOf = (node?: Node | null): Element | null =>
  node?.nodeType === Node.ELEMENT_NODE ? (node as Element) : (node?.parentElement ?? null);

/** Without what only the editor draws. */
export const blocksIn = (region: Element): Element[] =>
  [...region.children].filter((child) => !child.hasAttribute('data-mce-bogus'));

/** Whether the caret stands before all that an element holds. */
export function isCaretAtStart(editor: Editor, element: Element): boolean {
  const caret = editor.selection.getRng();
  if (!caret.collapsed || !element.contains(caret.startContainer)) return false;
  const before = editor.dom.createRng();
  before.setStart(element, 0);
  before.setEnd(caret.startContainer, caret.startOffset);
  const passed = before.cloneContents();
  return !passed.textContent?.replace(/\uFEFF/g, '') && !passed.querySelector('br, img');
}

/** Puts the caret where an element begins, or ends. */
export function placeCaret(editor: Editor, element: Node, atStart: boolean): void {
  editor.selection.select(element as Element, true);
  editor.selection.collapse(atStart);
}

/** Puts the caret beside an element, not into it. */
export function placeCaretBehind({ selection, dom }: Editor, element: Element): void {
  selection.setCursorLocation(element.parentNode as Node, dom.nodeIndex(element) + 1);
}

/** Begins an empty paragraph, and puts the caret there. */
export function startParagraph(editor: Editor, put: (paragraph: HTMLElement) => void): void {
  const paragraph = editor.dom.create('p', {}, '<br data-mce-bogus="1">');
  put(paragraph);
  editor.selection.setCursorLocation(paragraph, 0);
}

/** Takes an element away, and puts the caret where it stood. */
export function replaceByCaret(editor: Editor, element: Element): void {
  const { parentNode } = element;
  const position = editor.dom.nodeIndex(element);
  element.remove();
  editor.selection.setCursorLocation(parentNode as Node, position);
}
