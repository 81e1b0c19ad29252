/*
 * Draws blocks of text for the paragraph, the headings and the lists. textBlockView chooses
 * between a framed React view and a bare element, depending on the editor. The framed view sorts
 * itself into one of three states from its parent and the selection, and that state decides
 * whether label, outline and contextual toolbar appear. Each block passes in its own toolbar,
 * which receives the tools for the whole block as children.
 */
import type { Node } from '@tiptap/pm/model';
import {
  type Editor,
  NodeViewContent,
  type NodeViewProps,
  type NodeViewRenderer,
  NodeViewWrapper,
  ReactNodeViewRenderer,
} from '@tiptap/react';
import { type ComponentType, type ReactNode, useState } from 'react';
import { cx } from '@/design/system';
import { isFullscreen, resolveNodePosition } from '../../editing';
import { BlockLabel } from '../../frames/BlockLabel';
import { FrameToolbar } from '../../frames/FrameToolbar';
import { BlockPlaceholder, WholeBlockTools } from '../../frames/tools';
import { FRAME_ATTRIBUTE, useHovered } from '../../frames/useHovered';
import { designerText } from '../../texts';
import { useEditorValue } from '../../useEditorValue';
import '../../frames/frames.css';

export interface TextToolbarProps extends Pick<NodeViewProps, 'editor' | 'getPos'> {
  /** The tools for the block as a whole. */
  children: ReactNode;
}

interface TextBlock {
  /** The element that holds the text, such as "p". */
  element: string;
  /** The text key of the frame's label; so are the placeholder and the name of the tool that copies it. */
  label: string;
  placeholder?: string;
  duplicateTitle?: string;
  isMovable?: boolean;
  /** Settings that show in the text's look. */
  classNameOf?: (node: Node) => string;
  Toolbar: ComponentType<TextToolbarProps>;
}

/** How a block of text is drawn: in a frame with its tools, or as the bare element in a plain field. */
export function textBlockView(editor: Editor, block: TextBlock): NodeViewRenderer {
  const { element, classNameOf } = block;
  // The choice is made once for the editor, when the view is set up, and not again for each node.
  if (isFullscreen(editor)) {
    // The tag makes Tiptap put the text into a real "p", "h2" or "ul" inside the React frame.
    return ReactNodeViewRenderer((props) => <FramedText {...props} block={block} />, {
      contentDOMElementTag: element,
    });
  }
  // This view has no update method, so ProseMirror builds it anew when an attribute changes. That
  // is how the class keeps up with a new alignment.
  return ({ node }) => {
    const dom = Object.assign(document.createElement(element), { className: classNameOf?.(node) ?? '' });
    return { dom, contentDOM: dom };
  };
}

/** Blocks whose frame serves for the texts in them. */
const FRAMED_FOR_CHILDREN = new Set([
  'bigHeading',
  'mediumHeading',
  'smallHeading',
  'paragraph',
  'listItem',
  'blockQuote',
]);

function FramedText({ block, ...props }: NodeViewProps & { block: TextBlock }) {
  const { editor, node, getPos } = props;
  const { element, placeholder, isMovable = false, classNameOf, Toolbar } = block;
  // State instead of a ref, because the hover, the label and the toolbar need a new render once
  // the element exists.
  const [frame, setFrame] = useState<HTMLElement | null>(null);
  const { isHovered, events } = useHovered(frame);
  const state = useEditorValue(editor, () => {
    const start = getPos();
    const parent = resolveNodePosition(editor, start)?.parent.type.name;
    // A paragraph in a list item stays unframed, as the list around it has the frame, while one in
    // an infobox gets its own. A block whose position can no longer be found counts as unframed
    // too.
    if (start === undefined || parent === undefined || FRAMED_FOR_CHILDREN.has(parent)) return 'unframed';
    const { from, to } = editor.state.selection;
    // Both ends have to lie within the block: "abc" in a paragraph at 10 has nodeSize 5, so 10 to
    // 15 counts. A selection that runs on into the next block leaves both quiet.
    const isAround = from >= start && to <= start + node.nodeSize;
    return isAround && editor.storage.configuration.isInUse ? 'inUse' : 'quiet';
  });
  const isFramed = state !== 'unframed';
  const isInside = state === 'inUse';
  // Hovering only shows the outline; the label and the toolbar wait until the block is in use.
  const look = isFramed && (isInside || isHovered) ? 'active' : 'hidden';
  // Without the tool bar extension there is no such storage, and then no contextual toolbar
  // appears either.
  const isContextual = editor.storage.toolBar?.position === 'contextual';
  // The placeholder gets the same classes as the content, so that it has the look of the text it
  // stands for.
  const className = cx(`designer-text designer-text--${element}`, classNameOf?.(node));
  return (
    <NodeViewWrapper className="designer-block">
      <div className="designer-frame-place">
        <div
          ref={setFrame}
          {...(isFramed && { ...FRAME_ATTRIBUTE, ...events })}
          className={cx('designer-frame', `designer-frame--${look}`, isInside && 'designer-frame--selected')}
        >
          {isInside && (
            <BlockLabel
              editor={editor}
              label={designerText(block.label)}
              getPos={getPos}
              isDraggable={isMovable}
              dragImageElement={frame}
            />
          )}
          {node.content.size === 0 && placeholder && (
            <BlockPlaceholder className={className} text={designerText(placeholder)} />
          )}
          <NodeViewContent className={className} />
        </div>
        {isInside && isContextual && (
          <FrameToolbar
            editor={editor}
            frame={frame}
            placement="bottom-start"
            distance={16}
            padding={{ right: 97, bottom: 16 }}
          >
            <Toolbar editor={editor} getPos={getPos}>
              <WholeBlockTools {...props} duplicateTitle={block.duplicateTitle} />
            </Toolbar>
          </FrameToolbar>
        )}
      </div>
    </NodeViewWrapper>
  );
}
