/*
 * Opens the quick actions menu in a flyout, in two ways. The shortcut shows all registered pages;
 * a "/" typed into an empty textblock shows one page of blocks. In the second way the slash goes
 * into the document first, and the menu then takes over whatever was typed after it. A chosen
 * entry clears the textblock before it acts, while a search without a match, or a dismissal, puts
 * the typed text back behind the slash.
 */
import { type Editor, Extension } from '@tiptap/core';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { allBlocksPage } from '../storages';
import { designerText } from '../texts';
import { openDesignerFlyout } from './flyout';
import { QuickActionsMenu } from './QuickActionsMenu';

/** The menu of everything that the keyboard can do here. */
export const QuickActions = Extension.create({
  name: 'quickActions',
  priority: 101,
  addStorage: () => ({ pages: [] }),
  addKeyboardShortcuts: () => ({
    'Mod-Shift-k': ({ editor }) => {
      const onCancel = () => flyout.close();
      const flyout = openDesignerFlyout({
        component: QuickActionsMenu,
        props: { editor, onCancel },
        editor,
        zIndex: 10,
      });
      return true;
    },
  }),
  addProseMirrorPlugins() {
    const { editor } = this;
    return [
      new Plugin({
        key: new PluginKey('slash'),
        props: {
          handleTextInput({ state: { selection }, composing }, _from, _to, text) {
            const { parent } = selection.$from;
            const isFirst = parent.isTextblock && parent.content.size === 0;
            // Returning false leaves the insertion of the slash to the editor, so the menu waits
            // for a timeout to find it in the document.
            if (text === '/' && isFirst && !composing) setTimeout(openBlocks, 0, editor);
            return false;
          },
        },
      }),
    ];
  },
});

/** A "/" where nothing is written yet offers all blocks. Whoever wants none of them keeps what they typed. */
function openBlocks(editor: Editor): void {
  // The editor may have gone between the keystroke and this timeout.
  if (editor.isDestroyed) return;
  const page = allBlocksPage(editor);
  let typed = '';
  const keepTyped = () => typed && editor.commands.insertContent({ type: 'text', text: typed });
  const flyout = openDesignerFlyout({
    component: QuickActionsMenu,
    props: {
      editor,
      firstPage: {
        ...page,
        items: page.items.map((item) => ({
          ...item,
          // One searches in one's own language.
          label: designerText(item.label),
          doAction() {
            const { $from } = editor.state.selection;
            editor.commands.deleteRange({ from: $from.start(), to: $from.end() });
            item.doAction();
          },
        })),
      },
      onCancel: () => flyout.close(),
      takeWritten() {
        const { $from } = editor.state.selection;
        const written = $from.parent.textContent.replace(/^\//, '');
        // With "/hea" in the paragraph, "hea" is handed over and its three characters are cut from
        // the end; the slash stays, so that typed text can return behind it.
        editor.commands.deleteRange({ from: $from.end() - written.length, to: $from.end() });
        return written;
      },
      onSearch(search: string, hasMatch: boolean) {
        typed = search;
        if (hasMatch) return;
        flyout.close();
        // At once: the next letter is on its way.
        editor.view.focus();
        // Closing from here does not run onClose, so the text has to be put back explicitly.
        keepTyped();
      },
    },
    editor,
    zIndex: 10,
    onClose: keepTyped,
  });
}
