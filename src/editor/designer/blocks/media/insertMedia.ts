import type { Editor } from '@tiptap/core';
import { Fragment, type Node, type NodeType } from '@tiptap/pm/model';
import { NodeSelection } from '@tiptap/pm/state';
import { designerLog } from '../../document/log';
import type { EditorNode } from '../../document/types';
import type { Range } from '../../editing';
import { registerFileDropHandler } from '../../storages';
import type { MediaOptions } from './medium';
import { keepForUpload } from './uploads';

/** A stored file that a library or picker offers. */
export interface MediaItem {
  type: 'image' | 'video' | 'pdf' | 'audio' | 'file';
  id: string;
  url: string;
}

export const MEDIA_NODE_NAMES = ['image', 'video', 'pdf'] as const;

/** In front of selected text, which stays. For a selected block the insertion finds the place, inside or behind it. */
export function placeAtSelection({ state: { selection } }: Editor): Range {
  const isBlock = selection instanceof NodeSelection && selection.node.isBlock;
  return { from: selection.from, to: isBlock ? selection.to : selection.from };
}

/** Puts files into the text in their order. Kinds that this designer does not have are left out. */
export function insertMediaItems(editor: Editor, place: number | Range, items: MediaItem[]): void {
  const nodes = items
    .filter(
      ({ type }) => (MEDIA_NODE_NAMES as readonly string[]).includes(type) && type in editor.schema.nodes,
    )
    .map(({ type, id, url }) => ({ type, attrs: { mediumId: id, url } }));
  insertMedia(editor, place, nodes);
}

/** Has the designer take dropped files of all the kinds that it has. They go in together, so that none overtakes another. */
export function registerMediaDrops(editor: Editor): void {
  const kinds = editor.extensionManager.extensions
    .filter(({ name }) => (MEDIA_NODE_NAMES as readonly string[]).includes(name))
    .map(({ name, options }) => ({ name, mimeTypes: (options as MediaOptions).allowedMimeTypes }));
  registerFileDropHandler(editor, {
    id: 'media',
    mimeTypes: kinds.flatMap(({ mimeTypes }) => mimeTypes),
    handleDrop(files, position) {
      const nodes = files.flatMap((file) => {
        const kind = kinds.find(({ mimeTypes }) => mimeTypes.includes(file.type));
        return kind ? [{ type: kind.name, attrs: { file: keepForUpload(file) } }] : [];
      });
      insertMedia(editor, position, nodes);
    },
  });
}

function insertMedia(editor: Editor, place: number | Range, nodes: EditorNode[]): void {
  if (nodes.length === 0) return;
  if (editor.schema.nodes.attachments) appendToAttachments(editor, editor.schema.nodes.attachments, nodes);
  else editor.commands.insertAt(place, nodes);
}

/** With attachments in the document all files go there, each behind the one that came after it. */
function appendToAttachments(editor: Editor, type: NodeType, nodes: EditorNode[]): void {
  const { tr, doc, schema } = editor.state;
  const media = Fragment.from(nodes.toReversed().map((node) => schema.nodeFromJSON(node)));
  const end = endOfAttachments(doc, type);
  if (end !== undefined) tr.insert(end, media);
  else {
    const place = placeForAttachments(editor, type);
    if (place === undefined) {
      designerLog('The document has no place for attachments.', 'error');
      return;
    }
    tr.insert(place, type.create(null, media));
  }
  editor.view.dispatch(tr.scrollIntoView());
  editor.view.focus();
}

function endOfAttachments(doc: Node, type: NodeType): number | undefined {
  let end: number | undefined;
  doc.descendants((node, position) => {
    if (end === undefined && node.type === type) end = position + node.nodeSize - 1;
    return end === undefined;
  });
  return end;
}

/** Behind the block with the cursor, or else wherever the document allows it. */
function placeForAttachments({ state: { doc, selection } }: Editor, type: NodeType): number | undefined {
  const indexes = Array.from({ length: doc.childCount + 1 }, (_, index) => index);
  const allowed = indexes.filter((index) => doc.canReplaceWith(index, index, type));
  const index = allowed.find((candidate) => candidate > selection.$from.index(0)) ?? allowed.at(-1);
  return index === undefined ? undefined : doc.resolve(0).posAtIndex(index, 0);
}
