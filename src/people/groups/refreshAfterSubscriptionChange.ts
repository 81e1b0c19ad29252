import { appQueryClient } from '@/api/query/client';
import { userQueryKeys } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { menuQueryKeys } from '@/frame/menu/menuQueries';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { INSTALLATION_QUERY_KEYS } from '@/news/data/keys';
import { invalidateNewsFeeds } from '@/news/data/posts';

/** Groups decide what one sees: pages, menu and news are asked for again once somebody joined or left one. */
export async function refreshAfterSubscriptionChange(userId?: string): Promise<void> {
  NavigationMgr.refreshAllPages();
  await AuthMgr.refreshMenu();
  const keys = [
    menuQueryKeys.base,
    userQueryKeys.user('me'),
    userQueryKeys.user(userId),
    INSTALLATION_QUERY_KEYS.INSTALLATION,
  ];
  for (const queryKey of keys) await appQueryClient.invalidateQueries({ queryKey });
  await invalidateNewsFeeds();
}
