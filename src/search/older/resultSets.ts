import { appQueryClient } from '@/api/query/client';
import type { Integration } from '@/api/service/integrations';
import { i18n } from '@/core/i18n';
import { withoutRepeats } from '@/core/util/lists';
import { showGrowl } from '@/design/legacy/Growl';
import { searchIntegrationsQuery } from '../definitions/queries';
import { searchApi } from '../SearchApi';
import { trackSearchActivity } from '../tracking';
import { type SearchErrorResult, type SearchRequest, type SearchResponse, SearchType } from '../types';
import { shouldLoadIntegrations } from './integrations';
import { PAGE_LENGTH, type ResultKey, type SectionRequests } from './kinds';

/** What one of several searches brought. */
export type ResultSet = SearchResponse | SearchErrorResult;

type Filters = NonNullable<SearchRequest['filters']>;
export type SortOrder = NonNullable<SearchRequest['sort']>[number];

export interface ResultState {
  /** What has been found, by the key of its kind. */
  data: Record<string, ResultSet | undefined>;
  /** The text that it was found for. */
  query: string;
  status: 'idle' | 'pending' | 'fulfilled';
  /** Counts the searches that have been answered: what belongs to a first page ends with it. */
  answers: number;
  integrations: Integration[];
}

export const NOTHING_FOUND: ResultState = {
  data: {},
  query: '',
  status: 'idle',
  answers: 0,
  integrations: [],
};

/** Searches for each kind by itself, and again for a single one. Only the newest search has a say. */
export function createResultSets(start: SectionRequests, tell: (state: ResultState) => void) {
  let requests = start;
  let state = NOTHING_FOUND;
  let newestSearch = 0;
  /** Ends the newest search, and the pages that were asked for after it. */
  let running = new AbortController();
  /** The text of a search for everything that has not been answered yet. */
  let openQuery: string | null = null;
  /** Kinds with a choice that has not been answered yet. */
  const openKeys = new Set<string>();

  const change = (changes: Partial<ResultState>): void => {
    state = { ...state, ...changes };
    tell(state);
  };
  const begin = (): number => {
    running.abort();
    running = new AbortController();
    change({ status: 'pending' });
    return ++newestSearch;
  };
  const run = async (search: number, query: string, keys: string[]): Promise<void> => {
    const asked = keys.map((key) => requests[key] as SearchRequest);
    const found = await searchApi.searchMulti(query, asked, running.signal);
    if (search !== newestSearch) return;
    openQuery = null;
    openKeys.clear();
    const sets = Object.fromEntries(keys.map((key, position) => [key, found[position]]));
    change({ data: { ...state.data, ...sets }, query, status: 'fulfilled', answers: state.answers + 1 });
  };

  const fetchAllResults = async (query: string): Promise<void> => {
    const search = begin();
    openQuery = query;
    if (shouldLoadIntegrations(state.integrations)) await addSignedInSystems();
    if (search !== newestSearch) return;
    if (query) return run(search, query, Object.keys(requests));
    openQuery = null;
    change({ query, status: state.integrations.length > 0 ? 'fulfilled' : 'idle' });
  };

  /** Systems that the tenant has not switched on for the search are searched by those who have signed in there. */
  const addSignedInSystems = async (): Promise<void> => {
    try {
      const { data = [] } = await appQueryClient.fetchQuery(searchIntegrationsQuery);
      for (const { target, credentials } of data) {
        const type = SearchType[target as keyof typeof SearchType];
        const isAsked = Object.values(requests).some(({ types }) => types?.includes(type));
        if (credentials && type && !isAsked)
          requests = { ...requests, [type]: { types: [type], limit: PAGE_LENGTH } };
      }
      change({ integrations: data });
    } catch {
      showGrowl(i18n.get('searchResult.integrations.failure'), { type: 'error' });
    }
  };

  /** A choice ends the search before it, and so asks again for all that this one had not brought yet. */
  const runAgain = (key: ResultKey, choice: Pick<SearchRequest, 'sort' | 'filters'>): Promise<void> => {
    requests = { ...requests, [key]: { ...requests[key], ...choice } };
    openKeys.add(key);
    return openQuery === null ? run(begin(), state.query, [...openKeys]) : fetchAllResults(openQuery);
  };

  return {
    fetchAllResults,
    /** After a failure. Pressed again it goes on waiting: with a slow line it would never come to an end. */
    retry: async () => {
      if (openQuery === null) await fetchAllResults(state.query);
    },
    sortTab: (key: ResultKey, order: SortOrder) => runAgain(key, { sort: [order] }),
    filterTab(key: ResultKey, filters: Filters): Promise<void> {
      const counts = Object.entries(filters).map(([name, value]) => [
        name,
        Array.isArray(value) ? value.length : 1,
      ]);
      if (counts.length > 0) {
        trackSearchActivity('SearchFilterApplied', {
          source: 'MainSearchResultsPage',
          searchTerm: state.query,
          filtersApplied: Object.fromEntries(counts),
        });
      }
      return runAgain(key, { filters });
    },
    /** Adds the next page of a kind. Absent for systems that only the person's own list of them names. */
    showMore(key: ResultKey): (() => Promise<void>) | undefined {
      if (!(key in start)) return undefined;
      return async () => {
        // Its next page would follow a first one that is about to go.
        if (state.status === 'pending') return;
        const next = { ...state.data[key]?.nextRequest, limit: PAGE_LENGTH };
        const page = await searchApi.search(next, running.signal);
        const entries = withoutRepeats([...(state.data[key]?.entries ?? []), ...page.entries]);
        change({ data: { ...state.data, [key]: { ...page, entries } } });
      };
    },
    /** Nobody waits for an answer any longer. */
    end(): void {
      newestSearch++;
      running.abort();
    },
  };
}
