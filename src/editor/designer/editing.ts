import { type Editor, getTextBetween, getTextSerializersFromSchema } from '@tiptap/core';
import type { MarkType, Node, ResolvedPos } from '@tiptap/pm/model';
import type { EditorState } from '@tiptap/pm/state';
import type { EditorNode } from './document/types';

export interface Range {
  from: number;
  to: number;
}

/** Frames, labels and contextual toolbars belong to this mode alone. */
export const isFullscreen = (editor: Editor): boolean => editor.storage.configuration.isFullscreen;

/** Whether a block, or each of several, may stand at a position; some blocks are split to make room. */
export function canInsert(editor: Editor, position: number, content: EditorNode | EditorNode[]): boolean {
  if (Array.isArray(content)) return content.every((node) => canInsert(editor, position, node));
  const { schema } = editor;
  const type = Object.hasOwn(schema.nodes, content.type) ? schema.nodes[content.type] : undefined;
  const place = resolveNodePosition(editor, position);
  if (!type || !place) return false;
  const { rules } = editor.storage.insertionManager;
  for (let depth = place.depth; depth >= 0; depth--) {
    const { type: parent } = place.node(depth);
    if (parent.contentMatch.matchType(type)) return true;
    if (!rules.some(({ nodeName, isSplittable }) => nodeName === parent.name && isSplittable)) return false;
  }
  return false;
}

export function getSelectionText(editor: Editor): string {
  const { doc, selection, schema } = editor.state;
  return getTextBetween(doc, selection, {
    blockSeparator: ' ',
    textSerializers: getTextSerializersFromSchema(schema),
  });
}

/** The mark holds at the selection, which does not start where a text begins. */
export function isMarkActiveInsideText(editor: Editor, markName: string): boolean {
  const { $from } = editor.state.selection;
  return editor.isActive(markName) && !($from.textOffset === 0 && $from.nodeAfter?.isText);
}

/** All the text of the node that the selection starts in, or in front of. */
export const getTextAtSelection = ({ state: { doc, selection } }: Editor): string =>
  doc.nodeAt(selection.from)?.textContent ?? '';

export interface PlacedNode extends Range {
  node: Node;
}

/** The outermost blocks that the selection touches. */
export function getTopLevelNodesInSelection({ doc, selection }: EditorState): PlacedNode[] {
  const touched: PlacedNode[] = [];
  doc.forEach((node, from) => {
    const to = from + node.nodeSize;
    const isTouched = selection.empty
      ? selection.from >= from && selection.from <= to
      : selection.from < to && selection.to > from;
    if (isTouched) touched.push({ node, from, to });
  });
  return touched;
}

/** Whether the mark is allowed at the cursor, or somewhere in the selected range. */
export function canApplyMark({ doc, selection }: EditorState, markType: MarkType): boolean {
  const isAllowedAt = (place: ResolvedPos) => {
    const next = place.nodeAfter;
    return (next && !next.isText ? next : place.parent).type.allowsMarkType(markType);
  };
  if (selection.empty) return isAllowedAt(selection.$from);
  let isAllowed = false;
  doc.nodesBetween(selection.from, selection.to, (node, position) => {
    if (node.isLeaf && isAllowedAt(doc.resolve(position))) isAllowed = true;
    return !isAllowed;
  });
  return isAllowed;
}

/** For copies, which get ids of their own. */
export function nodeJsonWithoutIds({ attrs, content, ...json }: EditorNode): EditorNode {
  const { id: _id, ...others } = attrs ?? {};
  return {
    ...json,
    ...(Object.keys(others).length > 0 && { attrs: others }),
    ...(content && { content: content.map(nodeJsonWithoutIds) }),
  };
}

/** The block at a position is selected as a whole. */
export const isNodeSelected = (
  { state: { selection } }: Editor,
  position: number | undefined,
  nodeSize: number,
): boolean => position !== undefined && selection.from === position && selection.to === position + nodeSize;

/** Nothing for a position outside the document: views and timers may hold an old one. */
export function resolveNodePosition(
  { state: { doc } }: Editor,
  position: number | undefined,
): ResolvedPos | undefined {
  if (position === undefined || position < 0 || position > doc.content.size) return undefined;
  return doc.resolve(position);
}

/** Changes settings of a block. Unlike a new markup it leaves the block selected. */
export function setNodeAttributes(
  editor: Editor,
  position: number | undefined,
  attributes: Record<string, unknown>,
): void {
  if (position === undefined) return;
  const transaction = editor.state.tr;
  for (const [name, value] of Object.entries(attributes)) {
    transaction.setNodeAttribute(position, name, value);
  }
  editor.view.dispatch(transaction);
}
