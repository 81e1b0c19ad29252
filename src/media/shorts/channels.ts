import { useQuery } from '@tanstack/react-query';
import { AppApiClient } from '@/api/typed/client';
import type { ShortsNotificationChannel } from '@/api/typed/values';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n, type Localized } from '@/core/i18n';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';

/** A channel that a short film may go to. */
export interface ShortsChannelOption {
  id: string;
  label: string;
  /** May decide who hears of the film. */
  hasAdminRights: boolean;
  likingAllowed: boolean;
  notificationChannelsAllowed: string[];
}

interface ChannelRecord {
  id: string;
  config?: { localization?: Localized<{ title?: string }> };
  rights?: string[];
  likingAllowed?: boolean;
  notificationChannelsAllowed?: Array<ShortsNotificationChannel | (string & {})>;
}

interface ChannelPage {
  data: ChannelRecord[];
  cursor?: string | null;
}

const PAGE_SIZE = 5;

/** Each screen that needs the channels asks anew: what a person may do there can have changed. */
export const useShortsChannels = (source: ShortsSource) =>
  useQuery({
    queryKey: ['shorts-channels', source.newspageId || source.channelId],
    queryFn: async ({ signal }) => (await loadChannels(source, signal)).map(toOption),
    staleTime: 0,
  });

async function loadChannels(
  { newspageId, channelId }: ShortsSource,
  signal: AbortSignal,
): Promise<ChannelRecord[]> {
  if (!newspageId) return [await AppApiClient.installations.get<ChannelRecord>(channelId ?? '', signal)];
  const channels: ChannelRecord[] = [];
  let cursor: string | number | null | undefined = 0;
  do {
    const query = { limit: PAGE_SIZE, cursor };
    const page: ChannelPage = await AppApiClient.shorts.listChannels<ChannelPage>(newspageId, query, signal);
    channels.push(...page.data);
    cursor = page.cursor;
  } while (cursor);
  return channels;
}

const toOption = (channel: ChannelRecord): ShortsChannelOption => ({
  id: channel.id,
  label: i18n.getContent(channel.config?.localization)?.title ?? '',
  hasAdminRights: channel.rights ? channel.rights.includes('CONTENT') : AuthMgr.hasRight('CONTENT'),
  likingAllowed: channel.likingAllowed ?? false,
  notificationChannelsAllowed: channel.notificationChannelsAllowed ?? [],
});
