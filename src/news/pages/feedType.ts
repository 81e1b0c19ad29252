import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { MenuItem, type MenuNodeRecord, MenuNodeType } from '@/frame/menu/MenuItem';
import { newsPageDashboardQuery, newsPageRecentQuery } from '../data/posts';

export const FEED_TYPES = ['dashboard', 'posts'] as const;
export type FeedType = (typeof FEED_TYPES)[number];

/** For those who may choose. */
export interface FeedTypeSwitchProps {
  currentType: FeedType;
  onSwitch: (type: FeedType) => void;
}

const POSTS_PER_CHANNEL = 3;
const POSTS_PER_PAGE = 15;

export const isNewsPage = ({ nodeType, restrictedPluginID }: MenuNodeRecord): boolean =>
  nodeType === MenuNodeType.FOLDER && restrictedPluginID === 'news';

/** What the reader chose here last, as long as the page still offers it; else the channels go first. */
export function getInitialFeedType({ id, feedTypes }: Pick<MenuItem, 'id' | 'feedTypes'>): FeedType {
  const preferred = AuthMgr.getFeedTypePreference(id);
  if (preferred && feedTypes.includes(preferred)) return preferred as FeedType;
  if (feedTypes.includes('dashboard')) return 'dashboard';
  return (feedTypes[0] as FeedType | undefined) ?? 'dashboard';
}

export const dashboardOf = ({ id, dashboardChannelPostLimit }: MenuItem) =>
  newsPageDashboardQuery(id, dashboardChannelPostLimit ?? POSTS_PER_CHANNEL);

export const recentPostsOf = ({ id }: MenuItem) => newsPageRecentQuery(id, POSTS_PER_PAGE, 0);

/** Asks for the feed with which a page of the menu will begin. The page asks again and tells of a failure. */
export async function prefetchFeed(record: MenuNodeRecord): Promise<void> {
  if (!isNewsPage(record) || !record.feedTypes) return;
  const newsPage = MenuItem.fromResponseItem(record);
  if (getInitialFeedType(newsPage) === 'dashboard') {
    await appQueryClient.prefetchInfiniteQuery(dashboardOf(newsPage));
  } else await appQueryClient.prefetchInfiniteQuery(recentPostsOf(newsPage));
}
