import type { Editor } from 'hugerte';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { awaitForm } from '../../utilities/awaitForm';
import { chosenNode } from '../writingPlace';

interface ToolbarButton {
  name: string;
  /** One of the component's own icons, or a drawing. */
  icon: string;
  /** Sheets and scripts of companies find the button by it, where it is not that of the icon. */
  iconName?: string;
  /** The key of its text. */
  tooltip: string;
  /** The button looks pressed while such an element is selected, or what lies in one. */
  activeIn?: string;
  /** The button is switched off where this does not hold. */
  isUsable?: (node: Element | null) => boolean;
  press: () => unknown;
}

export function addToolbarButton(
  editor: Editor,
  { name, icon, iconName, tooltip, activeIn, isUsable, press }: ToolbarButton,
): void {
  const { registry } = editor.ui;
  const isDrawing = icon.startsWith('<svg');
  const known = iconName ?? (isDrawing ? name : icon);
  if (known !== icon) registry.addIcon(known, isDrawing ? icon : (registry.getAll().icons[icon] ?? ''));
  registry.addToggleButton(name, {
    icon: known,
    tooltip: i18n.get(tooltip),
    onAction: fromText(editor, press),
    onSetup(button) {
      const follow = () => {
        const node = chosenNode(editor);
        if (activeIn) button.setActive(Boolean(node?.closest(activeIn)));
        if (isUsable) button.setEnabled(isUsable(node));
      };
      editor.on('NodeChange', follow);
      return () => editor.off('NodeChange', follow);
    },
  });
}

/** What opens then gives the focus back to the text, not to a button or a menu. Phones would open their keyboard. */
export const fromText = (editor: Editor, press: () => unknown) => async () => {
  if (opening.has(editor)) return;
  opening.add(editor);
  try {
    if (!App.isMobile) editor.focus();
    await awaitForm(press());
  } finally {
    opening.delete(editor);
  }
};

/** Editors of which a window is on its way: a second press opens no second one. */
const opening = new WeakSet<Editor>();
