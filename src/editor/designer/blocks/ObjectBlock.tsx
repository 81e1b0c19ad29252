/*
 * Puts a block's content into a draggable frame and gives it a toolbar: first the caller's own
 * tools, then a divider if there are any, then the tools for the whole block. Frame and toolbar
 * are named by the same text, looked up from `label`.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import type { ReactNode } from 'react';
import { BlockFrame } from '../frames/BlockFrame';
import { ToolbarDivider, ToolbarWrapper, WholeBlockTools } from '../frames/tools';
import { designerText } from '../texts';

interface ObjectBlockProps extends Pick<NodeViewProps, 'editor' | 'node' | 'getPos' | 'deleteNode'> {
  /** Text keys. */
  label: string;
  duplicateTitle: string;
  'data-testid'?: string;
  toolbarTestId: string;
  /** What the toolbar begins with. */
  tools?: ReactNode;
  deleteTestId?: string;
  /** Shows where it ends, also while nobody points at it. */
  hasBorder?: boolean;
  outerClassName?: string;
  className?: string;
  children: ReactNode;
}

/** A block that is selected, moved, duplicated and deleted as a whole. */
export function ObjectBlock(props: ObjectBlockProps) {
  const { editor, node, getPos, deleteNode, label, duplicateTitle, toolbarTestId, tools, ...rest } = props;
  // Whatever is not taken out by these two lines reaches `BlockFrame` through the spread, such as
  // `children`, the class names and the test id. A new prop meant for the toolbar alone must be
  // taken out here too.
  const { deleteTestId, hasBorder = false, ...frame } = rest;
  return (
    <NodeViewWrapper className="designer-block">
      <BlockFrame
        {...frame}
        editor={editor}
        node={node}
        getPos={getPos}
        label={designerText(label)}
        isDraggable
        isDefaultBorderHidden={!hasBorder}
        renderToolbar={() => (
          <ToolbarWrapper data-testid={toolbarTestId} aria-label={designerText(label)}>
            {tools}
            {tools && <ToolbarDivider />}
            <WholeBlockTools {...{ editor, node, getPos, deleteNode, duplicateTitle, deleteTestId }} />
          </ToolbarWrapper>
        )}
      />
    </NodeViewWrapper>
  );
}
