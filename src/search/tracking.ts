import { AnalyticsMgr, type TrackingEvent } from '@/core/tracking';

type SearchEvent = Extract<
  TrackingEvent,
  | 'OpenSearchResult'
  | 'OpenSearchResultsPage'
  | 'SearchBarTyped'
  | 'SearchFilterApplied'
  | 'SearchSortingApplied'
>;

/** The surfaces that people search on, and the ways that lead to the results. */
export type SearchSource =
  | 'MainSearchResultsPage'
  | 'MainSearchFlyout'
  | 'DesktopAppHeader'
  | 'moreResultsItem'
  | 'searchField'
  | 'searchHistory'
  | 'MobileSearchField'
  | 'DirectoryResultsPage'
  | 'DirectorySearchInput';

interface SearchActivity {
  source: SearchSource;
  searchTerm: string;
  filtersApplied?: Record<string, unknown>;
  [field: string]: unknown;
}

/** Records what people do in a search. */
export function trackSearchActivity(event: SearchEvent, activity: SearchActivity): void {
  const { filtersApplied, ...payload } = activity;
  AnalyticsMgr.trackActivity(event, {
    type: 'search',
    ...payload,
    searchTermLength: payload.searchTerm.length,
    ...(filtersApplied && { filters: JSON.stringify(filtersApplied) }),
  });
}

/** Whether the keyboard brought an event about: a key pressed on a link or button ends in a click without a place. */
export const getInputModality = ({ type, detail }: Pick<UIEvent, 'type' | 'detail'>): 'keyboard' | 'mouse' =>
  ['keypress', 'keydown'].includes(type) || detail === 0 ? 'keyboard' : 'mouse';
