import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { type ReactNode, useState } from 'react';
import { CopyIcon } from '@/design/system';
import { BlockFrame } from '../frames/BlockFrame';
import {
  DeleteToolButton,
  deleteBlock,
  duplicateBlock,
  ToolbarDivider,
  ToolbarItemButton,
  ToolbarWrapper,
} from '../frames/tools';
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
  const { deleteTestId, hasBorder = false, ...frame } = rest;
  const [isDeleteHovered, setDeleteHovered] = useState(false);
  return (
    <NodeViewWrapper className="designer-block">
      <BlockFrame
        {...frame}
        editor={editor}
        getPosition={getPos}
        nodeSize={node.nodeSize}
        label={designerText(label)}
        isDraggable
        isDefaultBorderHidden={!hasBorder}
        isBorderCritical={isDeleteHovered}
        renderToolbar={() => (
          <ToolbarWrapper data-testid={toolbarTestId} aria-label={designerText(label)}>
            {tools}
            {tools && <ToolbarDivider />}
            <ToolbarItemButton
              icon={<CopyIcon />}
              title={duplicateTitle}
              onClick={() => duplicateBlock({ editor, getPos, node })}
            />
            <DeleteToolButton
              data-testid={deleteTestId ?? 'toolbar-item'}
              onClick={() => deleteBlock({ editor, deleteNode })}
              onMouseEnter={() => setDeleteHovered(true)}
              onMouseLeave={() => setDeleteHovered(false)}
            />
          </ToolbarWrapper>
        )}
      />
    </NodeViewWrapper>
  );
}
