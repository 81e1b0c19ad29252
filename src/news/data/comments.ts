import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import type { CommentRecord, PagedList } from '../model/records';
import { newsKey } from './keys';
import { NewsApi } from './NewsApi';
import { pagedQuery } from './pagedQuery';

const THREAD_LENGTH = 5;

const newsApi = new NewsApi();

/** Comments are read from their own entries, which the lists fill. */
function keepComments({ data }: PagedList<CommentRecord>): void {
  for (const comment of data) appQueryClient.setQueryData(newsKey('SINGLE_COMMENT', comment.id), comment);
}

export const useComment = (id: string) =>
  useQuery({
    queryKey: newsKey('SINGLE_COMMENT', id),
    queryFn: ({ signal }) => newsApi.getComment(id, signal),
  });

export const usePostComments = (postId: string, enabled = true) =>
  useInfiniteQuery(
    pagedQuery({
      queryKey: newsKey('POST_COMMENTS_LIST', postId),
      firstPage: (signal) => newsApi.getPostComments(postId, { limit: THREAD_LENGTH, signal }),
      onPage: keepComments,
      enabled,
    }),
  );

export const useCommentReplies = (commentId: string, postId: string) =>
  useInfiniteQuery(
    pagedQuery({
      queryKey: newsKey('SUB_COMMENTS_LIST', postId, commentId),
      firstPage: (signal) => newsApi.getCommentReplies(commentId, { limit: THREAD_LENGTH, signal }),
      onPage: (comments) => {
        keepComments(comments);
        appQueryClient.setQueryData<CommentRecord>(
          newsKey('SINGLE_COMMENT', commentId),
          (parent) => parent && { ...parent, comments },
        );
      },
    }),
  );

export const useUserComments = (userId: string, enabled = true) =>
  useInfiniteQuery(
    pagedQuery({
      queryKey: newsKey('USER_COMMENTS_LIST', userId),
      firstPage: (signal) => newsApi.getUserComments(userId, undefined, signal),
      onPage: keepComments,
      enabled,
    }),
  );
