/*
 * Adds a block node that refers to a configured widget by name and version and carries the
 * settings entered for it. A toolbar item opens the dialog with the configured list and inserts a
 * node on save; the card that React draws for a node opens the same dialog with its one widget and
 * hands back changed properties. Both ways go through `openWidgetDialog`, which gives a render
 * function to the modal manager in the editor's storage, so that storage has to exist before
 * anyone clicks.
 */
import { type Editor, Node } from '@tiptap/core';
import { type NodeViewProps, NodeViewWrapper, ReactNodeViewRenderer } from '@tiptap/react';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuTrigger,
  cx,
  Divider,
  WidgetIcon,
} from '@/design/system';
import { designerLog } from '../../document/log';
import { setNodeAttributes } from '../../editing';
import { OptionsButton } from '../../frames/OptionsButton';
import { deleteBlock } from '../../frames/tools';
import { registerToolbarItem } from '../../storages';
import { designerText } from '../../texts';
import { labelOf, type WidgetDefinition, type WidgetProperties } from './definitions';
import { WidgetDialog } from './WidgetDialog';
import './widget.css';

const TEXTS = 'extensions.widget';

/** One of the owner's widgets, with the settings that its form asks for. */
export const Widget = Node.create<{ widgets?: WidgetDefinition[] }>({
  name: 'widget',
  group: 'block',

  addAttributes: () => ({
    // Its name and version; everything else the owner's list says.
    definition: { default: null, rendered: false },
    properties: { default: null, rendered: false },
  }),

  // Neither attribute is rendered, so this div carries no settings; they live in the node's JSON.
  renderHTML: () => ['div'],
  addNodeView: () => ReactNodeViewRenderer(WidgetCardView, { attrs: { 'data-cy': 'widget' } }),

  onBeforeCreate() {
    designerLog('The "Widget" extension is in preview and should not be used in production yet.', 'warn');
  },

  onCreate() {
    const { editor, options } = this;
    registerToolbarItem(
      editor,
      {
        id: 'widget-picker',
        name: `${TEXTS}.toolbar`,
        order: 13,
        icon: <WidgetIcon />,
        onClick: () =>
          openWidgetDialog(editor, {
            widgets: options.widgets ?? [],
            // Only name and version are stored. Label and schema are looked up in the options
            // whenever the card is drawn, so a new label also shows on existing blocks. For a
            // widget without settings `properties` is undefined, and its card offers no Edit
            // entry.
            onSave: ({ name, version }, properties) =>
              editor.commands.insert({
                type: 'widget',
                attrs: { definition: { name, version }, properties },
              }),
          }),
      },
      'media',
    );
  },
});

let openings = 0;

/**
 * The key is fixed for each opening: drawing the same dialog again keeps what was typed, while the
 * next opening gets a higher number, and React mounts a dialog with fresh state.
 */
function openWidgetDialog(
  editor: Editor,
  dialog: Omit<Parameters<typeof WidgetDialog>[0], 'isOpen' | 'onCancel'>,
): void {
  // Each one begins anew.
  const key = ++openings;
  editor.storage.modalManager.onOpenModal({
    render: (props) => <WidgetDialog key={key} {...props} {...dialog} />,
  });
}

function WidgetCardView(props: NodeViewProps) {
  const { editor, node, getPos, selected, extension } = props;
  const { definition, properties } = node.attrs as {
    definition: Pick<WidgetDefinition, 'name' | 'version'> | null;
    properties: WidgetProperties | null;
  };
  // Null is the attribute's default; without a definition there is nothing to look up, and the
  // wrapper stays empty.
  if (!definition) return <NodeViewWrapper />;
  const { widgets = [] }: { widgets?: WidgetDefinition[] } = extension.options;
  // A stored version 1 does not match an offered version 2. The card then shows the text for
  // unknown widgets and can only be removed, while the node keeps its attributes.
  const widget = widgets.find(
    ({ name, version }) => name === definition.name && version === definition.version,
  );
  // Passing `edited` makes the dialog start with the form, and the list of one makes this widget
  // the chosen one.
  const edit = (current: WidgetDefinition, values: WidgetProperties) =>
    openWidgetDialog(editor, {
      widgets: [current],
      edited: values,
      // The position is asked for on saving, not on opening, because changes in between may have
      // moved the node.
      onSave: (_widget, changed) => setNodeAttributes(editor, getPos(), { properties: changed }),
    });
  return (
    <NodeViewWrapper className="designer-block">
      <div className={cx('designer-widget', selected && 'designer-selected')}>
        <strong>{widget ? labelOf(widget) : designerText(`${TEXTS}.block.unknown-widget`)}</strong>
        <ActionMenu placement="bottom-end">
          <ActionMenuTrigger>
            <OptionsButton aria-label={designerText(`${TEXTS}.block.options`)} />
          </ActionMenuTrigger>
          <ActionMenuContent>
            {widget && properties && (
              <>
                <ActionMenuItem onClick={() => edit(widget, properties)}>
                  {designerText(`${TEXTS}.action-menu.edit`)}
                </ActionMenuItem>
                <Divider fullWidth padding={4} />
              </>
            )}
            <ActionMenuItem variant="critical" onClick={() => deleteBlock(props)}>
              {designerText(`${TEXTS}.action-menu.remove`)}
            </ActionMenuItem>
          </ActionMenuContent>
        </ActionMenu>
      </div>
    </NodeViewWrapper>
  );
}
