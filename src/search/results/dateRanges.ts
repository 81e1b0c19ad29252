import { addDays, differenceInCalendarDays, format, isValid, parseISO, subDays } from 'date-fns';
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

const DAY = 'yyyy-MM-dd';

/** From the first day up to the day after the last. */
export function toDateRange({ days }: DateRangeOption, today = new Date()): DateRange | null {
  if (days === null) return null;
  return { from: format(subDays(today, days), DAY), to: format(addDays(today, 1), DAY) };
}

/** Days count by the calendar: those on which the clocks change are longer or shorter. */
export function toDateRangeOption(range?: DateRange | null): DateRangeOption {
  const from = parseISO(range?.from ?? '');
  const to = parseISO(range?.to ?? '');
  const days = isValid(from) && isValid(to) ? differenceInCalendarDays(to, from) - 1 : null;
  return DATE_RANGES.find((option) => option.days === days) ?? DATE_RANGES[0];
}
