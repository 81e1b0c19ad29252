import type { I18nAdapter } from '@/core/adapters';
import type { SearchSection } from '../definitions/sections';
import type { FilterOption } from '../types';
import { ALL_SECTIONS } from './address';

export interface SectionTotal {
  value: number;
  /** There are more than have been counted. */
  hasMore: boolean;
  displayText: string;
}

export interface SectionResultSummary {
  /** Absent while the section loads, and when it failed. */
  total?: SectionTotal;
  hasFailed?: boolean;
  filterSuggestions?: Record<string, FilterOption[]>;
}

/** By the id of the section; "all" has the sum once every section has a total. */
export type SearchResults = Record<string, SectionResultSummary | undefined>;

/** What a section has loaded, page by page. */
export interface SectionResultsData {
  pages: Array<{
    results: unknown[];
    total: number | null;
    cursor?: string;
    filterSuggestions?: Record<string, FilterOption[]>;
  }>;
}

export const hasFound = (results: SearchResults): boolean =>
  Object.values(results).some((result) => result?.total?.value);

export const countText = (texts: I18nAdapter, { value, displayText }: SectionTotal): string =>
  texts.get(value === 1 ? 'search.results.single' : 'search.results', displayText);

const MOST_SHOWN = 999;

/** Notes what a section has loaded, or without data that it has nothing to count. */
export function reduceSectionTotals(
  results: SearchResults,
  { sectionId, data }: { sectionId: string; data?: SectionResultsData },
  sections: SearchSection[],
): SearchResults {
  const section = sections.find(({ id }) => id === sectionId);
  const next: SearchResults = {
    ...results,
    [sectionId]: {
      filterSuggestions: data?.pages[0]?.filterSuggestions,
      total: section && data && countResults(section, data),
      hasFailed: !data,
    },
  };
  const totals = sections.map(({ id }) => next[id]?.total).filter((total) => total !== undefined);
  if (totals.length < sections.length) return next;
  const sum = totals.reduce((all, { value }) => all + value, 0);
  return {
    ...next,
    [ALL_SECTIONS]: {
      total: createTotal(
        sum,
        totals.some(({ hasMore }) => hasMore),
      ),
    },
  };
}

/** What the platform does not count, or the client sorts out by itself, is as much as has been loaded. */
function countResults({ filter }: SearchSection, { pages }: SectionResultsData): SectionTotal {
  const counted = pages[0]?.total;
  if (!filter && typeof counted === 'number') return createTotal(counted, false);
  const loaded = pages.reduce((sum, { results }) => sum + results.length, 0);
  return createTotal(loaded, Boolean(pages.at(-1)?.cursor));
}

function createTotal(value: number, hasMore: boolean): SectionTotal {
  const displayText = value > MOST_SHOWN ? `${MOST_SHOWN}+` : `${value}${hasMore ? '+' : ''}`;
  return { value, hasMore, displayText };
}
