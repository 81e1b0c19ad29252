/*
 * Offers three ways to an emoji, all of which end in plain text in the document. Suggestions and
 * picker meet in `chooseEmoji`, which also counts the use; the input rule replaces a complete
 * `:name:` directly. The list is loaded when the editor is created, because the rule has to decide
 * at once from what `getEmojis` holds.
 */
import { type Editor, Extension, InputRule } from '@tiptap/core';
import { EmojiIcon } from '@/design/system';
import type { Range } from '../../editing';
import { openDesignerFlyout } from '../../quick-actions/flyout';
import { registerToolbarItem } from '../../storages';
import { createSuggestionPlugin } from '../suggestions/suggestionPlugin';
import { EmojiLine, EmojiPicker } from './EmojiPicker';
import { type EmojiRecord, getEmojis, loadEmojis, recordEmojiUse, searchEmojis } from './emojis';
import './emoji.css';

/** Emojis by a picker, by suggestions after ":", or by a whole name between colons. They are stored as text. */
export const Emoji = Extension.create({
  name: 'emoji',
  priority: 101,

  addInputRules() {
    return [
      new InputRule({
        find: /(?:^|\s)(:([\w-]+):)$/,
        // The match may begin with a blank that must stay. For " :smile:" `whole` has 8 characters
        // and `typed` 7, so the replacement starts at `range.from` + 1; at the start of a text
        // both are equally long and it starts at `range.from`.
        handler: ({ state: { tr }, range, match: [whole, typed = '', id] }) => {
          const emoji = getEmojis().find((candidate) => candidate.id === id);
          // An unknown name, or a list not loaded yet, leaves the text as it was typed.
          if (!emoji) return null;
          tr.insertText(emoji.value, range.from + whole.length - typed.length, range.to);
        },
      }),
    ];
  },

  addProseMirrorPlugins() {
    const { editor } = this;
    return [
      createSuggestionPlugin<EmojiRecord>({
        key: 'emojiSuggestion',
        editor,
        preCursorRegexp: /(?:^|\s)(:)([\w-]*)$/,
        postCursorRegexp: /^[\w-]*/,
        // Unlike the input rule, this can wait for the list to arrive.
        fetchSuggestions: async (query) => searchEmojis(query, await loadEmojis()),
        fetchDebounceTime: 300,
        look: {
          texts: {
            instructions: 'extensions.emoji.screen-reader.instructions',
            empty: 'extensions.emoji.no-results',
          },
          toText: ({ name }) => name,
          renderItem: (emoji) => <EmojiLine {...emoji} />,
        },
        onSelect: (emoji, range) => chooseEmoji(editor, range, emoji),
      }),
    ];
  },

  onCreate() {
    const { editor } = this;
    loadEmojis().catch(reportError);
    registerToolbarItem(
      editor,
      {
        id: 'emoji',
        name: 'extensions.emoji.toolbar',
        order: 12,
        icon: <EmojiIcon />,
        onClick: pickerToggle(editor),
      },
      'media',
    );
  },
});

function chooseEmoji(editor: Editor, range: Range, { id, value }: EmojiRecord): void {
  recordEmojiUse(id);
  editor.chain().focus().insertContentAt(range, { type: 'text', text: value }).run();
}

/** Opens the picker, or closes it. */
function pickerToggle(editor: Editor): () => void {
  // Held by the closure, so each editor's button knows its own picker and the flag of its last
  // closing.
  let picker: { close: () => void } | undefined;
  let isClosedByPress = false;
  const close = () => {
    picker?.close();
    picker = undefined;
  };
  return () => {
    // The press on the button has closed it as any press outside does.
    if (isClosedByPress) return;
    if (picker) return close();
    picker = openDesignerFlyout({
      component: EmojiPicker,
      props: {
        onChoose(emoji: EmojiRecord) {
          close();
          // Read at the moment of choosing, so the emoji replaces what is selected now, not what
          // was selected when the picker opened.
          const { from, to } = editor.state.selection;
          chooseEmoji(editor, { from, to }, emoji);
        },
      },
      editor,
      onClose(event) {
        picker = undefined;
        if (event?.type !== 'pointerdown') return;
        // A press on the button comes as pointerdown, pointerup, click. The first closes the
        // picker, and without this flag the click would open it again.
        isClosedByPress = true;
        // The click follows pointerup, so the flag has to outlast it a little.
        const forget = () => setTimeout(() => (isClosedByPress = false), 100);
        document.addEventListener('pointerup', forget, { once: true });
      },
    });
  };
}
