import { type Editor, Extension, findParentNode } from '@tiptap/core';
import { NodeSelection, Plugin, PluginKey, TextSelection } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';
import { beginTextBeside, wholeBlockIn, writeBeside } from './wholeBlock';

/** While a block is selected as a whole, typing does not replace it: the words go behind it. */
export const KeyboardManager = Extension.create({
  name: 'keyboardManager',
  addProseMirrorPlugins: () => [
    new Plugin({
      key: new PluginKey('keyboardManager'),
      props: {
        handleKeyDown(view, { key }) {
          const block = key === 'Enter' && wholeBlockIn(view.state);
          if (block) beginTextBeside(view, block);
          return Boolean(block);
        },
        handleTextInput(view, _from, _to, text) {
          const block = wholeBlockIn(view.state);
          if (block) writeBeside(view, block, text);
          return Boolean(block);
        },
      },
      view(view) {
        const listeners = new AbortController();
        const options = { capture: true, signal: listeners.signal };
        view.dom.addEventListener('beforeinput', (event) => takeInput(view, event), options);
        view.dom.addEventListener('compositionstart', () => takeComposition(view), options);
        return { destroy: () => listeners.abort() };
      },
    }),
  ],
});

/** The block, while what one writes is meant for the text and not for a field among the block's tools. */
const blockToWriteBeside = (view: EditorView) =>
  view.editable && view.root.activeElement === view.dom ? wholeBlockIn(view.state) : undefined;

/**
 * Dictation, windows with emojis and the keyboards of phones write without pressing keys. The browser would put their
 * words into the frame of the block.
 */
function takeInput(view: EditorView, event: InputEvent): void {
  // Safari writes and deletes where the cursor was, also while a tool has the focus.
  if (event.target === view.dom && view.root.activeElement !== view.dom) event.preventDefault();
  const block = blockToWriteBeside(view);
  if (!block || event.isComposing) return;
  const { inputType, data, dataTransfer } = event;
  if (inputType.startsWith('delete')) view.dispatch(view.state.tr.deleteSelection().scrollIntoView());
  else if (inputType.startsWith('insert')) {
    writeBeside(view, block, data ?? dataTransfer?.getData('text/plain') ?? '');
  } else return;
  event.preventDefault();
}

/**
 * No browser lets go of a composition: it gets a place of its own before it writes. Some return to where the selection
 * was as soon as the first letter stands, which would break the word off there.
 */
function takeComposition(view: EditorView): void {
  const block = blockToWriteBeside(view);
  if (!block || !beginTextBeside(view, block)) return;
  const { node } = view.domAtPos(view.state.selection.from);
  const stay = ({ isComposing }: Event & { isComposing?: boolean }) => {
    if (isComposing) getSelection()?.collapse(node, node.childNodes.length);
  };
  window.addEventListener('input', stay, { capture: true, once: true });
  const end = () => window.removeEventListener('input', stay, { capture: true });
  view.dom.addEventListener('compositionend', end, { once: true });
}

/** Select-all takes in the list or quote first, or the paragraph, and everything after that. */
export const SelectionManager = Extension.create({
  name: 'selectionManager',
  addProseMirrorPlugins: () => [keepWholeBlock()],
  addKeyboardShortcuts: () => ({
    'Mod-a': ({ editor }) => SCOPES.some((types) => selectContent(editor, types)),
  }),
});

/**
 * Safari takes the selection into the texts of a block that is drawn anew. What the browser says then does not count,
 * unless somebody presses or types meanwhile.
 */
function keepWholeBlock(): Plugin {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = () => {
    clearTimeout(timer);
    timer = undefined;
  };
  return new Plugin({
    key: new PluginKey('selectionManager'),
    view: () => ({
      update({ state }, { doc }) {
        if (state.doc === doc) return;
        end();
        timer = setTimeout(end);
      },
      destroy: end,
    }),
    props: {
      createSelectionBetween({ state: { doc, selection } }, $anchor) {
        const isMeant = timer !== undefined && $anchor.doc === doc && selection instanceof NodeSelection;
        return isMeant ? selection : null;
      },
      handleDOMEvents: { pointerdown: end, keydown: end },
    },
  });
}

const SCOPES = [
  ['unorderedList', 'orderedList', 'blockQuote'],
  ['paragraph', 'bigHeading', 'mediumHeading', 'smallHeading'],
];

/** Selects all that the innermost such block holds. Answers false when the selection reaches that far already. */
function selectContent({ state, view }: Editor, types: string[]): boolean {
  const { doc, selection, tr } = state;
  const scope = findParentNode(({ type }) => types.includes(type.name))(selection);
  if (!scope) return false;
  if (scope.node.content.size === 0) return true;
  const end = doc.resolve(scope.start + scope.node.content.size);
  const whole = TextSelection.between(doc.resolve(scope.start), end);
  if (selection.from <= whole.from && selection.to >= whole.to) return false;
  view.dispatch(tr.setSelection(whole));
  return true;
}
