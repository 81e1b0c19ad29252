import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { App } from '@/core/app';
import { browserHistory } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { DateRange } from '../types';
import {
  ALL_SECTIONS,
  goToResults,
  hasSemanticSearch,
  RESULTS_PATH,
  readAddress,
  SEMANTIC_SECTION,
  type SearchAddress,
  searchAddress,
  searchOf,
} from './address';
import { NO_TOTALS, type SearchTotals, useSectionTotals } from './totals';

interface SearchPageState extends SearchAddress, SearchTotals {
  query: string;
}

const State = createContext<SearchPageState>({
  query: '',
  section: ALL_SECTIONS,
  filters: {},
  ...NO_TOTALS,
});

/** The state of the results page. What somebody chooses there stands in the address alone. */
export const useSearchState = (): SearchPageState => useContext(State);

export function SearchStateProvider({ children }: { children: ReactNode }) {
  const { sections } = useSearchDefinitions();
  const address = useResultsAddress();
  const query = address.query ?? '';
  const totals = useSectionTotals(query);
  const state = useMemo(() => {
    // A link may name a section that the tenant has given up since.
    const own = hasSemanticSearch() ? [ALL_SECTIONS, SEMANTIC_SECTION] : [ALL_SECTIONS];
    const ids = [...own, ...sections.map(({ id }) => id)];
    const isKnown = sections.length === 0 || ids.includes(address.section);
    return { ...(isKnown ? address : { section: ALL_SECTIONS, filters: {} }), query, ...totals };
  }, [address, query, totals, sections]);
  return <State value={state}>{children}</State>;
}

/** Follows the address, also back and forth. */
function useResultsAddress(): SearchAddress {
  const { locationSearch = '' } = usePageContext();
  const [search, setSearch] = useState(() => withQuery(locationSearch));

  useEffect(() => {
    // Only what stands in the address can be shared. Phones have none.
    const isWritten = App.isMobile || readAddress(browserHistory.location.search).query !== null;
    if (!isWritten) NavigationMgr.showAddress(RESULTS_PATH + search, { replace: true });
  }, [search]);
  useEffect(
    () =>
      NavigationMgr.onLocationChange((location) => {
        if (location.pathname === RESULTS_PATH) setSearch(withQuery(searchOf(location)));
      }),
    [],
  );
  return useMemo(() => readAddress(search), [search]);
}

/** An address without a text means that of the header's field. */
function withQuery(search: string): string {
  const { query, section, filters } = readAddress(search);
  if (query !== null) return search;
  return searchAddress(getSearchFieldText(), section, filters).slice(RESULTS_PATH.length);
}

/** What stands in the search field of the desktop's header. */
const getSearchFieldText = (): string =>
  document.querySelector<HTMLInputElement>('.search-container input')?.value ?? '';

/** The section that is open, and how to open another one, which begins without filters. */
export function useActiveSearchSection() {
  const { query, section } = useSearchState();
  return {
    activeSectionId: section,
    setActiveSectionId: (id: string) => goToResults(searchAddress(query, id)),
  };
}

/** What is chosen of one filter in the open section: ids, or for dates a range. */
export function useSearchFilterValue(filterId: string) {
  const { query, section, filters } = useSearchState();
  const chosen = filters[filterId];
  const isList = Array.isArray(chosen);
  const value: string[] = isList ? chosen : [];
  const setValue = (next: string[] | DateRange | null) =>
    goToResults(searchAddress(query, section, { ...filters, [filterId]: next }));
  return {
    value,
    range: isList ? null : chosen,
    setRange: (next: DateRange | null) => setValue(next),
    appendValue: (id: string) => setValue([...new Set([...value, id])]),
    removeValue: (id: string) => setValue(value.filter((other) => other !== id)),
  };
}
