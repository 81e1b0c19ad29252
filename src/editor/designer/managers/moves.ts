import { Extension } from '@tiptap/core';
import { type Node, NodeRange } from '@tiptap/pm/model';
import { type EditorState, NodeSelection, TextSelection, type Transaction } from '@tiptap/pm/state';
import { isFullscreen, type PlacedNode } from '../editing';
import { registerShortcut } from '../storages';

type Step = -1 | 1;

/** Moves blocks by keyboard to wherever a mouse can drag them. */
export const BlockMoves = Extension.create({
  name: 'blockMoves',
  onCreate() {
    const shortcut = (id: string, key: string) =>
      registerShortcut(this.editor, {
        id: `move-block-${id}`,
        label: `designer.shortcut.move-block-${id}`,
        keySequence: ['{alt}', key],
      });
    shortcut('up', '↑');
    shortcut('down', '↓');
  },
  addKeyboardShortcuts() {
    const move = (step: Step) => () => {
      const { state, view } = this.editor;
      const block = isFullscreen(this.editor) && selectedBlock(state);
      if (!block) return false;
      const target = nextPlace(state.doc, block, step);
      if (target !== undefined) view.dispatch(moveTo(state, block, target));
      return true;
    };
    return { 'Alt-ArrowUp': move(-1), 'Alt-ArrowDown': move(1) };
  },
});

/** The innermost block with a frame of its own that holds the whole selection. */
function selectedBlock({ selection }: EditorState): PlacedNode | undefined {
  const { $from, $to, from, to } = selection;
  if (selection instanceof NodeSelection && isBlockIn($from.parent, selection.node)) {
    return { node: selection.node, from, to };
  }
  for (let depth = $from.sharedDepth(to); depth > 0; depth--) {
    const node = $from.node(depth);
    if (!isBlockIn($from.node(depth - 1), node)) continue;
    const range = new NodeRange($from, $to, depth - 1);
    return { node, from: range.start, to: range.end };
  }
  return undefined;
}

const isBlockIn = (parent: Node, node: Node) => isContainer(parent) && node.type.isInGroup('block');

/** Not lists and quotes, through which a block would have to go step by step. */
const isContainer = ({ type }: Node) => type.name === 'doc' || Boolean(type.spec.isolating);

/** Behind or in front of its neighbour, inside it, or outside of what is around both. */
function nextPlace(doc: Node, { node, from, to }: PlacedNode, step: Step): number | undefined {
  for (let position = (step < 0 ? from : to) + step; position >= 0 && position <= doc.content.size; ) {
    const place = doc.resolve(position);
    const index = place.index();
    if (isContainer(place.parent) && place.parent.canReplaceWith(index, index, node.type)) return position;
    position += step;
  }
  return undefined;
}

/** In one step, with the selection as it was. */
function moveTo({ tr, selection }: EditorState, { node, from, to }: PlacedNode, target: number): Transaction {
  tr.delete(from, to);
  const start = tr.mapping.map(target);
  tr.insert(start, node);
  const offset = start - from;
  tr.setSelection(
    selection instanceof NodeSelection
      ? NodeSelection.create(tr.doc, selection.from + offset)
      : TextSelection.create(tr.doc, selection.anchor + offset, selection.head + offset),
  );
  return tr.scrollIntoView();
}
