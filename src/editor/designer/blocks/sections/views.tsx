/*
 * Draws the three nested levels of a section (the section, its rows and their columns), each as a
 * BlockFrame inside a NodeViewWrapper. Sections and rows judge whether they are empty from their
 * own node, while a column has to look up its siblings through the editor. A row and its only
 * column act as one block: the column is drawn plain and the row's toolbar offers the block
 * library in its place.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { cx, GridIcon } from '@/design/system';
import { resolveNodePosition } from '../../editing';
import { BlockFrame } from '../../frames/BlockFrame';
import { ToolbarItemButton, ToolbarWrapper } from '../../frames/tools';
import { openSidebarPanel } from '../../storages';
import { designerText } from '../../texts';
import { useEditorValue } from '../../useEditorValue';
import { resolveColor } from './BrandColorPicker';
import { SectionRowToolbar, SectionToolbar } from './toolbars';
import './sections.css';

/**
 * Counts as empty only when no column of any row has content; one filled column is enough to end
 * that. An unset background skips resolveColor and leaves the style without a colour.
 */
export function SectionView({ editor, node, getPos, extension }: NodeViewProps) {
  const { backgroundColor } = node.attrs;
  const { brandColors } = extension.options;
  return (
    <NodeViewWrapper>
      <BlockFrame
        editor={editor}
        node={node}
        getPos={getPos}
        data-testid="section"
        className="designer-section"
        label={designerText('extensions.section.label')}
        labelPlacement="below"
        style={{ backgroundColor: backgroundColor && resolveColor(backgroundColor, brandColors).color }}
        isEmpty={node.children.every((row) => row.children.every((column) => column.childCount === 0))}
        renderToolbar={() => <SectionToolbar {...{ editor, node, getPos, brandColors }} />}
      />
    </NodeViewWrapper>
  );
}

/**
 * Only a row with a single column can be empty itself. With several, each column frame reports its
 * own emptiness.
 */
export function SectionRowView({ editor, node, getPos }: NodeViewProps) {
  return (
    <NodeViewWrapper>
      <BlockFrame
        editor={editor}
        node={node}
        getPos={getPos}
        data-testid="section-row"
        className="designer-row"
        innerClassName="designer-row__columns"
        label={designerText('extensions.section-row.label')}
        isDefaultBorderHidden={node.childCount > 1}
        isEmpty={node.childCount === 1 && node.firstChild?.childCount === 0}
        renderToolbar={() => <SectionRowToolbar {...{ editor, node, getPos }} />}
      />
    </NodeViewWrapper>
  );
}

export function SectionColumnView({ editor, node, getPos }: NodeViewProps) {
  // The parent at a column's position is its row, so these are the column and its siblings. If the
  // position cannot be resolved the list is empty, which makes both values below true.
  const findColumns = () => resolveNodePosition(editor, getPos())?.parent.children ?? [];
  const isOnly = useEditorValue(editor, () => findColumns().length < 2);
  // Concerns the whole row: with child counts 0 and 0 both columns get the empty class, with 0 and
  // 2 neither does, although the first still passes isEmpty to its frame.
  const isRowEmpty = useEditorValue(editor, () => findColumns().every(({ childCount }) => childCount === 0));
  return (
    <NodeViewWrapper>
      <BlockFrame
        editor={editor}
        node={node}
        getPos={getPos}
        // The row stands for its only column.
        isPlain={isOnly}
        data-testid="section-column"
        className={cx('designer-column', isRowEmpty && 'designer-column--empty')}
        label={designerText('extensions.section-column.label')}
        isEmpty={node.childCount === 0}
        renderToolbar={() => (
          <ToolbarWrapper
            data-testid="section-column-toolbar"
            aria-label={designerText('extensions.section-column.label')}
          >
            <ToolbarItemButton
              icon={<GridIcon />}
              title="extensions.section-column.contextual-toolbar.blocks"
              data-testid="blocks-tool"
              onClick={() => openSidebarPanel(editor, 'block-library')}
            />
          </ToolbarWrapper>
        )}
      />
    </NodeViewWrapper>
  );
}
