import { Extension } from '@tiptap/core';
import { Fragment, Slice } from '@tiptap/pm/model';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';
import { parseInert } from '@/core/util/dom';
import { buildLists } from '../../richtext/paste/wordLists';
import { fitNodes } from '../document/fit';
import type { EditorNode } from '../document/types';
import { nodeJsonWithoutIds } from '../editing';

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
        handleDOMEvents: {
          copy: (view, event) => copy(view, event),
          cut: (view, event) => {
            if (!view.editable || !copy(view, event)) return false;
            view.dispatch(view.state.tr.deleteSelection().scrollIntoView().setMeta('uiEvent', 'cut'));
            return true;
          },
        },
        handlePaste: paste,
        transformPastedHTML: toBlocks,
      },
    }),
  ],
});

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
  for (const text of body.querySelectorAll('pre')) text.innerHTML = text.innerHTML.replaceAll('\n', '<br>');
  const parted = new Set([...body.querySelectorAll('br')].map(({ parentElement }) => parentElement));
  for (const parent of parted) if (parent) partLines(parent);
  return body.innerHTML;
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

function paste(view: EditorView, event: ClipboardEvent): boolean {
  const copied = sliceOf(event.clipboardData?.getData(CLIPBOARD_TYPE));
  if (!copied?.content) return false;
  const { state } = view;
  const content = Fragment.from(fitNodes(copied.content.map(nodeJsonWithoutIds), state.schema));
  if (content.size === 0) return false;
  const deepest = Slice.maxOpen(content);
  const slice = new Slice(
    content,
    Math.min(copied.openStart ?? 0, deepest.openStart, blocksAround(content, 'firstChild')),
    Math.min(copied.openEnd ?? 0, deepest.openEnd, blocksAround(content, 'lastChild')),
  );
  view.dispatch(state.tr.replaceSelection(slice).scrollIntoView());
  return true;
}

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
