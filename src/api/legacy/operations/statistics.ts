/*
 * Asks for rankings and time series of the branch, and drives the import of users from CSV.
 * `byKind` makes one operation for each listed name while the module loads; they all end in
 * `analyse`, which adds the period and the time zone. The import calls stand apart and share only
 * the path helper and `call`.
 */
import { segment } from '../../path';
import { type ApiResult, call } from '../call';

interface Period {
  /** By default the local midnight seven days ago, which is written here. */
  since?: Date;
  until?: Date;
  limit?: number;
  intervals?: string;
}

const RANKINGS = ['mostViewedPosts', 'mostCommentedPosts', 'mostLikedPosts', 'mostSharedPosts'] as const;
const TIME_SERIES = [
  'activeUsers',
  'engagedUsers',
  'likers',
  'likes',
  'commenters',
  'comments',
  'sharers',
  'shares',
] as const;

/**
 * The two groups differ in one param: rankings take a limit, where 0 counts as none, and time
 * series take an interval, daily by default.
 */
export const analytics = {
  rankings: byKind(RANKINGS, (kind, options) =>
    analyse(`ranking/${segment(kind)}`, options, { limit: options.limit || undefined }),
  ),
  timeseries: byKind(TIME_SERIES, (kind, options) =>
    analyse(`timeseries/${segment(kind)}`, options, { intervals: options.intervals ?? 'daily' }),
  ),
};

type Analysis = (options?: Period) => ApiResult;

/** An operation for each kind, and `multi` for kinds that have none. */
function byKind<Kind extends string>(
  kinds: readonly Kind[],
  ask: (kind: string, options: Period) => ApiResult,
): Record<Kind, Analysis> & { multi: (kind: string, options?: Period) => ApiResult } {
  // Each operation keeps its kind: `rankings.mostLikedPosts({ limit: 5 })` asks for
  // `ranking/mostLikedPosts`.
  const operations = kinds.map((kind) => [kind, (options: Period = {}) => ask(kind, options)]);
  return {
    ...(Object.fromEntries(operations) as Record<Kind, Analysis>),
    multi: (kind: string, options: Period = {}) => ask(kind, options),
  };
}

function analyse(method: string, options: Period, own: object): ApiResult {
  // The default stays in the caller's object, so a second call with the same object covers the
  // same start.
  options.since ??= daysAgo(7);
  const params = {
    since: localTime(options.since),
    until: options.until && localTime(options.until),
    ...own,
    timezoneOffset: new Date().getTimezoneOffset(),
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC',
  };
  return call(method, params, { type: 'GET', apiPath: 'api/analytics/' });
}

/** The moment as the reader's clock shows it, with its distance from UTC: days begin at the local midnight. */
function localTime(date: Date): string {
  // The platform counts minutes west of UTC as positive; the sign is turned so that two hours east
  // gives 120.
  const offset = -date.getTimezoneOffset();
  if (offset === 0) return date.toISOString();
  // Moves the moment by the offset so that the UTC text shows the local clock, then cuts the `Z`.
  // With 120, 22:00 UTC reads 00:00 of the next day.
  const clock = new Date(date.getTime() + offset * 60_000).toISOString().slice(0, -1);
  // Splits the amount without its sign: -210 gives 3 and 30, written `-03:30`. Rounding -3.5 down
  // would give 4 hours.
  const distance = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60];
  const [hours, minutes] = distance.map((part) => String(part).padStart(2, '0'));
  return `${clock}${offset < 0 ? '-' : '+'}${hours}:${minutes}`;
}

/** The beginning of the local day that many days before. */
export function daysAgo(days: number, from = new Date()): Date {
  // A day below 1 runs back into the month before: 3 May less 7 is day -4, which is 26 April.
  // Counting days, not hours, keeps midnight across a clock change.
  return new Date(from.getFullYear(), from.getMonth(), from.getDate() - days);
}

const importUsers = (method: string, type: string, data?: object) =>
  call(method, data, { type, apiPath: 'api/users/import/csv/' });

/**
 * Ids pass through `segment` before they join the path; uploads and updates carry theirs, if any,
 * in the data.
 */
export const csv = {
  getLatest: () => importUsers('latest', 'GET'),
  deleteImport: (id: string) => importUsers(segment(id), 'DELETE'),
  getMappings: (id: string) => importUsers(`${segment(id)}/mappings`, 'GET'),
  uploadUserCSV: (data: object) => importUsers('upload', 'POST', data),
  updateImport: (data: object) => importUsers('update', 'POST', data),
};
