import type { Editor } from 'hugerte';
import { isClosed, regionOf } from './regions';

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

/** The outermost one in whose place one can write. */
function widgetAround(target: Element | null): Element | null {
  let widget = regionOf(target);
  if (!isClosed(widget) || !widget.isConnected) return null;
  for (let outer = regionOf(widget.parentElement); isClosed(outer); outer = regionOf(outer.parentElement)) {
    widget = outer;
  }
  return widget;
}
