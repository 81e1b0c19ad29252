import type { Editor } from 'hugerte';
import { parseInert } from '@/core/util/dom';
import { toPlainParagraphs } from './paste/plainParagraphs';
import { isOpen, placeCaret, regionOf, startParagraph, TITLE } from './regions';
import { endTyping } from './undo';
import { goOnIn, makeRoom, wholeBlockAt } from './writingPlace';

/** Inserts where somebody writes, or in the place of what has been edited, as one step. */
export function insertInto(editor: Editor, content: string | Element, edited?: Element | null): void {
  const html = typeof content === 'string' ? content : content.outerHTML;
  const former = wholeBlockAt(edited);
  editor.undoManager.transact(() => {
    if (former) startParagraph(editor, (room) => former.replaceWith(room));
    else if (isBlock(editor, html)) makeRoom(editor);
    editor.insertContent(html);
  });
  void goOnIn(editor, former === null);
  editor.nodeChanged();
}

const isBlock = (editor: Editor, html: string): boolean =>
  Object.hasOwn(editor.schema.getBlockElements(), /^<([\w-]+)/.exec(html)?.[1] ?? '');

/**
 * Blocks come between two halves of the paragraph in which somebody writes. Inside a widget the editor itself would
 * write the widget anew: that draws itself again, and the caret is gone. Answers what is still to be inserted.
 */
export function partParagraph(editor: Editor, html: string): string {
  const { dom, selection, undoManager } = editor;
  const findParagraph = () => selection.getNode().closest('p, h1, h2, h3');
  const region = regionOf(selection.getNode());
  if (!isOpen(region)) return html;
  const { children, childNodes, firstElementChild: first } = parseInert(html);
  if (![...children].some((child) => dom.isBlock(child))) return html;
  if (region.matches(TITLE))
    return toPlainParagraphs(html)
      .replace(/<\/?p>/g, ' ')
      .trim();
  if (first?.matches('p') && childNodes.length === 1) return first.innerHTML;
  if (!findParagraph()) return html;
  endTyping(editor);
  if (!selection.isCollapsed()) undoManager.ignore(() => editor.execCommand('Delete'));
  const paragraph = findParagraph();
  if (!paragraph) return html;
  const place = dom.create('span');
  selection.getRng().insertNode(place);
  if (dom.isEmpty(paragraph)) paragraph.replaceWith(place);
  else dom.split(paragraph, place);
  // Past the editor, which would draw a caret of its own beside a widget: in there no block can go.
  selection.getSel()?.setPosition(place.parentNode, dom.nodeIndex(place));
  place.remove();
  return html;
}

/** Inside a widget the caret would stay between the line and what follows. */
export function goOnBelowLine(editor: Editor): void {
  const { startContainer: place, startOffset } = editor.selection.getRng();
  const line = place.childNodes[startOffset - 1];
  if (line?.nodeName !== 'HR' || !isOpen(place as Element)) return;
  const next = (line as Element).nextElementSibling;
  if (next?.matches('p, h1, h2, h3')) editor.selection.setCursorLocation(next, 0);
  else startParagraph(editor, (paragraph) => (line as Element).after(paragraph));
}

/** A list that comes into an empty item takes its place. The editor itself leaves that behind. */
export function leaveEmptyItem(editor: Editor): void {
  const item = editor.selection.getNode().closest('li');
  const last = item?.previousElementSibling;
  if (!last || !editor.dom.isEmpty(item)) return;
  item.remove();
  placeCaret(editor, last, false);
}

/** Whoever has chosen a mention or hashtag goes on with the next word. Who types a blank first means the one there. */
export function goOnBehind(editor: Editor, chosen: Element): void {
  const { parentElement } = chosen;
  const place = parentElement?.hasAttribute('data-mce-bogus') ? parentElement : chosen;
  if (!/^[ \u00a0]/.test(place.nextSibling?.nodeValue ?? '')) place.after('\u00a0');
  const next = place.nextSibling as Text;
  editor.selection.setCursorLocation(next, 1);
  editor.once('beforeinput', (event) => {
    const { startContainer, startOffset } = editor.selection.getRng();
    if (event.data === ' ' && startContainer === next && startOffset === 1) event.preventDefault();
  });
}
