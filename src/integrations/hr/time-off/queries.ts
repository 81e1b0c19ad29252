/*
 * Builds the query options for balances, coming requests, the history of absences and a single
 * request. The lists gather all pages before they answer, so components get plain arrays, and they
 * stay idle until an account id is known. Request lists go through one fetch helper and are then
 * put in order by start, which also drops those whose start cannot be read. Keys begin with the
 * account and the resource, so accounts do not share cached entries.
 */
import { queryOptions } from '@tanstack/react-query';
import { type CursorPage, fetchAllPages } from '@/api/query/fetchAllPages';
import { AppApiClient } from '@/api/typed/client';
import { mergeDevQueryKeys, PERSONAL } from '../keys';
import { byStart, endsInOrAfter } from './history';

/** The HR system's own words come in place of the platform's. */
export interface TimeOffBalance {
  id: string;
  policyType?: string | null;
  /** In hours, like `used`. */
  balance?: number | null;
  used?: number | null;
}

export interface TimeOffRequest {
  id: string;
  requestType?: string | null;
  startTime?: string | null;
  endTime?: string | null;
  /** Counted in `units`: "HOURS" or "DAYS". */
  amount?: number | null;
  units?: string | null;
  status?: string | null;
}

const PAGE_LENGTH = 100;
/**
 * Sent with the lists of requests and with the single request alike, so a kind of absence reads
 * the same in both.
 */
const OWN_WORDS = { showEnumOrigins: 'request_type' };

const timeOffKey = (accountId: string | null, ...rest: string[]) => [
  ...mergeDevQueryKeys.resource(accountId ?? '', 'time-off'),
  ...rest,
];

export const timeOffBalancesQuery = (accountId: string | null) =>
  queryOptions({
    ...PERSONAL,
    queryKey: [...mergeDevQueryKeys.resource(accountId ?? '', 'time-off-balance'), 'list', accountId],
    // The signal goes along with each page, so cancelling the query also aborts the page that is
    // under way.
    queryFn: ({ signal }) =>
      fetchAllPages<TimeOffBalance>((cursor) =>
        AppApiClient.mergeDev.timeoffBalance.list<CursorPage<TimeOffBalance>>(
          accountId ?? '',
          { showEnumOrigins: 'policy_type', cursor, limit: PAGE_LENGTH },
          signal,
        ),
      ),
    enabled: accountId !== null,
  });

/** Whatever became of them: declined ones as well. */
export const upcomingTimeOffRequestsQuery = (accountId: string | null) =>
  queryOptions({
    ...PERSONAL,
    queryKey: timeOffKey(accountId, 'upcoming-requests', 'list'),
    // The present time is read when the query runs and is kept out of the key. In the key it would
    // differ at every render, and each render would start a new query.
    queryFn: async ({ signal }) => {
      const startedAfter = new Date().toISOString();
      return byStart(await fetchRequests(accountId, { startedAfter }, signal), 'earliest');
    },
    enabled: accountId !== null,
  });

/** The approved absences of this year, with those that began in the last one. */
export const relevantTimeOffHistoryQuery = (accountId: string | null) =>
  queryOptions({
    ...PERSONAL,
    queryKey: timeOffKey(accountId, 'relevant-history', 'list'),
    queryFn: async ({ signal }) => {
      // Read once, so that the year and the upper bound cannot fall on two sides of a new year.
      const now = new Date();
      const year = now.getFullYear();
      // The bounds apply to the start, so they reach back to the beginning of last year; with this
      // year's January as the limit, an absence running from December into January would be
      // missing.
      const filter = {
        startedAfter: `${year - 1}-01-01`,
        startedBefore: now.toISOString(),
        status: 'APPROVED',
      };
      const requests = await fetchRequests(accountId, filter, signal);
      // Takes out what the wide bounds let in: an absence that ended last November goes, one from
      // December into January stays. The latest start comes first.
      return byStart(requests, 'latest').filter((request) => endsInOrAfter(year, request));
    },
    enabled: accountId !== null,
  });

/**
 * Unlike the lists it takes no null and sets no condition of its own, so the caller needs both ids
 * before using it.
 */
export const timeOffDetailsQuery = (accountId: string, timeOffId: string) =>
  queryOptions({
    ...PERSONAL,
    queryKey: timeOffKey(accountId, timeOffId, 'get'),
    queryFn: ({ signal }) =>
      AppApiClient.mergeDev.timeoff.get<TimeOffRequest>(accountId, timeOffId, OWN_WORDS, signal),
  });

/**
 * The cursor is spread in last, so a filter cannot replace it and the paging moves on.
 */
const fetchRequests = (accountId: string | null, filter: Record<string, string>, signal: AbortSignal) =>
  fetchAllPages<TimeOffRequest>((cursor) =>
    AppApiClient.mergeDev.timeoff.list<CursorPage<TimeOffRequest>>(
      accountId ?? '',
      { ...filter, ...OWN_WORDS, cursor },
      signal,
    ),
  );
