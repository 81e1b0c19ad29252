import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { sortByOrderId } from '@/core/util/lists';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { ALL_SECTIONS, SEMANTIC_SECTION } from '../state/address';
import { useSearchState } from '../state/SearchStateProvider';
import { SearchFailure } from './SearchFailure';
import { SearchResultSection } from './SearchResultSection';
import { kindOf } from './sectionKinds';

const HybridAnswerView = onDemand(async () => (await load('hybridAnswers')).HybridAnswerView);

/** The results of all sections. Each stays whatever is open, and shows itself when it is its turn. */
export function SearchSectionList() {
  const cache = useQueryClient();
  const { sections } = useSearchDefinitions();
  const { section: activeSectionId, results } = useSearchState();
  const list = useStartInView(activeSectionId);
  const isInternal = ({ integration }: { integration?: string }) => !integration;
  const ordered = [
    ...sortByOrderId(sections.filter(isInternal)),
    ...sortByOrderId(sections.filter((section) => !isInternal(section))),
  ];
  const found = sections.map(({ id }) => results[id]);
  // One that failed is no loss beside the others, unless it leaves the page without anything.
  const hasFailed =
    found.every(Boolean) &&
    found.some((result) => result?.hasFailed) &&
    !found.some((result) => result?.total?.value);
  return (
    <div ref={list} className="search__results" aria-live="polite">
      {activeSectionId === SEMANTIC_SECTION && <HybridAnswerView />}
      {hasFailed && activeSectionId === ALL_SECTIONS && (
        <SearchFailure onRetry={() => cache.refetchQueries({ queryKey: ['search', 'results'] })} />
      )}
      {ordered.map((section) => {
        const kind = kindOf(section);
        return kind && <SearchResultSection key={section.id} section={section} kind={kind} />;
      })}
    </div>
  );
}

/** Whoever opens a section far down the page shall see it from its beginning. */
function useStartInView(activeSectionId: string) {
  const list = useRef<HTMLDivElement>(null);
  const shown = useRef(activeSectionId);
  useEffect(() => {
    if (shown.current === activeSectionId) return;
    shown.current = activeSectionId;
    list.current?.querySelector('h2')?.scrollIntoView({ block: 'nearest' });
  }, [activeSectionId]);
  return list;
}
