import { readDraft, storeDraft } from '@/api/legacy/interruption';
import type { CommentRecord } from '@/news/model/records';

/** What somebody has written and not sent yet. */
export type CommentDraft = Pick<CommentRecord, 'text' | 'image'>;

const keyOf = (form: string) => `comment_draft_${form}`;

/** Drafts outlive their form, the page and the app, until they are sent, given up or signed out. */
export const getCommentDraft = (form: string): CommentDraft | null => readDraft<CommentDraft>(keyOf(form));

export function keepCommentDraft(form: string, draft: CommentDraft | null): void {
  storeDraft(keyOf(form), draft?.text || draft?.image ? draft : null);
}
