/*
 * Defines a container block whose variant attribute picks its icon and class name, and which is
 * drawn with React only in a fullscreen editor. When the editor is created, the node registers
 * itself for the block library, the quick actions and the insertion rule. The buttons in the view
 * know their own box through getPos, whereas the quick actions start from the selection and look
 * up the box around it. Both ways end in setNodeAttributes with a new variant, and the view
 * derives icon, class and active button from that attribute.
 */
import { type Editor, findParentNode, Node } from '@tiptap/core';
import { NodeSelection } from '@tiptap/pm/state';
import { NodeViewContent, type NodeViewProps, ReactNodeViewRenderer } from '@tiptap/react';
import { BinIcon, ErrorIcon, InfoIcon, WarningIcon } from '@/design/system';
import { isFullscreen, setNodeAttributes } from '../../editing';
import { ToolbarItemButton } from '../../frames/tools';
import { SuccessIcon } from '../../icons';
import {
  type QuickAction,
  registerBlockLibraryEntry,
  registerInsertionRule,
  registerQuickActionBlock,
  registerQuickActionPage,
} from '../../storages';
import { ObjectBlock } from '../ObjectBlock';
import '../blocks.css';

/**
 * The keys are the values stored in the variant attribute, and they also become part of class
 * names and text keys. A new key therefore needs its texts and its style too. Their order is the
 * order of the buttons and of the quick actions.
 */
const VARIANTS = {
  info: <InfoIcon />,
  success: <SuccessIcon />,
  warning: <WarningIcon />,
  critical: <ErrorIcon />,
};

const TEXTS = 'extensions.infobox';

/** A tinted box that makes paragraphs and lists stand out. */
export const Infobox = Node.create({
  name: 'infobox',
  group: 'block',
  content: 'infoboxContent+',
  defining: true,
  isolating: true,

  // Boxes from the library or the quick actions are described by type and content alone, so they
  // start as "info".
  addAttributes: () => ({ variant: { default: 'info' } }),
  renderHTML: ({ HTMLAttributes }) => ['div', HTMLAttributes, 0],

  // The plain view hands out no contentDOM, so ProseMirror does not draw the paragraphs inside
  // either, while the document goes on holding them.
  addNodeView() {
    if (isFullscreen(this.editor)) return ReactNodeViewRenderer(InfoboxView);
    // Plain fields keep it without showing it.
    return () => ({ dom: Object.assign(document.createElement('div'), { hidden: true }) });
  },

  onCreate() {
    const { editor, name } = this;
    // The schema asks for at least one child, so a new box brings an empty paragraph along.
    const content = [{ type: 'paragraph' }];
    const label = `${TEXTS}.block-library-label`;
    registerBlockLibraryEntry(editor, { type: name, label, content, icon: <InfoIcon />, order: 4 });
    registerQuickActionBlock(editor, {
      id: name,
      block: { type: name, content },
      label,
      preview: <InfoIcon />,
    });
    registerQuickActionPage(editor, {
      id: name,
      label: `${TEXTS}.quick-actions.page-label`,
      availableInBlock: name,
      items: quickActions(editor),
    });
    // Into its first paragraph.
    registerInsertionRule(editor, {
      nodeName: name,
      // With the box at 10, its content begins at 11 and the text of that paragraph at 12.
      onInsert: (position) => editor.commands.focus(position + 2),
    });
  },
});

const quickActions = (editor: Editor): QuickAction[] => [
  ...Object.entries(VARIANTS).map(
    ([variant, preview]): QuickAction => ({
      type: 'action',
      id: variant,
      label: `${TEXTS}.quick-actions.${variant}`,
      preview,
      // The box is looked up when the action runs, not when the list is built, because the
      // selection has moved on by then.
      doAction: () => setNodeAttributes(editor, infoboxAround(editor)?.pos, { variant }),
    }),
  ),
  {
    type: 'action',
    id: 'delete',
    label: `${TEXTS}.quick-actions.delete`,
    preview: <BinIcon />,
    doAction() {
      const infobox = infoboxAround(editor);
      if (!infobox) return;
      // nodeSize counts the opening and closing of the box as well: one with a single empty
      // paragraph has size 4, so at 10 the range is 10 to 14.
      editor.commands.deleteRange({ from: infobox.pos, to: infobox.pos + infobox.node.nodeSize });
    },
  },
];

/** The one that holds the selection, or is selected itself. */
function infoboxAround({ state: { selection } }: Editor) {
  // When the box itself is selected, the selection starts in front of it, so the search through
  // the parents below would miss it.
  if (selection instanceof NodeSelection && selection.node.type.name === 'infobox') {
    return { pos: selection.from, node: selection.node };
  }
  return findParentNode(({ type }) => type.name === 'infobox')(selection);
}

/**
 * An unknown variant is only drawn as "info", with that button active. The stored attribute stays
 * as it is until a button sets another.
 */
function InfoboxView(props: NodeViewProps) {
  const { editor, node, getPos } = props;
  // Stored texts may name one that does not exist.
  const variant = Object.hasOwn(VARIANTS, node.attrs.variant)
    ? (node.attrs.variant as keyof typeof VARIANTS)
    : 'info';
  return (
    <ObjectBlock
      {...props}
      label={`${TEXTS}.label`}
      duplicateTitle={`${TEXTS}.contextual-toolbar.duplicate`}
      data-testid="infobox"
      toolbarTestId="infobox-toolbar"
      outerClassName={`designer-infobox designer-infobox--${variant}`}
      className="designer-infobox__frame"
      tools={Object.entries(VARIANTS).map(([name, icon]) => (
        <ToolbarItemButton
          key={name}
          icon={icon}
          title={`${TEXTS}.contextual-toolbar.${name}-title`}
          isActive={name === variant}
          onClick={() => {
            // getPos is asked at the click, since edits further up move the box after it was
            // drawn.
            setNodeAttributes(editor, getPos(), { variant: name });
            editor.commands.focus();
          }}
        />
      ))}
    >
      <span contentEditable={false} data-testid="infobox-icon" className="designer-infobox__icon">
        {VARIANTS[variant]}
      </span>
      <NodeViewContent className="designer-infobox__content" />
    </ObjectBlock>
  );
}
