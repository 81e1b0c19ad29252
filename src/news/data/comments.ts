import { type InfiniteData, useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import type { CommentRecord, PagedList } from '../model/records';
import { newsKey } from './keys';
import { NewsApi } from './NewsApi';
import { pagedQuery } from './pagedQuery';

const THREAD_LENGTH = 5;

const newsApi = new NewsApi();

/** Every view of a comment reads it from its own entry. */
export function keepComment(comment: CommentRecord): void {
  appQueryClient.setQueryData(newsKey('SINGLE_COMMENT', comment.id), comment);
}

const keepComments = ({ data }: PagedList<CommentRecord>): void => data.forEach(keepComment);

export const useComment = (id = '') =>
  useQuery({
    queryKey: newsKey('SINGLE_COMMENT', id),
    queryFn: ({ signal }) => newsApi.getComment(id, signal),
    enabled: id !== '',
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
          // A page without rights says nothing about them.
          (parent) => parent && { ...parent, comments: { ...parent.comments, ...comments } },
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

/** Shows a new comment in its thread, also when the thread cannot be loaded again. */
export function addToThread(comment: CommentRecord): void {
  keepComment(comment);
  changeThread(comment, 1, (data, isNewest) => (isNewest ? [comment, ...data] : data));
}

/** Takes a deleted comment out of its thread. */
export function removeFromThread(comment: CommentRecord): void {
  changeThread(comment, -1, (data) => data.filter(({ id }) => id !== comment.id));
}

export async function reloadThread(comment: CommentRecord): Promise<void> {
  await appQueryClient.refetchQueries({ queryKey: threadKey(comment) });
}

const isReply = ({ parentType }: CommentRecord): boolean => parentType === 'comment';

const threadKey = (comment: CommentRecord) =>
  isReply(comment)
    ? newsKey('SUB_COMMENTS_LIST', comment.rootID, comment.parentID)
    : newsKey('POST_COMMENTS_LIST', comment.rootID);

type Change = (data: CommentRecord[], isNewest: boolean) => CommentRecord[];

function changeThread(comment: CommentRecord, difference: number, change: Change): void {
  const changePage = (page: PagedList<CommentRecord>, index: number) => ({
    ...page,
    data: change(page.data, index === 0),
    total: page.total + difference,
  });
  appQueryClient.setQueryData<InfiniteData<PagedList<CommentRecord>>>(
    threadKey(comment),
    (thread) => thread && { ...thread, pages: thread.pages.map(changePage) },
  );
  if (!isReply(comment)) return;
  appQueryClient.setQueryData<CommentRecord>(newsKey('SINGLE_COMMENT', comment.parentID), (parent) => {
    const total = (parent?.comments?.total ?? 0) + difference;
    return parent && { ...parent, comments: { ...parent.comments, total } };
  });
}
