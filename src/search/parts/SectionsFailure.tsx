/*
 * Shows one failure notice once every section has an entry in the results, at least one entry
 * lacks a total, and nothing was found anywhere. Retrying goes by the shared key prefix, so
 * sections that did answer are asked again too.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { hasFound, type SearchResults } from '../state/totals';
import { SearchFailure } from './SearchFailure';

/** Beside what others have found, a section that failed says so itself. */
export function SectionsFailure({ results }: { results: SearchResults }) {
  const cache = useQueryClient();
  const { sections } = useSearchDefinitions();
  const found = sections.map(({ id }) => results[id]);
  const isComplete = found.every(Boolean);
  const hasFailed = found.some((result) => !result?.total);
  if (!isComplete || !hasFailed || hasFound(results)) return null;
  return <SearchFailure onRetry={() => cache.refetchQueries({ queryKey: ['search', 'results'] })} />;
}
