import { FlagMgr } from '@/core/flags';
import type { LoadablePage } from '@/navigation/types';

/* What the search opens by itself. The first page's tables name this file alone, not all that stands behind it. */

/** A new page of the search on phones, of the generation that the tenant has. */
export async function createMobileSearchPage(): Promise<LoadablePage> {
  if (FlagMgr.has('MOBILE_SEARCH_V2')) {
    return new (await import('./phone/MobileSearchViewV2')).MobileSearchViewV2();
  }
  return new (await import('./older/MobileSearchView')).MobileSearchView();
}

export async function createTabbedSearchResultsPage(type: string | null) {
  return (await import('./older/TabbedSearchResultsPage')).createTabbedSearchResultsPage(type);
}

export const fetchHybridAnswers = () => import('./answers/HybridAnswerView');
export const fetchAssistant = () => import('./answers/QuillmateSearchBtnInitialize');
export const fetchAssistantPage = () => import('./answers/QuillmateSearchPage');
