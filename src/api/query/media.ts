import { queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { App } from '@/core/app';
import { RestApiBase } from '../service/rest-api-base';
import { withoutNulls } from '../withoutNulls';

export interface MediaMetadata {
  fileName?: string;
  /** Bytes. */
  size?: number;
  /** Seconds. */
  duration?: number;
  created?: string;
  createdBy?: { firstName?: string; lastName?: string };
  referenceCount?: number;
  thumbnail?: { url?: string };
}

/** What the platform knows of a file. */
export const mediaMetadataQuery = (url?: string) =>
  queryOptions({
    queryKey: ['media', 'metadata', url],
    queryFn: async ({ signal }) => {
      const { AppApiClient } = await import('../typed/client');
      return withoutNulls(await AppApiClient.media.metadata<MediaMetadata>(url ?? '', signal));
    },
    enabled: Boolean(url),
  });

export const useMediaMetadata = (url?: string) => useQuery(mediaMetadataQuery(url));

/** How often and how long a film has been watched. */
const figureQuery = <Reply>(name: 'totalPlays' | 'uniquePlays' | 'playTime', url?: string) =>
  queryOptions({
    queryKey: ['media', name.toLowerCase(), url],
    queryFn: async ({ signal }) => {
      const { AppApiClient } = await import('../typed/client');
      return AppApiClient.media[name]<Reply>(url ?? '', signal);
    },
    enabled: Boolean(url),
  });

/** Without one of the figures the others say little: there are all or none. */
export function useMediaFigures(url?: string) {
  const total = useQuery(figureQuery<{ totalPlays: number }>('totalPlays', url));
  const unique = useQuery(figureQuery<{ uniquePlays: number }>('uniquePlays', url));
  const time = useQuery(
    figureQuery<{ durationInSeconds: number; playTimeInPercent: number }>('playTime', url),
  );
  return {
    figures: total.data && unique.data && time.data && { ...total.data, ...unique.data, ...time.data },
    isError: total.isError || unique.isError || time.isError,
  };
}

const mediaApi = new RestApiBase({ pathPrefix: '/api/media' });
const TRACK = '/track';

/** Reports how a film is played. */
export const trackMedia = (record: object, disableDefaultErrorHandling = false): Promise<unknown> =>
  mediaApi.post({ endpoint: TRACK, body: record, disableDefaultErrorHandling });

/** The same in the background: tried again, ever more slowly, until it arrives. */
export const useTrackMedia = () =>
  useMutation({
    mutationKey: ['media', 'track'],
    mutationFn: (record: object) => trackMedia(record, true),
    retry: true,
    retryDelay: (failure) => (failure <= 1 ? 1000 : Math.min(30_000, 1000 * 2 ** failure)),
  });

/** The same for a page that is about to go away. Answers whether the browser has taken it. */
export function trackMediaWithBeacon(record: object): boolean {
  const content = new Blob([JSON.stringify(record)], { type: 'application/json' });
  return navigator.sendBeacon(`${App.system.baseURL}/api/media${TRACK}`, content);
}
