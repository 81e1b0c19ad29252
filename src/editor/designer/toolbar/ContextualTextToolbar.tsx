import { CopyIcon } from '@/design/system';
import type { TextToolbarProps } from '../frames/EditableBlockFrame';
import { DeleteToolButton, ToolbarDivider, ToolbarItemButton, ToolbarWrapper } from '../frames/tools';
import { designerText } from '../texts';
import { getToolbarGroups } from './groups';
import { ToolGroup } from './ToolGroup';

/** The tools under the paragraph, quote or list that the cursor is in. */
export function ContextualTextToolbar(props: TextToolbarProps) {
  const groups = getToolbarGroups(props.editor);
  return (
    <ToolbarWrapper
      data-testid="contextual-text-toolbar"
      aria-label={designerText('extensions.toolbar.label')}
    >
      {groups.map((group) => (
        <ToolGroup key={group.name} editor={props.editor} {...group} />
      ))}
      {groups.length > 0 && <ToolbarDivider />}
      <WholeBlockTools {...props} name="contextual-text-toolbar" />
    </ToolbarWrapper>
  );
}

/** They copy and delete the block with its text. `name` is the part of the text keys that tells the toolbar. */
export const WholeBlockTools = ({ name, ...props }: TextToolbarProps & { name: string }) => (
  <>
    {props.onDuplicate && (
      <ToolbarItemButton
        icon={<CopyIcon />}
        title={`extensions.toolbar.${name}.duplicate`}
        onClick={props.onDuplicate}
      />
    )}
    <DeleteToolButton
      onClick={props.onDelete}
      onMouseEnter={props.onDeleteMouseEnter}
      onMouseLeave={props.onDeleteMouseLeave}
    />
  </>
);
