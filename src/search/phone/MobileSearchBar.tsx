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
import { openHit } from '../openHit';
import { redirectAddress } from '../redirect';
import { MobileSearchField } from '../results/MobileSearchField';
import { ALL_SECTIONS } from '../state/address';
import { trackSearchActivity } from '../tracking';
import { ChipsPlaceholder } from './ChipsPlaceholder';
import { resumeSearch } from './interruptedSearch';
import { MobileFilterButton } from './MobileFilterButton';
import { MobileRecentSearches } from './MobileRecentSearches';
import { MobileSortingControl } from './MobileSortingControl';
import { useMobileSearchState } from './mobileSearchState';
import { FIELD_ID } from './PhoneSearchPage';

const SectionChips = onDemand(async () => (await import('./SectionChips')).SectionChips, ChipsPlaceholder);

/** A word is most likely complete when nothing has been typed for so long. */
const SEARCH_DELAY = 500;

/** Stays at the top of the page: the way back, the field, and what narrows the results. */
export function MobileSearchBar({ onNavigateBack }: { onNavigateBack: () => void }) {
  const texts = useTexts();
  const { settings } = useSearchDefinitions();
  const { state } = useMobileSearchState();
  const history = useSearchHistory({ enabled: AuthMgr.hasUser() });
  const [text, setText] = useState(resumeSearch);
  useSettledQuery(text, history.saveQuery);

  const submit = (query: string) => {
    const redirect = query.trim() && redirectAddress(settings, query.trim());
    if (redirect) openHit(redirect, undefined, !App.isIOS);
  };
  const searchAgain = (query: string) => {
    setText(query);
    submit(query);
  };
  const showsResults = state.query !== '' && !redirectAddress(settings, state.query);
  const hasReports = Object.keys(state.results).length > 0;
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
        {showsResults && !hasReports && <ChipsPlaceholder />}
        {showsResults && hasReports && (
          <div className="toolbar">
            <SectionChips />
            {FlagMgr.has('SEARCH_RESULTS_PAGE_V2_FILTERS') && state.activeSection !== ALL_SECTIONS && (
              <>
                <MobileFilterButton />
                <MobileSortingControl />
              </>
            )}
          </div>
        )}
      </header>
      {state.query === '' && history.results.length > 0 && AuthMgr.hasUser() && (
        <MobileRecentSearches history={history} onQueryClick={searchAgain} />
      )}
    </>
  );
}

/** The results follow the text once it rests. */
function useSettledQuery(text: string, saveQuery: (query: string) => unknown): void {
  const { dispatch } = useMobileSearchState();
  const query = useDebounce(text.trim(), SEARCH_DELAY);
  const isTyping = query !== text.trim();
  useEffect(() => dispatch({ type: 'TYPING', payload: isTyping }), [isTyping, dispatch]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each query
  useEffect(() => {
    dispatch({ type: 'QUERY', payload: query });
    if (!query) {
      dispatch({ type: 'ACTIVE_SECTION', payload: ALL_SECTIONS });
      return;
    }
    saveQuery(query);
    trackSearchActivity('SearchBarTyped', { source: 'MainSearchResultsPage', searchTerm: query });
  }, [query]);
}
