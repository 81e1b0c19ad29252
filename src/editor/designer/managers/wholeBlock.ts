import { Fragment, type Node, type NodeType, Slice } from '@tiptap/pm/model';
import { AllSelection, type EditorState, NodeSelection, Selection, TextSelection } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';

/**
 * While a block is selected as a whole, nothing that comes in takes its place: it goes behind the block, or to its end
 * where only that is possible, as with a column.
 */
export function wholeBlockIn({ doc, selection }: EditorState): NodeSelection | undefined {
  if (selection instanceof NodeSelection) return selection.node.isBlock ? selection : undefined;
  // A text of empty sections has no place for a cursor: all of it is selected from the start.
  const hasCursor = !(selection instanceof AllSelection) || Selection.findFrom(doc.resolve(0), 1, true);
  return hasCursor ? undefined : NodeSelection.create(doc, 0);
}

export function placeBeside({ node, to, $to }: NodeSelection, type: NodeType): number | undefined {
  if ($to.parent.canReplaceWith($to.index(), $to.index(), type)) return to;
  let end: number = to;
  for (let inner: Node | null = node; inner && !inner.isLeaf; inner = inner.lastChild) {
    end--;
    if (inner.canReplaceWith(inner.childCount, inner.childCount, type)) return end;
  }
  for (let depth = $to.depth; depth > 0; depth--) {
    const index = $to.indexAfter(depth - 1);
    if ($to.node(depth - 1).canReplaceWith(index, index, type)) return $to.after(depth);
  }
  return undefined;
}

/** Gives the cursor a new paragraph. Some texts have no room for one, such as a list of files. */
export function beginTextBeside(view: EditorView, block: NodeSelection): boolean {
  const { tr, schema } = view.state;
  const paragraph = schema.nodes.paragraph?.create();
  const place = paragraph && placeBeside(block, paragraph.type);
  if (!paragraph || place === undefined) return false;
  tr.insert(place, paragraph);
  view.dispatch(tr.setSelection(TextSelection.create(tr.doc, place + 1)).scrollIntoView());
  return true;
}

/** Writes there, and lets signs such as "#" or "/" do what they do elsewhere. */
export function writeBeside(view: EditorView, block: NodeSelection, text: string): void {
  if (!beginTextBeside(view, block) || !text) return;
  const { from } = view.state.selection;
  const transaction = () => view.state.tr.insertText(text, from).scrollIntoView();
  if (view.someProp('handleTextInput', (handle) => handle(view, from, from, text, transaction))) return;
  view.dispatch(transaction());
}

/** Words can go on in it, which they cannot in a picture or a box. */
export const isRunningText = ({ isLeaf, type }: Node): boolean => !isLeaf && !type.spec.isolating;

/** Adds blocks, and leaves the cursor or the selection where the next ones follow them. */
export function addBeside(view: EditorView, block: NodeSelection, nodes: Node[], tr = view.state.tr): void {
  const { paragraph } = view.state.schema.nodes;
  const [first] = nodes;
  const place = first && (placeBeside(block, first.type) ?? (paragraph && placeBeside(block, paragraph)));
  if (place === undefined) return;
  tr.replace(place, place, new Slice(Fragment.from(nodes), 0, 0));
  const end = tr.mapping.map(place);
  view.dispatch(tr.setSelection(TextSelection.near(tr.doc.resolve(end), -1)).scrollIntoView());
  const { doc } = view.state;
  const last = doc.resolve(end).nodeBefore;
  if (!last || isRunningText(last)) return;
  // New blocks get their ids first, and are drawn: Safari would take the selection into the texts that move then.
  setTimeout(() => {
    if (view.isDestroyed || view.state.doc !== doc) return;
    const selection = NodeSelection.create(doc, end - last.nodeSize);
    view.dispatch(view.state.tr.setSelection(selection).scrollIntoView());
  });
}
