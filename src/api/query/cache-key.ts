import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';

/** Names the copy of the query cache in the native app's store. */
export const OFFLINE_QUERY_CACHE_KEY = 'offline_query_cache';

/** Each user of a device has a copy of their own. As the app starts, only the storage knows who it is. */
export function userScopedCacheKey(key: string): string {
  const id = reach('we.authMgr').getUserId() ?? AppStorage.getItem<string>(StorageKey.UserId);
  return id ? `${key}_${id}` : key;
}
