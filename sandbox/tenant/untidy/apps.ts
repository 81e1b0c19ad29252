/*
 * Forty apps that vary by position: every fourth has a description, cut to at most 1200 letters at
 * first and 120 at index 36.
 */
import type { AppLine } from '../shortcuts';
import { both, TITLES, TWELVE_HUNDRED_LETTERS } from './words';

export const APPS = Array.from(
  { length: 40 },
  (_, index): AppLine => ({
    title: both(TITLES[index] ?? `Application ${index + 1}`),
    description: index % 4 ? undefined : both(TWELVE_HUNDRED_LETTERS.slice(0, 30 * (40 - index))),
    url: `https://apps.halvern.example/${index}`,
    usage: index % 7,
    plain: index % 3 === 0,
  }),
);
