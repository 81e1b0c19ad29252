/*
 * Adapts Tiptap's paragraph to the designer, so that it may stand among the blocks and inside an
 * infobox. The shared text block view draws it. Once the editor exists, it registers itself as a
 * text format, a library entry, a quick action and a target for insertion.
 */
import { Paragraph as ParagraphNode } from '@tiptap/extension-paragraph';
import { ParagraphIcon } from '../../icons';
import {
  registerBlockLibraryEntry,
  registerInsertionRule,
  registerQuickActionBlock,
  registerTextFormat,
} from '../../storages';
import { ContextualTextToolbar } from '../../toolbar/ContextualTextToolbar';
import { textBlockView } from './textBlock';

const LIBRARY_LABEL = 'extensions.paragraph.block-library-label';

/** The block that every designer has. */
export const Paragraph = ParagraphNode.extend({
  group: 'block infoboxContent',

  // This serves for output as HTML; in the editor the node view draws a "p" instead.
  renderHTML: () => ['div', 0],

  // The inherited shortcuts are spread first, so that Shift-Enter wins over one of the same name.
  // It then splits the block just as Enter does.
  addKeyboardShortcuts() {
    return {
      ...this.parent?.(),
      // Without it the press would be lost, and the words would join.
      'Shift-Enter': () => this.editor.commands.enter(),
    };
  },

  addNodeView() {
    return textBlockView(this.editor, {
      element: 'p',
      label: 'extensions.paragraph.label',
      isMovable: true,
      duplicateTitle: 'extensions.toolbar.contextual-text-toolbar.duplicate',
      Toolbar: ContextualTextToolbar,
    });
  },

  onCreate() {
    const { editor } = this;
    registerTextFormat(editor, {
      id: 'normal-text',
      name: 'extensions.normal-text.text-format',
      order: 4,
      nodeName: 'paragraph',
    });
    registerBlockLibraryEntry(editor, {
      type: 'paragraph',
      label: LIBRARY_LABEL,
      icon: <ParagraphIcon />,
      order: 2,
    });
    registerQuickActionBlock(editor, {
      id: 'paragraph',
      block: { type: 'paragraph' },
      label: LIBRARY_LABEL,
      preview: <ParagraphIcon />,
    });
    registerInsertionRule(editor, {
      nodeName: 'paragraph',
      isSplittable: true,
      // One step past the opening of the paragraph: inserted at 10, its text begins at 11.
      onInsert: (position) => editor.commands.focus(position + 1),
    });
  },
});
