/*
 * Asks for the content, the people and each connected system in separate queries and folds their
 * replies into one state for the flyout. The sections decide which types and systems are asked,
 * and feature flags decide whether people and files take part. Each part can be shown as soon as
 * it arrives, while the joint flags look at all the replies that count.
 */
import { queryOptions, useQueries, useQuery } from '@tanstack/react-query';
import { FlagMgr } from '@/core/flags';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { fetchHits } from '../parts/useSectionResults';
import { type SearchResponse, SearchType } from '../types';

const CONTENT_SECTION_IDS = ['news', 'pages', 'apps'];
const DEFAULT_CONTENT_TYPES: string[] = [SearchType.post, SearchType.installation, SearchType.launchpadApp];

export interface IntegrationResult {
  integration: SearchSection;
  entries: SearchResponse['entries'];
}

/** What the flyout shows of a text: the best of the content, some people, and which connected systems have more. */
export function useFlyoutResults(term: string, enabled: boolean) {
  const { sections } = useSearchDefinitions();
  const hasPeople = FlagMgr.has('USERS_IN_SEARCH_RESULTS');
  const connected = sections.filter(({ integration, isAuthenticated }) => integration && isAuthenticated);
  const types = contentTypes(sections);

  // The term is part of each key, so another text is another query and does not begin with the
  // hits of the former one.
  const query = (key: string[], requested: string[], limit: number, isWanted = true) =>
    queryOptions({
      queryKey: ['search', ...key, term],
      queryFn: ({ signal }) => fetchHits({ types: requested, limit, q: term }, signal),
      enabled: enabled && isWanted,
    });
  // The types are in the key as well: when the sections or the flag for files change them, the
  // content is asked for anew.
  const content = useQuery(query(['content', types.join(',')], types, 5));
  // A hook may not be left out conditionally, so without the flag the query exists but is
  // disabled.
  const people = useQuery(query(['people'], [SearchType.user], 4, hasPeople));
  const integrations = useQueries({
    queries: connected.map(({ id, metaTypes }) => query(['integration', id], metaTypes, 100)),
  });

  // `useQueries` answers in the order of its queries, so a position finds both the system and its
  // reply. Systems without entries are left out.
  const integrationResults = connected.flatMap((integration, position): IntegrationResult[] => {
    const entries = integrations[position]?.data?.entries ?? [];
    return entries.length > 0 ? [{ integration, entries }] : [];
  });
  // A disabled query gets neither data nor an error. Counting people without their flag would keep
  // `isAnswered` false for good.
  const replies = [content, ...(hasPeople ? [people] : []), ...integrations];
  // A reply that is still awaited has neither data nor an error and makes this false, so nothing
  // is called empty too early.
  const hasNothing = replies.every(({ data, isError }) => (data ? data.entries.length === 0 : isError));
  // Content without entries and failed people give `hasFailed`, not `isEmpty`. With three hits in
  // the content the same failure sets neither of them.
  const failed = replies.filter(({ isError }) => isError);
  return {
    content,
    people,
    integrationResults,
    isLoadingIntegrations: integrations.some(({ isLoading }) => isLoading),
    total: replies.reduce((sum, { data }) => sum + (data?.total ?? 0), 0),
    isAnswered: replies.every(({ data, isError }) => data || isError),
    /** Everything has been answered, and nothing was found. */
    isEmpty: hasNothing && failed.length === 0,
    /** Something is missing that people may take for not found: the content, or all that there is. */
    hasFailed: content.isError || (hasNothing && failed.length > 0),
    retry: () => failed.map(({ refetch }) => refetch()),
  };
}

function contentTypes(sections: SearchSection[]): string[] {
  // Files need both their section and their flag; otherwise the default types are asked for.
  const hasFiles = sections.some(({ id }) => id === 'files') && FlagMgr.has('FILES_IN_SEARCH_RESULTS');
  if (!hasFiles) return DEFAULT_CONTENT_TYPES;
  const own = sections.filter(({ id }) => CONTENT_SECTION_IDS.includes(id));
  // Only the first type of each content section is taken, and a section without types adds none.
  return [...own.flatMap(({ metaTypes }) => metaTypes.slice(0, 1)), SearchType.files];
}
