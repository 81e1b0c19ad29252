import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';
import {
  addOfflinePage,
  deleteOfflinePageById,
  type OfflinePageEntry,
  setOfflinePageContent,
} from './offline-store';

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
  await addOfflinePage(entry);
  await setOfflinePageContent(key, content, overwriteFiles);
}

export const removeOfflinePage = (key: string): Promise<void> => deleteOfflinePageById(key);
