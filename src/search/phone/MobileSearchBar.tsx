/*
 * Holds the text of the search field and turns it into the shared query that the results follow.
 * The text changes with each key, while useSettledQuery passes it on only after a pause, saves it
 * to the history and tracks it. Below the field stand either placeholders or the chips and filter
 * controls, and recent searches when the query is empty. Submitting is needed only for redirects,
 * since ordinary results come by themselves.
 */
import { useEffect, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { onDemand } from '@/core/react/onDemand';
import { useDebounce } from '@/design/shared/hooks';
import { ArrowLeftIcon } from '@/design/system';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { useSearchHistory } from '../history';
import { FIELD_ID, useInterruptedSearch } from '../interruptedSearch';
import { openHit } from '../openHit';
import { MobileSearchField } from '../parts/MobileSearchField';
import { redirectAddress } from '../redirect';
import { ALL_SECTIONS } from '../state/address';
import { trackSearchActivity } from '../tracking';
import { ChipsPlaceholder } from './ChipsPlaceholder';
import { MobileFilterButton } from './MobileFilterButton';
import { MobileRecentSearches } from './MobileRecentSearches';
import { MobileSortingControl } from './MobileSortingControl';
import { useMobileSearchState } from './mobileSearchState';

/**
 * Loaded when first rendered. The placeholder is the same one that the bar shows while it waits,
 * so the row does not change its look in between.
 */
const SectionChips = onDemand(async () => (await import('./SectionChips')).SectionChips, ChipsPlaceholder);

/** A word is most likely complete when nothing has been typed for so long. */
const SEARCH_DELAY = 500;

/** Stays at the top of the page: the way back, the field, and what narrows the results. */
export function MobileSearchBar({ onNavigateBack }: { onNavigateBack: () => void }) {
  const texts = useTexts();
  const { settings, sections, status } = useSearchDefinitions();
  const { query, activeSection, setActiveSection, results } = useMobileSearchState();
  const history = useSearchHistory({ enabled: AuthMgr.hasUser() });
  const start = useInterruptedSearch(activeSection);
  const [text, setText] = useState(start.text);
  // Must come before the effect below, as effects run in the order they are written. With an empty
  // text this one first opens all sections, and a section left over from an interrupted search is
  // set after that.
  useSettledQuery(text, history.saveQuery);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the search begins once
  useEffect(() => {
    if (start.section) setActiveSection(start.section);
  }, []);

  // Opens something only if the trimmed text leads to a redirect address. Text made of blanks does
  // nothing.
  const submit = (term: string) => {
    const redirect = term.trim() && redirectAddress(settings, term.trim());
    if (redirect) openHit(redirect, undefined, !App.isIOS);
  };
  // Passes the term on directly, because text keeps its old value until the next render.
  const searchAgain = (term: string) => {
    setText(term);
    submit(term);
  };
  const showsResults = query !== '' && !redirectAddress(settings, query);
  // Waits for the definitions, and then for the first entry in the results. Without any sections
  // no entry would ever come, so that case does not count as waiting.
  const isWaiting = status === 'pending' || (sections.length > 0 && Object.keys(results).length === 0);
  return (
    <>
      <header className="search-phone-bar">
        <div className="field-row">
          <button
            type="button"
            className="back"
            aria-label={texts.get('navigation.back')}
            onClick={onNavigateBack}
          >
            <ArrowLeftIcon />
          </button>
          <MobileSearchField id={FIELD_ID} value={text} onChange={setText} onSubmit={() => submit(text)} />
        </div>
        {showsResults && isWaiting && <ChipsPlaceholder />}
        {showsResults && !isWaiting && (
          <div className="toolbar">
            <SectionChips />
            {FlagMgr.has('SEARCH_RESULTS_PAGE_V2_FILTERS') && activeSection !== ALL_SECTIONS && (
              <>
                <MobileFilterButton />
                <MobileSortingControl />
              </>
            )}
          </div>
        )}
      </header>
      {query === '' && history.results.length > 0 && AuthMgr.hasUser() && (
        <MobileRecentSearches history={history} onQueryClick={searchAgain} />
      )}
    </>
  );
}

/** The results follow the text once it rests. */
function useSettledQuery(text: string, saveQuery: (query: string) => unknown): void {
  const { setQuery, setIsTyping, setActiveSection } = useMobileSearchState();
  // Trimmed before the delay, so a blank at the end starts no new search.
  const query = useDebounce(text.trim(), SEARCH_DELAY);
  // True from the first changed letter until the query has caught up. With "new" settled and
  // "news" in the field it is true; with "new " it stays false, as both sides are trimmed.
  const isTyping = query !== text.trim();
  useEffect(() => setIsTyping(isTyping), [isTyping, setIsTyping]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each query
  useEffect(() => {
    // Runs for the empty query too, which clears the results and goes back to all sections. The
    // return keeps empty queries out of the history and the tracking.
    setQuery(query);
    if (!query) {
      setActiveSection(ALL_SECTIONS);
      return;
    }
    saveQuery(query);
    trackSearchActivity('SearchBarTyped', { source: 'MainSearchResultsPage', searchTerm: query });
  }, [query]);
}
