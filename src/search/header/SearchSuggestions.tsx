/*
 * Searches while somebody types and lists the hits, or the recent searches when the field is
 * empty. The field drives it through a handle with `type`, `press` and `submit`, and `run` stores
 * the results together with the text they answer. Comparing that text with the current term tells
 * whether the list is still loading, so no separate flag has to be kept in step. The feature flags
 * settle at the first render which requests are sent, and `SuggestionList` relies on their order.
 */
import { type MouseEvent, useImperativeHandle, useState } from 'react';
import { type I18nAdapter, useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { Announcement } from '@/design/shared/Announcement';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { SearchNotFound } from '../entries/SearchNotFound';
import { navigateToSearchUrl } from '../openHit';
import { SearchFailure } from '../results/SearchFailure';
import { isOnResultsPage, resultsAddress } from '../state/address';
import { getResultTotal, isResultEmpty, type ResultSet, useSearchSuggestions } from '../suggestions';
import { getInputModality, trackSearchActivity } from '../tracking';
import { type SearchRequest, SearchType } from '../types';
import { FieldHelp } from './FieldHelp';
import { IntegrationsFallback, useSearchableSystems } from './IntegrationsFallback';
import { RecentSearchesList } from './RecentSearchesList';
import type { SearchPanelProps } from './SearchField';
import { SuggestionList } from './SuggestionList';
import { useRecentSearches } from './useRecentSearches';
import './suggestions.css';

/**
 * Applies to each request, so content and people together ask for up to 10 hits.
 */
const SHOWN = 5;

/** The content first: it is always asked for. */
function createRequests(): SearchRequest[] {
  // Files get no request of their own: they share the five places of the content.
  const files = FlagMgr.has('FILES_IN_SEARCH_RESULTS') ? [SearchType.files] : [];
  const content = { types: [SearchType.content, SearchType.launchpadApp, ...files], limit: SHOWN };
  const people = { types: [SearchType.user], limit: SHOWN };
  return FlagMgr.has('USERS_IN_SEARCH_RESULTS') ? [content, people] : [content];
}

/** The same beneath a field that brings nothing of its own. */
export const SuggestionsWithHelp = (props: SearchPanelProps) => (
  <>
    <FieldHelp {...props} />
    <SearchSuggestions {...props} />
  </>
);

/** The older list beneath the header's field: people and content that match, recent searches, or where else to look. */
export function SearchSuggestions({
  ref,
  term,
  setTerm,
  isOpen,
  setIsOpen,
}: Omit<SearchPanelProps, 'container'>) {
  const texts = useTexts();
  // The initializer runs once, so the requests stay the same array through all renders.
  const [requests] = useState(createRequests);
  const { search } = useSearchSuggestions(requests);
  // Undefined until the first answer, and again when a press starts a new search.
  const [found, setFound] = useState<{ term: string; results: ResultSet[] }>();
  const history = useRecentSearches();
  const systems = useSearchableSystems();

  // The text is kept with its results, as the field may have moved on when they arrive.
  const run = async (text: string) => setFound({ term: text, results: await search(text) });
  const open = () => {
    if (!isOnResultsPage()) setIsOpen(true);
  };
  const close = () => setIsOpen(false);
  /** The older results page can begin with those of a connected system. */
  const goToResults = (query: string, system?: string) => {
    close();
    // The newer page gets the query alone; `system` counts only for the older one.
    if (FlagMgr.has('SEARCH_RESULTS_PAGE_V2')) navigateToSearchUrl(query);
    else NavigationMgr.goTo(resultsAddress(query) + (system ? `?type=${system}` : ''));
  };
  const showMore = (event: MouseEvent, system?: string) => {
    goToResults(term, system);
    trackSearchActivity('OpenSearchResultsPage', {
      source: 'moreResultsItem',
      searchTerm: term,
      eventType: getInputModality(event),
    });
  };

  // Without a dependency list the handle is renewed at every render, so `press` compares with the
  // current `found`. It has to stand before the early return below, because the field also calls
  // it while the panel is closed.
  useImperativeHandle(ref, () => ({
    type(text) {
      // The field closes the panel itself when it is emptied.
      if (!text) return;
      const isThere = isOnResultsPage();
      const source = isThere ? 'MainSearchResultsPage' : 'DesktopAppHeader';
      trackSearchActivity('SearchBarTyped', { source, searchTerm: text });
      if (isThere) return;
      open();
      void run(text);
    },
    press(text) {
      // It may have changed since the last search, or never have been searched for.
      if (text && found?.term !== text && !isOnResultsPage()) {
        // Takes the old hits away before the panel opens. `type` leaves them beside the loader
        // until the new ones come.
        setFound(undefined);
        void run(text);
      }
      // Also reached when the results already fit the text: pressing again on 'report' shows them
      // without a new search.
      open();
    },
    submit(text) {
      close();
      if (!text) return;
      goToResults(text);
      void history.saveQuery(text);
      const activity = { source: 'searchField', searchTerm: text, eventType: 'keyboard' } as const;
      trackSearchActivity('OpenSearchResultsPage', activity);
    },
  }));

  const repeat = (query: string) => {
    setTerm(query);
    // Passes `query` on, because `term` is still the old text in this render.
    goToResults(query);
    trackSearchActivity('SearchBarTyped', { source: 'searchHistory', searchTerm: query });
  };
  const forget = async (id: string) => {
    // With one entry left, the panel would have nothing to show after the deletion, so it closes;
    // with two it stays.
    const wasLast = history.results.length <= 1;
    await history.deleteQuery(id);
    if (wasLast) close();
  };

  if (!isOpen || (!term && !history.isOffered)) return null;
  // Before the first answer `found` is undefined, which differs from any term. Once 'rep' is
  // answered, typing 'repo' makes this true again until the results for 'repo' are stored.
  const isLoading = found?.term !== term;
  const isEmpty = !isLoading && found.results.every(isResultEmpty);
  // Told only when no set has hits: if people fail but content matches, the hits are shown and the
  // failure is not.
  const hasFailed = isEmpty && found.results.some((result) => 'error' in result);
  const hasNothing = isEmpty && !hasFailed;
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
      {term && found && (
        <SuggestionList results={found.results} term={term} close={close} showMore={showMore} />
      )}
      <Announcement>{term && !isLoading && !hasFailed ? describe(texts, found.results) : ''}</Announcement>
      {term && isLoading && <LoaderComponent asRelative />}
      {term && hasFailed && <SearchFailure onRetry={() => run(term)} />}
      {term && hasNothing && systems.length > 0 && <IntegrationsFallback systems={systems} open={showMore} />}
      {term && hasNothing && systems.length === 0 && <SearchNotFound term={term} />}
      {!term && (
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

function describe(texts: I18nAdapter, results: ResultSet[]): string {
  // Adds up the totals of the sets: 12 for content and 1 for people are announced as 13.
  const total = results.reduce((sum, set) => sum + getResultTotal(set), 0);
  if (total === 0) return texts.get('search.not-found-title');
  return texts.get(total === 1 ? 'search.result.single' : 'search.result', total);
}
