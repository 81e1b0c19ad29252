import { readDraft, storeDraft } from '@/api/legacy/interruption';
import { hasDocumentContent, type ReviewDocument } from './reviewDocument';

/** Named as the comments of readers are: what outlives a session does so for both. */
const keyOf = (place: string) => `comment_draft_review_${place}`;

/** What somebody has begun to write in a place and neither sent nor given up. */
export const getDraft = (place: string): ReviewDocument | null => readDraft<ReviewDocument>(keyOf(place));

export function keepDraft(place: string, draft: ReviewDocument | null): void {
  storeDraft(keyOf(place), draft && hasDocumentContent(draft) ? draft : null);
}
