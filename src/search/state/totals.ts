import { useCallback, useEffect, useMemo, useState } from 'react';
import type { I18nAdapter } from '@/core/adapters';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import type { FilterOption } from '../types';
import { ALL_SECTIONS } from './address';

export interface SectionTotal {
  value: number;
  /** There are more than have been counted. */
  hasMore: boolean;
  displayText: string;
}

interface SectionSummary {
  /** Absent when the section failed. */
  total?: SectionTotal;
  filterSuggestions?: Record<string, FilterOption[]>;
}

/** By the id of the section; absent while it loads. */
export type SearchResults = Record<string, SectionSummary | undefined>;

/** What a section has loaded, page by page. */
export interface SectionResultsData {
  pages: Array<{
    results: unknown[];
    total: number | null;
    cursor?: string;
    filterSuggestions?: Record<string, FilterOption[]>;
  }>;
}

/** What the sections have found for a text. */
export interface SearchTotals {
  results: SearchResults;
  /** Of all sections, once each has a total. */
  sum?: SectionTotal;
  /** Each section tells what it has loaded, and says so without data when it failed. */
  report: (section: SearchSection, data?: SectionResultsData) => void;
}

export const NO_TOTALS: SearchTotals = { results: {}, report: () => {} };

export function useSectionTotals(query: string): SearchTotals {
  const { sections } = useSearchDefinitions();
  const [known, setKnown] = useState({ query, results: NO_TOTALS.results });
  const report = useCallback(
    (section: SearchSection, data?: SectionResultsData) =>
      setKnown((before) => {
        const results = before.query === query ? before.results : {};
        return { query, results: { ...results, [section.id]: summarise(section, data) } };
      }),
    [query],
  );
  return useMemo(() => {
    // The totals of another text say nothing about this one.
    const results = known.query === query ? known.results : NO_TOTALS.results;
    return { results, sum: sumOf(results, sections), report };
  }, [known, query, sections, report]);
}

/** Reports for a section. What was known stays until there is something new to say. */
export function useReport(
  section: SearchSection,
  { data, isError }: { data?: SectionResultsData; isError: boolean },
  report: SearchTotals['report'],
): void {
  useEffect(() => {
    if (!section.isAuthenticated) report(section, { pages: [] });
    else if (data || isError) report(section, data);
  }, [section, data, isError, report]);
}

/** The total of one section, or of all. */
export const totalOf = ({ results, sum }: SearchTotals, id: string): SectionTotal | undefined =>
  id === ALL_SECTIONS ? sum : results[id]?.total;

export const hasFound = (results: SearchResults): boolean =>
  Object.values(results).some((result) => result?.total?.value);

export const countText = (texts: I18nAdapter, { value, displayText }: SectionTotal): string =>
  texts.get(value === 1 ? 'search.results.single' : 'search.results', displayText);

export const summarise = (section: SearchSection, data?: SectionResultsData): SectionSummary => ({
  filterSuggestions: data?.pages[0]?.filterSuggestions,
  total: data && countResults(section, data),
});

/** What the platform does not count, or the client sorts out by itself, is as much as has been loaded. */
function countResults({ filter }: SearchSection, { pages }: SectionResultsData): SectionTotal {
  const counted = pages[0]?.total;
  if (!filter && typeof counted === 'number') return createTotal(counted, false);
  const loaded = pages.reduce((sum, { results }) => sum + results.length, 0);
  return createTotal(loaded, Boolean(pages.at(-1)?.cursor));
}

export function sumOf(results: SearchResults, sections: SearchSection[]): SectionTotal | undefined {
  const totals = sections.map(({ id }) => results[id]?.total).filter((total) => total !== undefined);
  if (totals.length < sections.length) return undefined;
  const sum = totals.reduce((all, { value }) => all + value, 0);
  return createTotal(
    sum,
    totals.some(({ hasMore }) => hasMore),
  );
}

const MOST_SHOWN = 999;

function createTotal(value: number, hasMore: boolean): SectionTotal {
  const displayText = value > MOST_SHOWN ? `${MOST_SHOWN}+` : `${value}${hasMore ? '+' : ''}`;
  return { value, hasMore, displayText };
}
