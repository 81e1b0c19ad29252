import { queryOptions } from '@tanstack/react-query';
import { AppApiClient } from '@/api/typed/client';
import { FlagMgr } from '@/core/flags';
import { mergeDevQueryKeys } from './keys';

/** A system of the tenant that the platform is connected to. */
export interface LinkedAccount {
  accountId: string;
  name?: string | null;
  /** The kind of system; it stands for accounts without a name. */
  integration: string;
  /** "RELINK_NEEDED" when somebody has to connect it anew. */
  status?: { name: string } | null;
  supportedFeatures?: Array<{ name: string; enabled: boolean }>;
}

interface AccountList {
  entries?: LinkedAccount[];
}

/** What accounts can do, and the kind of system that does it. */
const FEATURE_CATEGORIES = {
  Payroll: 'hris',
  'Time-Off': 'hris',
  'Time-Off Balance': 'hris',
  'Task Management': 'ticketing',
} as const;

export type AccountFeature = keyof typeof FEATURE_CATEGORIES;

const accountKey = (...rest: string[]) => [...mergeDevQueryKeys.base, 'accounts', ...rest];

/** All linked accounts, for those who set widgets up. Like the queries below it is handed to `useQuery`. */
export const accountsQuery = () =>
  queryOptions({
    queryKey: accountKey('list'),
    queryFn: ({ signal }) => AppApiClient.mergeDev.accounts.list<AccountList>(signal),
    enabled: FlagMgr.has('MERGE_DEV_INTEGRATION'),
  });

/** The accounts in which the signed-in person is known and that offer a feature. */
export const myAccountsQuery = (feature: AccountFeature) =>
  queryOptions({
    queryKey: accountKey('discover-my-accounts-for-feature', feature),
    queryFn: async () => {
      const reply = await AppApiClient.mergeDev.accounts.discover<AccountList>(FEATURE_CATEGORIES[feature]);
      return (reply.entries ?? []).filter((account) => accountSupportsFeature(account, feature));
    },
  });

export const accountSupportsFeature = (account: LinkedAccount, feature: AccountFeature): boolean =>
  account.supportedFeatures?.find(({ name }) => name === feature)?.enabled ?? false;
