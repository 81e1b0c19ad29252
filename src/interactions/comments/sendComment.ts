import { isUnanswered, storeOnce } from '@/api/sent';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { type CommentContent, type CommentPlace, reloadAround, shownComments } from '@/news/data/comments';
import { newsApi } from '@/news/data/NewsApi';
import type { CommentRecord } from '@/news/model/records';
import { draftOf, getCommentDraft, keepCommentDraft, wordsOf } from './drafts';

const NEWEST = { limit: 20, silentFail: true };

/** Stores a comment once, however often its form has to send it. */
export async function sendComment(
  form: string,
  place: CommentPlace,
  content: CommentContent,
): Promise<CommentRecord> {
  const { id } = place;
  const isReply = place.type === 'comment';
  try {
    return await storeOnce<CommentRecord, CommentContent>(draftOf(form), {
      content,
      shown: shownComments(place),
      fetchNewest: async () => {
        const newest = isReply ? newsApi.getCommentReplies(id, NEWEST) : newsApi.getPostComments(id, NEWEST);
        return (await newest).data;
      },
      isOwn: ({ authorID }) => authorID === AuthMgr.getUserId(),
      isSame: (comment, sent) => wordsOf(comment) === wordsOf(sent),
      create: () => (isReply ? newsApi.createCommentReply(content, id) : newsApi.createComment(content, id)),
      // Not every company lets people correct what they have said.
      correct: (comment) =>
        comment.rights?.includes('MODIFY') ? newsApi.updateComment(content, comment.id) : undefined,
    });
  } catch (error) {
    // It may have ended with what another tab has sent.
    if (!getCommentDraft(form)) keepCommentDraft(form, content);
    // What it answers may be gone.
    if (isReply && !isUnanswered(error)) void reloadAround(id);
    throw error;
  }
}
