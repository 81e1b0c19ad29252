import { type Editor, NodeViewContent, type NodeViewProps } from '@tiptap/react';
import { type CSSProperties, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { cx, Popover } from '@/design/system';
import { isFullscreen, isNodeSelected } from '../editing';
import { useEditorValue } from '../useEditorValue';
import { BlockLabel } from './BlockLabel';
import { FrameToolbar } from './FrameToolbar';
import { useHighlightedBlock } from './highlight';
import { FRAME_ATTRIBUTE, isInnermostFrame, useHovered } from './useHovered';
import './frames.css';

interface BlockFrameProps extends Pick<NodeViewProps, 'editor' | 'node' | 'getPos'> {
  /** No frame at all: the one around it serves. */
  isPlain?: boolean;
  label: string;
  isDraggable?: boolean;
  /** No border while the block is neither pointed at nor selected. */
  isDefaultBorderHidden?: boolean;
  /** Tints the empty container that the pointer is over. */
  isEmpty?: boolean;
  isHighlightedWhenSelected?: boolean;
  outerClassName?: string;
  className?: string;
  innerClassName?: string;
  style?: CSSProperties;
  'data-testid'?: string;
  labelPlacement?: 'above' | 'below';
  /** The tools that show while the block is selected; a popover of theirs opens beside them. */
  renderToolbar?: () => ReactNode;
  /** From the frame's lower edge to the tools; below 0 they overlap. */
  flyoutOffset?: number;
  /** In place of the text that the block holds. */
  children?: ReactNode;
}

/** Around a block that is selected as a whole. A plain container outside the fullscreen mode. */
export function BlockFrame(props: BlockFrameProps) {
  const { editor, outerClassName, className, innerClassName, style, children } = props;
  const content = children ?? <NodeViewContent className={innerClassName} />;
  const outer = { className: outerClassName, style, 'data-testid': props['data-testid'] };
  if (isFullscreen(editor) && !props.isPlain) return <Frame {...props} outer={outer} content={content} />;
  return (
    <div {...outer}>
      <div className={className}>{content}</div>
    </div>
  );
}

interface FrameProps extends BlockFrameProps {
  outer: { className?: string; style?: CSSProperties; 'data-testid'?: string };
  content: ReactNode;
}

function Frame({ outer, content, ...props }: FrameProps) {
  const { editor, node, getPos, isHighlightedWhenSelected = true, flyoutOffset = -20 } = props;
  const [frame, setFrame] = useState<HTMLElement | null>(null);
  const { isHovered, events, leave } = useHovered(frame);
  const highlighted = useHighlightedBlock();
  const isSelected = useEditorValue(
    editor,
    () => editor.storage.configuration.isInUse && isNodeSelected(editor, getPos(), node.nodeSize),
  );
  useSelectionByPress(frame, editor, getPos);

  const isActive = isHighlightedWhenSelected && (isSelected || isHovered);
  const look =
    (highlighted !== null && highlighted === getPos() && 'highlighted') ||
    (isActive && 'active') ||
    (props.isDefaultBorderHidden ? 'hidden' : 'quiet');

  return (
    <Popover.Root>
      <div {...outer} className={cx('designer-frame-place', outer.className)}>
        <div
          ref={setFrame}
          {...FRAME_ATTRIBUTE}
          {...events}
          className={cx(
            'designer-frame designer-frame--object',
            `designer-frame--${look}`,
            isSelected && 'designer-frame--selected',
            isHovered && props.isEmpty && 'designer-frame--tinted',
            props.className,
          )}
        >
          {isSelected && (
            <BlockLabel
              editor={editor}
              label={props.label}
              getPos={getPos}
              isDraggable={props.isDraggable ?? false}
              dragImageElement={frame}
              position={props.labelPlacement}
              onSelectParentNode={leave}
            />
          )}
          {content}
        </div>
        {isSelected && props.renderToolbar && (
          <FrameToolbar
            editor={editor}
            frame={frame}
            placement="bottom"
            distance={flyoutOffset}
            padding={{ bottom: 16 }}
          >
            <Popover.Anchor>
              <div>{props.renderToolbar()}</div>
            </Popover.Anchor>
          </FrameToolbar>
        )}
      </div>
    </Popover.Root>
  );
}

/** A click on the frame selects its block. The editor would hear the press first and put the cursor somewhere. */
function useSelectionByPress(
  frame: HTMLElement | null,
  editor: Editor,
  getPos: () => number | undefined,
): void {
  const select = useEffectEvent(() => {
    const position = getPos();
    if (position !== undefined) editor.chain().setNodeSelection(position).focus().run();
  });
  useEffect(() => {
    let isPressed = false;
    const onPress = (event: MouseEvent) => {
      isPressed = isInnermostFrame(frame, event.target) && event.button === 0;
      if (!isPressed) return;
      event.preventDefault();
      event.stopPropagation();
    };
    const onClick = (event: MouseEvent) => {
      if (!isPressed || !isInnermostFrame(frame, event.target)) return;
      isPressed = false;
      event.stopPropagation();
      select();
    };
    frame?.addEventListener('mousedown', onPress);
    frame?.addEventListener('click', onClick);
    return () => {
      frame?.removeEventListener('mousedown', onPress);
      frame?.removeEventListener('click', onClick);
    };
  }, [frame]);
}
