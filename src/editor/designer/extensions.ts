/*
 * Assembles the list of tiptap extensions that an editor runs with, from the owner's own
 * extensions and the mode, schema and callbacks in the config. `buildExtensions` first collects
 * the names of the owner's extensions, and its later choices look names up there: a conflict is
 * refused or reported, a default is left out when the owner brings a counterpart, and helpers such
 * as the list items join only when something registered needs them. `contentOf` turns the wanted
 * top-level blocks into the content rule of the document node. No state is kept between calls.
 */
import { type AnyExtension, type Extensions, Mark, Node } from '@tiptap/core';
import { ListItem, ListKeymap } from '@tiptap/extension-list';
import { UniqueID } from '@tiptap/extension-unique-id';
import { Dropcursor, Focus, UndoRedo } from '@tiptap/extensions';
import { Paragraph } from './blocks/text/Paragraph';
import { designerLog } from './document/log';
import { RedoKey } from './history';
import { Clipboard } from './managers/clipboard';
import { DropManager } from './managers/drops';
import { InsertionManager } from './managers/insertion';
import { KeyboardManager, SelectionManager } from './managers/keys';
import { BlockMoves } from './managers/moves';
import { Configuration, ModalManager, SidebarManager } from './managers/owner';
import { TrailingNode } from './managers/trailingNode';
import type { DesignerModal, OpenPanel } from './storages';
import { ToolBar } from './toolbar/ToolBar';

/**
 * Only the three callbacks are required. With nothing else given, the editor is not fullscreen,
 * accepts one or more blocks at the top, and gets `Paragraph` and `UndoRedo` added.
 */
export interface ExtensionsConfig {
  /** The owner's. */
  extensions?: Extensions;
  /** What may stand at the top of the document: names of nodes, or their extensions. */
  documentSchema?: (string | AnyExtension)[];
  featureFlags?: ReadonlySet<string>;
  mode?: 'compact' | 'fullscreen';
  /** Those of a text that several people write; they bring their own undo. */
  shared?: Extensions;
  onOpenModal: (modal: DesignerModal) => void;
  onCloseModal: () => void;
  /**
   * Reaches `SidebarManager`, and so is used only when the owner registers an extension named
   * `sidebar`.
   */
  onOpenPanel: (panel: OpenPanel) => void;
}

/** The owner's extensions with all that the designer and they need around them. */
export function buildExtensions(config: ExtensionsConfig): Extensions {
  const { documentSchema, mode, featureFlags = new Set(), shared, onOpenModal, onCloseModal } = config;
  const isFullscreen = mode === 'fullscreen';
  // Looks at the owner's extensions alone, so nothing that is added below or comes in `shared` can
  // satisfy `has`.
  const names = new Set(config.extensions?.map(({ name }) => name));
  // True as soon as one of the names is registered: `has('orderedList', 'unorderedList')` holds
  // with just one kind of list.
  const has = (...wanted: string[]) => wanted.some((name) => names.has(name));
  if (has('link') && has('literalLink')) throw linkConflict();
  // A warning is enough here, because the filter below drops the owner's `history`. An empty
  // `shared` array counts as present too: `history` is dropped and no `UndoRedo` takes its place.
  if (has('history') && shared) {
    designerLog(
      'The history extension is not compatible with collaboration mode. Deregister the history extension.',
      'warn',
    );
  }
  return [
    // Undo would take back what others wrote.
    ...(config.extensions ?? []).filter(({ name }) => !(shared && name === 'history')),
    Node.create({ name: 'doc', topNode: true, content: contentOf(documentSchema) }),
    Node.create({ name: 'text', group: 'inline' }),
    Focus.configure({ className: 'has-focus', mode: 'all' }),
    TrailingNode.configure({ insertAfter: WITHOUT_TEXT }),
    Configuration.configure({ isFullscreen, featureFlags }),
    InsertionManager,
    DropManager,
    Dropcursor.configure({ color: 'var(--app-primary)', width: 2 }),
    KeyboardManager,
    SelectionManager,
    BlockMoves,
    Clipboard,
    ModalManager.configure({ onOpenModal, onCloseModal }),
    ...(isFullscreen && !has('toolBar') ? [ToolBar.configure({ position: 'contextual' })] : []),
    ...(shared ?? (has('history') ? [] : [UndoRedo])),
    RedoKey,
    ...(has('bigHeading', 'mediumHeading', 'smallHeading') ? [HeadingMarkGroup] : []),
    ...(has('paragraph') ? [] : [Paragraph]),
    ...(has('orderedList', 'unorderedList') ? LISTS : []),
    ...(has('sidebar') ? [SidebarManager.configure({ onOpenPanel: config.onOpenPanel })] : []),
    UniqueID.configure({ types: 'all' }),
  ];
}

/** One could not write on behind them, at the end of a text. */
const WITHOUT_TEXT = ['image', 'video', 'pdf', 'infobox', 'button', 'divider', 'news', 'widget'];

/**
 * Joins the parts with spaces into a ProseMirror content expression, in which the order counts:
 * `['title', 'block+']` becomes `title block+`, one title followed by at least one block. An
 * extension stands for its name.
 */
const contentOf = (documentSchema: (string | AnyExtension)[] = ['block+']): string =>
  documentSchema.map((part) => (typeof part === 'string' ? part : part.name)).join(' ');

/** Headings name the group, which needs a member even when the owner registers none. */
const HeadingMarkGroup = Mark.create({ name: 'headingMarkGroup', group: 'headingMarks' });

/**
 * The list nodes here have names of their own, so both extensions are told them. These strings
 * have to match the registered node names, or the list item and its keys would look for other
 * wrappers.
 */
const LISTS = [
  ListItem.configure({ bulletListTypeName: 'unorderedList', orderedListTypeName: 'orderedList' }),
  ListKeymap.configure({
    listTypes: [{ itemName: 'listItem', wrapperNames: ['unorderedList', 'orderedList'] }],
  }),
];

/**
 * Returns the error instead of throwing it, so that the `throw` stands visibly in
 * `buildExtensions`. The message is logged first and thus reaches the log even if a caller catches
 * the error.
 */
function linkConflict(): Error {
  const message =
    'The link extension is not compatible with literal link. If you want link display text to be editable, ' +
    'register link, otherwise register literal link.';
  designerLog(message, 'error');
  return new Error(message);
}
