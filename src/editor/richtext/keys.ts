import type { Editor } from 'hugerte';
import { isComposing } from '@/core/ui/composing';
import type { RichTextField } from './RichTextField';
import {
  blocksIn,
  isCaretAtStart,
  isClosed,
  isOpen,
  placeCaret,
  regionOf,
  startParagraph,
  TITLE,
} from './regions';
import { turnPage } from './turnPage';
import { wholeBlockAt } from './writingPlace';

/** Keeps widgets, and the places in them in which one writes, whole under Backspace, Delete and Enter. */
export function handleKeys(field: RichTextField, editor: Editor): void {
  editor.on('keydown keypress keyup', leaveToControls, true);
  // The line that the editor draws as a caret is thrown away at its next blink, with what is written in it.
  editor.on('AfterSetSelectionRange', ({ target: { dom } }) => {
    dom.setAttrib(dom.select('.mce-visual-caret'), 'contenteditable', 'false');
  });
  editor.on('keydown', (event) => {
    if (event.key === 'Enter' && field.options.preventEnter) event.preventDefault();
    const node = editor.selection.getNode();
    const isTaken =
      event.key === 'Backspace' || event.key === 'Delete'
        ? keepsRegion(editor, node, event.key) ||
          asksForWidget(field, node, event.key) ||
          leavesList(editor, node, event.key) ||
          removesEmptyBlock(editor, node, event.key)
        : event.key === 'Enter' &&
          !isComposing(event) &&
          (writesBeforeWidget(editor, node) || (!event.shiftKey && leavesTitle(editor, node)));
    if (reachesEdge(editor, event) || turnPage(editor, event)) event.preventDefault();
    if (leavesSelection(editor, node, event)) event.stopImmediatePropagation();
    if (!isTaken) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  });
}

/** The buttons and fields that widgets draw have their own use for a key. In the text it would change that. */
function leaveToControls(event: KeyboardEvent): void {
  // Keys that the client itself plays come from the editor, which is no element.
  if ((event.target as HTMLElement).isContentEditable === false) event.stopImmediatePropagation();
}

/** An empty place stays, and the caret never leaves a place backwards. */
function keepsRegion(editor: Editor, node: Element, key: string): boolean {
  if (isOpen(node) && (!node.firstChild || node.firstChild.nodeName === 'BR')) return true;
  const region = regionOf(node);
  const isInFirstBlock = node === region || node === region?.firstChild;
  return key === 'Backspace' && isOpen(region) && isInFirstBlock && isCaretAtStart(editor, region);
}

function asksForWidget(field: RichTextField, node: Element, key: string): boolean {
  const isBackwards = key === 'Backspace';
  // Beside a widget the caret stands in an element of its own.
  const isCaretHolder = node.hasAttribute('data-mce-caret');
  const sibling = isBackwards ? node.previousElementSibling : node.nextElementSibling;
  const widget = isCaretHolder ? sibling : node;
  if (!isClosed(widget) || widget.localName === 'p') return false;
  field.confirmSelectionDeleteDialog(widget);
  return true;
}

/** The command keeps the name to which links lead; the key by itself would lose it. */
function leavesList(editor: Editor, node: Element, key: string): boolean {
  const item = node.closest('li[id]');
  if (key !== 'Backspace' || !item || item.previousElementSibling || !isCaretAtStart(editor, item))
    return false;
  editor.execCommand('Outdent');
  return true;
}

/**
 * One press takes away a paragraph that only looks empty. What is really empty the editor handles itself, but not
 * beside a table.
 */
function removesEmptyBlock(editor: Editor, node: Element, key: string): boolean {
  const isBackwards = key === 'Backspace';
  const neighbour = isBackwards ? node.previousSibling : node.nextSibling;
  const isBesideTable = neighbour?.nodeName === 'TABLE' && editor.dom.isEmpty(node);
  const isEmpty = isBesideTable || /^(?:&nbsp;|\uFEFF|<br>)?$/.test(node.innerHTML);
  const isKept = node.matches('td, th, caption, body') || (node.matches('.blocker') && regionOf(node));
  if (!neighbour || !isEmpty || isKept || !editor.dom.isBlock(node)) return false;
  editor.undoManager.transact(() => {
    const { parentNode } = node;
    const position = [...(parentNode?.childNodes ?? [])].indexOf(node);
    node.remove();
    if (isClosed(neighbour as Element)) editor.selection.setCursorLocation(parentNode as Node, position);
    else placeCaret(editor, neighbour, !isBackwards);
  });
  return true;
}

/** The browser finds no place beside a widget at the beginning or end, nor any way there from a selected one. */
function reachesEdge(editor: Editor, { key, ctrlKey, metaKey, shiftKey }: KeyboardEvent): boolean {
  const isMeant = (sign: string, arrow: string) => (key === sign && ctrlKey) || (key === arrow && metaKey);
  const isStart = isMeant('Home', 'ArrowUp');
  if (shiftKey || !(isStart || isMeant('End', 'ArrowDown'))) return false;
  const edge = blocksIn(editor.getBody()).at(isStart ? 0 : -1);
  if (isClosed(edge))
    editor.selection.setCursorLocation(editor.getBody(), isStart ? 0 : editor.dom.nodeIndex(edge) + 1);
  else if (edge && isClosed(regionOf(editor.selection.getNode()))) placeCaret(editor, edge, isStart);
  else return false;
  return true;
}

/** The browser stops where selected words end. The editor itself would go on to the widget beside them. */
function leavesSelection({ selection }: Editor, node: Element, { key, shiftKey }: KeyboardEvent): boolean {
  if (!/^Arrow(?:Left|Right)$/.test(key) || shiftKey || selection.isCollapsed()) return false;
  const selected = selection.getRng().cloneContents();
  return !wholeBlockAt(node) && !selected.querySelector('[contenteditable="false"]');
}

/** With a widget selected, Enter makes room above it. */
function writesBeforeWidget(editor: Editor, node: Element): boolean {
  const widget = regionOf(node);
  if (!isClosed(widget)) return false;
  editor.undoManager.transact(() => startParagraph(editor, (paragraph) => widget.before(paragraph)));
  return true;
}

/** One goes on in the text that belongs to it. */
function leavesTitle(editor: Editor, node: Element): boolean {
  const title = regionOf(node);
  if (!title?.matches(TITLE)) return false;
  if (title.nextElementSibling) placeCaret(editor, title.nextElementSibling, true);
  return true;
}
