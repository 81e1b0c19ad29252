import { type InfiniteData, skipToken, useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { changeCached, hasChangedSince } from '@/api/query/changeCached';
import { appQueryClient } from '@/api/query/client';
import type { CommentRecord, PagedList } from '../model/records';
import { newsKey } from './keys';
import { newsApi } from './NewsApi';
import { pagedQuery } from './pagedQuery';

const THREAD_LENGTH = 5;

/** Every view of a comment reads it from its own entry. */
export function keepComment(comment: CommentRecord): void {
  appQueryClient.setQueryData(newsKey('SINGLE_COMMENT', comment.id), comment);
}

function keepComments({ data }: PagedList<CommentRecord>, askedAt: number): void {
  for (const comment of data) {
    const queryKey = newsKey('SINGLE_COMMENT', comment.id);
    if (!hasChangedSince(queryKey, askedAt))
      appQueryClient.setQueryData(queryKey, comment, { updatedAt: askedAt });
  }
}

export const useComment = (id = '') =>
  useQuery({
    queryKey: newsKey('SINGLE_COMMENT', id),
    queryFn: async ({ signal }) => {
      const askedAt = Date.now();
      const comment = await newsApi.getComment(id, signal);
      // It may have been corrected here meanwhile.
      return (hasChangedSince(newsKey('SINGLE_COMMENT', id), askedAt) && knownComment(id)) || comment;
    },
    enabled: id !== '',
  });

/** As the platform has it now. Without an answer it stays as it is known. */
export const renewComment = (id: string): Promise<void> =>
  appQueryClient.refetchQueries({ queryKey: newsKey('SINGLE_COMMENT', id), exact: true });

/** The reader's translation of a comment. */
interface CommentTranslation {
  /** The stored text. Once that has changed, the translation no longer belongs to it. */
  original?: string | null;
  translated: CommentRecord;
}

/** It stands apart from the comment, which is loaded again at any time, and corrected as it was written. */
export function useCommentTranslation({ id, text }: Pick<CommentRecord, 'id' | 'text'>) {
  const { data } = useQuery<CommentTranslation | null>({
    queryKey: newsKey('COMMENT_TRANSLATION', id),
    queryFn: skipToken,
  });
  return data?.original === text ? data?.translated : undefined;
}

export function keepCommentTranslation({ id, text }: CommentRecord, translated: CommentRecord | null): void {
  const queryKey = newsKey('COMMENT_TRANSLATION', id);
  appQueryClient.setQueryData(queryKey, translated && { original: text, translated });
}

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
      onPage: (comments, askedAt) => {
        keepComments(comments, askedAt);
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

/** What people write. */
export type CommentContent = Pick<CommentRecord, 'text' | 'image'>;

/** What a comment stands below. */
export interface CommentPlace {
  type: CommentRecord['parentType'];
  id: string;
}

/** The newest first; nothing before they have been loaded. */
export function shownComments({ type, id }: CommentPlace): CommentRecord[] | undefined {
  const rootID = type === 'comment' ? knownComment(id)?.rootID : id;
  const thread = threadKey({ id: '', parentID: id, parentType: type, rootID });
  const { pages } = appQueryClient.getQueryData<Thread>(thread) ?? {};
  return pages?.flatMap(({ data }) => data);
}

/** Shows a new comment in its thread, also when the thread cannot be loaded again. */
export function addToThread(comment: CommentRecord): void {
  keepComment(comment);
  changeThread(comment, true);
}

/** Takes a deleted comment out of its thread. */
export const removeFromThread = (comment: CommentRecord): void => changeThread(comment, false);

export const reloadThread = (comment: CommentRecord): Promise<void> =>
  appQueryClient.invalidateQueries({ queryKey: threadKey(comment) });

/** Looks what has become of a comment, and of those beside it. */
export async function reloadAround(id: string): Promise<void> {
  const comment = knownComment(id);
  if (comment) await reloadThread(comment);
}

const knownComment = (id: string) =>
  appQueryClient.getQueryData<CommentRecord>(newsKey('SINGLE_COMMENT', id));

type Thread = InfiniteData<PagedList<CommentRecord>>;

const isReply = ({ parentType }: CommentRecord): boolean => parentType === 'comment';

const threadKey = (comment: CommentRecord) =>
  isReply(comment)
    ? newsKey('SUB_COMMENTS_LIST', comment.rootID, comment.parentID)
    : newsKey('POST_COMMENTS_LIST', comment.rootID);

function changeThread(comment: CommentRecord, isPartOfIt: boolean): void {
  const difference = isPartOfIt ? 1 : -1;
  const isOther = ({ id }: CommentRecord) => id !== comment.id;
  const changePage = ({ data, total, ...page }: PagedList<CommentRecord>, index: number) => ({
    ...page,
    data: isPartOfIt && index === 0 ? [comment, ...data] : data.filter(isOther),
    total: total + difference,
  });
  changeCached<Thread>(threadKey(comment), (thread) => {
    const isKnown = thread.pages.some(({ data }) => !data.every(isOther));
    return isKnown === isPartOfIt ? thread : { ...thread, pages: thread.pages.map(changePage) };
  });
  if (!isReply(comment)) return;
  appQueryClient.setQueryData<CommentRecord>(newsKey('SINGLE_COMMENT', comment.parentID), (parent) => {
    const total = (parent?.comments?.total ?? 0) + difference;
    return parent && { ...parent, comments: { ...parent.comments, total } };
  });
}
