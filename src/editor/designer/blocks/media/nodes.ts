/*
 * Defines the nodes for pictures, films and PDFs, in two forms: as blocks in the text, and as
 * small attachments inside one collecting node. A factory builds the three blocks, and the
 * attachment forms extend these, so they share name, options and attributes and differ in group
 * and view. When an editor is created, the nodes register the handling of dropped files. The
 * collecting node accepts files by insertion and keeps typed or pasted content away.
 */
import { type AnyExtension, Node } from '@tiptap/core';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { type NodeViewProps, ReactNodeViewRenderer } from '@tiptap/react';
import type { ReactNode } from 'react';
import { getTopLevelNodesInSelection } from '../../editing';
import { AttachmentPill } from './AttachmentPill';
import { ImageNodeView } from './ImageBlock';
import { registerMediaDrops } from './insertMedia';
import type { MediaOptions } from './medium';
import { PdfNodeView } from './PdfCard';
import { VideoNodeView } from './VideoBlock';
import './media.css';

interface MediaKind {
  name: 'image' | 'video' | 'pdf';
  mimeTypes: string[];
  View: (props: NodeViewProps) => ReactNode;
  /** What it has beside the address and the caption. */
  attributes?: string[];
  isDraggable?: boolean;
}

/**
 * The name is also the key by which a stored block finds its node and a dropped file its kind, so
 * it has to match the names used there.
 */
const mediaNode = ({ name, mimeTypes, View, attributes = [], isDraggable = true }: MediaKind) =>
  Node.create<MediaOptions>({
    name,
    group: 'block',
    draggable: isDraggable,

    addOptions: () => ({
      allowedMimeTypes: mimeTypes,
      // Without an owner's service these defaults give no result: there is no stored file, no
      // thumbnail and nothing to play. The owner replaces them through configure().
      upload: async () => undefined,
      fetchMetadata: async () => undefined,
      getThumbnailUrl: () => undefined,
      getPlaybackUrl: () => undefined,
    }),

    // Every attribute starts as null and is kept out of the HTML, which is why renderHTML can be a
    // bare div. The values live in the document's nodes.
    addAttributes: () =>
      Object.fromEntries(
        ['mediumId', 'url', 'caption', 'file', ...attributes].map((attribute) => [
          attribute,
          { default: null, rendered: false },
        ]),
      ),

    renderHTML: () => ['div'],
    addNodeView: () => ReactNodeViewRenderer(View),

    // This runs once for each kind in the editor, and each run registers the handler for all the
    // kinds together under the same id.
    onCreate() {
      registerMediaDrops(this.editor);
    },
  });

export const Image = mediaNode({
  name: 'image',
  mimeTypes: ['image/jpeg', 'image/png', 'image/gif'],
  View: ImageNodeView,
  attributes: ['altText', 'transformations'],
  isDraggable: false,
});
export const Video = mediaNode({ name: 'video', mimeTypes: ['video/mp4'], View: VideoNodeView });
export const Pdf = mediaNode({ name: 'pdf', mimeTypes: ['application/pdf'], View: PdfNodeView });

/**
 * Since the name stays, stored documents and dropped files reach these nodes just as they reach
 * the blocks. The own group keeps them out of places that take "block".
 */
const attachment = (node: typeof Image) =>
  node.extend({
    group: 'attachmentGroup',
    draggable: false,
    addNodeView: () => ReactNodeViewRenderer(AttachmentPill),
  });

/** For a designer with attachments, in place of the blocks of the same names. */
export const ImageAttachment = attachment(Image);
export const VideoAttachment = attachment(Video);
export const PdfAttachment = attachment(Pdf);

interface AttachmentsOptions {
  /** What may stand in it: names of nodes or groups, or extensions. */
  content: (string | AnyExtension)[];
}

/** Collects all files of a text in one place, as small as they can be. The owner's schema says where. */
export const Attachments = Node.create<AttachmentsOptions>({
  name: 'attachments',
  // What is written or pasted reaches it before all others.
  priority: 1000,
  marks: '',
  isolating: true,
  addOptions: () => ({ content: ['attachmentGroup'] }),
  // Builds the content expression: ['image', Pdf] becomes "(image | pdf)*". The star lets the node
  // stand empty.
  content() {
    const names = this.options.content.map((part) => (typeof part === 'string' ? part : part.name));
    return `(${names.join(' | ')})*`;
  },

  renderHTML: ({ HTMLAttributes }) => [
    'div',
    { ...HTMLAttributes, 'data-cy': 'attachments', class: 'designer-attachments' },
    ['div', { class: 'designer-attachments__space' }],
    ['div', { class: 'designer-attachments__row' }, 0],
  ],

  addProseMirrorPlugins() {
    // Returning true tells ProseMirror that the input is dealt with, so nothing is inserted. One
    // touched attachments node is enough, even if the selection reaches beyond it.
    const isInAttachments = () =>
      getTopLevelNodesInSelection(this.editor.state).some(({ node }) => node.type === this.type);
    return [
      new Plugin({
        key: new PluginKey('textInputPrevention'),
        props: { handleTextInput: isInAttachments, handlePaste: isInAttachments },
      }),
    ];
  },
});
