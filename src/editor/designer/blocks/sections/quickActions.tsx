/*
 * Builds the page of quick actions for sections from the shared ACTIONS and a subpage of
 * background colours. The entries keep no section of their own: each looks at the editor's
 * selection when it is asked or run, so one registration serves all sections.
 */
import type { Editor } from '@tiptap/core';
import { EditIcon } from '@/design/system';
import { getTopLevelNodesInSelection } from '../../editing';
import { type QuickAction, type QuickActionSyncPage, registerQuickActionPage } from '../../storages';
import { ACTIONS, type ActionId, selectedSection } from './actions';
import { type BrandColor, ColorSwatch, colorRefOf } from './BrandColorPicker';

const TEXTS = 'extensions.section.quick-actions';

/** What the menu of quick actions offers for the selected section. */
export function registerSectionActions(editor: Editor, brandColors: BrandColor[]): void {
  const action = (id: ActionId): QuickAction => ({
    type: 'action',
    id,
    label: `${TEXTS}.${id}`,
    preview: ACTIONS[id].icon,
    isAvailable() {
      const section = selectedSection(editor);
      const { isPossible } = ACTIONS[id];
      // Adding and duplicating have no condition and are always available. The others need a
      // single selected section that passes their check, so "move-up" is unavailable for the first
      // one.
      return !isPossible || Boolean(section && isPossible(editor, section.from));
    },
    // The section is looked up again, because the selection may have changed since isAvailable was
    // asked.
    doAction() {
      const section = selectedSection(editor);
      if (section) ACTIONS[id].run(editor, section.node, section.from);
    },
  });
  registerQuickActionPage(editor, {
    id: 'section',
    label: `${TEXTS}.page-label`,
    availableInBlock: 'section',
    items: [
      action('add'),
      backgroundColors(editor, brandColors),
      action('duplicate'),
      action('move-down'),
      action('move-up'),
      action('delete'),
    ],
  });
}

/**
 * Unlike the other actions, a colour applies to all sections in the selection, not just to a
 * single one.
 */
function backgroundColors(editor: Editor, brandColors: BrandColor[]): QuickActionSyncPage {
  const colorAction = (id: string, label: string, color?: BrandColor): QuickAction => ({
    type: 'action',
    id,
    label,
    preview: <ColorSwatch color={color?.color} size="small" />,
    doAction() {
      const { tr } = editor.state;
      // Setting an attribute leaves the size of a node as it is, so the positions stay valid
      // through the loop. All changes go out in one transaction, and null clears the colour.
      for (const { node, from } of getTopLevelNodesInSelection(editor.state)) {
        if (node.type.name !== 'section') continue;
        tr.setNodeAttribute(from, 'backgroundColor', color ? colorRefOf(color) : null);
      }
      editor.view.dispatch(tr);
    },
  });
  return {
    type: 'sync-page',
    id: 'section-background-colors',
    label: `${TEXTS}.background-color`,
    preview: <EditIcon />,
    items: [
      colorAction('none', 'components.color-picker.none-color-name'),
      ...brandColors.map((color) => colorAction(color.id, color.title, color)),
    ],
  };
}
