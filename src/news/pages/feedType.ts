import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { MenuItem, type MenuNodeRecord, MenuNodeType } from '@/frame/menu/MenuItem';
import type { pagedQuery } from '../data/pagedQuery';
import { newsPageDashboardQuery, newsPageRecentQuery } from '../data/posts';
import type { FeedEntry } from '../model/records';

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

/** Channels with their first posts, or the newest posts of all: a feed shows either. */
export const feedOf = ({ id, dashboardChannelPostLimit }: MenuItem, type: FeedType) =>
  (type === 'dashboard'
    ? newsPageDashboardQuery(id, dashboardChannelPostLimit ?? POSTS_PER_CHANNEL)
    : newsPageRecentQuery(id, POSTS_PER_PAGE, 0)) as ReturnType<typeof pagedQuery<FeedEntry>>;

/** Asks for the feed with which a page of the menu will begin. The page asks again and tells of a failure. */
export async function prefetchFeed(record: MenuNodeRecord): Promise<void> {
  if (!isNewsPage(record) || !record.feedTypes) return;
  const newsPage = MenuItem.fromResponseItem(record);
  await appQueryClient.prefetchInfiniteQuery(feedOf(newsPage, getInitialFeedType(newsPage)));
}
