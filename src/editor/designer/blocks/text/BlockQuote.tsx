/*
 * Turns the Tiptap blockquote into a block of paragraphs with its own text block view, a toolbar
 * item and a keyboard shortcut. Button and keys both end in toggleQuote, so its handling of lists
 * applies to either.
 */
import type { Editor } from '@tiptap/core';
import { Blockquote } from '@tiptap/extension-blockquote';
import { BlockQuoteIcon } from '@/design/system';
import { registerShortcut, registerToolbarItem } from '../../storages';
import { ContextualTextToolbar } from '../../toolbar/ContextualTextToolbar';
import '../blocks.css';
import { textBlockView } from './textBlock';

const LABEL = 'extensions.block-quote.toolbar';

/** Sets paragraphs apart. */
export const BlockQuote = Blockquote.extend({
  name: 'blockQuote',
  content: 'paragraph*',
  priority: 101,

  renderHTML: () => ['div', 0],

  addNodeView() {
    return textBlockView(this.editor, {
      element: 'blockquote',
      label: LABEL,
      Toolbar: ContextualTextToolbar,
    });
  },

  addKeyboardShortcuts: () => ({
    'Mod-Shift-b': ({ editor }) => toggleQuote(editor),
  }),

  onCreate() {
    const { editor, name } = this;
    registerToolbarItem(
      editor,
      {
        id: 'block-quote',
        name: LABEL,
        order: 8,
        icon: <BlockQuoteIcon />,
        isActiveOnSelection: () => editor.isActive(name),
        onClick: () => toggleQuote(editor),
      },
      'layout',
    );
    // Names the same keys as addKeyboardShortcuts; the two have to change together.
    registerShortcut(editor, { id: 'block-quote', label: LABEL, keySequence: ['{cmd}', 'SHIFT', 'B'] });
  },
});

/**
 * Returns true whatever the chain achieved, so the shortcut counts as handled.
 */
function toggleQuote(editor: Editor): true {
  const chain = editor.chain().focus();
  // A quote holds paragraphs only: the text leaves its list first.
  if (editor.isActive('listItem')) chain.liftListItem('listItem');
  // Both steps run in one chain and thus one transaction.
  chain.toggleBlockquote().run();
  return true;
}
