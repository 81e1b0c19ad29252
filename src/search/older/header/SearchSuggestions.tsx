/*
 * Shows the panel under the header's search field and carries out what the field reports to it.
 * The field calls press, type and submit through the ref, and these open or close the panel,
 * navigate, record the activity and save the query. With a text the panel shows matches, without
 * one the recent searches. Going to the results closes the panel first, whichever way it was
 * started.
 */
import { type MouseEvent, useImperativeHandle } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { FieldHelp } from '../../header/FieldHelp';
import type { SearchPanelProps } from '../../header/SearchField';
import { useHeaderPanel } from '../../header/useHeaderPanel';
import { navigateToSearchUrl } from '../../openHit';
import { RecentSearchesList } from '../../parts/RecentSearchesList';
import { isOnResultsPage, resultsAddress } from '../../state/address';
import { getInputModality, trackSearchActivity } from '../../tracking';
import { useSearchableSystems } from './IntegrationsFallback';
import { Suggestions } from './Suggestions';
import './suggestions.css';

/** The same beneath a field that brings nothing of its own. */
export const SuggestionsWithHelp = (props: SearchPanelProps) => (
  <>
    <FieldHelp {...props} />
    <SearchSuggestions {...props} />
  </>
);

/** The older list beneath the header's field: what matches the text, or the recent searches. */
export function SearchSuggestions({
  ref,
  term,
  setTerm,
  isOpen,
  setIsOpen,
}: Omit<SearchPanelProps, 'container'>) {
  const texts = useTexts();
  const { history, offersHistory, open, close, forget } = useHeaderPanel(setIsOpen);
  const systems = useSearchableSystems();

  /** The older results page can begin with those of a connected system. */
  const goToResults = (query: string, system?: string) => {
    close();
    // The system takes effect only in the second branch, where ms365 adds ?type=ms365 to the
    // address; the first one passes on the query alone.
    if (FlagMgr.has('SEARCH_RESULTS_PAGE_V2')) navigateToSearchUrl(query);
    else NavigationMgr.goTo(resultsAddress(query) + (system ? `?type=${system}` : ''));
  };
  // Serves both the button for more hits, which names no system, and the buttons of the connected
  // systems, which do.
  const showMore = (event: MouseEvent, system?: string) => {
    goToResults(term, system);
    trackSearchActivity('OpenSearchResultsPage', {
      source: 'moreResultsItem',
      searchTerm: term,
      eventType: getInputModality(event),
    });
  };

  // Without a dependency list the handle is made anew with each render, so its methods work with
  // the current history and callbacks.
  useImperativeHandle(ref, () => ({
    press: open,
    type(text) {
      // An emptied field is not recorded as typing and does not open the panel.
      if (!text) return;
      const source = isOnResultsPage() ? 'MainSearchResultsPage' : 'DesktopAppHeader';
      trackSearchActivity('SearchBarTyped', { source, searchTerm: text });
      open();
    },
    submit(text) {
      // Closing comes before the check, so submitting an empty text still puts the panel away.
      close();
      if (!text) return;
      goToResults(text);
      // Saving is not awaited; the navigation has already begun and does not depend on it.
      void history.saveQuery(text);
      const activity = { source: 'searchField', searchTerm: text, eventType: 'keyboard' } as const;
      trackSearchActivity('OpenSearchResultsPage', activity);
    },
  }));

  // The query is handed to goToResults directly, since the term prop still holds the old text
  // here. ClassicSearchField even passes a setTerm that does nothing.
  const repeat = (query: string) => {
    setTerm(query);
    goToResults(query);
    trackSearchActivity('SearchBarTyped', { source: 'searchHistory', searchTerm: query });
  };

  // Hooks have to come before this return. An open panel with neither a text nor a history to
  // offer renders nothing, and closing unmounts the suggestions along with their previous hits.
  if (!isOpen || (!term && !offersHistory)) return null;
  return (
    // biome-ignore lint/a11y/useSemanticElements: the sections inside have names of their own
    <div
      role="region"
      aria-label={texts.get('search-input')}
      className="search-results-main-container"
      data-testid="search-flyout"
      // A press here leaves the focus in the field.
      onMouseDown={(event) => event.preventDefault()}
    >
      {term ? (
        <Suggestions term={term} systems={systems} close={close} showMore={showMore} />
      ) : (
        <>
          <h2>{texts.get('search.history.title')}</h2>
          <section
            data-testid="search-history"
            aria-label={texts.get('search.history.title')}
            aria-live="polite"
          >
            <RecentSearchesList results={history.results} onClick={repeat} onDelete={forget} />
          </section>
        </>
      )}
    </div>
  );
}
