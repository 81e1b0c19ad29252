import { type Editor, Extension } from '@tiptap/core';
import { Fragment, type Slice } from '@tiptap/pm/model';
import { type EditorState, type NodeSelection, Plugin, PluginKey } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';
import { canInsert } from '../editing';
import { registerDropHandler } from '../storages';
import { blocksOf } from './clipboard';
import { positionOf } from './insertion';
import { addBeside, wholeBlockIn } from './wholeBlock';

export const DRAG_DATA_TYPE = 'application/json';

/** Hands what is dropped on the text to the extension that knows it. */
export const DropManager = Extension.create({
  name: 'dropManager',

  addStorage: () => ({ dropHandlers: [], fileDropHandlers: [] }),

  onCreate() {
    registerDropHandler(this.editor, {
      type: 'block-drag',
      handleDrop: ({ draggedBlockStartPosition, draggedBlockId }, position) =>
        moveBlock(this.editor, Number(draggedBlockStartPosition), draggedBlockId, position),
    });
  },

  addProseMirrorPlugins() {
    const { editor } = this;
    return [
      new Plugin({
        key: new PluginKey('dropManager'),
        props: {
          handleDrop(view, event, slice, isMove) {
            if (!event.dataTransfer) return false;
            const { files } = event.dataTransfer;
            const block = selectedObjectUnder(view, event);
            const pointed = view.posAtCoords({ left: event.clientX, top: event.clientY })?.pos;
            const position = block?.to ?? (pointed === undefined ? pointed : roomNear(view.state, pointed));
            if (files.length > 0) {
              if (position !== undefined) dropFiles(editor, [...files], position);
              // Otherwise the browser would open the file in place of the page.
              return true;
            }
            const payload = payloadOf(event.dataTransfer);
            if (!payload && block && !isMove) {
              addBeside(view, block, blocksOf(slice, view.state.schema));
              return true;
            }
            if (position === undefined) return false;
            if (!payload) {
              return !block && position !== pointed && dropText(editor, slice, position, isMove);
            }
            const { dropHandlers } = editor.storage.dropManager;
            dropHandlers.find(({ type }) => type === payload.type)?.handleDrop(payload, position);
            return true;
          },
        },
      }),
    ];
  },
});

/** What is dropped on a selected picture or the like goes behind it, wherever on it that was. */
function selectedObjectUnder(view: EditorView, { target }: DragEvent): NodeSelection | undefined {
  const block = wholeBlockIn(view.state);
  return block?.node.isLeaf && view.nodeDOM(block.from)?.contains(target as Node) ? block : undefined;
}

/** Rows and sections hold no text: what is dropped beside the columns in them goes into the nearest one. */
function roomNear(state: EditorState, position: number): number {
  const { parent, nodeBefore, nodeAfter } = state.doc.resolve(position);
  const { paragraph } = state.schema.nodes;
  const hasRoom = !paragraph || parent.type.contentMatch.matchType(paragraph);
  if (hasRoom || !(nodeBefore ?? nodeAfter)?.type.spec.isolating) return position;
  return roomNear(state, position + (nodeBefore ? -1 : 1));
}

function dropText(editor: Editor, slice: Slice, position: number, isMove: boolean): boolean {
  const blocks = Fragment.from(blocksOf(slice, editor.schema));
  const place = editor.state.doc.resolve(position);
  // Whole rows and sections find a place of their own.
  if (!place.parent.canReplace(place.index(), place.index(), blocks)) return false;
  return editor
    .chain()
    .command(({ tr }) => Boolean(isMove ? tr.deleteSelection() : tr))
    .command(({ tr, commands }) => commands.insertContentAt(tr.mapping.map(position), blocks))
    .focus()
    .run();
}

/** Files that one handler takes go to it together; from last to first all keep the order they came in. */
function dropFiles(editor: Editor, files: File[], position: number): void {
  const { fileDropHandlers } = editor.storage.dropManager;
  const handlerOf = ({ type }: File) => fileDropHandlers.find(({ mimeTypes }) => mimeTypes.includes(type));
  const taken = files.filter(handlerOf);
  while (taken.length > 0) {
    const handler = handlerOf(taken.at(-1)!);
    const start = taken.findLastIndex((file) => handlerOf(file) !== handler) + 1;
    handler?.handleDrop(taken.splice(start), position);
  }
}

function payloadOf(data: DataTransfer): ({ type: string } & Record<string, unknown>) | undefined {
  try {
    const payload = JSON.parse(data.getData(DRAG_DATA_TYPE));
    return typeof payload?.type === 'string' ? payload : undefined;
  } catch {
    return undefined;
  }
}

/** The id makes sure of the block: the drag may have begun elsewhere, or somebody else may write meanwhile. */
function moveBlock(editor: Editor, start: number, id: unknown, target: number): void {
  const { doc } = editor.state;
  const node = start >= 0 && start < doc.content.size ? doc.nodeAt(start) : null;
  if (!node || node.attrs.id !== id) return;
  const end = start + node.nodeSize;
  if (target > start && target < end) return;
  const { rangeModifiers } = editor.storage.insertionManager;
  const point = { from: target, to: target };
  const { from } = rangeModifiers.reduce((range, { modify }) => modify(editor, range), point);
  if (from >= start && from <= end) return;
  if (!canInsert(editor, from, node.toJSON())) return;
  editor
    .chain()
    .command(({ tr }) => Boolean(tr.delete(start, end)))
    .command(({ tr, commands }) => commands.insertContentAt(tr.mapping.map(from), node))
    // The steps are carried out together, also when the last one found no place for the block.
    .command(({ tr }) => positionOf(node, tr.doc) !== undefined || !tr.setMeta('preventDispatch', true))
    .run();
}
