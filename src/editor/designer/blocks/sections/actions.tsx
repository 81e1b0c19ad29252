/*
 * Holds the actions for sections and rows in one table, which the keyboard shortcuts and the quick
 * actions both use. An action works on the node and position it is given and not on the selection,
 * so callers look these up first, for sections with selectedSection. Both moves find the neighbour
 * through siblingsOf and end in exchange, which replaces the pair in a single transaction.
 */
import type { Editor } from '@tiptap/core';
import { Fragment, type Node } from '@tiptap/pm/model';
import { NodeSelection } from '@tiptap/pm/state';
import type { ReactNode } from 'react';
import { ArrowDownIcon, ArrowUpIcon, BinIcon, CopyIcon, PlusIcon } from '@/design/system';
import type { EditorNode } from '../../document/types';
import { getTopLevelNodesInSelection, type PlacedNode, resolveNodePosition } from '../../editing';
import { duplicateBlock } from '../../frames/tools';

export type ActionId = 'add' | 'move-down' | 'move-up' | 'duplicate' | 'delete';

interface Action {
  icon: ReactNode;
  /** Whether it can do anything with the block where that stands. */
  isPossible?: (editor: Editor, position: number) => boolean;
  /**
   * The position is the one directly before the node in the current document; one from before
   * another change may point elsewhere.
   */
  run: (editor: Editor, node: Node, position: number) => void;
}

/** What can be done with a section, and in the same way with a row of one. */
export const ACTIONS: Record<ActionId, Action> = {
  add: {
    icon: <PlusIcon />,
    // The new block goes directly behind this one. An empty section has size 6, two for each of
    // its three nested nodes, so with one at 0 the next is inserted at 6.
    run: (editor, node, position) =>
      editor.commands.insertAt(position + node.nodeSize, EMPTY[node.type.name] ?? []),
  },
  'move-down': {
    icon: <ArrowDownIcon />,
    isPossible: (editor, position) => Boolean(siblingsOf(editor, position).next),
    run: moveNodeDown,
  },
  'move-up': {
    icon: <ArrowUpIcon />,
    isPossible: (editor, position) => Boolean(siblingsOf(editor, position).previous),
    run: moveNodeUp,
  },
  duplicate: {
    icon: <CopyIcon />,
    run: (editor, node, position) => duplicateBlock({ editor, node, getPos: () => position }),
  },
  delete: {
    icon: <BinIcon />,
    // The last child of a parent cannot be deleted, as a section needs at least one row and a row
    // at least one column.
    isPossible: (editor, position) => {
      const { next, previous } = siblingsOf(editor, position);
      return Boolean(next || previous);
    },
    run: (editor, node, position) =>
      editor
        .chain()
        .focus()
        .deleteRange({ from: position, to: position + node.nodeSize })
        .run(),
  },
};

/**
 * Holds one column because the schema does not allow a row without any.
 */
const EMPTY_ROW: EditorNode = { type: 'sectionRow', content: [{ type: 'sectionColumn' }] };
const EMPTY: Record<string, EditorNode> = {
  section: { type: 'section', content: [EMPTY_ROW] },
  sectionRow: EMPTY_ROW,
};

/** The section that the selection lies in or is; none when it reaches further. */
export function selectedSection(editor: Editor): PlacedNode | undefined {
  const [only, ...others] = getTopLevelNodesInSelection(editor.state);
  // An empty list leaves only undefined, which gives undefined as well.
  return others.length === 0 && only?.node.type.name === 'section' ? only : undefined;
}

/**
 * With a node at 10 and a next one of size 4, the pair is written from 10 on in reverse order, and
 * the node is selected at 14. The last child stays where it is.
 */
export function moveNodeDown(editor: Editor, node: Node, position: number): void {
  const { next } = siblingsOf(editor, position);
  if (next) exchange(editor, position, [next, node], position + next.nodeSize);
}

/**
 * With a node at 14 and a previous one of size 4, the pair starts at 10, where the node then
 * stands and is selected.
 */
export function moveNodeUp(editor: Editor, node: Node, position: number): void {
  const { previous } = siblingsOf(editor, position);
  if (!previous) return;
  const start = position - previous.nodeSize;
  exchange(editor, start, [node, previous], start);
}

/** Two neighbours change places in one step: either both have moved, or nothing has happened. */
function exchange(editor: Editor, start: number, nodes: [Node, Node], selected: number): void {
  const { tr } = editor.state;
  const place = tr.doc.resolve(start);
  // Asks the schema whether the parent accepts the two in the new order; if not, nothing is
  // dispatched.
  if (!place.parent.canReplace(place.index(), place.index() + 2, Fragment.from(nodes))) return;
  tr.replaceWith(start, start + nodes[0].nodeSize + nodes[1].nodeSize, nodes);
  // The selection is made on tr.doc, since the selected position counts in the document after the
  // exchange.
  editor.view.dispatch(tr.setSelection(NodeSelection.create(tr.doc, selected)).scrollIntoView());
}

/**
 * The position lies before the node, so nodeBefore is the previous sibling and index() is the
 * node's own index. At either end of the parent the missing neighbour is null.
 */
function siblingsOf(editor: Editor, position: number) {
  const place = resolveNodePosition(editor, position);
  return { previous: place?.nodeBefore, next: place?.parent.maybeChild(place.index() + 1) };
}
