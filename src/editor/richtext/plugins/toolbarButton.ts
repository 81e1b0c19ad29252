import type { Editor } from 'hugerte';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';

interface ToolbarButton {
  name: string;
  /** One of the component's own icons, or a drawing. */
  icon: string;
  /** The key of its text. */
  tooltip: string;
  /** The button looks pressed while the selection lies in such an element. */
  activeIn?: string;
  press: () => unknown;
}

export function addToolbarButton(
  editor: Editor,
  { name, icon, tooltip, activeIn, press }: ToolbarButton,
): void {
  const { registry } = editor.ui;
  const isDrawing = icon.startsWith('<svg');
  if (isDrawing) registry.addIcon(name, icon);
  registry.addToggleButton(name, {
    icon: isDrawing ? name : icon,
    tooltip: i18n.get(tooltip),
    onAction: fromText(editor, press),
    onSetup(button) {
      if (!activeIn) return () => {};
      const follow = () => button.setActive(editor.selection.getNode().closest(activeIn) !== null);
      editor.on('NodeChange', follow);
      return () => editor.off('NodeChange', follow);
    },
  });
}

/** What opens then gives the focus back to the text, not to a button or a menu. Phones would open their keyboard. */
export const fromText = (editor: Editor, press: () => unknown) => () => {
  if (!App.isMobile) editor.focus();
  press();
};
