import { type Editor, Extension, findParentNode } from '@tiptap/core';
import { NodeSelection, Plugin, PluginKey, TextSelection } from '@tiptap/pm/state';

/** While a block is selected as a whole, typing does not replace it. */
export const KeyboardManager = Extension.create({
  name: 'keyboardManager',
  addProseMirrorPlugins: () => [
    new Plugin({
      key: new PluginKey('keyboardManager'),
      props: {
        handleKeyDown: ({ state }, event) => isBlockSelected(state.selection) && wouldWrite(event),
        // The keyboards of phones name no keys.
        handleTextInput: ({ state }) => isBlockSelected(state.selection),
      },
    }),
  ],
});

const isBlockSelected = (selection: unknown): boolean =>
  selection instanceof NodeSelection && selection.node.isBlock;

function wouldWrite(event: KeyboardEvent): boolean {
  if (['Enter', 'Delete'].includes(event.key)) return true;
  // On some keyboards a character takes Control and Alt together.
  const isCommand = event.metaKey || (event.ctrlKey && !event.getModifierState('AltGraph'));
  return event.key.length === 1 && !isCommand;
}

/** Select-all takes in the list or quote first, or the paragraph, and everything after that. */
export const SelectionManager = Extension.create({
  name: 'selectionManager',
  addKeyboardShortcuts: () => ({
    'Mod-a': ({ editor }) => SCOPES.some((types) => selectContent(editor, types)),
  }),
});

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
