import type { Block, BlockDocument } from '@/editor/designer/document/types';

/** A comment or a decision: paragraphs of words and names. */
export type ReviewDocument = BlockDocument;

/** Somebody who is named in a text. */
export interface MentionedUser {
  /** The name at that time. */
  value?: string;
  externalId?: string | null;
}

const textOf = (block?: Block): string => (block?.type === 'text' ? String(block.config?.value ?? '') : '');

export const hasDocumentContent = ({ blocks, content }: ReviewDocument): boolean =>
  content
    .flatMap((id) => blocks[id]?.children ?? [])
    .some((id) => blocks[id]?.type === 'mention' || textOf(blocks[id]) !== '');

/** What people read of it: a paragraph a line. */
export const documentText = ({ blocks, content }: ReviewDocument): string =>
  content
    .map((id) => blocks[id]?.children?.map((child) => blocks[child]?.config?.value ?? '').join('') ?? '')
    .join('\n')
    .trim();

/** Equal texts share one block, which counts wherever it stands. */
export function countDocumentTextLength(document?: ReviewDocument): number {
  const blocks = document?.blocks ?? {};
  const children = Object.values(blocks).flatMap((block) => block.children ?? []);
  return Object.entries(blocks).reduce((length, [id, block]) => {
    const places = children.filter((child) => child === id).length;
    return length + textOf(block).length * Math.max(1, places);
  }, 0);
}

export const mentionsOf = ({ blocks }: ReviewDocument): MentionedUser[] =>
  Object.values(blocks).flatMap((block) => (block.type === 'mention' && block.config ? [block.config] : []));
