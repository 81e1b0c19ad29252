import { Fragment, Mark, type Node, type NodeType, type Schema } from '@tiptap/pm/model';
import { v4 } from 'uuid';
import type { EditorMark, EditorNode } from './types';

/**
 * The nodes of a stored, pasted or dropped text as this editor can hold them: what it does not know or what may
 * not stand at its place is left out, and what has to be there is added. Each editor has its own kinds of blocks,
 * and refuses a text with a single foreign one as a whole.
 */
export function fitDocument({ content = [] }: EditorNode, schema: Schema): Node {
  const type = schema.topNodeType;
  return type.create(null, fitChildren(content, type, schema, new Set()));
}

export function fitNodes(nodes: EditorNode[], schema: Schema): Node[] {
  const ids = new Set<string>();
  return nodes.flatMap((node) => fitNode(node, schema, ids) ?? []);
}

function fitNode(json: EditorNode, schema: Schema, ids: Set<string>): Node | undefined {
  const marks = marksOf(json.marks ?? [], schema);
  if (json.type === 'text') return json.text ? schema.text(json.text, marks) : undefined;
  const type = Object.hasOwn(schema.nodes, json.type) ? schema.nodes[json.type] : undefined;
  if (!type) return undefined;
  const attributes = { ...json.attrs };
  // A text that names one block twice would lose the first with the next change.
  if (typeof attributes.id === 'string') {
    if (ids.has(attributes.id)) attributes.id = v4();
    else ids.add(attributes.id);
  }
  return type.create(attributes, fitChildren(json.content ?? [], type, schema, ids), marks);
}

function fitChildren(children: EditorNode[], type: NodeType, schema: Schema, ids: Set<string>): Fragment {
  let match = type.contentMatch;
  const fitting: Node[] = [];
  for (const child of children) {
    const node = fitNode(child, schema, ids);
    const next = node && match.matchType(node.type);
    if (!next) continue;
    match = next;
    fitting.push(node.mark(type.allowedMarks(node.marks)));
  }
  const missing = match.fillBefore(Fragment.empty, true) ?? Fragment.empty;
  return Fragment.from(fitting).append(missing);
}

const marksOf = (marks: EditorMark[], schema: Schema): readonly Mark[] =>
  marks.reduce<readonly Mark[]>(
    (set, { type, attrs }) =>
      Object.hasOwn(schema.marks, type) ? (schema.marks[type]?.create(attrs).addToSet(set) ?? set) : set,
    Mark.none,
  );
