import { infiniteQueryOptions } from '@tanstack/react-query';
import { HypermediaLink, type LinkDescription, LinksStore } from '@/api/links';
import type { GrowingQuery } from '@/design/shared/EndOfList';
import type { FeedEntry, PagedList } from '../model/records';

interface PagedQuery<Entry> {
  queryKey: readonly unknown[];
  firstPage: (signal: AbortSignal) => Promise<PagedList<Entry>>;
  /** Runs once for each page that arrives, before anybody sees it, with the time when it was asked for. */
  onPage?: (page: PagedList<Entry>, askedAt: number) => void;
  enabled?: boolean;
  gcTime?: number;
}

/** What feeds need of a list that is asked for. */
export interface FeedQuery extends GrowingQuery {
  data?: { pages: PagedList<FeedEntry>[] };
  isLoading: boolean;
  isLoadingError: boolean;
}

/** A list that grows by following the "next" link of its last page. */
export function pagedQuery<Entry>({ queryKey, firstPage, onPage, enabled, gcTime }: PagedQuery<Entry>) {
  return infiniteQueryOptions({
    queryKey,
    queryFn: async ({ pageParam, signal }) => {
      const askedAt = Date.now();
      const next = pageParam && new HypermediaLink(undefined, 'next', pageParam);
      const page = next ? await next.performPromise<PagedList<Entry>>() : await firstPage(signal);
      if (page?.data) onPage?.(page, askedAt);
      return page;
    },
    // The description itself, since the cache may be written down.
    initialPageParam: undefined as LinkDescription | undefined,
    getNextPageParam: (lastPage) => LinksStore.getAction(lastPage, 'next')?.data,
    enabled,
    ...(gcTime && { gcTime }),
  });
}
