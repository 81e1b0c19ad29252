import { queryOptions } from '@tanstack/react-query';
import { firstPageApi } from '@/api/typed/app-client';
import type { Localized, MenuLogo } from '@/auth/session/types';
import type { UnreadMarker } from '@/auth/unreads';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { plainText } from '@/core/util/html';

/** One of the few destinations that the tenant pins for everybody. */
export interface QuicklinkRecord {
  id: string;
  /** A path of the client or an outside address. */
  link?: string;
  localization?: Localized<{ name?: string; title?: string }>;
  /** A character of the icon font. */
  icon?: string;
  logo?: MenuLogo | null;
  unreadMarker?: UnreadMarker | null;
  enforceNewWindow?: boolean;
}

interface QuicklinksQuery {
  platform: 'mobile' | 'desktop';
  limit?: number;
}

const REFETCH_INTERVAL = 30_000;

export const QUICKLINKS_KEY = 'quicklinks';

export const quicklinksQuery = (query: QuicklinksQuery) =>
  queryOptions({
    queryKey: [QUICKLINKS_KEY, query],
    queryFn: ({ signal }) => firstPageApi.quicklinks.get<{ data?: QuicklinkRecord[] }>({ ...query }, signal),
    refetchInterval: REFETCH_INTERVAL,
  });

export const isMobileQuicklinksV2 = (): boolean => FlagMgr.has('MOBILE_QUICKLINKS_V2');

export function getQuicklinkTitle({ localization }: QuicklinkRecord): string {
  const texts = i18n.getContent(localization);
  return plainText(texts?.name ?? texts?.title);
}

/** The key is the id of a quick link or that of the menu item on the screen, which stands in the address. */
export function isActiveQuicklink(
  activeKey: string | null | undefined,
  { id, link }: QuicklinkRecord,
): boolean {
  return activeKey ? activeKey === id || link?.includes(activeKey) === true : false;
}
