/*
 * Checks the wording of a comment's age in both languages, with the clock held at 16:00 on 5 March
 * 2027.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { formatReviewCommentTime } from './commentTime';

afterEach(() => void vi.useRealTimers());

test.each<[string, string, string]>([
  ['2027-03-05T16:00:30', 'less than a minute ago', 'less than a minute ago'],
  ['2027-03-05T15:55:00', '5 minutes ago', '5 minutes ago'],
  ['2027-03-05T14:05:00', 'date.today at 02:05 pm', 'date.today am 14:05 Uhr'],
  ['2027-03-04T14:05:00', 'date.yesterday at 02:05 pm', 'date.yesterday am 14:05 Uhr'],
  ['2027-03-03T09:05:00', '03.03.2027 09:05 am', '03.03.2027 09:05 Uhr'],
])('a comment of %s was written %s', (date, english, german) => {
  // The first row lies 30 seconds after this moment, as if written by a clock that runs ahead;
  // 14:05 is 115 minutes back, past the hour, and so gets a time of day.
  vi.useFakeTimers({ now: new Date('2027-03-05T16:00:00') });
  expect(formatReviewCommentTime(false, new Date(date))).toBe(english);
  expect(formatReviewCommentTime(true, new Date(date))).toBe(german);
});
