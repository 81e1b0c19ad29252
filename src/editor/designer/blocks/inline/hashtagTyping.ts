import { type NodeType, type ResolvedPos, Slice } from '@tiptap/pm/model';
import { type EditorState, Plugin, PluginKey, TextSelection, type Transaction } from '@tiptap/pm/state';
import { ReplaceAroundStep } from '@tiptap/pm/transform';
import type { EditorView } from '@tiptap/pm/view';
import type { Range } from '../../editing';
import { canStandAt } from './inlineNodes';

const TAG = /^#[a-z\d]+$/i;
const TYPED_TAG = /(?:^|\s)(#[a-z\d]+)$/i;

/** Around the position, or right before it. */
export function hashtagAt(place: ResolvedPos): Range | undefined {
  if (place.parent.type.name === 'hashtag') return { from: place.before(), to: place.after() };
  const { nodeBefore, pos } = place;
  return nodeBefore?.type.name === 'hashtag' ? { from: pos - nodeBefore.nodeSize, to: pos } : undefined;
}

/**
 * Typing begins a tag, goes on with it and ends it. The browser puts the cursor at the end of a tag now inside, now
 * outside: here it is always set.
 */
export const hashtagTyping = (type: NodeType) =>
  new Plugin({
    key: new PluginKey('hashtagRecognition'),
    props: {
      handleTextInput(view, from, to, typed) {
        // A word that is still being composed must not be touched.
        if (!view.editable || from !== to || view.composing) return false;
        const place = view.state.doc.resolve(from);
        const before = place.nodeBefore?.textContent;
        if (!before) return false;
        const tag = hashtagAt(place);
        if (tag) {
          if (TAG.test(before + typed)) return writeInside(view, tag, from, typed);
          return place.parent.type === type && endTag(view, from, typed);
        }
        const found = TYPED_TAG.exec(before + typed)?.[1];
        if (!found || !canStandAt(type.name)(place)) return false;
        const start = from - (found.length - typed.length);
        const { tr, schema } = view.state;
        tr.replaceWith(start, from, type.create(null, schema.text(found)));
        view.dispatch(
          tr.setSelection(TextSelection.create(tr.doc, start + 1 + found.length)).scrollIntoView(),
        );
        return true;
      },
      handleDOMEvents: {
        compositionend(view) {
          // The editor takes over the last letters a moment later.
          setTimeout(() => !view.isDestroyed && !view.composing && settleComposed(view), 50);
        },
      },
      handleKeyDown(view, { key }) {
        const { selection } = view.state;
        if (!selection.empty) return false;
        // The paragraph is then split as always.
        if (key === 'Enter' && selection.$from.parent.type === type) endTag(view, selection.from, '');
        return key === 'Backspace' && deleteLastLetter(view);
      },
    },
  });

function writeInside(view: EditorView, tag: Range, position: number, typed: string): true {
  const { tr } = view.state;
  // Right behind the tag means at its end.
  const inside = Math.min(position, tag.to - 1);
  tr.insertText(typed, inside);
  view.dispatch(tr.setSelection(TextSelection.create(tr.doc, inside + typed.length)).scrollIntoView());
  return true;
}

/** What follows the cursor leaves the tag, with the typed text in front of it. */
function endTag(view: EditorView, position: number, typed: string): true {
  const { tr } = view.state;
  const behind = moveOut(tr, position, typed);
  view.dispatch(tr.setSelection(TextSelection.create(tr.doc, behind + typed.length)).scrollIntoView());
  return true;
}

/** Answers where the text stands that was in the tag from the position on. */
function moveOut(transaction: Transaction, position: number, typed = ''): number {
  const { parent, parentOffset } = transaction.doc.resolve(position);
  const text = typed + parent.textBetween(parentOffset, parent.content.size);
  transaction.delete(position, position + parent.content.size - parentOffset);
  if (text) transaction.insert(position + 1, parent.type.schema.text(text));
  return position + 1;
}

/** Phones compose every word: only then it shows whether a tag begins or ends with it. */
function settleComposed(view: EditorView): void {
  const { tr, selection, schema } = view.state;
  const { $from: place, empty } = selection;
  if (!empty) return;
  const type = schema.nodes.hashtag!;
  const isInside = place.parent.type === type;
  const text = isInside ? place.parent.textContent : (place.nodeBefore?.text ?? '');
  if (isInside) {
    const length = /^#[\p{L}\p{N}]*/u.exec(text)?.[0].length ?? 0;
    if (length === text.length) return;
    const end = place.start() + length;
    const behind = moveOut(tr, end);
    if (place.pos > end) tr.setSelection(TextSelection.create(tr.doc, behind + place.pos - end));
  } else {
    const [, tag, rest = ''] = /(?:^|\s)(#[a-z\d]+)([^a-z\d#]*)$/i.exec(text) ?? [];
    if (!tag || !canStandAt(type.name)(place)) return;
    const end = place.pos - rest.length;
    tr.replaceWith(end - tag.length, end, type.create(null, schema.text(tag)));
    // Without anything behind it the tag goes on.
    if (!rest) tr.setSelection(TextSelection.create(tr.doc, end + 1));
  }
  view.dispatch(tr);
}

/** Right behind a tag Backspace goes on inside it. */
function deleteLastLetter(view: EditorView): boolean {
  const { tr, selection } = view.state;
  const { nodeBefore } = selection.$from;
  if (nodeBefore?.type.name !== 'hashtag') return false;
  const end = selection.from - 1;
  const last = [...nodeBefore.textContent].at(-1)?.length ?? 0;
  tr.delete(end - last, end);
  view.dispatch(tr.setSelection(TextSelection.create(tr.doc, end - last)).scrollIntoView());
  return true;
}

/** Without "#" and a first letter the words of a tag are words again. */
export const plainWhatIsNone = (type: NodeType) =>
  new Plugin({
    key: new PluginKey('hashtagOrPlain'),
    appendTransaction(transactions, _earlier, state) {
      if (!transactions.some(({ docChanged }) => docChanged)) return null;
      return unwrapOthers(state, type);
    },
  });

function unwrapOthers({ doc, tr }: EditorState, type: NodeType) {
  doc.descendants((node, position) => {
    if (node.type !== type || /^#[\p{L}\p{N}]/u.test(node.textContent)) return;
    const from = tr.mapping.map(position);
    const to = from + node.nodeSize;
    tr.step(new ReplaceAroundStep(from, to, from + 1, to - 1, Slice.empty, 0, true));
  });
  return tr.docChanged ? tr : null;
}
