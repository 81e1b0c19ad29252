import { AuthMgr } from '@/auth/session/AuthMgr';
import type { FeedType } from '@/design/shared/hooks';
import type { MenuItem } from '@/frame/menu/MenuItem';

/** What the reader chose here last, as long as the page still offers it; else the channels go first. */
export function getInitialFeedType({ id, feedTypes }: Pick<MenuItem, 'id' | 'feedTypes'>): FeedType {
  const preferred = AuthMgr.getFeedTypePreference(id);
  if (preferred && feedTypes.includes(preferred)) return preferred as FeedType;
  if (feedTypes.includes('dashboard')) return 'dashboard';
  return (feedTypes[0] as FeedType | undefined) ?? 'dashboard';
}
