import { createAsyncStoragePersister } from '@tanstack/query-async-storage-persister';
import { defaultShouldDehydrateQuery, type Query, type QueryClient } from '@tanstack/react-query';
import {
  PersistQueryClientProvider,
  persistQueryClientRestore,
  persistQueryClientSave,
} from '@tanstack/react-query-persist-client';
import type { ReactNode } from 'react';
import { App } from '@/core/app';
import { Logger } from '@/core/logger';
import { reach } from '@/core/registry';
import { bridge } from '@/native/bridge';
import { OFFLINE_QUERY_CACHE_KEY, userScopedCacheKey } from './cache-key';
import { appQueryClient } from './client';

// The copy of the query cache that the native app may keep.

const THIRTY_DAYS = 30 * 24 * 60 * 60 * 1000;

export const nativeQueryPersister = createAsyncStoragePersister({
  key: OFFLINE_QUERY_CACHE_KEY,
  storage: {
    setItem: (key, value) =>
      guarded(async () => {
        // After a sign-out the page still holds what the person who has left was shown.
        if (!reach('we.authMgr').getUserId() && !App.isPublic) return;
        await bridge.setItem({
          key: userScopedCacheKey(key),
          value: JSON.stringify(value),
          expiresAt: Date.now() + THIRTY_DAYS,
          encrypt: true,
        });
      }),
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

/** The user's tokens at outside systems stay in the page, as do answers whose query says so. */
const isKept = (query: Query): boolean =>
  defaultShouldDehydrateQuery(query) && query.queryKey[0] !== 'integrations' && !query.meta?.staysInPage;

const persistence = () => ({
  persister: nativeQueryPersister,
  maxAge: THIRTY_DAYS,
  // Another version of the app may read the answers differently.
  buster: App.version,
  dehydrateOptions: { shouldDehydrateQuery: isKept },
});

/**
 * Answers the query cache with what the copy had. Before anybody is known to be signed in only a visitor's copy
 * could be read, and whoever has signed in meanwhile would go on as that visitor.
 */
export async function restoreQueryCache(): Promise<QueryClient> {
  const isUserKnown = reach('we.authMgr').hasUser();
  if (isUserKnown) await persistQueryClientRestore({ queryClient: appQueryClient, ...persistence() });
  return appQueryClient;
}

/** Shows its children when the copy is read. */
export function PersistentQueryProvider({ children }: { children: ReactNode }) {
  return (
    <PersistQueryClientProvider
      client={appQueryClient}
      persistOptions={persistence()}
      onSuccess={() => {
        void appQueryClient.resumePausedMutations();
        // Answers that came before the first view, such as the session, are no change that it would write.
        void persistQueryClientSave({ queryClient: appQueryClient, ...persistence() });
      }}
    >
      {children}
    </PersistQueryClientProvider>
  );
}
