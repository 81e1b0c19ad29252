/*
 * Renders the small label of a selected block, with an optional drag handle and a button that
 * selects the enclosing block. On each render `parentToSelect` looks up what encloses the block,
 * which decides whether the button appears and which text it carries. Pointing at the button
 * announces the parent's position through `highlightBlock`, and the frame that starts there shows
 * itself. Dragging writes the block's position and id into the drag data under `DRAG_DATA_TYPE`.
 */
import type { Editor } from '@tiptap/react';
import { ArrowUpIcon, DragHandleIcon } from '@/design/system';
import { resolveNodePosition } from '../editing';
import { DRAG_DATA_TYPE } from '../managers/drops';
import { designerText } from '../texts';
import { highlightBlock } from './highlight';
import { DesignerTooltip, keepSelection } from './tools';
import { dragByTouch } from './touchDrag';

interface BlockLabelProps {
  editor: Editor;
  label: string;
  getPos: () => number | undefined;
  isDraggable: boolean;
  /**
   * Shown under the pointer during a drag; without it the browser would draw the small handle.
   */
  dragImageElement: Element | null;
  position?: 'above' | 'below';
  onSelectParentNode?: () => void;
}

/** Names a selected block, and lets people drag it or select the block around it. */
export function BlockLabel(props: BlockLabelProps) {
  const { editor, label, getPos, isDraggable, dragImageElement, position = 'above' } = props;
  const parent = parentToSelect(editor, getPos());
  const selectParent = parent && designerText(PARENT_TEXTS[parent.type] ?? PARENT_TEXTS.other);
  return (
    <div
      ref={keepSelection}
      contentEditable={false}
      data-testid="block-label"
      className={`designer-label designer-label--${position}`}
    >
      {isDraggable && (
        <span
          role="none"
          ref={dragByTouch}
          draggable="true"
          data-testid="drag-handle"
          className="designer-label__handle"
          title={designerText('a11y.drag-handle.tooltip')}
          onDragStart={({ dataTransfer }) => {
            // Asked for when the drag begins, as the block may have moved since the last render.
            // Without a position no data is written.
            const start = getPos();
            if (start === undefined) return;
            if (dragImageElement) dataTransfer.setDragImage(dragImageElement, 0, 0);
            // `JSON.stringify` leaves `draggedBlockId` out when the node has no id, so a reader
            // can count on the position only.
            const payload = {
              type: 'block-drag',
              draggedBlockStartPosition: start,
              draggedBlockId: editor.state.doc.nodeAt(start)?.attrs.id,
            };
            dataTransfer.setData(DRAG_DATA_TYPE, JSON.stringify(payload));
          }}
        >
          <DragHandleIcon />
        </span>
      )}
      <span className="designer-label__text">{label}</span>
      {parent && selectParent && (
        <DesignerTooltip text={selectParent}>
          <button
            type="button"
            data-testid="parent-selection"
            className="designer-label__parent"
            aria-label={selectParent}
            onPointerEnter={() => highlightBlock(parent.position)}
            onPointerLeave={() => highlightBlock(null)}
            onClick={(event) => {
              event.stopPropagation();
              editor.chain().setNodeSelection(parent.position).focus().run();
              // Selecting the parent can remove this label from under the pointer, and then no
              // leave event would come to clear the highlight.
              highlightBlock(null);
              props.onSelectParentNode?.();
            }}
          >
            <ArrowUpIcon />
          </button>
        </DesignerTooltip>
      )}
    </div>
  );
}

/**
 * Text keys by node type. The intersection makes `other` certain to exist, so the fallback for
 * unlisted types is a string.
 */
const PARENT_TEXTS: Record<string, string> & { other: string } = {
  section: 'extensions.section.select-parent',
  sectionRow: 'extensions.section-row.select-parent',
  sectionColumn: 'extensions.section-column.select-parent',
  infobox: 'extensions.infobox.select-parent',
  other: 'components.node-view.block-header.select-parent',
};

/** The block around another one. The only column of a row has no frame: the row stands for it. */
function parentToSelect(editor: Editor, position: number | undefined) {
  // The position in front of a block resolves into the node around it, so `place.parent` is the
  // enclosing block. Depth 0 means the document itself, which cannot be offered.
  const place = resolveNodePosition(editor, position);
  if (!place || place.depth === 0) return undefined;
  // `node(-1)` counts back from the current depth and gives the row around the column. For a block
  // with `place.depth` 3 in a sole column, depth 2 is used, so the row's type and start are
  // returned; with two columns it stays 3, the column.
  const isOnlyColumn = place.parent.type.name === 'sectionColumn' && place.node(-1).childCount === 1;
  const depth = isOnlyColumn ? place.depth - 1 : place.depth;
  return { type: place.node(depth).type.name, position: place.before(depth) };
}
