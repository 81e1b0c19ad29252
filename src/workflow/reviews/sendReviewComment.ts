import { appQueryClient } from '@/api/query/client';
import { fetchAllPages } from '@/api/query/fetchAllPages';
import { storeOnce } from '@/api/sent';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { draftOf, replyPlace } from '../document/drafts';
import { documentText } from '../document/reviewDocument';
import { contentReviewQueryKeys as keys } from '../queryKeys';
import { type ReviewComment, reviewApi, type WrittenComment } from './ReviewApi';

/** By its words: each time somebody writes, the blocks have other ids. */
type Content = Pick<WrittenComment, 'assignedUser' | 'taskType'> & { text: string };

/** Stores a comment or an answer once, however often its form has to send it. */
export function sendReviewComment(postId: string, comment: WrittenComment): Promise<ReviewComment> {
  const { astContent, parentId, assignedUser, taskType } = comment;
  const draft = draftOf(parentId ? replyPlace(parentId) : postId);
  const content: Content = { text: documentText(astContent), assignedUser, taskType };
  return storeOnce<ReviewComment, Content>(draft, {
    content,
    shown: shownComments(postId, parentId),
    fetchNewest: () => fetchNewest(postId, parentId),
    isOwn: ({ actorId }) => actorId === AuthMgr.getUserId(),
    isSame: ({ astContent: stored }, { text }) => documentText(stored) === text,
    create: () => reviewApi.createReviewComment(postId, comment),
    // The platform changes no comment that asks somebody for something.
    correct: (record) =>
      record.taskType ? undefined : reviewApi.updateComment(postId, record.id, comment).then(() => record),
  });
}

/** The newest first; nothing before they have been loaded. */
function shownComments(postId: string, parentId?: string): ReviewComment[] | undefined {
  if (!parentId) return appQueryClient.getQueryData(keys.comments(postId));
  return appQueryClient.getQueryData<ReviewComment[]>(keys.replies(postId, parentId))?.toReversed();
}

async function fetchNewest(postId: string, parentId?: string): Promise<ReviewComment[]> {
  const options = { disableDefaultErrorHandling: true };
  if (!parentId) return (await reviewApi.getReviewComments(postId, undefined, options)).entries ?? [];
  const replies = await fetchAllPages((cursor) => reviewApi.getReplies(postId, parentId, cursor, options));
  return replies.toReversed();
}
