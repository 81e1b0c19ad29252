import type { Editor } from 'hugerte';
import { parseInert } from '@/core/util/dom';
import { toPlainParagraphs } from './paste/plainParagraphs';
import { isClosed, isOpen, placeCaret, regionOf, replaceByCaret, TITLE } from './regions';
import { endTyping } from './undo';

/** Inserts where somebody writes, as one step. A widget that is selected there gives way, unless it is kept. */
export function insertInto(
  editor: Editor,
  content: string | Element,
  target: Element | null,
  keepTarget: boolean,
): void {
  const widget = widgetAround(target);
  const html = typeof content === 'string' ? content : content.outerHTML;
  editor.undoManager.transact(() => {
    if (widget && keepTarget) {
      editor.selection.setCursorLocation(widget.parentNode as Node, editor.dom.nodeIndex(widget));
    } else if (widget) editor.selection.select(widget);
    else if (target?.isConnected && /^(?:&nbsp;| )$/.test(target.innerHTML)) editor.selection.select(target);
    else if (isBlock(editor, html)) leaveEndedBlock(editor);
    editor.insertContent(html);
  });
  editor.nodeChanged();
}

const isBlock = (editor: Editor, html: string): boolean =>
  Object.hasOwn(editor.schema.getBlockElements(), /^<([\w-]+)/.exec(html)?.[1] ?? '');

/** A block that comes at the end of a heading would leave an empty heading behind, with the name of this one. */
function leaveEndedBlock(editor: Editor): void {
  const { dom, selection } = editor;
  const block = selection.isCollapsed() ? selection.getNode().closest('p, h1, h2, h3') : null;
  if (!block || dom.isEmpty(block)) return;
  const rest = selection.getRng().cloneRange();
  rest.setEnd(block, block.childNodes.length);
  if (dom.isEmpty(dom.create('div', {}, rest.cloneContents()))) {
    startBehind(editor, block);
  }
}

/** A caret that only stands between two blocks would go on into a list or table that follows. */
function startBehind(editor: Editor, block: Element): void {
  const paragraph = editor.dom.create('p', {}, '<br data-mce-bogus="1">');
  block.after(paragraph);
  editor.selection.setCursorLocation(paragraph, 0);
}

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
  replaceByCaret(editor, place);
  return html;
}

/** Inside a widget the caret would stay between the line and what follows. */
export function goOnBelowLine(editor: Editor): void {
  const { startContainer: place, startOffset } = editor.selection.getRng();
  const line = place.childNodes[startOffset - 1];
  if (line?.nodeName !== 'HR' || !isOpen(place as Element)) return;
  const next = (line as Element).nextElementSibling;
  if (next?.matches('p, h1, h2, h3')) editor.selection.setCursorLocation(next, 0);
  else startBehind(editor, line as Element);
}

/** A list that comes into an empty item takes its place. The editor itself leaves that behind. */
export function leaveEmptyItem(editor: Editor): void {
  const item = editor.selection.getNode().closest('li');
  const last = item?.previousElementSibling;
  if (!last || !editor.dom.isEmpty(item)) return;
  item.remove();
  placeCaret(editor, last, false);
}

/** The outermost one in whose place one can write. */
function widgetAround(target: Element | null): Element | null {
  let widget = regionOf(target);
  if (!isClosed(widget) || !widget.isConnected) return null;
  for (let outer = regionOf(widget.parentElement); isClosed(outer); outer = regionOf(outer.parentElement)) {
    widget = outer;
  }
  return widget;
}
