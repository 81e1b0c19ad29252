import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import type { HistoryLocation } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { FilterValues } from '../definitions/filters';
import { DATE_FILTER_KEYS, type DateRange, SearchFilterKey } from '../types';
import { readQuery } from './query';

/*
 * The address of the results page holds everything that somebody has chosen there: the text, the section, and the
 * filters of that section. `searchAddress` writes it and `readAddress` reads it, wherever it occurs.
 */

export const RESULTS_PATH = '/search';
/** The section that shows some of each. The address leaves it out. */
export const ALL_SECTIONS = 'all';
/** The answers of the AI search. */
export const SEMANTIC_SECTION = 'semantic';
export const hasSemanticSearch = (): boolean => FlagMgr.has('SEMANTIC_SEARCH');

export interface SearchAddress {
  /** Null when the address names none. */
  query: string | null;
  section: string;
  filters: FilterValues;
}

export function searchAddress(query: string, section = ALL_SECTIONS, filters: FilterValues = {}): string {
  // The text is encoded by itself and once more as a part of the query string.
  const parameters = new URLSearchParams({ q: encodeURIComponent(query) });
  if (section && section !== ALL_SECTIONS) parameters.set('s', section);
  for (const [key, value] of Object.entries(filters)) {
    if (Array.isArray(value)) for (const id of value) parameters.append(key, id);
    else for (const [part, day] of Object.entries(value ?? {})) parameters.set(`${key}_${part}`, day);
  }
  return `${RESULTS_PATH}?${parameters}`;
}

export function readAddress(search: string): SearchAddress {
  const parameters = new URLSearchParams(search);
  const section = parameters.get('s') || ALL_SECTIONS;
  return {
    query: readQuery(search),
    section,
    filters: section === ALL_SECTIONS ? {} : readFilters(parameters),
  };
}

const FILTER_KEYS: readonly string[] = Object.values(SearchFilterKey);

function readFilters(parameters: URLSearchParams): FilterValues {
  const filters: Record<string, string[] | DateRange> = {};
  for (const [name, value] of parameters) {
    const [key = '', part] = name.split('_', 2);
    const isDate = DATE_FILTER_KEYS.includes(key);
    if (!FILTER_KEYS.includes(isDate ? key : name)) continue;
    if (!isDate) filters[name] = parameters.getAll(name);
    else if (part === 'from' || part === 'to') filters[key] = { ...filters[key], [part]: value };
  }
  return filters;
}

/** The query string of an entry of the history. A navigation carries it along until it stands in the address. */
export const searchOf = ({ search, state }: HistoryLocation): string => search || String(state?.search ?? '');

/** Opens the results page, or shows other results there. */
export function goToResults(address: string): void {
  if (NavigationMgr.getTopPage()?.url === RESULTS_PATH)
    NavigationMgr.showAddress(address, { replace: App.isMobile });
  else NavigationMgr.goTo(address);
}

/** The address of a text's results, of the generation that the tenant has. */
export const resultsAddress = (query: string): string =>
  FlagMgr.has('SEARCH_RESULTS_PAGE_V2')
    ? searchAddress(query)
    : `${RESULTS_PATH}/${encodeURIComponent(query)}`;

/** Whether the results page is open, and the header's field therefore opens nothing of its own. */
export const isOnResultsPage = (): boolean =>
  FlagMgr.has('SEARCH_RESULTS_PAGE_V2') &&
  NavigationMgr.getCurrentURL().replace(/^\//, '').split('/')[0] === 'search';
