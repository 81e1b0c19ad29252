import { Extension } from '@tiptap/core';
import { Fragment, type Node } from '@tiptap/pm/model';
import type { EditorState } from '@tiptap/pm/state';
import { fitNodes } from '../document/fit';
import type { EditorNode } from '../document/types';
import { canInsert, type Range } from '../editing';
import type { RangeModifier } from '../storages';
import { placeBeside, wholeBlockIn } from './wholeBlock';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    insertionManager: {
      /** Puts blocks in the place of the selection, where they may stand there. */
      insert: (content: EditorNode | EditorNode[]) => ReturnType;
      /** The same at a position, or in the place of a range. */
      insertAt: (place: number | Range, content: EditorNode | EditorNode[]) => ReturnType;
    };
  }
}

/** Decides where blocks may be inserted, and what happens around that. */
export const InsertionManager = Extension.create({
  name: 'insertionManager',

  addStorage: () => ({ rules: [], rangeModifiers: [leaveTextAtItsEdge] }),

  addCommands: () => ({
    insert:
      (content) =>
      ({ commands, state: { selection } }) =>
        commands.insertAt({ from: selection.from, to: selection.to }, content),

    insertAt:
      (place, content) =>
      ({ editor, state, tr, dispatch, commands }) => {
        const { rules, rangeModifiers } = editor.storage.insertionManager;
        const range = rangeModifiers.reduce<Range>(
          (earlier, { modify }) => modify(editor, earlier),
          typeof place === 'number'
            ? { from: place, to: place }
            : keepWholeBlock(state, place, [content].flat()[0]?.type),
        );
        if (!canInsert(editor, range.from, content)) return false;
        const nodes = fitNodes([content].flat(), editor.schema);
        const [first] = nodes;
        if (!first) return false;
        if (!dispatch) return true;
        if (!commands.insertContentAt(range, Fragment.from(nodes))) return false;
        const rule = Array.isArray(content)
          ? undefined
          : rules.find(({ nodeName }) => nodeName === content.type);
        const position = positionOf(first, tr.doc);
        if (rule?.onInsert && position !== undefined) {
          setTimeout(() => !editor.isDestroyed && rule.onInsert?.(position));
        }
        return commands.focus();
      },
  }),
});

/** With the cursor at either end of a text, a new block stands beside the text instead of dividing it. */
const leaveTextAtItsEdge: RangeModifier = {
  id: 'text-node-edge-insertion-fix',
  modify({ state: { doc } }, { from, to }) {
    const outside = (position: number) => {
      const { nodeBefore, nodeAfter } = doc.resolve(position);
      if (!nodeBefore && nodeAfter?.isText && position > 0) return position - 1;
      if (!nodeAfter && nodeBefore?.isText && position < doc.content.size) return position + 1;
      return position;
    };
    return { from: outside(from), to: outside(to) };
  },
};

/** Beside a block that is selected as a whole, which stays. */
function keepWholeBlock(state: EditorState, range: Range, typeName: string | undefined): Range {
  const block = wholeBlockIn(state);
  const type = state.schema.nodes[typeName ?? ''];
  if (!block || !type || range.from !== block.from || range.to !== block.to) return range;
  const place = placeBeside(block, type) ?? block.to;
  return { from: place, to: place };
}

/** Room for a new block is made in several ways: only the document tells where it stands now. */
export function positionOf(node: Node, document: Node): number | undefined {
  let found: number | undefined;
  document.descendants((candidate, position) => {
    if (candidate === node) found = position;
    return found === undefined;
  });
  return found;
}
