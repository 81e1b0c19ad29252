import { menuFeatureKeys } from '@/auth/frameChecks';
import { type UnreadMarker, UnreadsMgr } from '@/auth/unreads';
import { i18n } from '@/core/i18n';
import { inboxSignals } from '@/notifications/inboxSignals';
import type { MenuEntry } from '../menu/links';
import type { QuicklinkRecord } from '../quicklinks/quicklinks';

const { MOBILE_MENU_PAGE_ID } = menuFeatureKeys;
const MOST_SHOWN = 9;

/** The entry of both bottom bars that leads to the menu page. It counts everything unread. */
const menuEntry = {
  id: MOBILE_MENU_PAGE_ID,
  link: `/${MOBILE_MENU_PAGE_ID}`,
  icon: 'm',
};

export function createMenuEntry(): MenuEntry {
  const { id, link, icon } = menuEntry;
  const title = i18n.get('toolbar.mobile.menu');
  return { id, link, title, level: 0, config: { icon }, unreadMarker: createUnreadMarker() };
}

export function createMenuQuicklink(): QuicklinkRecord {
  const localization = { en_US: { name: i18n.get('quick.menu-item') } };
  return { ...menuEntry, localization, unreadMarker: createUnreadMarker() };
}

/** Calls back when the entry may count something else; the bars draw it anew then. */
export function followUnread(changed: () => void): () => void {
  const ends = [UnreadsMgr.on('hasUnreadsChanged', changed), inboxSignals.on('unseenCount', changed)];
  return () => {
    for (const end of ends) end();
  };
}

export const countUnread = (): number => (UnreadsMgr.getGlobalUnreadCountNumber() ?? 0) + inboxSignals.unseen;

function createUnreadMarker(): UnreadMarker | null {
  const count = countUnread();
  if (count === 0) return null;
  return {
    number: Math.min(count, MOST_SHOWN),
    hasMore: count > MOST_SHOWN,
    present: true,
    ref: 'menu-item',
  };
}
