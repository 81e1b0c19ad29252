import { Fragment, type Node } from '@tiptap/pm/model';
import { toBlockDocument } from './convert';
import type { BlockDocument, EditorNode } from './types';

const known = new WeakMap<Node, EditorNode>();

/** What nobody has touched since is the same record as before: a letter in a long text converts one block. */
export function toRecord(node: Node): EditorNode {
  const earlier = known.get(node);
  if (earlier) return earlier;
  const record: EditorNode = node.isText ? node.toJSON() : node.copy(Fragment.empty).toJSON();
  if (node.childCount > 0) record.content = node.children.map(toRecord);
  known.set(node, record);
  return record;
}

/** The text as its owner stores it: without the empty paragraphs at its end. */
export function storedDocument(node: EditorNode): BlockDocument {
  const { ids = [], blocks = {} } = toBlockDocument(node) ?? {};
  const isFilled = (id: string) => blocks[id]?.type !== 'paragraph' || blocks[id].children;
  const length = ids.findLastIndex(isFilled) + 1;
  for (const id of ids.splice(length)) delete blocks[id];
  return { content: ids, blocks };
}
