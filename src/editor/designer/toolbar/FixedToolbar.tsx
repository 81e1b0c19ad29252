/*
 * Draws the registered tool groups as a bar of its own; the position only picks a CSS class. The
 * groups are read from the editor's storage anew at each render.
 */
import type { Editor } from '@tiptap/react';
import { keepSelection } from '../frames/tools';
import type { ToolBarPosition } from '../storages';
import { designerText } from '../texts';
import { getToolbarGroups } from './groups';
import { ToolGroup } from './ToolGroup';

/** The bar above or below the text. */
export function FixedToolbar({ editor, position }: { editor: Editor; position: ToolBarPosition }) {
  const groups = getToolbarGroups(editor);
  // A single text format makes no group, so it does not bring up the bar by itself.
  if (groups.length === 0) return null;
  return (
    <div
      ref={keepSelection}
      role="toolbar"
      aria-label={designerText('extensions.toolbar.label')}
      data-testid="fixed-text-toolbar"
      className={`designer-fixed-toolbar designer-fixed-toolbar--${position}`}
    >
      {groups.map((group) => (
        <ToolGroup key={group.name} editor={editor} {...group} />
      ))}
    </div>
  );
}
