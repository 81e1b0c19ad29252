/*
 * Builds the contextual toolbars of the section and row blocks. Both hand their own tools as
 * children to one shared component, which sets them between the add and move tools on one side and
 * duplicate and delete on the other. The shared tools take icon, availability and effect from
 * ACTIONS by action id, and their text keys from the prefix that the caller passes. Positions are
 * read through getPos at the moment of use, because edits elsewhere shift the block. The settings
 * popovers change the document directly, through setNodeAttributes for the background and
 * applyColumnLayout for the columns.
 */
import { type NodeViewProps, useEditorState } from '@tiptap/react';
import { EditIcon, GridIcon, Popover, Tabs } from '@/design/system';
import { setNodeAttributes } from '../../editing';
import { SettingsPopover } from '../../frames/SettingsPopover';
import { DeleteToolButton, ToolbarDivider, ToolbarItemButton, ToolbarWrapper } from '../../frames/tools';
import { LayoutIcon } from '../../icons';
import { openSidebarPanel } from '../../storages';
import { designerText } from '../../texts';
import { ACTIONS, type ActionId } from './actions';
import { type BrandColor, BrandColorPicker } from './BrandColorPicker';
import { applyColumnLayout, columnLayoutPresets, isSameLayout, layoutOf } from './layout';

type ToolbarProps = Pick<NodeViewProps, 'editor' | 'node' | 'getPos'>;

/**
 * The node stores null for no colour while the picker works with undefined, so the two `??`
 * conversions translate in either direction. brandColors is split off first because the shared
 * toolbar does not take it.
 */
export function SectionToolbar({ brandColors, ...props }: ToolbarProps & { brandColors: BrandColor[] }) {
  const { editor, node, getPos } = props;
  return (
    <ActionToolbar {...props} texts="extensions.section" testId="section-toolbar">
      <Popover.Trigger>
        <ToolbarItemButton icon={<EditIcon />} title="extensions.section.contextual-toolbar.edit" />
      </Popover.Trigger>
      <SettingsPopover data-testid="general-settings">
        <Tabs.Root defaultValue="design">
          <Tabs.List>
            <Tabs.Trigger value="design">
              {designerText('extensions.section.section-settings.design-tab-label')}
            </Tabs.Trigger>
          </Tabs.List>
          <Tabs.Content value="design">
            <h3>{designerText('extensions.section.section-settings.background-color')}</h3>
            <BrandColorPicker
              colors={brandColors}
              selectedColor={node.attrs.backgroundColor ?? undefined}
              onColorSelect={(color) =>
                setNodeAttributes(editor, getPos(), { backgroundColor: color ?? null })
              }
            />
          </Tabs.Content>
        </Tabs.Root>
      </SettingsPopover>
    </ActionToolbar>
  );
}

/**
 * Offers the block library only while the row has exactly one column. With two or more, the button
 * is left to the toolbar of each column, so that it is clear which column is meant.
 */
export function SectionRowToolbar(props: ToolbarProps) {
  const { editor, node, getPos } = props;
  // Compared with each preset by isSameLayout to decide which button shows as pressed.
  const layout = layoutOf(node);
  return (
    <ActionToolbar {...props} texts="extensions.section-row" testId="section-row-toolbar">
      {node.childCount === 1 && (
        <ToolbarItemButton
          icon={<GridIcon />}
          title="extensions.section-row.contextual-toolbar.blocks"
          data-testid="blocks-tool"
          onClick={() => openSidebarPanel(editor, 'block-library')}
        />
      )}
      <Popover.Trigger>
        <ToolbarItemButton icon={<LayoutIcon />} title="extensions.section-row.contextual-toolbar.layout" />
      </Popover.Trigger>
      <SettingsPopover data-testid="layout-settings">
        <h3>{designerText('extensions.section.layout-settings.title')}</h3>
        <div className="designer-layouts">
          {columnLayoutPresets.map((widths) => (
            <button
              key={widths.join('-')}
              type="button"
              data-testid={`${widths.join('-')}-column-layout-button`}
              aria-label={designerText(`extensions.layout-library.${LAYOUT_TEXTS[widths.join('-')]}`)}
              aria-pressed={isSameLayout(widths, layout)}
              onClick={() => {
                const position = getPos();
                // Zero is a valid position, so the test is against undefined and not for a truthy
                // value.
                if (position !== undefined) applyColumnLayout(editor, node, position, widths);
              }}
            >
              {widths.map((width, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: columns have no other identity
                <span key={index} style={{ flexGrow: width }} />
              ))}
            </button>
          ))}
        </div>
      </SettingsPopover>
    </ActionToolbar>
  );
}

/**
 * Keys are the column widths joined by '-', the same string that the layout buttons build: [1, 2,
 * 1] gives '1-2-1' and so the text key 'extensions.layout-library.1-2-1-columns'. A new preset
 * needs an entry here too, or its label key ends in 'undefined'; the string index type lets that
 * pass unnoticed.
 */
const LAYOUT_TEXTS: Record<string, string> = {
  '1': '1-column',
  '1-1': '2-columns',
  '1-1-1': '3-columns',
  '1-1-1-1': '4-columns',
  '2-1': '2-1-columns',
  '1-2': '1-2-columns',
  '1-2-1': '1-2-1-columns',
};

interface ActionToolbarProps extends ToolbarProps {
  /** What the text keys of the block begin with. */
  texts: string;
  testId: string;
  children: React.ReactNode;
}

/** The tools that sections and rows share, with those of their own in the middle. */
function ActionToolbar({ editor, node, getPos, texts, testId, children }: ActionToolbarProps) {
  // Asks the editor state and not the node props, since moving or removing a sibling can change
  // what is possible here while this node stays the same.
  const { moves, canDelete } = useEditorState({
    editor,
    selector() {
      const position = getPos();
      // An action without an isPossible check counts as possible. Without a position nothing is,
      // so both moves disappear and delete is disabled.
      const isPossible = (id: ActionId) =>
        position !== undefined && (ACTIONS[id].isPossible?.(editor, position) ?? true);
      // Impossible moves are left out altogether, while delete stays visible but disabled, with a
      // title of its own.
      return {
        moves: (['move-down', 'move-up'] as const).filter(isPossible),
        canDelete: isPossible('delete'),
      };
    },
  });
  // Props to spread into a button: 'add' with texts 'extensions.section' gets the title
  // 'extensions.section.contextual-toolbar.add'. The delete button sets its title after the
  // spread, and that order is what lets it replace this one.
  const tool = (id: ActionId) => ({
    icon: ACTIONS[id].icon,
    title: `${texts}.contextual-toolbar.${id}`,
    onClick() {
      // The block may have moved since it was drawn.
      const start = getPos();
      if (start !== undefined) ACTIONS[id].run(editor, node, start);
    },
  });
  // The second divider depends on there being moves; otherwise it would stand right beside the one
  // after the add tool.
  return (
    <ToolbarWrapper data-testid={testId} aria-label={designerText(`${texts}.label`)}>
      <ToolbarItemButton {...tool('add')} />
      <ToolbarDivider />
      {moves.map((id) => (
        <ToolbarItemButton key={id} {...tool(id)} />
      ))}
      {moves.length > 0 && <ToolbarDivider />}
      {children}
      <ToolbarDivider />
      <ToolbarItemButton {...tool('duplicate')} />
      <DeleteToolButton
        {...tool('delete')}
        title={`${texts}.contextual-toolbar.${canDelete ? 'delete' : 'delete-disabled'}`}
        disabled={!canDelete}
      />
    </ToolbarWrapper>
  );
}
