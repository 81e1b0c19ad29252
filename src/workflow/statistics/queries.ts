/*
 * Holds the queries behind the post statistics, their common refresh and the tracking of events.
 * Components that ask for the same post share a cached reply through its key, so several of them
 * can call the same hook without a request each. refreshStatistics works on those keys from
 * outside React, which means a key changed in a hook has to be changed there too.
 */
import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { appQueryClient } from '@/api/query/client';
import { AnalyticsMgr, type TrackingEvent } from '@/core/tracking';
import { commentQueryKeys } from '@/interactions/counts';
import { reactionQueryKeys } from '@/interactions/reactions';
import { installationKey, newsKey } from '@/news/data/keys';
import { newsApi } from '@/news/data/NewsApi';
import type { PostRecord } from '@/news/model/records';
import type { VideoViews } from './figures';
import { sumVisits, type VisitRow } from './trafficSources';

interface PostStats {
  registeredVisitors?: number;
  shares?: number;
}

export const usePostStats = (postId: string, enabled = true) =>
  useQuery({
    queryKey: newsKey('STATS', postId),
    queryFn: ({ signal }) => newsApi.getStats<PostStats>(postId, signal),
    enabled,
  });

export const useVideoClicks = (postId: string, enabled = true) =>
  useQuery({
    queryKey: newsKey('VIDEO_CLICKS', postId),
    queryFn: ({ signal }) => newsApi.getPostVideoClicks<VideoViews | null>(postId, signal),
    enabled,
  });

/** Visits of a post, summed by platform and source. */
export function useTrafficSources(postId: string) {
  // Stays idle for an empty post id.
  const query = useQuery({
    queryKey: newsKey('UTM_SOURCE_AND_MEDIUM', postId),
    queryFn: ({ signal }) => newsApi.getUTMSourceAndMedium<VisitRow[] | null>(postId, signal),
    enabled: Boolean(postId),
  });
  // Visits are summed again only when the data changes. A missing or null reply is summed as an
  // empty list, so callers get a usable object before loading is done.
  const traffic = useMemo(() => sumVisits(query.data ?? []), [query.data]);
  return { query, traffic };
}

/** Loads whatever of the figures is shown again, each reply once. */
export async function refreshStatistics(postId: string): Promise<void> {
  // The accessor count is keyed by channel and not by post, so the channel is looked up in the
  // cached post.
  const post = appQueryClient.getQueryData<PostRecord>(newsKey('SINGLE_POST', postId));
  const keys = [
    newsKey('SINGLE_POST', postId),
    newsKey('STATS', postId),
    newsKey('UTM_SOURCE_AND_MEDIUM', postId),
    newsKey('VIDEO_CLICKS', postId),
    installationKey('ACCESSOR_COUNT', post?.channelID ?? ''),
    reactionQueryKeys.counts(postId, 'post'),
    commentQueryKeys.counts(postId, 'post'),
  ];
  // Sent before loading starts, so a refresh counts even when its requests fail.
  trackStatistics('PostStatisticsReload', postId);
  // Only queries in use by a mounted component are fetched, so the figures of inactive actions are
  // left alone. Failures end up in the state of each query and do not reject this promise.
  await Promise.all(
    keys.map((queryKey) => appQueryClient.refetchQueries({ queryKey, exact: true, type: 'active' })),
  );
}

/**
 * Limits tracking to known events with this prefix; a misspelt name does not compile.
 */
type StatisticsEvent = Extract<keyof typeof TrackingEvent, `PostStatistics${string}`>;

export const trackStatistics = (event: StatisticsEvent, postId: string): void =>
  AnalyticsMgr.trackActivity(event, { type: 'poststatistics', postId });
