import { isUnanswered, storeOnce } from '@/api/sent';
import {
  type CommentContent,
  type CommentPlace,
  reloadAround,
  settleComment,
  shownComments,
} from '@/news/data/comments';
import { newsApi } from '@/news/data/NewsApi';
import type { CommentRecord } from '@/news/model/records';
import { getCommentDraft, keepCommentDraft } from './drafts';

/** Stores a comment once, however often its form has to send it. */
export async function sendComment(
  form: string,
  place: CommentPlace,
  content: CommentContent,
): Promise<CommentRecord> {
  const isReply = place.type === 'comment';
  const shown = shownComments(place);
  try {
    return await storeOnce<CommentRecord, CommentContent>(form, {
      content,
      after: shown && (shown[0]?.id ?? ''),
      getSent: () => {
        const draft = getCommentDraft(form);
        return draft ? (draft.sent ?? []) : undefined;
      },
      keep: (sent) => keepCommentDraft(form, { ...content, sent }),
      findFate: (sent) => settleComment(place, sent, content),
      create: () =>
        isReply ? newsApi.createCommentReply(content, place.id) : newsApi.createComment(content, place.id),
      // Not every company lets people correct what they have said.
      correct: ({ id, rights }) =>
        rights?.includes('MODIFY') ? newsApi.updateComment(content, id) : undefined,
    });
  } catch (error) {
    // What it answers may be gone.
    if (isReply && !isUnanswered(error)) void reloadAround(place.id);
    throw error;
  }
}
