/*
 * Reads and changes the recent searches on the server and keeps them in one cache entry for all
 * components that use the hook. A deletion changes that entry first and sends the request
 * afterwards; a refusal puts back only what this deletion took away. Saving works the other way
 * round: the list is asked for again once the server has accepted the text.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import { defaultOnError } from '@/core/ui/forms';
import { keepPlace } from '@/core/ui/keepPlace';

export interface SearchHistoryItem {
  id: string;
  query: string;
}

interface SearchHistory {
  data: SearchHistoryItem[];
}

const SHOWN = 5;
const QUERY_KEY = ['GET_SEARCH_HISTORY_QUERY'];

/** What the signed-in person has searched for. */
export class SearchHistoryApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/search' });
  }

  getSearchHistory(signal?: AbortSignal): Promise<SearchHistory> {
    return this.get({ endpoint: '/history', queryParams: { limit: SHOWN }, signal });
  }

  addSearchQuery(query: string): Promise<unknown> {
    return this.post({ endpoint: '/history', body: { query } });
  }

  deleteSearchQuery(id: string): Promise<unknown> {
    return this.delete({ endpoint: `/history/${segment(id)}` });
  }

  deleteAllSearchQueries(): Promise<unknown> {
    return this.delete({ endpoint: '/history' });
  }
}

const api = new SearchHistoryApi();

/** The recent searches, shared by all who show them. What is deleted goes at once, and comes back if that failed. */
export function useSearchHistory({ enabled = true } = {}) {
  const cache = useQueryClient();
  const { data } = useQuery({
    queryKey: QUERY_KEY,
    queryFn: ({ signal }) => api.getSearchHistory(signal),
    enabled,
  });
  const refresh = () => cache.invalidateQueries({ queryKey: QUERY_KEY });

  // Resolves to whether the server agreed and does not throw when it refuses, as the error goes to
  // `defaultOnError`. `isRemoved` has to fit what `send` deletes, since it also chooses what comes
  // back.
  const remove = async (isRemoved: (item: SearchHistoryItem) => boolean, send: () => Promise<unknown>) => {
    // The place is noted while the deleted entry is still there, and taken up again by `goOn`
    // after the cache has changed.
    const goOn = keepPlace();
    // A late reply would bring back what has just been deleted.
    await cache.cancelQueries({ queryKey: QUERY_KEY });
    // Reads the cache at the moment of the call. The `data` of the render may be out of date after
    // the waiting, when other deletions have run in between.
    const getItems = () => cache.getQueryData<SearchHistory>(QUERY_KEY)?.data ?? [];
    const keep = (data: SearchHistoryItem[]) => cache.setQueryData<SearchHistory>(QUERY_KEY, { data });
    const before = getItems();
    keep(before.filter((item) => !isRemoved(item)));
    goOn();
    try {
      await send();
      return true;
    } catch (error) {
      // Only these come back: others may have been deleted since.
      const items = getItems().filter((item) => !isRemoved(item));
      // Going upwards puts each entry at its former position: valve returns to position 1 between
      // pump and seal. If pump has gone meanwhile, position 1 of the remaining list is its end,
      // and valve follows seal.
      for (const [position, item] of before.entries()) if (isRemoved(item)) items.splice(position, 0, item);
      keep(items);
      defaultOnError(error);
      return false;
    }
  };

  return {
    results: data?.data ?? [],
    // A failure is reported here and not passed on, so the promise resolves in either case.
    async saveQuery(query: string): Promise<void> {
      if (!enabled) return;
      await api.addSearchQuery(query).then(refresh, defaultOnError);
    },
    async deleteQuery(id: string): Promise<void> {
      if (enabled)
        await remove(
          (item) => item.id === id,
          () => api.deleteSearchQuery(id),
        );
    },
    // Only a success asks for the list again; after a refusal `remove` has already put the entries
    // back.
    async deleteAll(): Promise<void> {
      if (
        await remove(
          () => true,
          () => api.deleteAllSearchQueries(),
        )
      )
        await refresh();
    },
  };
}
