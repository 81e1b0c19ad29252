/*
 * Describes a payslip as a connected system delivers it and builds the query options that read
 * payslips through the API client, page by page as a list and singly by id. Both queries build
 * their keys with one helper, so the entries of an account share a prefix and differ only in what
 * follows it. The list stays idle until there is an account id, while the single payslip expects
 * its caller to have one.
 */
import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query';
import type { CursorPage } from '@/api/query/fetchAllPages';
import { AppApiClient } from '@/api/typed/client';
import { mergeDevQueryKeys, PERSONAL } from '../keys';

/** Outside systems leave out whatever they don't know. */
export interface Payslip {
  id?: string;
  startDate?: string | null;
  endDate?: string | null;
  /** Three letters in any case; empty for none. */
  currency?: string | null;
  netPay?: number | null;
  grossPay?: number | null;
  earnings?: Array<{ type?: string | null; amount?: number | null }> | null;
  /** Each may hold a share of the employee and one of the company. */
  deductions?: Array<{
    name?: string | null;
    employeeDeduction?: number | null;
    companyDeduction?: number | null;
  }> | null;
  taxes?: Array<{ name?: string | null; amount?: number | null; employerTax?: boolean | null }> | null;
}

const PAGE_LENGTH = 20;

const payslipKey = (accountId: string | null, ...rest: string[]) => [
  ...mergeDevQueryKeys.resource(accountId ?? '', 'payslip'),
  ...rest,
];

export const payslipListQuery = (accountId: string | null) =>
  infiniteQueryOptions({
    ...PERSONAL,
    queryKey: payslipKey(accountId, 'list'),
    queryFn: ({ pageParam: cursor, signal }) =>
      AppApiClient.mergeDev.payslip.list<CursorPage<Payslip>>(
        accountId ?? '',
        { cursor, limit: PAGE_LENGTH },
        signal,
      ),
    initialPageParam: '',
    // An empty or missing cursor becomes undefined, which ends the list for TanStack Query. An
    // empty string passed on as it is would count as one more page.
    getNextPageParam: (page) => page?.nextCursor || undefined,
    enabled: accountId !== null,
  });

export const payslipDetailQuery = (accountId: string, payslipId: string) =>
  queryOptions({
    ...PERSONAL,
    queryKey: payslipKey(accountId, payslipId, 'get'),
    queryFn: ({ signal }) => AppApiClient.mergeDev.payslip.get<Payslip>(accountId, payslipId, signal),
  });
