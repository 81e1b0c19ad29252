import type { DateRange } from '../types';

/** The periods to choose from, with the days that they reach back. */
export const DATE_RANGES = [
  { id: 'all', days: null, text: 'searchResult.dateFilter.all' },
  { id: 'today', days: 0, text: 'searchResult.dateFilter.today' },
  { id: 'last7Days', days: 7, text: 'searchResult.dateFilter.last7Days' },
  { id: 'last30Days', days: 30, text: 'searchResult.dateFilter.last30Days' },
  { id: 'last90Days', days: 90, text: 'searchResult.dateFilter.last90Days' },
  { id: 'last12Months', days: 365, text: 'searchResult.dateFilter.last12Months' },
  { id: 'last3Years', days: 1095, text: 'searchResult.dateFilter.last3Years' },
] as const;

export type DateRangeOption = (typeof DATE_RANGES)[number];

const DAY = 24 * 60 * 60 * 1000;

/** From the first day up to the day after the last, such as "2027-03-31". */
export function toDateRange({ days }: DateRangeOption, today = new Date()): DateRange | null {
  if (days === null) return null;
  // In this time zone the clocks never change: days there are all as long.
  const start = Date.UTC(today.getFullYear(), today.getMonth(), today.getDate());
  const day = (distance: number) => new Date(start + distance * DAY).toISOString().slice(0, 10);
  return { from: day(-days), to: day(1) };
}

export function toDateRangeOption(range?: DateRange | null): DateRangeOption {
  const days = (Date.parse(range?.to ?? '') - Date.parse(range?.from ?? '')) / DAY - 1;
  return DATE_RANGES.find((option) => option.days === days) ?? DATE_RANGES[0];
}
