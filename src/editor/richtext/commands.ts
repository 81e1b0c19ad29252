import type { Editor } from 'hugerte';
import { i18n } from '@/core/i18n';
import { Dialog } from '@/design/legacy/Dialog';
import { scrollToNode } from '../utilities/scroll';
import { goOnBelowLine, leaveEmptyItem, partParagraph } from './insertion';
import { ALIGNED_WIDGETS } from './plugins/widgets/alignment';
import { startParagraph } from './regions';
import { endTyping } from './undo';
import { leaveAdded, leaveBlock, nodeAt } from './writingPlace';

const TEXTS = 'editor.field.rich-text.plugin.table';
const NON_EDITABLE = '.mceNonEditable';
const LISTS = /^(?:Insert(?:Uno|O)rderedList|RemoveList|Outdent)$/i;
const ANCHOR = 'anchor ';
/** These hold for what is written next, too. */
const SHAPES =
  /^(?:mceToggleFormat|FormatBlock|Bold|Italic|Underline|Strikethrough|mceApplyTextcolor|mceBlockQuote|Insert(?:Uno|O)rderedList|Justify\w+)$/i;
const INSERTS = /^(?:mceInsertContent|insert(?:HTML|Text|Image))$/i;

/** What commands of the editor do where a widget is selected, and inside quotes. */
export function guardCommands(editor: Editor): void {
  editor.on('BeforeExecCommand', (event) => {
    const { command, value } = event;
    if (LISTS.test(command)) noteAnchors(editor);
    if (INSERTS.test(command)) leaveBlock(editor);
    if (SHAPES.test(command)) {
      const isForWidget = command.startsWith('Justify') && nodeAt(editor).matches(ALIGNED_WIDGETS);
      if (!isForWidget) leaveAdded(editor);
      beginBesideBlock(editor);
    }
    const node = editor.selection.getNode();
    if (command === 'mceInsertContent') {
      if (value?.paste) warnOfTable(editor, node, value.content);
      if (typeof value === 'string') partParagraph(editor, value);
      else if (value) value.content = partParagraph(editor, value.content);
    } else if (command === 'mceBlockQuote' && leavesQuote(editor, node)) event.preventDefault();
  });
  // Before the editor takes down the step, of which the colours are a part.
  editor.on(
    'ExecCommand',
    ({ command, value }) => {
      if (LISTS.test(command)) restoreAnchors(editor);
      if (/^Insert(?:Uno|O)rderedList$/.test(command)) colourMarkers(editor);
      else if (command === 'mceInsertContent') {
        goOnBelowLine(editor);
        if (value?.paste) leaveEmptyItem(editor);
      }
    },
    true,
  );
}

/** Beside a widget the caret stands in a paragraph that the editor throws away, and its format with it. */
function beginBesideBlock(editor: Editor): void {
  const place = editor.selection.getNode().closest('[data-mce-caret]');
  if (place) startParagraph(editor, (paragraph) => place.replaceWith(paragraph));
}

/** The editor copies what an item holds into a new paragraph, without the name to which links lead. */
function noteAnchors(editor: Editor): void {
  const items = editor.dom.select('li[id]');
  if (items.length > 0) endTyping(editor);
  for (const item of items) item.prepend(editor.getDoc().createComment(ANCHOR + item.id));
}

function restoreAnchors(editor: Editor): void {
  const comments = editor.getDoc().createTreeWalker(editor.getBody(), NodeFilter.SHOW_COMMENT);
  const notes: Comment[] = [];
  while (comments.nextNode()) notes.push(comments.currentNode as Comment);
  for (const note of notes.filter(({ data }) => data.startsWith(ANCHOR))) {
    const id = note.data.slice(ANCHOR.length);
    const block = editor.dom.getParent(note, editor.dom.isBlock);
    if (block && block !== editor.getBody() && !editor.dom.get(id)) block.id = id;
    note.remove();
  }
}

/** The editor itself does so only for a colour that comes when the list is there. */
function colourMarkers(editor: Editor): void {
  for (const item of editor.selection.getNode().closest('ol, ul')?.children ?? []) {
    let text: Element | null = item;
    let colour: string | undefined;
    // A marker has the colour of its text where that has only one.
    while (text && !colour) {
      text = text.childNodes.length === 1 ? text.firstElementChild : null;
      colour = text ? editor.dom.getStyle(text, 'color') : undefined;
    }
    if (colour) editor.dom.setStyle(item, 'color', colour);
  }
}

/** A pasted table may look other than it did. */
function warnOfTable(editor: Editor, node: Element, content: unknown): void {
  if (typeof content !== 'string' || !content.includes('<table')) return;
  scrollToNode(editor.iframeElement, node);
  new Dialog({
    type: 'alert',
    headline: i18n.get(`${TEXTS}.warning-title`),
    content: i18n.get(`${TEXTS}.warning-content`),
    okButtonText: i18n.get(`${TEXTS}.warning-ok`),
  });
}

/** The command would put a quote into the quote. Answers whether there was something better to do. */
function leavesQuote(editor: Editor, node: Element): boolean {
  const quote = node.closest('blockquote');
  if (quote?.parentElement?.closest('blockquote')) {
    editor.undoManager.transact(() => {
      const bookmark = editor.selection.getBookmark();
      quote.replaceWith(...quote.childNodes);
      editor.selection.moveToBookmark(bookmark);
    });
    return true;
  }
  const widget = node.closest(`blockquote > ${NON_EDITABLE}`);
  if (!quote || !widget) return false;
  editor.undoManager.transact(() => {
    splitQuote(editor, quote, widget);
    editor.selection.select(widget);
  });
  return true;
}

/** The widget leaves the quote, which goes on behind it. */
function splitQuote(editor: Editor, quote: Element, widget: Element): void {
  const children = [...quote.childNodes].filter(
    (child) => child.nodeType !== Node.COMMENT_NODE && !(child as Element).hasAttribute?.('data-mce-bogus'),
  );
  const position = children.indexOf(widget);
  const toQuote = (nodes: ChildNode[]) => {
    if (nodes.length === 0) return [];
    const part = editor.dom.create('blockquote');
    part.append(...nodes.map((node) => (editor.dom.isBlock(node) ? node : wrap(editor, node))));
    return [part];
  };
  quote.replaceWith(
    ...toQuote(children.slice(0, position)),
    widget,
    ...toQuote(children.slice(position + 1)),
  );
}

function wrap(editor: Editor, node: Node): HTMLElement {
  const paragraph = editor.dom.create('p');
  paragraph.append(node);
  return paragraph;
}
