/*
 * Checks three helpers for absences: which ones count for a year, in which order they stand, and
 * how their amount and kind are worded. The tables and small literals pin the edges: missing or
 * unreadable dates, equal starts, rounding, and labels left empty.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { byStart, endsInOrAfter } from './history';
import { lookOf, TimeOffAmount } from './labels';

/** All in local time; 31 December 2026 is a Thursday. */
test.each([
  ['that ended on the last day', { startTime: '2026-12-28T08:00', endTime: '2026-12-31T23:00' }, false],
  ['that ends in the new year', { startTime: '2026-12-28T08:00', endTime: '2027-01-02T08:00' }, true],
  ['of one day from New Year’s Eve', { startTime: '2026-12-31T08:00', amount: 1, units: 'DAYS' }, true],
  ['of half a day on New Year’s Eve', { startTime: '2026-12-31T08:00', amount: 4, units: 'HOURS' }, false],
  ['of twelve hours', { startTime: '2026-12-30T08:00', amount: 12, units: 'HOURS' }, false],
  ['without a length', { startTime: '2026-12-31T08:00' }, false],
  ['with an end that is none', { startTime: '2027-01-04T08:00', endTime: 'soon' }, true],
])('an absence %s belongs to the year: %s', (_name, request, belongs) => {
  // Without an end time the length decides: one day from 08:00 on 31 December reaches into 2027,
  // four hours do not.
  expect(endsInOrAfter(2027, { id: '1', ...request })).toBe(belongs);
});

test('absences stand by their start, and equal ones as they came', () => {
  // The ids are the indexes here. 1 (null) and 4 ('soon') drop out; 0 and 3 share a start and stay
  // in that order both ways, so 'latest' cannot be a mere reversal, which would give 3, 0, 2.
  const starts = ['2027-02-01', null, '2027-01-01', '2027-02-01', 'soon'];
  const requests = starts.map((startTime, id) => ({ id: String(id), startTime }));
  const ids = (first: 'earliest' | 'latest') => byStart(requests, first).map(({ id }) => id);
  expect([ids('earliest'), ids('latest')]).toEqual([
    ['2', '0', '3'],
    ['0', '3', '2'],
  ]);
});

test.each([
  [1, 'DAYS', 'widgets.user-time-off-days.singular'],
  [0, 'HOURS', 'widgets.user-time-off-hours.plural'],
  [1.004, 'HOURS', 'widgets.user-time-off-hours.singular'],
  [1.005, 'WEEKS', '1.01 WEEKS'],
])('%d %s', async (amount, units, text) => {
  // 1.004 rounds to 1 and takes the singular. 1.005 must become 1.01 although its binary value
  // lies just below.
  const page = await render(<TimeOffAmount amount={amount} units={units} />);
  expect(page.container.textContent).toContain(text);
});

test('a kind of absence looks as editors want it, even where they leave the label empty', () => {
  const mappings = { SICK: { icon: 'sick', label: '', description: '', position: 0 } } as const;
  expect(lookOf(mappings, 'SICK')).toMatchObject({ label: '', position: 0 });
  expect(lookOf(mappings, 'Overtime')).toMatchObject({ label: 'Overtime', position: 9999 });
  // Object literals inherit 'constructor', so a plain lookup would find a function instead of
  // nothing.
  expect(lookOf(mappings, 'constructor')).toMatchObject({ label: 'constructor', position: 9999 });
});
