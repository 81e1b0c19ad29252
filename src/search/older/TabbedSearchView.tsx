/*
 * Keeps two states of the search apart: one that is reported for the address, and a committed one
 * whose text is actually searched. Typing changes the first, Enter the second, and the button
 * both. Effects then carry each change onwards, to the page or to the fetch. The tabs below report
 * their type and filters into the address state only, since they ask for their own results through
 * the shared search object.
 */
import { useEffect, useRef, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';
import { Button, LoadingSpinner } from '@/design/system';
import { useSearchHistory } from '../history';
import { trackSearchActivity } from '../tracking';
import { SearchState } from './address';
import { buildSectionRequests, type SectionRequests } from './kinds';
import { SearchResultTabs } from './SearchResultTabs';
import { useSearchResults } from './useSearchResults';

interface TabbedSearchViewProps {
  searchState: SearchState;
  /** What the address shall say. */
  onChange: (state: SearchState) => void;
}

/** A field with a button, and a tab for each kind of result. Typing alone searches nothing. */
export function TabbedSearchView({ searchState, onChange }: TabbedSearchViewProps) {
  const texts = useTexts();
  // The state of the first render is frozen here, so later props do not reset the field, the tabs
  // or the requests.
  const [start] = useState(searchState);
  const [urlState, setUrlState] = useState(start);
  const [committed, setCommitted] = useState(start);
  const search = useSearchResults(() => requestsFor(start));
  const { fetchAllResults, status } = search;
  const { saveQuery } = useSearchHistory({ enabled: AuthMgr.hasUser() });
  const input = useRef<HTMLInputElement>(null);
  // The text is read from the field itself, because typing is reported with a delay and the
  // address state may lag behind it.
  const readText = () => input.current?.value.trim() ?? '';

  // biome-ignore lint/correctness/useExhaustiveDependencies: the page writes each state once
  useEffect(() => onChange(urlState), [urlState]);
  // The effect compares states by identity, so a new state object searches again even when its
  // text is the same. The void keeps the promise from being returned, which React would take for a
  // cleanup function.
  useEffect(
    () => void fetchAllResults(decodePercentEntities(committed.searchTerm)),
    [fetchAllResults, committed],
  );

  // An emptied field still updates the address, but is not tracked as typing.
  const type = (text: string) => {
    const term = text.trim();
    if (term) {
      trackSearchActivity('SearchBarTyped', { source: 'MainSearchResultsPage', searchTerm: term });
    }
    setUrlState((state) => state.replaceSearchTerm(term));
  };
  const pressEnter = () => {
    const term = readText();
    if (!term) return;
    void saveQuery(term);
    // This is a new object each time, so pressing Enter twice on the same text repeats the search.
    setCommitted(new SearchState(term));
  };
  const pressButton = () => {
    const term = readText();
    // Unlike Enter, the button does nothing when its text is already the committed one.
    if (!term || term === committed.searchTerm) return;
    const next = urlState.replaceSearchTerm(term);
    setUrlState(next);
    setCommitted(next);
  };
  const isPending = status === 'pending';
  // Once there are answers, the tabs stay mounted while a further search is pending, and so keep
  // their active type, filters and orders. Without a search text there may be no answers, and then
  // the fulfilled status is enough.
  const isReady = search.answers > 0 || (status === 'fulfilled' && !committed.searchTerm);
  return (
    <div className="older-search">
      <div className="field">
        <StyledSearch
          ref={input}
          height={40}
          initialValue={decodePercentEntities(start.searchTerm)}
          placeholder={texts.get('search.placeholder', texts.get('app.title'))}
          enableDebounce
          onQuery={type}
          onEnter={pressEnter}
          onClear={() => setUrlState((state) => state.replaceSearchTerm(''))}
        />
        <Button
          type="button"
          icon={isPending && <LoadingSpinner sizing="12px" a11yDescription={texts.get('search.loading')} />}
          disabled={isPending}
          onClick={pressButton}
        >
          {texts.get('search.search-button')}
        </Button>
      </div>
      {!isReady && isPending && <LoaderComponent asRelative />}
      {isReady && (
        <SearchResultTabs
          search={search}
          start={start}
          onTypeChange={(chosen) => setUrlState((state) => state.replaceType(chosen))}
          onFiltersChange={(chosen, filters) => setUrlState((state) => state.replaceFilters(chosen, filters))}
        />
      )}
    </div>
  );
}

/** The filters of the address narrow whatever finds their kind. */
function requestsFor({ type, filters }: SearchState): SectionRequests {
  const requests = buildSectionRequests();
  // Both a type and filters are needed to narrow anything. With "type=post&author=a", each request
  // whose types include "post" gets the author filter, and the others stay as they are.
  if (!type || Object.keys(filters).length === 0) return requests;
  return Object.fromEntries(
    Object.entries(requests).map(([key, request]) => [
      key,
      request.types?.includes(type) ? { ...request, filters } : request,
    ]),
  );
}

/** Older addresses of searches hold these. */
const decodePercentEntities = (text: string): string => text.replace(/&(?:percnt|#37|#x25);/g, '%');
