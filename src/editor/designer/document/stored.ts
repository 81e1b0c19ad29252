import { toBlockDocument } from './convert';
import type { BlockDocument, EditorNode } from './types';

/** The text as its owner stores it: without the empty paragraphs at its end. */
export function storedDocument(node: EditorNode): BlockDocument {
  const { ids = [], blocks = {} } = toBlockDocument(node) ?? {};
  const isFilled = (id: string) => blocks[id]?.type !== 'paragraph' || blocks[id].children;
  const length = ids.findLastIndex(isFilled) + 1;
  for (const id of ids.splice(length)) delete blocks[id];
  return { content: ids, blocks };
}
