import { type Query, QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { bridge } from '@/native/bridge';

const QUARTER_OF_AN_HOUR = 15 * 60 * 1000;

/** The native app may keep the answers, so that what was seen before is there again without a connection. */
const isPersisted = () => App.isNative && FlagMgr.has('NATIVE_CONTENT_RESPONSE_CACHING');

export class AppQueryClient extends QueryClient {
  override fetchQuery: QueryClient['fetchQuery'] = async (options) => {
    try {
      return await super.fetchQuery(options);
    } catch (error) {
      const kept =
        isPersisted() && !bridge.getNetworkStatus().connected && this.getQueryData(options.queryKey);
      if (!kept) throw error;
      return kept as never;
    }
  };

  /** A first answer that is on its way may not know of the change, and would count as new: it is followed by another. */
  override invalidateQueries: QueryClient['invalidateQueries'] = async (filters, options) => {
    const isFirst = ({ state }: Query) => state.data === undefined && state.fetchStatus === 'fetching';
    const late =
      options?.cancelRefetch === false ? [] : this.getQueryCache().findAll(filters).filter(isFirst);
    await super.invalidateQueries(filters, options);
    if (late.length === 0) return;
    await Promise.allSettled(late.map(({ promise }) => promise));
    const predicate = (query: Query) => late.includes(query) && query.state.data !== undefined;
    await super.invalidateQueries({ ...filters, predicate }, options);
  };
}

/** Answers of the platform, shared by all views that ask for the same. */
export const appQueryClient = new AppQueryClient({
  defaultOptions: {
    queries: {
      staleTime: QUARTER_OF_AN_HOUR,
      gcTime: QUARTER_OF_AN_HOUR,
      refetchOnWindowFocus: false,
      retry: false,
      // Without a connection a query shall fail and say so; by default it would wait for ever.
      networkMode: 'offlineFirst',
    },
    mutations: { networkMode: 'offlineFirst' },
  },
});

const PersistentQueryProvider = onDemand(
  async () => (await load('queryPersistence')).PersistentQueryProvider,
);

export function AppQueryProvider({ children }: { children: ReactNode }) {
  // Another provider would be another tree.
  const [hasCopy] = useState(isPersisted);
  if (hasCopy) return <PersistentQueryProvider>{children}</PersistentQueryProvider>;
  return <QueryClientProvider client={appQueryClient}>{children}</QueryClientProvider>;
}
