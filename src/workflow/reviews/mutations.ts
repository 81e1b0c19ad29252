/*
 * Hooks that write reviews to the server and keep the cached lists in step. Each one hands
 * useChange a request, the query keys that the request makes stale, and the texts to report with.
 * useChange then runs the same course for all of them: cancel the running reads of those keys,
 * send, tell the outcome, and read the keys again. The lists are not edited here, so a change
 * becomes visible through that last read.
 */
import { type QueryKey, useMutation } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { useTexts } from '@/core/adapters';
import { hideGrowls, showGrowl } from '@/design/legacy/Growl';
import { contentReviewQueryKeys as keys } from '../queryKeys';
import { type Decision, reviewApi, type WrittenComment } from './ReviewApi';
import { sendReviewComment } from './sendReviewComment';

interface Change<Values> {
  send: (values: Values) => Promise<unknown>;
  /** The lists that show it. */
  changes: (values: Values) => QueryKey[];
  /**
   * Key of a text, like failure. Without one a success passes in silence, as it does for creating
   * and updating comments.
   */
  success?: string;
  failure: string;
}

/** What is on its way is cancelled: an older reply must not overwrite the list as it is afterwards. */
function useChange<Values = void>({ send, changes, success, failure }: Change<Values>) {
  const texts = useTexts();
  // The keys are worked out from the values of the call, since a hook may not know them earlier: a
  // new comment brings its parentId only when it is sent.
  const each = (values: Values, act: (filter: { queryKey: QueryKey }) => Promise<void>) =>
    Promise.all(changes(values).map((queryKey) => act({ queryKey })));
  return useMutation({
    mutationFn: send,
    onMutate: (values) => {
      // What went wrong before is being tried again.
      hideGrowls();
      // React Query waits for this promise before it calls send, so no read from before the change
      // is still under way when the request leaves.
      return each(values, (filter) => appQueryClient.cancelQueries(filter));
    },
    onSuccess: () => {
      if (success) showGrowl(texts.get(success), { type: 'success' });
    },
    onError: () => showGrowl(texts.get(failure), { type: 'error' }),
    // Runs after a failure too, because the reads cancelled in onMutate have to be made up for.
    // With void the mutation does not stay pending until the lists have been read again.
    onSettled: (_reply, _error, values) =>
      void each(values, (filter) => appQueryClient.invalidateQueries(filter)),
  });
}

/** Comments and approvals among them; of a reply also its thread. */
const discussion = (postId: string, parentId?: string): QueryKey[] => [
  keys.comments(postId),
  ...(parentId ? [keys.replies(postId, parentId)] : []),
  keys.approvalState(postId),
];

export const useCreateReviewComment = (postId: string) =>
  useChange({
    send: (comment: WrittenComment) => sendReviewComment(postId, comment),
    // One hook serves comments and answers: with a parentId the thread is read again as well,
    // without one just the comments and the approval state.
    changes: ({ parentId }) => discussion(postId, parentId),
    failure: 'content-reviews.comment.creation-failed',
  });

export const useUpdateReviewComment = (postId: string, commentId: string, parentId?: string) =>
  useChange({
    send: (comment: WrittenComment) => reviewApi.updateComment(postId, commentId, comment),
    changes: () => discussion(postId, parentId),
    failure: 'content-reviews.comment.update-failed',
  });

export const useDeleteReviewComment = (postId: string, commentId: string, parentId?: string) =>
  useChange({
    send: () => reviewApi.deleteReviewComment(postId, commentId),
    changes: () => discussion(postId, parentId),
    success: 'content-reviews.comment.delete.success',
    failure: 'content-reviews.comment.delete.error',
  });

export const useUpdateReviewCommentStatus = (postId: string, commentId: string) =>
  useChange({
    send: (decision: Decision) => reviewApi.updateReviewCommentStatus(postId, commentId, decision),
    // No parentId is passed, so a decision refreshes no thread of answers.
    changes: () => discussion(postId),
    failure: 'content-reviews.comment.update-failed',
  });

export const useRequestReviewers = (postId: string) =>
  useChange({
    send: (userIds: string[]) => reviewApi.requestReviewers(postId, userIds),
    // Keys match by their beginning, so this also reaches the query in useNoAccessMentionedUsers,
    // whose key starts with the one for reviewers. Whoever has just been invited is checked for
    // access again.
    changes: () => [keys.reviewers(postId)],
    success: 'content-reviews.review-request.invitation-sent',
    failure: 'content-reviews.review-request.invitation-failed',
  });

export const useRemoveReviewer = (postId: string) =>
  useChange({
    send: (userId: string) => reviewApi.removeReviewer(postId, userId),
    changes: () => [keys.reviewers(postId)],
    success: 'content-reviews.review-request.remove-reviewer.success',
    failure: 'content-reviews.review-request.remove-reviewer.error',
  });
