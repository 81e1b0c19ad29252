/*
 * Draws one bar with the registered tool groups first and the block's own tools, passed as
 * children, after them. The groups are read from the editor's storage at each render, and without
 * any the divider before the children is left out.
 */
import type { TextToolbarProps } from '../blocks/text/textBlock';
import { ToolbarDivider, ToolbarWrapper } from '../frames/tools';
import { designerText } from '../texts';
import { getToolbarGroups } from './groups';
import { ToolGroup } from './ToolGroup';

/** The tools under the paragraph, quote or list that the cursor is in. */
export function ContextualTextToolbar({ editor, children }: TextToolbarProps) {
  const groups = getToolbarGroups(editor);
  return (
    <ToolbarWrapper
      data-testid="contextual-text-toolbar"
      aria-label={designerText('extensions.toolbar.label')}
    >
      {groups.map((group) => (
        <ToolGroup key={group.name} editor={editor} {...group} />
      ))}
      {groups.length > 0 && <ToolbarDivider />}
      {children}
    </ToolbarWrapper>
  );
}
