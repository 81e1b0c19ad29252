/*
 * Draws the frame around a block of editable text and decides when its label, placeholder and
 * toolbar show. One value derived from the editor, `state`, drives the rendering: unframed, quiet
 * or in use. Hovering adds the active look, and pointing at the toolbar's delete tool turns the
 * frame critical through callbacks handed to `renderToolbar`.
 */
import { type Editor, NodeViewContent } from '@tiptap/react';
import { type ReactNode, useEffect, useState } from 'react';
import { cx } from '@/design/system';
import { resolveNodePosition } from '../editing';
import { useEditorValue } from '../useEditorValue';
import { BlockLabel } from './BlockLabel';
import { FrameToolbar } from './FrameToolbar';
import { BlockPlaceholder } from './tools';
import { FRAME_ATTRIBUTE, useHovered } from './useHovered';
import './frames.css';

/** What the toolbar of a text block is given. */
export interface TextToolbarProps {
  editor: Editor;
  onDelete: () => void;
  onDuplicate?: () => void;
  /** Both let the frame show what would go. */
  onDeleteMouseEnter: () => void;
  onDeleteMouseLeave: () => void;
}

interface EditableBlockFrameProps extends Pick<TextToolbarProps, 'editor' | 'onDelete' | 'onDuplicate'> {
  getPosition: () => number | undefined;
  /**
   * Size of the whole node in document positions, its boundaries included; it is added to the
   * start to find the end.
   */
  nodeSize: number;
  /**
   * Size of what is inside; 0 brings up the placeholder.
   */
  nodeContentSize: number;
  label: string;
  isDraggable?: boolean;
  placeholderText?: string;
  className?: string;
  renderToolbar?: (props: TextToolbarProps) => ReactNode;
  'data-testid'?: string;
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

/** Around a block in which the cursor moves, in the fullscreen mode. */
export function EditableBlockFrame(props: EditableBlockFrameProps) {
  const { editor, getPosition, nodeSize, placeholderText, className, onDelete, onDuplicate } = props;
  // Held as state and not as a ref, so that mounting the element renders again and the hover hook
  // and toolbar receive it.
  const [frame, setFrame] = useState<HTMLElement | null>(null);
  const { isHovered, events } = useHovered(frame);
  const [isDeleteHovered, setDeleteHovered] = useState(false);
  // The first matching case wins. A block without a valid position, or one directly inside a type
  // in `FRAMED_FOR_CHILDREN`, such as a paragraph in a `listItem`, is unframed whatever the
  // selection is.
  const state = useEditorValue(editor, () => {
    const start = getPosition();
    const parent = resolveNodePosition(editor, start)?.parent.type.name;
    if (start === undefined || parent === undefined || FRAMED_FOR_CHILDREN.has(parent)) return 'unframed';
    const { from, to } = editor.state.selection;
    // Both ends count. With `start` 10 and `nodeSize` 7, a selection from 12 to 17 lies inside,
    // while one from 12 to 18 reaches beyond and leaves the frame quiet.
    const isAround = from >= start && to <= start + nodeSize;
    return isAround && editor.storage.configuration.isInUse ? 'inUse' : 'quiet';
  });
  const isFramed = state !== 'unframed';
  const isInside = state === 'inUse';
  // The toolbar vanishes once the selection leaves, perhaps with the pointer still on the delete
  // tool and no leave event to follow. Without this reset the frame would be critical at once when
  // the cursor returns.
  useEffect(() => {
    if (!isInside) setDeleteHovered(false);
  }, [isInside]);

  const isActive = isFramed && (isInside || isHovered);
  // Critical needs an active frame as well, so a leftover delete hover cannot colour a frame that
  // is otherwise hidden.
  const look = isActive ? (isDeleteHovered ? 'critical' : 'active') : 'hidden';
  // The storage entry is absent when no tool bar is registered, hence the optional access.
  // `buildExtensions` adds a contextual one in fullscreen mode unless the owner brings a
  // `toolBar`; with another position, this frame renders no tools of its own.
  const isContextual = editor.storage.toolBar?.position === 'contextual';
  return (
    <div className="designer-frame-place" data-testid={props['data-testid']}>
      <div
        ref={setFrame}
        {...(isFramed && { ...FRAME_ATTRIBUTE, ...events })}
        className={cx('designer-frame', `designer-frame--${look}`, isInside && 'designer-frame--selected')}
      >
        {isInside && (
          <BlockLabel
            editor={editor}
            label={props.label}
            getNodePosition={getPosition}
            isDraggable={props.isDraggable ?? false}
            dragImageElement={frame}
            isCritical={isDeleteHovered}
          />
        )}
        {props.nodeContentSize === 0 && placeholderText && (
          <BlockPlaceholder className={className} text={placeholderText} />
        )}
        <NodeViewContent className={className} />
      </div>
      {isInside && isContextual && props.renderToolbar && (
        <FrameToolbar
          editor={editor}
          frame={frame}
          placement="bottom-start"
          distance={16}
          padding={{ right: 97, bottom: 16 }}
        >
          {props.renderToolbar({
            editor,
            onDelete,
            onDuplicate,
            // The toolbar only reports the pointer; the colour is chosen above from this state.
            onDeleteMouseEnter: () => setDeleteHovered(true),
            onDeleteMouseLeave: () => setDeleteHovered(false),
          })}
        </FrameToolbar>
      )}
    </div>
  );
}
