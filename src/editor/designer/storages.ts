import type { QueryClient } from '@tanstack/react-query';
import type { Editor } from '@tiptap/core';
import type { ReactNode } from 'react';
import type { EditorNode } from './document/types';
import type { Range } from './editing';

/**
 * The designer's shared surfaces know no block: extensions enter their tools, panels, rules and handlers here when
 * the editor is created. Labels, names and titles are keys of the designer's texts.
 */
declare module '@tiptap/core' {
  interface Storage {
    toolBar?: {
      position: ToolBarPosition;
      toolGroups: Record<string, ToolItem[]>;
      textFormats: TextFormat[];
    };
    sidebar?: { panelGroups: Record<string, SidebarPanel[]> };
    sidebarManager?: { onOpenPanel: (panel: OpenPanel) => void };
    blockLibrary?: { blocks: BlockLibraryEntry[] };
    quickActions?: { pages: QuickActionPage[] };
    'shortcuts-list'?: { shortcuts: Shortcut[] };
    insertionManager: { rules: InsertionRule[]; rangeModifiers: RangeModifier[] };
    dropManager: { dropHandlers: DropHandler[]; fileDropHandlers: FileDropHandler[] };
    modalManager: { onOpenModal: (modal: DesignerModal) => void; onCloseModal: () => void };
    configuration: {
      isFullscreen: boolean;
      featureFlags: ReadonlySet<string>;
      /** The cursor has been in the text: until then no block shows its tools. */
      isInUse: boolean;
    };
  }
}

export type ToolBarPosition = 'top' | 'bottom' | 'contextual';

export interface ToolItem {
  id: string;
  name: string;
  order: number;
  icon: ReactNode;
  onClick: () => void;
  isAvailable?: () => boolean;
  isActiveOnSelection?: () => boolean;
}

export interface TextFormat {
  id: string;
  name: string;
  order: number;
  /** The kind of block that the format makes of the selected ones. */
  nodeName: string;
}

type ToolGroupName = keyof typeof TOOL_GROUP_RANKS;

export const TOOL_GROUP_RANKS = {
  history: 1,
  'text-format': 2,
  styling: 3,
  layout: 4,
  media: 5,
  misc: 6,
};

export interface OpenPanel {
  id: string;
  position: 'left' | 'bottom';
  render: (props: { onClose: () => void }) => ReactNode;
}

/** A button of the sidebar: it opens a panel (`render`) or acts at once (`onClick`). */
export interface SidebarPanel extends Omit<OpenPanel, 'render'>, Partial<Pick<OpenPanel, 'render'>> {
  label: string;
  icon: ReactNode;
  order: number;
  onClick?: () => void;
}

export type SidebarGroupName = 'elements' | 'system' | 'tools' | 'help';

export interface BlockLibraryEntry {
  type: string;
  label: string;
  icon: ReactNode;
  order: number;
  /** What a new block holds. */
  content?: EditorNode[];
}

export interface Shortcut {
  id: string;
  label: string;
  /** "{cmd}" and "{alt}" stand for the platform's own keys. */
  keySequence: string[];
}

interface QuickActionBase {
  id: string;
  label: string;
  order?: number;
  isAvailable?: () => boolean;
}

export interface QuickAction extends QuickActionBase {
  type: 'action';
  preview?: ReactNode;
  shortcut?: string[];
  doAction: () => void;
}

export interface QuickActionSyncPage extends QuickActionBase {
  type: 'sync-page';
  preview?: ReactNode;
  items: QuickActionItem[];
}

export interface QuickActionAsyncPage extends QuickActionBase {
  type: 'async-page';
  getItems: (queryClient: QueryClient, search: string) => Promise<QuickAction[]>;
}

type QuickActionItem = QuickAction | QuickActionSyncPage;
export type QuickActionPage = QuickActionSyncPage | QuickActionAsyncPage;

interface InsertionRule {
  nodeName: string;
  /** A block may be inserted in its middle and stands between the two halves then. */
  isSplittable?: boolean;
  /** Called after the insertion with the place where the new block starts. */
  onInsert?: (position: number) => void;
}

export interface RangeModifier {
  id: string;
  modify: (editor: Editor, range: Range) => Range;
}

interface DropHandler {
  type: string;
  handleDrop: (payload: { type: string } & Record<string, unknown>, position: number) => void;
}

interface FileDropHandler {
  id: string;
  mimeTypes: string[];
  /** Gets all neighbouring files of its types at once, in their order. */
  handleDrop: (files: File[], position: number) => void;
}

export interface DesignerModal {
  render: (props: { isOpen: boolean; onCancel: () => void }) => ReactNode;
}

export function registerToolbarItem(editor: Editor, item: ToolItem, group: ToolGroupName = 'misc'): void {
  const { toolGroups } = editor.storage.toolBar ?? {};
  if (toolGroups) put((toolGroups[group] ??= []), item, 'id');
}

export const registerTextFormat = (editor: Editor, format: TextFormat): void =>
  put(editor.storage.toolBar?.textFormats, format, 'id');

export function registerSidebarPanel(
  editor: Editor,
  panel: SidebarPanel,
  group: SidebarGroupName = 'elements',
): void {
  const { panelGroups } = editor.storage.sidebar ?? {};
  if (panelGroups) put((panelGroups[group] ??= []), panel, 'id');
}

export function registerBlockLibraryEntry(editor: Editor, entry: BlockLibraryEntry): void {
  const { blocks } = editor.storage.blockLibrary ?? {};
  put(blocks, entry, 'type');
  blocks?.sort(byOrder);
}

export const registerShortcut = (editor: Editor, shortcut: Shortcut): void =>
  put(editor.storage['shortcuts-list']?.shortcuts, shortcut, 'id');

export const registerInsertionRule = (editor: Editor, rule: InsertionRule): void =>
  putLast(editor.storage.insertionManager.rules, rule, 'nodeName');

export const registerRangeModifier = (editor: Editor, modifier: RangeModifier): void =>
  putLast(editor.storage.insertionManager.rangeModifiers, modifier, 'id');

export const registerDropHandler = (editor: Editor, handler: DropHandler): void =>
  putLast(editor.storage.dropManager.dropHandlers, handler, 'type');

export const registerFileDropHandler = (editor: Editor, handler: FileDropHandler): void =>
  putLast(editor.storage.dropManager.fileDropHandlers, handler, 'id');

interface QuickActionBlock extends Pick<QuickAction, 'id' | 'label' | 'preview' | 'shortcut'> {
  block: EditorNode;
}

/** Offers a new block under "Add block". */
export function registerQuickActionBlock(editor: Editor, { block, ...action }: QuickActionBlock): void {
  const { pages } = editor.storage.quickActions ?? {};
  if (!pages) return;
  const known = pages.find((page) => page.id === BLOCK_INSERTION.id);
  const page = known?.type === 'sync-page' ? known : { ...BLOCK_INSERTION, items: [] };
  page.items.push(insertionOf(editor, { block, ...action }));
  put(pages, page, 'id');
  pages.sort(byOrder);
}

const insertionOf = (editor: Editor, { block, ...action }: QuickActionBlock): QuickAction => ({
  ...action,
  type: 'action',
  isAvailable: () => editor.can().insert(block),
  doAction: () => editor.commands.insert(block),
});

/** The page "Add block" with the blocks that only the library offers otherwise. */
export function allBlocksPage(editor: Editor) {
  const { blocks = [] } = editor.storage.blockLibrary ?? {};
  const page = editor.storage.quickActions?.pages.find(({ id }) => id === BLOCK_INSERTION.id);
  const actions = (page?.type === 'sync-page' ? page.items : []).filter((item) => item.type === 'action');
  const fromLibrary = blocks.map(({ type, content, label, icon: preview }) =>
    insertionOf(editor, { id: type, label, preview, block: { type, content } }),
  );
  const others = actions.filter(({ id }) => !blocks.some(({ type }) => type === id));
  return { ...BLOCK_INSERTION, items: [...fromLibrary, ...others] };
}

const BLOCK_INSERTION = {
  id: 'block-insertion',
  type: 'sync-page',
  label: 'extensions.quick-actions.add-block',
  order: 1,
} as const;

interface ContextualPage extends Pick<QuickActionSyncPage, 'id' | 'label' | 'items'> {
  /** The kind of block around the selection that the actions are for. */
  availableInBlock: string;
}

/** Adds actions to a page, which the first registration names. */
export function registerQuickActionPage(editor: Editor, page: ContextualPage): void {
  const { pages } = editor.storage.quickActions ?? {};
  if (!pages) return;
  const known = pages.find(({ id }) => id === page.id);
  const earlier = known?.type === 'sync-page' ? known.items : [];
  const isNew = ({ id }: QuickActionItem) => page.items.some((item) => item.id === id);
  put(
    pages,
    {
      id: page.id,
      label: known?.label ?? page.label,
      order: known?.order,
      type: 'sync-page',
      items: [...earlier.filter((item) => !isNew(item)), ...page.items].sort(byOrder),
      isAvailable: () => editor.isActive(page.availableInBlock),
    },
    'id',
  );
  pages.sort(byOrder);
}

/** Adds a page whose actions are looked up. */
export function registerQuickActionSearch(editor: Editor, page: QuickActionAsyncPage): void {
  const { pages } = editor.storage.quickActions ?? {};
  put<QuickActionPage>(pages, page, 'id');
  pages?.sort(byOrder);
}

/** All pages, with those inside others. */
export function findQuickActionPages(pages: QuickActionPage[]): QuickActionPage[] {
  if (pages.length === 0) return [];
  const inner = pages.flatMap((page) => (page.type === 'sync-page' ? page.items : []));
  return [...pages, ...findQuickActionPages(inner.filter((item) => item.type === 'sync-page'))];
}

export function openSidebarPanel(editor: Editor, id: string): void {
  const panels = Object.values(editor.storage.sidebar?.panelGroups ?? {}).flat();
  const panel = panels.find((candidate) => candidate.id === id);
  if (panel?.render) editor.storage.sidebarManager?.onOpenPanel({ ...panel, render: panel.render });
}

/** Puts a record in the place of the one with the same key, else at the end. */
function put<Item>(list: Item[] | undefined, item: Item, key: keyof Item): void {
  if (!list) return;
  const index = list.findIndex((known) => known[key] === item[key]);
  list.splice(index < 0 ? list.length : index, 1, item);
}

/** Puts a record at the end, in place of the one with the same key. */
function putLast<Item>(list: Item[], item: Item, key: keyof Item): void {
  const index = list.findIndex((known) => known[key] === item[key]);
  if (index >= 0) list.splice(index, 1);
  list.push(item);
}

/** What has no order comes last. */
const byOrder = (a: { order?: number }, b: { order?: number }) =>
  (a.order ?? Number.MAX_VALUE) - (b.order ?? Number.MAX_VALUE);
