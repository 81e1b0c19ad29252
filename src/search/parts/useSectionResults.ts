/*
 * Loads the results of one section page by page through an infinite query. The hook builds the key
 * and the conditions, fetchSearchSectionPage turns section, query and options into a request, and
 * fetchHits sends it with a time limit. The reply comes back as a page of records with a total, a
 * cursor for the next page and named filter suggestions, and loadedResults joins the pages into
 * one list.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { appClient } from '@/api/typed/app-client';
import { search } from '@/api/typed/resources/search';
import { withoutRepeats } from '@/core/util/lists';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import {
  namedOptions,
  type PersonRecord,
  type ResultRecord,
  toPersonResult,
  toResultRecord,
} from '../records';
import { redirectAddress } from '../redirect';
import { toHit } from '../SearchApi';
import type { FilterOption, SearchRequest, SearchResponse, SortingOption } from '../types';

interface PageOptions {
  sorting?: SortingOption;
  filters: SearchRequest['filters'];
}

/** People in sections of people, results in all others. */
export type SectionResult = ResultRecord | PersonRecord;

interface SectionPage {
  results: SectionResult[];
  total: number | null;
  cursor?: string;
  filterSuggestions?: Record<string, FilterOption[]>;
}

const LONGEST_WAIT = 10_000;

/** What the newer pages ask for. An answer that takes too long counts as failed. */
export async function fetchHits(request: SearchRequest, signal: AbortSignal): Promise<SearchResponse> {
  // Aborts on whichever comes first: the query being cancelled through its own signal, or ten
  // seconds having passed.
  const patience = AbortSignal.any([signal, AbortSignal.timeout(LONGEST_WAIT)]);
  const reply = await search.post(appClient)<SearchResponse>(request, patience);
  return { ...reply, entries: reply.entries?.map(toHit) ?? [] };
}

export type SectionList = ReturnType<typeof useSectionResults>;

/** The results of a section, page by page. A tenant with a search of its own shows none here. */
export function useSectionResults(section: SearchSection, query: string, { sorting, filters }: PageOptions) {
  const { settings } = useSearchDefinitions();
  // Sorting and filters belong to the key, so changing either starts a separate list from its
  // first page. Nothing is fetched for an empty query, a section that is not authenticated, or a
  // query that leads to a redirect address.
  return useInfiniteQuery({
    queryKey: ['search', 'results', section.id, query, sorting, filters],
    queryFn: ({ pageParam, signal }) =>
      fetchSearchSectionPage(section, query, { cursor: pageParam, sorting, filters, signal }),
    initialPageParam: undefined as string | undefined,
    // An empty cursor becomes undefined, which tells the query that there is no further page.
    getNextPageParam: ({ cursor }) => cursor || undefined,
    enabled: query !== '' && section.isAuthenticated && !redirectAddress(settings, query),
  });
}

/** Everything that a section has loaded. */
export const loadedResults = ({ data }: SectionList): SectionResult[] =>
  withoutRepeats(data?.pages.flatMap(({ results }) => results) ?? []);

export async function fetchSearchSectionPage(
  section: SearchSection,
  query: string,
  { cursor, sorting, filters, signal }: PageOptions & { cursor?: string; signal: AbortSignal },
): Promise<SectionPage> {
  const { filter } = section;
  // The section's own filters are spread last: where the user's choice has the same key, the
  // section's value stands.
  const request: SearchRequest = {
    q: query,
    types: section.metaTypes,
    filters: { ...filters, ...section.filters },
    limit: section.pageSize,
    sort: sorting ? [{ type: sorting.key, asc: sorting.asc }] : [],
    include: { filterDescriptions: true, filterSuggestions: true },
    cursor,
  };
  const reply = await fetchHits(request, signal);
  const suggestions = Object.entries(reply.filterSuggestions ?? {});
  // The section's filter runs on a page that has already been cut to size, and the total then
  // counts only what is left of it. If 3 of 20 entries pass, the page reports 3, whatever the
  // reply said, while the cursor is still the one from the reply.
  const entries = filter ? reply.entries.filter(filter) : reply.entries;
  return {
    results: entries.map<SectionResult>(section.displayType === 'people' ? toPersonResult : toResultRecord),
    total: filter ? entries.length : reply.total,
    cursor: reply.cursor,
    filterSuggestions: Object.fromEntries(
      suggestions.map(([key, options]) => [key, namedOptions(key, options)]),
    ),
  };
}
