/*
 * Decides what stands below the heading of a section: a sign-in card, a skeleton, a failure, a
 * note that nothing was found, or the results. The section's kind supplies the skeleton, the
 * layout and the function that draws a result. Clicks on results are tracked here, since this is
 * where the position of each one is known.
 */
import { EntryBoundary } from '@/design/shared/EntryBoundary';
import { LongList } from '@/design/shared/LongList';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { IntegrationSignInCard } from '../parts/IntegrationSignInCard';
import { SearchFailure } from '../parts/SearchFailure';
import { SearchNoResults } from '../parts/SearchNoResults';
import type { SectionList, SectionResult } from '../parts/useSectionResults';
import { useSearchState } from '../state/SearchStateProvider';
import { trackSearchActivity } from '../tracking';
import type { SectionKind } from './sectionKinds';

interface SectionResultsProps {
  section: SearchSection;
  kind: SectionKind;
  list: SectionList;
  /** Those to show. */
  results: SectionResult[];
}

const RESULT_HEIGHT = 140;

/** The results of a section, or why there are none. */
export function SectionResults({ section, kind, list, results }: SectionResultsProps) {
  const { query, results: totals } = useSearchState();
  const { integrations } = useSearchDefinitions();
  const { id, integration: target, isAuthenticated, displayTitle, icon } = section;
  const integration = integrations.find((record) => record.target === target);
  const { renderResult, isGrid, Skeleton } = kind;

  // Comes before the loading and error checks, so that a section without a sign-in asks for one
  // rather than showing a failure. Where no integration record matches the target, the cases below
  // apply.
  if (!isAuthenticated && integration && query) {
    return (
      <IntegrationSignInCard
        displayTitle={displayTitle}
        icon={integration.imageUrl ?? icon}
        integration={integration}
        query={query}
      />
    );
  }
  if (list.isLoading) return <Skeleton />;
  // An error while earlier data is still there does not replace the results; the failure shows
  // only when there is nothing to display.
  if (list.isError && !list.data) return <SearchFailure onRetry={list.refetch} />;
  if (results.length === 0) return <SearchNoResults query={query} />;

  // Positions count from zero, so the first result is reported as 0. The total is also 0 as long
  // as none is known.
  const track = (position: number) =>
    trackSearchActivity('OpenSearchResult', {
      source: 'MainSearchResultsPage',
      searchTerm: query,
      searchResultType: id,
      searchResultPositionInCategory: position,
      searchResultPositionInTotal: totals[id]?.total?.value ?? 0,
    });
  // Binds the click handler to the position of the result, so the cards need to know nothing about
  // tracking.
  const render = (result: SectionResult, position: number) =>
    renderResult(result, section, () => track(position));
  if (isGrid) {
    return (
      <div className="search-grid">
        {results.map((result, position) => (
          <EntryBoundary key={result.id}>{render(result, position)}</EntryBoundary>
        ))}
      </div>
    );
  }
  return (
    <div>
      <LongList entries={results} rowHeight={RESULT_HEIGHT}>
        {render}
      </LongList>
    </div>
  );
}
