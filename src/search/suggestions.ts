import { useState } from 'react';
import { SearchApi } from './SearchApi';
import type { SearchErrorResult, SearchRequest, SearchResponse } from './types';

/** What one of several searches brought. */
export type ResultSet = SearchResponse | SearchErrorResult;

export const getResultTotal = ({ total }: ResultSet): number => total ?? 0;
export const isResultEmpty = (result: ResultSet): boolean => getResultTotal(result) === 0;
export const hasResults = (result: ResultSet): boolean => !isResultEmpty(result);

/** Runs a fixed set of searches for one text together. A newer text ends those of the older one. */
export function useSearchSuggestions(requests: SearchRequest[]) {
  const [suggestions] = useState(() => createSearchSuggestions(requests));
  return suggestions;
}

const api = new SearchApi();

export function createSearchSuggestions(requests: SearchRequest[]) {
  /** The next page of each request, by what it asks for. */
  const searchNextRequests = new Map<string, SearchRequest | undefined>();
  /** Ends the latest search, and the pages fetched after it. */
  const abortSearchRef = { current: new AbortController() };

  const fetchNextPage = async (request: SearchRequest, limit: number): Promise<SearchResponse> => {
    const next = { ...searchNextRequests.get(keyOf(request)), limit };
    const reply = await api.search(next, abortSearchRef.current.signal);
    searchNextRequests.set(keyOf(request), reply.nextRequest);
    return reply;
  };

  return {
    searchNextRequests,
    abortSearchRef,
    /** One way to the next page for each request, in their order. */
    fetchMore: requests.map((request) => (limit: number) => fetchNextPage(request, limit)),
    /** Never settles once a newer search has begun. */
    async search(query: string, asked = requests): Promise<ResultSet[]> {
      abortSearchRef.current.abort();
      abortSearchRef.current = new AbortController();
      const results = await api.searchMulti(query, asked, abortSearchRef.current.signal);
      asked.forEach((request, position) => {
        searchNextRequests.set(keyOf(request), results[position]?.nextRequest);
      });
      return results;
    },
  };
}

const keyOf = ({ types }: SearchRequest): string => types?.join('&') ?? '';
