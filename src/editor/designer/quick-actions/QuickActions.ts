import { Extension } from '@tiptap/core';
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
});
