import { createAsyncStoragePersister } from '@tanstack/query-async-storage-persister';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { PersistQueryClientProvider, persistQueryClientRestore } from '@tanstack/react-query-persist-client';
import type { ReactNode } from 'react';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { Logger } from '@/core/logger';
import { bridge } from '@/native/bridge';
import { OFFLINE_QUERY_CACHE_KEY, userScopedCacheKey } from './cache-key';

const QUARTER_OF_AN_HOUR = 15 * 60 * 1000;
const THIRTY_DAYS = 30 * 24 * 60 * 60 * 1000;

/** Answers of the platform, shared by all views that ask for the same. */
export const appQueryClient = new QueryClient({
  defaultOptions: {
    queries: {
      staleTime: QUARTER_OF_AN_HOUR,
      gcTime: QUARTER_OF_AN_HOUR,
      refetchOnWindowFocus: false,
      retry: false,
      // Without a connection a query shall fail and say so; by default it would wait for ever.
      networkMode: 'offlineFirst',
    },
  },
});

/** The native app may keep the answers, so that what was seen before is there again without a connection. */
const isPersisted = App.isNative && FlagMgr.has('NATIVE_CONTENT_RESPONSE_CACHING');

export const nativeQueryPersister = createAsyncStoragePersister({
  key: OFFLINE_QUERY_CACHE_KEY,
  storage: {
    setItem: (key, value) =>
      guarded(() =>
        bridge.setItem({
          key: userScopedCacheKey(key),
          value: JSON.stringify(value),
          expiresAt: Date.now() + THIRTY_DAYS,
          encrypt: true,
        }),
      ),
    getItem: (key) =>
      guarded(async () => {
        const { value } = await bridge.getItem({ key: userScopedCacheKey(key) });
        return value ? (JSON.parse(value) as string) : undefined;
      }),
    removeItem: async (key) => {
      await guarded(() => bridge.removeItem({ key: userScopedCacheKey(key) }));
    },
  },
});

/** The app works without the copy: a failing store is only logged. */
async function guarded<Value>(access: () => Promise<Value>): Promise<Value | undefined> {
  try {
    return await access();
  } catch (error) {
    Logger.error(error);
    return undefined;
  }
}

const persistence = () => ({
  persister: nativeQueryPersister,
  maxAge: THIRTY_DAYS,
  // Another version of the app may read the answers differently.
  buster: App.version,
});

export const restoreQueryCache = (): Promise<void> =>
  persistQueryClientRestore({ queryClient: appQueryClient, ...persistence() });

export function AppQueryProvider({ children }: { children: ReactNode }) {
  if (!isPersisted) return <QueryClientProvider client={appQueryClient}>{children}</QueryClientProvider>;
  return (
    <PersistQueryClientProvider
      client={appQueryClient}
      persistOptions={persistence()}
      onSuccess={() => appQueryClient.resumePausedMutations()}
    >
      {children}
    </PersistQueryClientProvider>
  );
}
