import { loadNextPage } from '@/api/query/loadNextPage';
import type { FeedEntry, PagedList } from '../model/records';

type Choice = { cancelRefetch?: boolean };

/** The part of a paged query that feeds need. */
export interface PagedQueryResult {
  data?: { pages: PagedList<FeedEntry>[] };
  isLoading: boolean;
  isLoadingError: boolean;
  hasNextPage: boolean;
  isRefetching: boolean;
  fetchNextPage(
    options?: Choice,
  ): Promise<{ hasNextPage: boolean; isFetchNextPageError: boolean; error: unknown }>;
  refetch(options?: Choice): Promise<unknown>;
}

export interface FeedState {
  isLoading: boolean;
  isError: boolean;
  pages?: PagedList<FeedEntry>[];
  hasMore: boolean;
  /** Answers whether to go on by itself. */
  onLoadMore: () => Promise<boolean>;
}

export function getFeedState(query: PagedQueryResult): FeedState {
  return {
    isLoading: query.isLoading,
    // A page that fails later takes nothing away from those that are there.
    isError: query.isLoadingError,
    pages: query.data?.pages,
    hasMore: query.hasNextPage,
    onLoadMore: () => loadMore(query),
  };
}

/** Goes on with a feed, and answers whether to go on by itself. */
export async function loadMore(
  query: Pick<PagedQueryResult, 'isRefetching' | 'fetchNextPage' | 'refetch'>,
): Promise<boolean> {
  const { hasNextPage, isFetchNextPageError } = await loadNextPage(query);
  return hasNextPage && !isFetchNextPageError;
}
