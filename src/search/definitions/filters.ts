import type { Localized } from '@/core/i18n';
import { DATE_FILTER_KEYS, type DateRange, SearchFilterKey, type SearchRequest } from '../types';
import type { SearchSection } from './sections';

type RequestFilters = NonNullable<SearchRequest['filters']>;

/** What somebody has chosen in a section, by the key of the filter. */
export type FilterValues = Record<string, string[] | DateRange | null | undefined>;

export interface SearchFilterDefinition {
  id: string;
  title: Localized<string>;
  /** Turns a choice into what the platform reads. */
  parser?: (value: DateRange) => DateRange | undefined;
}

export const FILTER_PARSERS: Record<string, SearchFilterDefinition['parser']> = {
  [SearchFilterKey.updatedAt]: ({ from, to }) => {
    const range = { from: toDateTime(from), to: toDateTime(to) };
    return range.from || range.to ? range : undefined;
  },
};

/**
 * Days come from the address, where anything may stand. They begin at the reader's midnight: at that of UTC "today"
 * would be empty until nine in Tokyo, and end at four in the afternoon in Los Angeles.
 */
function toDateTime(day = ''): string | undefined {
  const date = new Date(/^\d{4}-\d\d-\d\d$/.test(day) ? `${day}T00:00` : day);
  return Number.isNaN(date.getTime()) ? undefined : date.toISOString();
}

/** The chosen values as a request carries them. */
export function applyFilterParsers(
  values: FilterValues,
  definitions: Record<string, SearchFilterDefinition>,
): RequestFilters {
  const filters: RequestFilters = {};
  for (const [key, value] of Object.entries(values)) {
    const parser = definitions[key]?.parser;
    const parsed = value && parser && !Array.isArray(value) ? parser(value) : value;
    if (parsed) filters[key] = parsed;
  }
  return filters;
}

/** The date by which a section can be narrowed. */
export const findDateFilter = ({ availableFilters }: SearchSection): string | undefined =>
  availableFilters.find((key) => DATE_FILTER_KEYS.includes(key));
