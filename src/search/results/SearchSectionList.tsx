import { useEffect, useRef } from 'react';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { inOrder } from '../definitions/inOrder';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { ALL_SECTIONS, SEMANTIC_SECTION } from '../state/address';
import { useSearchState } from '../state/SearchStateProvider';
import { SearchResultSection } from './SearchResultSection';
import { SectionsFailure } from './SectionsFailure';
import { kindOf } from './sectionKinds';

const HybridAnswerView = onDemand(async () => (await load('hybridAnswers')).HybridAnswerView);

/** The results of all sections. Each stays whatever is open, and shows itself when it is its turn. */
export function SearchSectionList() {
  const { sections } = useSearchDefinitions();
  const { section: activeSectionId, results } = useSearchState();
  const list = useStartInView(activeSectionId);
  return (
    <div ref={list} className="search__results" aria-live="polite">
      {activeSectionId === SEMANTIC_SECTION && <HybridAnswerView />}
      {activeSectionId === ALL_SECTIONS && <SectionsFailure results={results} />}
      {inOrder(sections).map((section) => {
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
