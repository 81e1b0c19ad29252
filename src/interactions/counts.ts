import { useQuery } from '@tanstack/react-query';
import { type CommentParentType, CommentsApi } from './comments/CommentsApi';

export const commentQueryKeys = {
  counts: (parentId: string, parentType: CommentParentType) =>
    ['comments/counts', parentId, parentType] as const,
};

/** Options of the counts. Those who pass any decide about everything, also about the refetch at the beginning. */
export interface CountOptions {
  enabled?: boolean;
  refetchOnMount?: 'always';
}

export const FRESH_COUNTS: CountOptions = { enabled: true, refetchOnMount: 'always' };

const commentsApi = new CommentsApi();

/** How many comments a post has. */
export const useCommentCounts = (
  parentId: string,
  parentType: CommentParentType,
  options: CountOptions = FRESH_COUNTS,
) =>
  useQuery({
    queryKey: commentQueryKeys.counts(parentId, parentType),
    queryFn: ({ signal }) => commentsApi.fetchCountsForParent(parentId, parentType, signal),
    ...options,
  });
