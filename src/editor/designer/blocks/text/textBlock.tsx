import type { Node } from '@tiptap/pm/model';
import {
  type Editor,
  type NodeViewProps,
  type NodeViewRenderer,
  NodeViewWrapper,
  ReactNodeViewRenderer,
} from '@tiptap/react';
import type { ComponentType } from 'react';
import { cx } from '@/design/system';
import { isFullscreen } from '../../editing';
import { EditableBlockFrame, type TextToolbarProps } from '../../frames/EditableBlockFrame';
import { duplicateBlock } from '../../frames/tools';
import { designerText } from '../../texts';

interface TextBlock {
  /** The element that holds the text, such as "p". */
  element: string;
  /** The text key of the frame's label; so is the placeholder. */
  label: string;
  placeholder?: string;
  /** Can be moved and duplicated as a whole. */
  isMovable?: boolean;
  /** Settings that show in the text's look. */
  classNameOf?: (node: Node) => string;
  Toolbar: ComponentType<TextToolbarProps & Pick<NodeViewProps, 'node' | 'getPos'>>;
}

/** How a block of text is drawn: in a frame with its tools, or as the bare element in a plain field. */
export function textBlockView(editor: Editor, block: TextBlock): NodeViewRenderer {
  const { element, classNameOf } = block;
  if (isFullscreen(editor)) {
    return ReactNodeViewRenderer((props) => <FramedText {...props} block={block} />, {
      contentDOMElementTag: element,
    });
  }
  return ({ node }) => {
    const dom = Object.assign(document.createElement(element), { className: classNameOf?.(node) ?? '' });
    return { dom, contentDOM: dom };
  };
}

function FramedText({ editor, node, getPos, deleteNode, block }: NodeViewProps & { block: TextBlock }) {
  const { placeholder, isMovable = false, classNameOf, Toolbar } = block;
  return (
    <NodeViewWrapper className="designer-block">
      <EditableBlockFrame
        editor={editor}
        getPosition={getPos}
        nodeSize={node.nodeSize}
        nodeContentSize={node.content.size}
        label={designerText(block.label)}
        isDraggable={isMovable}
        placeholderText={placeholder && designerText(placeholder)}
        className={cx(`designer-text designer-text--${block.element}`, classNameOf?.(node))}
        onDelete={deleteNode}
        onDuplicate={isMovable ? () => duplicateBlock({ editor, getPos, node }) : undefined}
        renderToolbar={(props) => <Toolbar {...props} node={node} getPos={getPos} />}
      />
    </NodeViewWrapper>
  );
}
