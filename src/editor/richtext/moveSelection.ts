import type { Editor } from 'hugerte';
import { parseInert } from '@/core/util/dom';
import { markBlocks } from '@/pages/blocks/editing';
import { withFreshWidgets } from './clipboard';
import { partParagraph } from './insertion';
import { elementOf, regionOf, TITLE } from './regions';

/** These stay when all that they hold is gone. */
const PLACE = 'td, th, [contenteditable]';

/**
 * Moves what is selected to where it is dropped, as one step. The browser itself loses words that are dropped beside
 * the selection, and writes the look of others into the text.
 */
export function moveSelection(editor: Editor, { clientX, clientY, dataTransfer }: DragEvent): void {
  const { dom, selection, undoManager } = editor;
  const isCopy = dataTransfer?.dropEffect === 'copy';
  const source = withoutEdges(selection.getRng());
  selection.placeCaretAt(clientX, clientY);
  const target = selection.getRng();
  selection.setRng(source);
  const { startContainer, startOffset } = target;
  const isTitle = Boolean(regionOf(startContainer)?.matches(TITLE));
  const staysHere = source.isPointInRange(startContainer, startOffset) || !dom.isEditable(startContainer);
  if (staysHere || !canMove(source, isTitle)) return;
  undoManager.transact(() => {
    const html = selection.getContent({ contextual: true });
    if (!isCopy) take(editor, source);
    selection.setRng(target);
    const content = isCopy ? withFreshWidgets(html) : asWritten(html);
    if (isTitle) editor.insertContent(partParagraph(editor, content));
    else editor.insertContent(content, /^<[uo]l/.test(content) ? { paste: true } : undefined);
  });
}

/** It may reach into a block from which it takes nothing. */
function withoutEdges(range: Range): Range {
  const trimmed = range.cloneRange();
  const { startContainer: start, endContainer: end } = range;
  while (trimmed.endOffset === 0 && !trimmed.endContainer.contains(start)) {
    trimmed.setEndBefore(trimmed.endContainer);
  }
  while (isAtEnd(trimmed) && !trimmed.startContainer.contains(end)) {
    trimmed.setStartAfter(trimmed.startContainer);
  }
  return trimmed;
}

const isAtEnd = ({ startContainer: node, startOffset }: Range): boolean =>
  startOffset === (node.nodeType === Node.TEXT_NODE ? (node as Text).length : node.childNodes.length);

/** A part of a table or widget stays, and so do a file that is on its way to its place, and what no title can hold. */
const canMove = (range: Range, toTitle: boolean): boolean =>
  elementOf(range.startContainer)?.closest(PLACE) === elementOf(range.endContainer)?.closest(PLACE) &&
  !range.cloneContents().querySelector(toTitle ? 'img, [contenteditable="false"]' : '.placeholder');

function asWritten(html: string): string {
  const body = parseInert(html);
  markBlocks(body);
  return body.innerHTML;
}

/** Paragraphs go with their last word, and a list with its last entry. */
function take({ dom }: Editor, range: Range): void {
  const { startContainer, endContainer } = range;
  range.deleteContents();
  for (const node of [startContainer, endContainer]) {
    let part = elementOf(node);
    while (part?.parentElement && dom.isEmpty(part)) {
      const { parentElement } = part;
      if (part.matches(PLACE)) {
        part.innerHTML = '<br data-mce-bogus="1">';
        break;
      }
      part.remove();
      part = parentElement;
    }
  }
}
