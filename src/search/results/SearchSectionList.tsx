import { useEffect, useRef } from 'react';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { browserHistory } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { inOrder } from '../definitions/inOrder';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { ResultCount } from '../parts/ResultCount';
import { SectionsFailure } from '../parts/SectionsFailure';
import { ALL_SECTIONS, SEMANTIC_SECTION } from '../state/address';
import { useSearchState } from '../state/SearchStateProvider';
import { totalOf } from '../state/totals';
import { SearchResultSection } from './SearchResultSection';
import { kindOf } from './sectionKinds';

const HybridAnswerView = onDemand(async () => (await load('hybridAnswers')).HybridAnswerView);

/** The results of all sections. Each stays whatever is open, and shows itself when it is its turn. */
export function SearchSectionList() {
  const { sections } = useSearchDefinitions();
  const state = useSearchState();
  const { query, section: activeSectionId, filters, results } = state;
  const list = useStartInView(JSON.stringify([query, activeSectionId, filters]));
  return (
    <div ref={list} className="search__results">
      <ResultCount total={totalOf(state, activeSectionId)} />
      {activeSectionId === SEMANTIC_SECTION && <HybridAnswerView />}
      {activeSectionId === ALL_SECTIONS && <SectionsFailure results={results} />}
      {inOrder(sections).map((section) => {
        const kind = kindOf(section);
        return kind && <SearchResultSection key={section.id} section={section} kind={kind} />;
      })}
    </div>
  );
}

/** Other results are seen from their beginning, and those that somebody comes back to where they were left. */
function useStartInView(shown: string) {
  const list = useRef<HTMLDivElement>(null);
  const latest = useRef(shown);
  useEffect(() => {
    if (latest.current === shown) return;
    latest.current = shown;
    if (browserHistory.location.state?.scrollY !== undefined) NavigationMgr.restoreScrollPosition();
    // All headings may still be on their way.
    else list.current?.firstElementChild?.scrollIntoView({ block: 'nearest' });
  }, [shown]);
  return list;
}
