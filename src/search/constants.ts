import type { SearchResponse } from './types';

const LEGACY_LIMIT = 31;
const noResults = (): SearchResponse => ({ entries: [], request: { types: [] }, total: 0 });

/** What the search pages agree on. The limits are those of the older result pages. */
export const searchPageConstants = {
  MOBILE_SEARCH_PAGE_ID: 'search-page-mobile',
  SEARCH_RESULTS_PAGE_ID: 'search-results',
  INTEGRATION_RESULTS_LIMIT: LEGACY_LIMIT,
  APPS_RESULTS_LIMIT: LEGACY_LIMIT,
  INSTALLATIONS_RESULTS_LIMIT: LEGACY_LIMIT,
  FILES_RESULTS_LIMIT: LEGACY_LIMIT,
  POSTS_RESULTS_LIMIT: LEGACY_LIMIT,
  USERS_RESULTS_LIMIT: LEGACY_LIMIT,
  TOP_RESULTS_LIMIT: LEGACY_LIMIT,
  GOOGLE_WORKSPACE_COUNT_CAP: LEGACY_LIMIT,
  /** Entries of each section in the older overview on phones. */
  SECTION_PREVIEW_COUNT: 3,
  /** Stands until the first reply. */
  EMPTY_SEARCH_RESULTS: [noResults(), noResults()],
} as const;
