import { readDraft, storeDraft } from '@/api/legacy/interruption';
import type { Sent } from '@/api/sent';
import { hasDocumentContent, type ReviewDocument } from './reviewDocument';

/** Named as the comments of readers are: what outlives a session does so for both. */
const keyOf = (place: string) => `comment_draft_review_${place}`;

/** Where an answer is kept while somebody writes it. */
export const replyPlace = (commentId: string) => `${commentId}_reply`;

/** What somebody has begun to write in a place and neither sent nor given up. */
export const getDraft = (place: string): ReviewDocument | null => readDraft<ReviewDocument>(keyOf(place));

export function keepDraft(place: string, draft: ReviewDocument | null): void {
  storeDraft(keyOf(place), draft && hasDocumentContent(draft) ? draft : null);
  if (!draft) keepTries(place, null);
}

/** The tries to send it of which nobody knows whether they have arrived. */
export const getTries = <Content>(place: string): ReadonlyArray<Sent<Content>> =>
  readDraft<Array<Sent<Content>>>(keyOf(`${place}_sent`)) ?? [];

export const keepTries = (place: string, sent: ReadonlyArray<Sent<unknown>> | null): void =>
  storeDraft(keyOf(`${place}_sent`), sent);
