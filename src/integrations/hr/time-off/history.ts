import { addBusinessDays } from 'date-fns/addBusinessDays';
import type { TimeOffRequest } from './queries';

/** Requests without a start that can be read have no place in any order. */
export function byStart(requests: TimeOffRequest[], first: 'earliest' | 'latest'): TimeOffRequest[] {
  const direction = first === 'earliest' ? 1 : -1;
  return requests
    .map((request) => ({ request, start: Date.parse(request.startTime ?? '') }))
    .filter(({ start }) => !Number.isNaN(start))
    .sort((a, b) => direction * (a.start - b.start))
    .map(({ request }) => request);
}

/** By the calendar of the person who looks. */
export const endsInOrAfter = (year: number, request: TimeOffRequest): boolean =>
  endOf(request).getFullYear() >= year;

export const HOURS_OF_A_WORKDAY = 8;

function endOf({ startTime, endTime, amount, units }: TimeOffRequest): Date {
  const end = new Date(endTime ?? '');
  if (!Number.isNaN(end.getTime())) return end;
  const start = new Date(startTime ?? '');
  if (!amount || !units) return start;
  // Half a day does not reach the next one.
  return addBusinessDays(start, Math.trunc(units === 'DAYS' ? amount : amount / HOURS_OF_A_WORKDAY));
}
