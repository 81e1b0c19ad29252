import { type Editor, Extension } from '@tiptap/core';
import { UndoRedo } from '@tiptap/extensions';
import { RedoIcon, UndoIcon } from '@/design/system';
import { isFullscreen } from './editing';
import { registerShortcut, registerSidebarPanel, registerToolbarItem } from './storages';

const STEPS = [
  { id: 'undo', icon: <UndoIcon />, keySequence: ['{cmd}', 'Z'] },
  { id: 'redo', icon: <RedoIcon />, keySequence: ['{cmd}', 'SHIFT', 'Z'] },
] as const;

/** Undo and redo with their tools. Designers without it have the keys only. */
export const History = UndoRedo.extend({
  name: 'history',
  onCreate() {
    const { editor } = this;
    if (!isFullscreen(editor)) registerHistoryTools(editor);
    STEPS.forEach(({ id, icon, keySequence }, order) => {
      const label = `extensions.history.toolbar.${id}`;
      registerShortcut(editor, { id, label, keySequence: [...keySequence] });
      registerSidebarPanel(
        editor,
        { id, label, icon, order, position: 'left', onClick: () => editor.chain().focus()[id]().run() },
        'tools',
      );
    });
  },
});

/** Apple's keyboards report this key without Shift: with nothing left to redo, it would undo. */
export const RedoKey = Extension.create({
  name: 'redoKey',
  priority: 1001,
  addKeyboardShortcuts: () => ({ 'Mod-Shift-z': ({ editor }) => editor.commands.redo() || true }),
});

/** In shared texts, too, where each takes back what they wrote themselves. */
export function registerHistoryTools(editor: Editor): void {
  STEPS.forEach(({ id, icon }, index) => {
    registerToolbarItem(
      editor,
      {
        id,
        icon,
        name: `extensions.history.toolbar.${id}`,
        order: (index + 1) / 10,
        onClick: () => editor.chain().focus()[id]().run(),
        isAvailable: () => editor.can()[id](),
      },
      'history',
    );
  });
}
