import { reach } from '@/core/registry';

/** Names the copy of the query cache in the native app's store. */
export const OFFLINE_QUERY_CACHE_KEY = 'offline_query_cache';

/** Each user of a device has a copy of their own. */
export function userScopedCacheKey(key: string): string {
  const id = reach('we.authMgr').getUserId();
  return id ? `${key}_${id}` : key;
}
