/*
 * Adapts Tiptap's link mark: its address is edited in the link editor, which opens from the
 * shortcut, the toolbar and the preview alike. Shortcut and toolbar share one condition,
 * `canApplyMark`, so both refuse in the same places.
 */
import { Extension } from '@tiptap/core';
import { Link as LinkMark } from '@tiptap/extension-link';
import { LinkIcon } from '@/design/system';
import { canApplyMark } from '../../editing';
import { registerShortcut, registerToolbarItem } from '../../storages';
import { getLinkAddress, openLinkEditor } from './LinkEditor';
import { linkPreview } from './linkPreview';
import './links.css';

const LABEL = 'extensions.link.toolbar';

/** On its own: links come first of all marks, but their key after the quick actions, which add Shift to it. */
const LinkShortcut = Extension.create({
  name: 'linkShortcut',
  addKeyboardShortcuts: () => ({
    'Mod-k': ({ editor }) => {
      // The extension can be present in a schema without the mark, hence the test for `link`.
      const { link } = editor.schema.marks;
      if (link && canApplyMark(editor.state, link)) openLinkEditor(editor);
      // True even when no link can be set, so that the key counts as handled and the browser does
      // not act on it.
      return true;
    },
  }),
});

/** Words that lead to an address. */
export const Link = LinkMark.extend({
  inclusive: false,

  // Replaces the attributes of the base mark, so a link carries nothing but its address.
  addAttributes: () => ({ href: { default: null } }),

  addExtensions: () => [LinkShortcut],

  addProseMirrorPlugins() {
    const { editor, name } = this;
    // The base mark's own plugins have to be passed on, as this method replaces the one that adds
    // them.
    return [
      ...(this.parent?.() ?? []),
      linkPreview({
        editor,
        markName: name,
        delay: 0,
        getAddress: () => getLinkAddress(editor),
        onEdit: () => openLinkEditor(editor),
      }),
    ];
  },

  onCreate(event) {
    // Likewise, the base mark's own start would be skipped without this call.
    this.parent?.(event);
    const { editor, name, type } = this;
    registerShortcut(editor, { id: name, label: LABEL, keySequence: ['{cmd}', 'K'] });
    registerToolbarItem(
      editor,
      {
        id: name,
        name: LABEL,
        order: 8,
        icon: <LinkIcon />,
        onClick: () => openLinkEditor(editor),
        isActiveOnSelection: () => editor.isActive(name),
        isAvailable: () => canApplyMark(editor.state, type),
      },
      'styling',
    );
  },
}).configure({ openOnClick: false, defaultProtocol: 'https', HTMLAttributes: { class: 'designer-link' } });
