import { keepPreviousData, useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { withoutRepeats } from '@/core/util/lists';
import { directoryQuery, directorySizeQuery, hasSearchService } from './search';
import type { DirectoryFilter } from './selection';

/** The people found so far. A new search empties the list, while its count stays until there is another. */
export function usePeople(installationId: string, term: string, selection: DirectoryFilter) {
  const query = useInfiniteQuery({
    ...directoryQuery(installationId, term, selection),
    placeholderData: keepPreviousData,
  });
  const { data: size } = useQuery(directorySizeQuery(installationId));
  const { data, isPlaceholderData } = query;
  const people = useMemo(
    () => (isPlaceholderData ? [] : withoutRepeats(data?.pages.flatMap((page) => page.people) ?? [])),
    [data, isPlaceholderData],
  );
  const { total = 0, suggestions } = data?.pages.at(-1) ?? {};
  // Nobody is told of none before the first answer.
  const overallTotal = data && (hasSearchService() ? total : size);
  return { query, people, total, suggestions, overallTotal };
}
