import { namedOptions } from '../records';
import { DATE_FILTER_KEYS, type FilterOption } from '../types';
import type { Filters } from './address';
import type { ResultSet } from './resultSets';

/** An id to add or to take back, or an end of a range. The empty text opens it again. */
export type FilterChange = string | { from: string } | { to: string };

export function updateSelectedFilters(filters: Filters, key: string, change: FilterChange): Filters {
  const { [key]: chosen, ...others } = filters;
  if (typeof change === 'string') {
    const ids = Array.isArray(chosen) ? chosen : [];
    const next = ids.includes(change) ? ids.filter((id) => id !== change) : [...ids, change];
    return next.length > 0 ? { ...filters, [key]: next } : others;
  }
  const range = Object.entries({ ...(Array.isArray(chosen) ? {} : chosen), ...change }).filter(
    ([, day]) => day,
  );
  return range.length > 0 ? { ...filters, [key]: Object.fromEntries(range) } : others;
}

export const countFilters = (filters: Filters): number =>
  Object.values(filters).reduce((sum, value) => sum + (Array.isArray(value) ? value.length : 1), 0);

/** The values to choose from: what occurs among the results, and what is chosen without occurring any longer. */
export function mergeFilterSuggestions(set: ResultSet | undefined, key: string): FilterOption[] {
  const suggested = set?.filterSuggestions?.[key] ?? [];
  const described = Object.values(set?.filterDescriptions?.[key] ?? {});
  const others = described.filter(({ id }) => !suggested.some((option) => option.id === id));
  return namedOptions(key, [...suggested, ...others]).sort((one, other) =>
    one.title.localeCompare(other.title),
  );
}

export const isDateFilter = (key: string): boolean => DATE_FILTER_KEYS.includes(key);

/** A day travels as its midnight, whatever the time zone of the person who has picked it. */
export function toStoredDay(day: Date | null): string {
  if (!day) return '';
  const midnight = new Date(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate()));
  return midnight.toISOString();
}

export function fromStoredDay(text = ''): Date | null {
  const [, year, month, day] = text.match(/^(\d{4})-(\d\d)-(\d\d)/) ?? [];
  return year ? new Date(Number(year), Number(month) - 1, Number(day)) : null;
}
