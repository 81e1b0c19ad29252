/*
 * Adapts Tiptap's two kinds of list to the designer, giving them its groups, its framed view and
 * plain HTML output. When the editor is created, both go through registerList, which adds a button
 * to the layout tools and an entry to the list of shortcuts.
 */
import { type Editor, wrappingInputRule } from '@tiptap/core';
import { BulletList, OrderedList as NumberedList } from '@tiptap/extension-list';
import type { NodeViewRenderer } from '@tiptap/react';
import type { ReactNode } from 'react';
import { BulletListIcon, NumberListIcon } from '@/design/system';
import { registerShortcut, registerToolbarItem } from '../../storages';
import { ContextualTextToolbar } from '../../toolbar/ContextualTextToolbar';
import '../blocks.css';
import { textBlockView } from './textBlock';

/**
 * Tiptap's toggleList recognises lists by the group "list", and infoboxContent lets them into an
 * infobox.
 */
const GROUPS = 'block list infoboxContent';
const TEXTS = 'extensions.lists.toolbar';

export const UnorderedList = BulletList.extend({
  name: 'unorderedList',
  group: GROUPS,
  renderHTML: () => ['div', 0],
  addNodeView() {
    return listView(this.editor, 'ul', `${TEXTS}.unordered`);
  },
  onCreate() {
    const { editor } = this;
    registerList(editor, {
      nodeName: this.name,
      id: 'unordered-list',
      name: `${TEXTS}.unordered`,
      order: 6,
      icon: <BulletListIcon />,
      key: '8',
      // The command keeps Tiptap's name but toggles the node by this.name, so the renamed list
      // works with it.
      toggle: () => editor.chain().focus().toggleBulletList().run(),
    });
  },
});

export const OrderedList = NumberedList.extend({
  group: GROUPS,
  // Lists are stored without settings: each begins at 1.
  addAttributes: () => ({}),
  renderHTML: () => ['div', 0],
  addNodeView() {
    return listView(this.editor, 'ol', `${TEXTS}.ordered`);
  },
  // Replaces the inherited rule, which takes any number and remembers it as the start. Here only
  // "1. " begins a list, and "2027. " stays text.
  addInputRules() {
    return [wrappingInputRule({ find: /^\s*1\.\s$/, type: this.type })];
  },
  onCreate() {
    const { editor } = this;
    registerList(editor, {
      nodeName: this.name,
      id: 'ordered-list',
      name: `${TEXTS}.ordered`,
      order: 7,
      icon: <NumberListIcon />,
      key: '7',
      toggle: () => editor.chain().focus().toggleOrderedList().run(),
    });
  },
});

const listView = (editor: Editor, element: string, label: string): NodeViewRenderer =>
  textBlockView(editor, { element, label, isMovable: true, Toolbar: ContextualTextToolbar });

interface List {
  nodeName: string;
  id: string;
  name: string;
  order: number;
  icon: ReactNode;
  /** With Command and Shift. */
  key: string;
  toggle: () => void;
}

/**
 * What remains in tool is id, name, order and icon, which the button takes as they are.
 */
function registerList(editor: Editor, { nodeName, key, toggle, ...tool }: List): void {
  // A function, so that the answer follows the selection of the moment it is asked.
  const isActiveOnSelection = () => editor.isActive(nodeName);
  registerToolbarItem(editor, { ...tool, onClick: toggle, isActiveOnSelection }, 'layout');
  // No handler goes along with this entry. The keys themselves are bound by Tiptap's extensions,
  // Mod-Shift-8 for bullets and Mod-Shift-7 for numbers, so the key given here has to agree with
  // them.
  registerShortcut(editor, { id: tool.id, label: tool.name, keySequence: ['{cmd}', 'SHIFT', key] });
}
