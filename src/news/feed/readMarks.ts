import { useEffect } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { type UnreadMarker, UnreadsMgr } from '@/auth/unreads';
import { useMenuItem } from '@/frame/menu/menuQueries';
import { useInstallation } from '../data/installations';

/** What a channel has new counts as read once its feed is shown. */
export function useChannelUnreadMarker(channelId: string, enabled: boolean): void {
  const { data } = useInstallation(channelId, enabled);
  useMarkAsRead(enabled ? data?.unreadMarker : undefined);
}

/** The same for a news page. */
export function useNewsPageUnreadMarker(newsPageId: string, enabled: boolean): void {
  const { data } = useMenuItem(newsPageId, { enabled });
  useMarkAsRead(enabled ? data?.unreadMarker : undefined);
}

function useMarkAsRead(marker?: UnreadMarker | null): void {
  useEffect(() => {
    // By the marker's own link: one that no menu has shown is not known by its reference.
    if (marker?.label && marker.ref) UnreadsMgr.markAsRead(marker);
  }, [marker]);
}

export function useMarkPostAsRead(channelId?: string, postId?: string): void {
  useEffect(() => {
    if (!channelId || !postId || !AuthMgr.hasUser()) return;
    // Nothing is lost: the post stays unread until it is opened again.
    UnreadsMgr.markPostAsRead(postId, channelId).catch(() => {});
  }, [channelId, postId]);
}
