/*
 * Defines the three nested nodes of the page layout: a section holds rows, a row holds columns,
 * and a column holds any blocks. Adding Section to an editor brings the other two along. When the
 * editor is created, each node registers its rules with that editor: what gets selected after an
 * insertion and how certain ranges are changed. Section also adds its shortcuts and quick actions,
 * which run the shared ACTIONS.
 */
import { type Editor, Node } from '@tiptap/core';
import { NodeSelection } from '@tiptap/pm/state';
import { ReactNodeViewRenderer } from '@tiptap/react';
import { registerInsertionRule, registerRangeModifier, registerShortcut } from '../../storages';
import { ACTIONS, type ActionId, selectedSection } from './actions';
import type { BrandColor } from './BrandColorPicker';
import { registerSectionActions } from './quickActions';
import { SectionColumnView, SectionRowView, SectionView } from './views';

/**
 * Isolating keeps editing such as Backspace at the edge from reaching across the node's border.
 * The 0 marks where the children go in the HTML.
 */
const container = { isolating: true, renderHTML: () => ['div', 0] as const };

/** A band across the page, with the rows and columns in it. */
export const Section = Node.create<{ brandColors: BrandColor[] }>({
  ...container,
  name: 'section',
  group: 'sectionGroup',
  content: 'sectionRow+',

  // The colours are read once, in onCreate, when the quick actions are built.
  addOptions: () => ({ brandColors: [] }),
  addExtensions: () => [SectionRow, SectionColumn],
  addAttributes: () => ({ backgroundColor: { default: null, rendered: false } }),
  addNodeView: () => ReactNodeViewRenderer(SectionView),

  // The shortcuts registered here carry no handler; addKeyboardShortcuts binds the keys, so a
  // change of keys has to be made in both places.
  onCreate() {
    const { editor, options } = this;
    registerShortcut(editor, {
      id: 'move-section-up',
      label: 'extensions.section.shortcut.move-up',
      keySequence: ['{alt}', 'SHIFT', '↑'],
    });
    registerShortcut(editor, {
      id: 'move-section-down',
      label: 'extensions.section.shortcut.move-down',
      keySequence: ['{alt}', 'SHIFT', '↓'],
    });
    registerSectionActions(editor, options.brandColors);
    selectWhenInserted(editor, 'section');
  },

  addKeyboardShortcuts: () => ({
    'Alt-Shift-ArrowUp': ({ editor }) => runOnSelected(editor, 'move-up'),
    'Alt-Shift-ArrowDown': ({ editor }) => runOnSelected(editor, 'move-down'),
  }),
});

const SectionRow = Node.create({
  ...container,
  name: 'sectionRow',
  content: 'sectionColumn+',
  addNodeView: () => ReactNodeViewRenderer(SectionRowView),
  onCreate() {
    selectWhenInserted(this.editor, 'sectionRow');
    registerRangeModifier(this.editor, {
      id: 'sectionRow',
      // A range over exactly one row with a single column becomes an empty one at the end of that
      // column. Two steps back pass the closing borders of row and column: an empty row from 10 to
      // 14 gives 12. Rows with several columns keep their range.
      modify({ state: { doc } }, range) {
        const row = doc.nodeAt(range.from);
        const isWholeRow = row?.type.name === 'sectionRow' && range.to === range.from + row.nodeSize;
        return isWholeRow && row.childCount === 1 ? { from: range.to - 2, to: range.to - 2 } : range;
      },
    });
  },
});

const SectionColumn = Node.create({
  ...container,
  name: 'sectionColumn',
  content: 'block*',
  // A string, as in the layout presets, because isSameLayout compares the widths strictly.
  addAttributes: () => ({ width: { default: '1', rendered: false } }),
  addNodeView: () =>
    ReactNodeViewRenderer(SectionColumnView, {
      // Stored texts may hold anything.
      attrs: ({ node }) => ({
        style: `flex-grow: ${Number(node.attrs.width) || 1}`,
        'data-testid': 'section-column-wrapper',
      }),
    }),
  onCreate() {
    registerRangeModifier(this.editor, {
      id: 'sectionColumn',
      // Works as for rows, but with only one border to pass: an empty column from 11 to 13 gives
      // 12, inside it.
      modify({ state: { doc } }, range) {
        const column = doc.nodeAt(range.from);
        const isWholeColumn =
          column?.type.name === 'sectionColumn' && range.to === range.from + column.nodeSize;
        return isWholeColumn ? { from: range.to - 1, to: range.to - 1 } : range;
      },
    });
  },
});

/** The keys are taken whenever a section is selected, also when it cannot move any further. */
function runOnSelected(editor: Editor, id: ActionId): boolean {
  const section = selectedSection(editor);
  // No check of isPossible is needed before a move, as the move functions do nothing without a
  // neighbour.
  if (section) ACTIONS[id].run(editor, section.node, section.from);
  return Boolean(section);
}

/**
 * The selection is what the shortcuts and quick actions start from, so they can be used on a new
 * block at once.
 */
function selectWhenInserted(editor: Editor, nodeName: string): void {
  registerInsertionRule(editor, {
    nodeName,
    onInsert(position) {
      // Read when the rule runs, not when it is registered, so that position and document belong
      // together.
      const { state, view } = editor;
      // NodeSelection.create would fail at a place without a node, and another kind of node is not
      // to be selected.
      if (state.doc.nodeAt(position)?.type.name !== nodeName) return;
      const selection = NodeSelection.create(state.doc, position);
      view.dispatch(state.tr.setSelection(selection).scrollIntoView());
    },
  });
}
