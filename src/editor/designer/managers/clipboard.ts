import { Extension } from '@tiptap/core';
import { type Node as EditedNode, Fragment, type Schema, Slice } from '@tiptap/pm/model';
import { AllSelection, type EditorState, NodeSelection, Plugin, PluginKey } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';
import { parseInert } from '@/core/util/dom';
import { buildLists } from '../../richtext/paste/wordLists';
import { fitNodes } from '../document/fit';
import type { EditorNode } from '../document/types';
import { nodeJsonWithoutIds } from '../editing';
import { addBeside, wholeBlockIn } from './wholeBlock';

const CLIPBOARD_TYPE = 'application/x-designer-blocks';

/**
 * What is copied from one designer to another, or within one, stays what it is. Other programs get the HTML,
 * from which mentions, headings or pictures could not be read back.
 */
export const Clipboard = Extension.create({
  name: 'clipboard',
  addProseMirrorPlugins: () => [
    new Plugin({
      key: new PluginKey('clipboard'),
      props: {
        handleDOMEvents: { copy, cut },
        handlePaste: paste,
        transformPastedHTML: toBlocks,
      },
      view(view) {
        const listeners = new AbortController();
        for (const [name, handle] of Object.entries({ copy, cut, paste: pasteBeside })) {
          const listen = (event: Event) => {
            // With a block selected as a whole, the event may begin in its frame: the text would not hear of it.
            const isMeant = wholeBlockIn(view.state) && view.root.activeElement === view.dom;
            if (isMeant) handle(view, event as ClipboardEvent);
          };
          view.dom.addEventListener(name, listen, { capture: true, signal: listeners.signal });
        }
        return { destroy: () => listeners.abort() };
      },
    }),
  ],
});

function cut(view: EditorView, event: ClipboardEvent): boolean {
  if (!view.editable || !copy(view, event)) return false;
  view.dispatch(view.state.tr.deleteSelection().scrollIntoView().setMeta('uiEvent', 'cut'));
  return true;
}

function copy(view: EditorView, event: ClipboardEvent): boolean {
  const { selection } = view.state;
  if (selection.empty || !event.clipboardData) return false;
  const { dom, text, slice } = view.serializeForClipboard(selection.content());
  event.preventDefault();
  event.clipboardData.clearData();
  event.clipboardData.setData('text/html', dom.innerHTML);
  event.clipboardData.setData('text/plain', text);
  event.clipboardData.setData(CLIPBOARD_TYPE, JSON.stringify(slice));
  return true;
}

/** Lists of word processors stay lists, and lines lines: no block holds a break within its text. */
function toBlocks(html: string): string {
  const body = parseInert(withoutTables(html));
  buildLists(body);
  fitHeadings(body);
  for (const text of body.querySelectorAll('pre')) text.innerHTML = text.innerHTML.replaceAll('\n', '<br>');
  const parted = new Set([...body.querySelectorAll('br')].map(({ parentElement }) => parentElement));
  for (const parent of parted) if (parent) partLines(parent);
  return body.innerHTML;
}

/** The levels that headings are drawn in here. Texts with a title of the first level keep their order below it. */
function fitHeadings(body: Element): void {
  const step = body.querySelector('h1') ? 1 : 0;
  for (const heading of body.querySelectorAll('h1, h2, h3, h4, h5, h6')) {
    const level = Math.min(4, Number(heading.tagName[1]) + step);
    // Lists and quotes hold none.
    const name = heading.closest('li, blockquote') ? 'div' : `h${level}`;
    const fitting = body.ownerDocument.createElement(name);
    fitting.append(...heading.childNodes);
    for (const line of fitting.querySelectorAll('br, div, p')) line.replaceWith(' ', ...line.childNodes);
    if (fitting.textContent?.trim()) heading.replaceWith(fitting);
    else heading.remove();
  }
}

function partLines(parent: Element): void {
  const lines: Node[][] = [[]];
  for (const node of parent.childNodes) {
    if (node.nodeName === 'BR') lines.push([]);
    else lines.at(-1)?.push(node);
  }
  const filled = lines.filter((line) => line.some(({ textContent }) => textContent?.trim()));
  if (filled.length < 2) return;
  const blocks = filled.map((line) => {
    const block = parent.ownerDocument.createElement('div');
    block.append(...line);
    return block;
  });
  parent.replaceChildren(...blocks);
}

/** No block holds a table: its rows become lines, and the words of two cells do not join. */
const withoutTables = (html: string): string =>
  html
    .replace(/<(\/?)(?:table|thead|tbody|tfoot|tr|p)\b/gi, '<$1div')
    .replace(/<t[dh]\b/gi, '<span')
    .replace(/<\/t[dh]>/gi, ' </span>');

interface CopiedSlice {
  content?: EditorNode[];
  openStart?: number;
  openEnd?: number;
}

function pasteBeside(view: EditorView, event: ClipboardEvent): void {
  if (!view.editable || !event.clipboardData) return;
  const html = event.clipboardData.getData('text/html');
  if (html) view.pasteHTML(html, event);
  else view.pasteText(event.clipboardData.getData('text/plain'), event);
  event.preventDefault();
}

function paste(view: EditorView, event: ClipboardEvent, parsed: Slice): boolean {
  const { state } = view;
  const copied = copiedSlice(event, state.schema);
  const block = blockBeside(state, copied);
  if (block) {
    // Addresses in texts from elsewhere become links.
    const tr = copied ? state.tr : state.tr.setMeta('paste', true).setMeta('uiEvent', 'paste');
    addBeside(view, block, blocksOf(copied ?? parsed, state.schema), tr);
  } else if (copied) view.dispatch(state.tr.replaceSelection(copied).scrollIntoView());
  return Boolean(block || copied);
}

/** Sections and their parts stay whole, and go behind the one in which the cursor stands. */
function blockBeside(state: EditorState, copied?: Slice): NodeSelection | undefined {
  const { doc, selection } = state;
  const type = copied?.openStart === 0 ? copied.content.firstChild?.type : undefined;
  if (!type?.spec.isolating || type.isInGroup('block')) return wholeBlockIn(state);
  // Where nothing is written yet, they take the place of what is there.
  if (selection instanceof AllSelection) return undefined;
  return wholeBlockIn(state) ?? NodeSelection.create(doc, selection.$to.before());
}

function copiedSlice(event: ClipboardEvent, schema: Schema): Slice | undefined {
  const copied = sliceOf(event.clipboardData?.getData(CLIPBOARD_TYPE));
  if (!copied?.content) return undefined;
  const content = Fragment.from(fitNodes(copied.content.map(nodeJsonWithoutIds), schema));
  if (content.size === 0) return undefined;
  const deepest = Slice.maxOpen(content);
  return new Slice(
    content,
    Math.min(copied.openStart ?? 0, deepest.openStart, blocksAround(content, 'firstChild')),
    Math.min(copied.openEnd ?? 0, deepest.openEnd, blocksAround(content, 'lastChild')),
  );
}

/** Whole blocks, also of what was cut out of their middle; loose words get a paragraph. */
export function blocksOf(slice: Slice, schema: Schema): EditedNode[] {
  const nodes = withoutParted(slice.content, slice.openStart, slice.openEnd).map(
    (node): EditorNode => node.toJSON(),
  );
  const isText = slice.content.firstChild?.isInline;
  return fitNodes(isText ? [{ type: 'paragraph', content: nodes }] : nodes, schema);
}

/** Words from a column or box do not bring that along. */
const withoutParted = ({ content }: Fragment, openStart: number, openEnd: number): EditedNode[] =>
  content.flatMap((node, index) => {
    const start = index === 0 ? openStart : 0;
    const end = index === content.length - 1 ? openEnd : 0;
    const isParted = (start > 0 || end > 0) && node.type.spec.isolating;
    return isParted ? withoutParted(node.content, start - 1, end - 1) : node;
  });

/** Only blocks may join those around the cursor: a tag at the edge of what was copied stays one. */
function blocksAround(content: Fragment, edge: 'firstChild' | 'lastChild'): number {
  let depth = 0;
  for (let node = content[edge]; node?.isBlock; node = node[edge]) depth++;
  return depth;
}

function sliceOf(json = ''): CopiedSlice | undefined {
  try {
    return JSON.parse(json);
  } catch {
    return undefined;
  }
}
