import type { Editor } from 'hugerte';
import { ADDED_PARAGRAPH } from '../../filters';
import { isOpen, regionOf, TITLE } from '../../regions';
import { absorbIntoUndoLevel } from '../../undo';

/** Belongs to the editor, not to the text. */
const MARKS = '[data-mce-caret], [data-mce-bogus="all"], [data-mce-type="bookmark"], #mce_marker';

/** In the columns of a section, texts stand in paragraphs as they do everywhere else. */
export function keepParagraphs(editor: Editor): void {
  editor.on('init', () => {
    editor.getBody().addEventListener('focusin', ({ target }) => {
      const place = regionOf(target as Element);
      if (place === target && isOpen(place)) wrapTexts(editor, place);
    });
  });
  editor.on('ExecCommand', ({ command }) => {
    const place = command === 'mceToggleFormat' ? regionOf(editor.selection.getNode()) : null;
    if (!isOpen(place)) return;
    const [paragraph, ...others] = wrapTexts(editor, place);
    if (paragraph && others.length === 0) editor.selection.select(paragraph, true);
  });
  followPresses(editor);
}

/** Answers the paragraphs that were missing. Nobody has done anything yet: it is no step. */
function wrapTexts(editor: Editor, place: Element): Element[] {
  if (place.matches(TITLE)) return [];
  const isEmpty = place.childNodes.length < 2 && (place.firstChild?.nodeName ?? 'BR') === 'BR';
  if (isEmpty) place.innerHTML = '<br data-mce-bogus="1">';
  const isText = (node: Node) =>
    node.nodeType === Node.TEXT_NODE
      ? node.nodeValue !== '\n'
      : node.nodeType === Node.ELEMENT_NODE && !editor.dom.isBlock(node) && !(node as Element).matches(MARKS);
  const texts = [...place.childNodes].filter(isText);
  if (texts.length === 0) return [];
  const bookmark = editor.selection.getBookmark(2, true);
  const created: Element[] = [];
  for (const text of texts) {
    const last = created.at(-1);
    if (last && last === text.previousSibling) last.append(text);
    else {
      const paragraph = editor.dom.create('p', { [ADDED_PARAGRAPH]: 'true' });
      created.push(paragraph);
      text.replaceWith(paragraph);
      paragraph.append(text);
    }
  }
  if (isEmpty && created[0]) editor.selection.setCursorLocation(created[0], 0);
  else editor.selection.moveToBookmark(bookmark);
  absorbIntoUndoLevel(editor);
  return created;
}

/**
 * The first press into a column, while the editor has no focus or the whole section is selected, leaves the caret
 * outside: what is typed then would land there.
 */
function followPresses(editor: Editor): void {
  editor.on('mouseup', ({ target, clientX, clientY }) => {
    const place = regionOf(target as Element);
    if (!isOpen(place) || place.contains(editor.selection.getNode())) return;
    const range = editor.getDoc().caretRangeFromPoint?.(clientX, clientY);
    if (range && place.contains(range.startContainer)) editor.selection.setRng(range);
  });
}
