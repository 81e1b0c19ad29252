import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { prefetchFeed } from '@/news/pages/feedType';
import { getHomeLink } from './we-helpers';

const NEWS_PAGE = /^\/content\/news\/(\w+)$/;

/**
 * The code of the first page comes while session, colours and menu are on their way. Most tenants begin with news.
 * Whoever is not known yet, and could see no page as a visitor, will most likely have to sign in first.
 */
export function fetchFirstPage(): void {
  if (!AuthMgr.hasUser() && !App.hasPublicArea) return;
  const code = location.pathname === '/' ? load('newsPage') : fetchPageOfAddress();
  // The page asks again and tells of the failure.
  code.catch(() => {});
}

async function fetchPageOfAddress(): Promise<void> {
  const { fetchPage } = await import('@/navigation/pages/PageRouteTable');
  await fetchPage(location.pathname);
}

/**
 * The first news come together with the code that shows them, and the sign-in with the rest of the client. While the
 * news are drawn, the code of header, menus and toolbar is on its way.
 */
export async function fetchFirstNews(): Promise<void> {
  if (!AuthMgr.hasUser() && !App.isPublic) {
    await load('signinPage').catch(() => {});
    return;
  }
  await AuthMgr.getMenuAsync();
  const path = location.pathname === '/' ? getHomeLink() : location.pathname;
  const newsPage = AuthMgr.getMenuItem(NEWS_PAGE.exec(path)?.[1] ?? '');
  if (newsPage) await prefetchFeed(newsPage);
  await load(App.isMobile ? 'toolbar' : 'notificationBell').catch(() => {});
}
