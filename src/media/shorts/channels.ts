/*
 * Loads the channels of a news page, or the single channel given, and maps them to options with
 * defaults for absent fields. An effect fetches page after page without any scrolling, so the list
 * grows while isFetching switches on and off.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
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
export function useShortsChannels({ newspageId, channelId }: ShortsSource) {
  const list = useInfiniteQuery({
    queryKey: ['shorts-channels', newspageId || channelId],
    initialPageParam: 0 as string | number,
    // The single channel is wrapped as a page without a cursor, so paging ends after it.
    queryFn: async ({ pageParam: cursor, signal }): Promise<ChannelPage> =>
      newspageId
        ? AppApiClient.shorts.listChannels(newspageId, { limit: PAGE_SIZE, cursor }, signal)
        : { data: [await AppApiClient.installations.get<ChannelRecord>(channelId ?? '', signal)] },
    // A null, absent or empty cursor becomes undefined, which tells the query that there are no
    // more pages.
    getNextPageParam: ({ cursor }) => cursor || undefined,
    staleTime: 0,
  });
  const { data, hasNextPage, isFetching, isError, isFetchNextPageError, fetchNextPage, refetch } = list;
  // Runs again when a request ends. Without the check for isError a failing page would be
  // requested over and over; after an error it waits for retry.
  useEffect(() => {
    if (hasNextPage && !isFetching && !isError) void fetchNextPage();
  }, [hasNextPage, isFetching, isError, fetchNextPage]);
  return {
    channels: data?.pages.flatMap((page) => page.data.map(toOption)) ?? [],
    isFetching,
    /** Some may be missing. */
    isError,
    /** Goes on where it failed. */
    retry: () => (isFetchNextPageError ? fetchNextPage() : refetch()),
  };
}

/**
 * A given rights list decides alone, even when empty; only without one does the user's general
 * right count. A missing title gives an empty label.
 */
const toOption = (channel: ChannelRecord): ShortsChannelOption => ({
  id: channel.id,
  label: i18n.getContent(channel.config?.localization)?.title ?? '',
  hasAdminRights: channel.rights ? channel.rights.includes('CONTENT') : AuthMgr.hasRight('CONTENT'),
  likingAllowed: channel.likingAllowed ?? false,
  notificationChannelsAllowed: channel.notificationChannelsAllowed ?? [],
});
