import { useQueryClient } from '@tanstack/react-query';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchResults } from '../state/totals';
import { SearchFailure } from './SearchFailure';

/** A section that failed is no loss beside the others, unless it leaves the page without anything. */
export function SectionsFailure({ results }: { results: SearchResults }) {
  const cache = useQueryClient();
  const { sections } = useSearchDefinitions();
  const found = sections.map(({ id }) => results[id]);
  const isComplete = found.every(Boolean);
  const hasFailed = found.some((result) => result?.hasFailed);
  if (!isComplete || !hasFailed || found.some((result) => result?.total?.value)) return null;
  return <SearchFailure onRetry={() => cache.refetchQueries({ queryKey: ['search', 'results'] })} />;
}
