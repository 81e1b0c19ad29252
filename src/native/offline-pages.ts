import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';
import type { OfflinePageEntry } from './offline-store';

/** Every page asks whether pages can be kept; browsers never need the store itself. */
const loadStore = () => import('./offline-store');

export function isOfflinePagesEnabled(): boolean {
  return App.isNative && FlagMgr.has('NATIVE_OFFLINE_MODE_PAGES') && reach('we.authMgr').hasUser();
}

export function getOfflinePageContentKey({ userId, pageId }: { userId: string; pageId: string }): string {
  return `offline_page_content_${userId}_${pageId}`;
}

export async function saveOfflinePage(
  entry: OfflinePageEntry,
  key: string,
  content: string,
  overwriteFiles: boolean,
): Promise<void> {
  const { addOfflinePage, setOfflinePageContent } = await loadStore();
  await addOfflinePage(entry);
  await setOfflinePageContent(key, content, overwriteFiles);
}

export async function removeOfflinePage(key: string): Promise<void> {
  const { deleteOfflinePageById } = await loadStore();
  await deleteOfflinePageById(key);
}
