import { CopyIcon } from '@/design/system';
import type { TextToolbarProps } from '../frames/EditableBlockFrame';
import { DeleteToolButton, ToolbarDivider, ToolbarItemButton, ToolbarWrapper } from '../frames/tools';
import { designerText } from '../texts';
import { getToolbarGroups } from './groups';
import { ToolGroup } from './ToolGroup';

/** The tools under the paragraph, quote or list that the cursor is in. */
export function ContextualTextToolbar(props: TextToolbarProps) {
  const { editor, onDelete, onDuplicate, onDeleteMouseEnter, onDeleteMouseLeave } = props;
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
      {onDuplicate && (
        <ToolbarItemButton
          icon={<CopyIcon />}
          title="extensions.toolbar.contextual-text-toolbar.duplicate"
          onClick={onDuplicate}
        />
      )}
      <DeleteToolButton
        onClick={onDelete}
        onMouseEnter={onDeleteMouseEnter}
        onMouseLeave={onDeleteMouseLeave}
      />
    </ToolbarWrapper>
  );
}
