import { type QueryFunctionContext, useQuery } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';
import { fetchAllPages } from '@/api/query/fetchAllPages';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { usePageContext } from '@/navigation/pages/PageContext';
import { reviewAccessApi } from '../document/access';
import type { MentionedUser } from '../document/reviewDocument';
import { contentReviewQueryKeys } from '../queryKeys';
import { reviewApi } from './ReviewApi';

/** Colleagues write at the same time. */
const POLL = 3000;

/** The first request tells when it fails; those that follow by themselves leave what is there. */
function poll({ client, queryKey, signal }: QueryFunctionContext) {
  const { dataUpdateCount = 0, errorUpdateCount = 0 } = client.getQueryState(queryKey) ?? {};
  return { signal, disableDefaultErrorHandling: dataUpdateCount + errorUpdateCount > 0 };
}

/** On phones other pages open above the review. It goes on when they have closed. */
const useInterval = (): number | false =>
  useSyncExternalStore(followPages, usePageContext().isCovered) ? false : POLL;

function followPages(tell: () => void): () => void {
  const ends = [NavigationMgr.on('onNavigate', tell), NavigationMgr.on('onOverlayClosed', tell)];
  return () => {
    for (const end of ends) end();
  };
}

/** All comments, the newest first. */
export const useReviewComments = (postId: string) =>
  useQuery({
    queryKey: contentReviewQueryKeys.comments(postId),
    queryFn: (context) =>
      fetchAllPages((cursor) => reviewApi.getReviewComments(postId, cursor, poll(context)), context.signal),
    refetchInterval: useInterval(),
  });

/** The answers to a comment, the oldest first. */
export const useReviewReplies = (postId: string, commentId: string, isOpen: boolean) =>
  useQuery({
    queryKey: contentReviewQueryKeys.replies(postId, commentId),
    queryFn: (context) =>
      fetchAllPages(
        (cursor) => reviewApi.getReplies(postId, commentId, cursor, poll(context)),
        context.signal,
      ),
    enabled: isOpen,
    refetchInterval: useInterval(),
  });

export const useReviewers = (postId: string) =>
  useQuery({
    queryKey: contentReviewQueryKeys.reviewers(postId),
    queryFn: ({ signal }) =>
      fetchAllPages((cursor) => reviewApi.getReviewers(postId, cursor, signal), signal),
  });

export const useBlockingApprovalState = (postId: string, enabled: boolean) =>
  useQuery({
    queryKey: contentReviewQueryKeys.approvalState(postId),
    queryFn: ({ signal }) => reviewApi.getBlockingApprovalState(postId, signal),
    enabled,
  });

export const useReviewedArticle = (postId: string) =>
  useQuery({
    queryKey: contentReviewQueryKeys.reviewedArticle(postId),
    queryFn: ({ signal }) => reviewApi.getArticle(postId, signal),
  });

/** Who is named and may not see the post; nothing is known until all have been asked for. */
export function useNoAccessMentionedUsers(postId: string, users: MentionedUser[]): string[] | undefined {
  const ids = [...new Set(users.flatMap(({ externalId }) => externalId || []))];
  const { data } = useQuery({
    queryKey: [...contentReviewQueryKeys.reviewers(postId), 'without-access', ids.join()],
    queryFn: async ({ signal }) => {
      // Who cannot be asked for is not accused.
      const ask = (id: string) => reviewAccessApi.validateReviewer(postId, id, signal).catch(() => true);
      const answers = await Promise.all(ids.map(ask));
      return ids.filter((_, index) => !answers[index]);
    },
    enabled: ids.length > 0,
    staleTime: 0,
  });
  return ids.length > 0 ? data : NOBODY;
}

const NOBODY: string[] = [];
