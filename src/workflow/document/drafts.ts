import { readDraft, storeDraft } from '@/api/legacy/interruption';
import { endDraft } from '@/api/sent';
import { hasDocumentContent, type ReviewDocument } from './reviewDocument';

/** Named as the comments of readers are: what outlives a session does so for both. */
export const draftOf = (place: string) => `comment_draft_review_${place}`;

/** Where an answer is kept while somebody writes it. */
export const replyPlace = (commentId: string) => `${commentId}_reply`;

/** What somebody has begun to write in a place and neither sent nor given up. */
export const getDraft = (place: string): ReviewDocument | null => readDraft<ReviewDocument>(draftOf(place));

/** Nothing ends the draft: it was sent or given up. */
export function keepDraft(place: string, draft: ReviewDocument | null): void {
  if (draft) storeDraft(draftOf(place), hasDocumentContent(draft) ? draft : null);
  else endDraft(draftOf(place));
}
