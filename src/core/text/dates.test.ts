/*
 * Checks the wording of dates in several languages against a clock that stands at noon on 15 June
 * 2024. Dates are built and formatted in local time, so the results do not depend on the machine's
 * time zone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { i18n } from '../i18n';
import { type DateOptions, dateDistanceInDays, formatDate, formatDateForNews } from './dates';
import { dateIsPast } from './script-text';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2024, 5, 15, 12) });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function speak(locale: string) {
  vi.spyOn(i18n, 'getClientLocaleForCorvantel').mockReturnValue(locale);
}

/** English and French times hold narrow blanks. */
const plain = (text: string) => text.replace(/\s/g, ' ');

// Months count from zero, so 5 is June. A date of another year gets its year and a short month
// unasked. Japanese drops the given separator, while a time without its date keeps the blank in
// front.
test.each<[string, Date, DateOptions, string]>([
  ['en-US', new Date(2024, 5, 14, 18, 30), { relative: true }, 'Yesterday 6:30 PM'],
  ['en-US', new Date(2024, 5, 14, 18, 30), {}, 'June 14 6:30 PM'],
  ['en-US', new Date(2023, 5, 14, 18, 30), { includeTime: false }, 'Jun 14, 2023'],
  ['de-DE', new Date(2024, 5, 1, 9, 5), { dateTimeSeparator: ' um ' }, '1. Juni um 09:05'],
  ['de-DE', new Date(2024, 5, 1, 9, 5), { includeDate: false }, ' 09:05'],
  ['de-DE', new Date(2024, 5, 1, 9, 5), { includeDate: false, includeTime: false }, ''],
  ['cs', new Date(2023, 5, 1), { includeTime: false }, '1. čvn 2023'],
  ['cs', new Date(2024, 6, 1), { includeTime: false, shortMonth: true }, '1. čvc'],
  ['sk', new Date(2024, 0, 1), { includeTime: false, shortMonth: true }, '1. jan'],
  ['ja', new Date(2024, 5, 1, 9, 5), { dateTimeSeparator: ' - ' }, '6月1日9:05'],
  [
    'de-DE',
    new Date(2023, 5, 1, 9, 5),
    { wrapped: true, shortMonth: true },
    '<span class="day">1</span>. <span class="month">Juni</span> <span class="year">2023</span><span class="time"> 09:05</span>',
  ],
])('in %s %s with %j', (locale, date, options, expected) => {
  speak(locale);
  expect(plain(formatDate(date, options))).toBe(expected);
});

test('news say the day only within the year', () => {
  speak('en-US');
  expect(plain(formatDateForNews(new Date(2024, 5, 15, 9, 5)))).toBe('Today 9:05 AM');
  // On 1 January the day before is yesterday and yet last year: news then give the full date,
  // while formatDate with relative still says yesterday.
  vi.setSystemTime(new Date(2024, 0, 1, 12));
  expect(plain(formatDateForNews(new Date(2023, 11, 31, 9, 5)))).toBe('Dec 31, 2023, 9:05 AM');
  expect(plain(formatDate(new Date(2023, 11, 31, 9, 5), { relative: true }))).toBe('Yesterday 9:05 AM');
  expect([formatDate(null), formatDate('no date'), formatDateForNews(undefined)]).toEqual(['', '', '']);
});

test('days are counted by the calendar', () => {
  // Only two hours lie between these, but midnight does too, so the distance is -1. The next pair
  // is 22 hours apart within one day and gives 0.
  expect(dateDistanceInDays(new Date(2024, 2, 30, 23), new Date(2024, 2, 31, 1))).toBe(-1);
  expect(dateDistanceInDays(new Date(2024, 2, 31, 23), new Date(2024, 2, 31, 1))).toBe(0);
  // The clock stands still, so this is exactly 1000 milliseconds ago: past by itself, but not with
  // 5000 as the third argument.
  const second = new Date(Date.now() - 1000);
  expect([dateIsPast(second), dateIsPast(second, undefined, 5000)]).toEqual([true, false]);
});
