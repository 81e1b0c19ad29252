import { useInfiniteQuery } from '@tanstack/react-query';
import { newsApi } from '@/news/data/NewsApi';
import { FRESH_COUNTS } from '../counts';
import { reactionQueryKeys } from '../reactions';

type FetchPeople = typeof newsApi.getPostLikes;

const LISTS = {
  likes: (...request) => newsApi.getPostLikes(...request),
  commentLikes: (...request) => newsApi.getCommentLikes(...request),
  acknowledges: (...request) => newsApi.getPostAcknowledgements(...request),
} satisfies Record<string, FetchPeople>;

/** People who like a post or a comment, or have confirmed a post. */
export type ReactorKind = keyof typeof LISTS;

const PAGE_LENGTH = 20;

/** The people behind a number, page by page. The id is that of the post or the comment. */
export const useReactors = (id: string, kind: ReactorKind) =>
  useInfiniteQuery({
    ...FRESH_COUNTS,
    queryKey: reactionQueryKeys.reactors(id, kind),
    queryFn: ({ pageParam: offset, signal }) => LISTS[kind](id, { limit: PAGE_LENGTH, offset }, signal),
    initialPageParam: 0,
    getNextPageParam: ({ total = 0, limit = PAGE_LENGTH, offset }, _pages, asked) => {
      const next = (offset ?? asked) + limit;
      return next < total ? next : undefined;
    },
  });
