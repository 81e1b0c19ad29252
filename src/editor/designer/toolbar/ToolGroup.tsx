/*
 * Turns one record of `getToolbarGroups` into controls: the text formats become a dropdown, every
 * other tool a button that asks the editor for its state.
 */
import { type Editor, useEditorState } from '@tiptap/react';
import { memo } from 'react';
import { ToolbarDivider, ToolbarItemButton, type ToolbarItemButtonProps } from '../frames/tools';
import type { ToolGroupRecord } from './groups';
import { TextFormatDropdown } from './TextFormatDropdown';

interface ToolGroupProps extends Pick<ToolGroupRecord, 'tools' | 'dividerBefore'> {
  editor: Editor;
}

/**
 * The button gets the fields of a tool one by one. `getToolbarGroups` copies each tool at every
 * call, so a prop with the whole tool would be new each time and `memo` would never hold.
 */
export const ToolGroup = ({ editor, tools, dividerBefore }: ToolGroupProps) => (
  <>
    {dividerBefore && <ToolbarDivider />}
    {tools.map((tool) =>
      tool.type === 'text-format' ? (
        <TextFormatDropdown key={tool.type} editor={editor} formats={tool.formats} />
      ) : (
        <StatefulToolButton
          key={tool.id}
          editor={editor}
          title={tool.name}
          icon={tool.icon}
          isAvailable={tool.isAvailable}
          isActiveOnSelection={tool.isActiveOnSelection}
          onClick={tool.onClick}
        />
      ),
    )}
  </>
);

interface StatefulToolButtonProps extends Pick<ToolbarItemButtonProps, 'title' | 'icon'> {
  editor: Editor;
  isAvailable?: () => boolean;
  isActiveOnSelection?: () => boolean;
  onClick: () => void;
}

/** A tool that follows what is selected. With each letter its bar is drawn again, and most tools stay as they are. */
const StatefulToolButton = memo((props: StatefulToolButtonProps) => {
  const { editor, isAvailable, isActiveOnSelection, ...button } = props;
  const state = useEditorState({
    editor,
    // Only an explicit false disables the button; a tool without `isAvailable` stays usable. The
    // new object does no harm, since `useEditorState` compares results by content.
    selector: () => ({ disabled: isAvailable?.() === false, isActive: isActiveOnSelection?.() }),
  });
  return <ToolbarItemButton {...button} {...state} />;
});
