import { queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { App } from '@/core/app';
import { RestApiBase } from '../service/rest-api-base';

interface MediaMetadata {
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
      return AppApiClient.media.metadata<MediaMetadata>(url ?? '', signal);
    },
    enabled: Boolean(url),
  });

export const useMediaMetadata = (url?: string) => useQuery(mediaMetadataQuery(url));

const mediaApi = new RestApiBase({ pathPrefix: '/api/media' });
const TRACK = '/track';

/** Reports how a file is played, in the background: tried again, ever more slowly, until it arrives. */
export const useTrackMedia = () =>
  useMutation({
    mutationKey: ['media', 'track'],
    mutationFn: (body: object) => mediaApi.post({ endpoint: TRACK, body, disableDefaultErrorHandling: true }),
    retry: true,
    retryDelay: (failure) => (failure <= 1 ? 1000 : Math.min(30_000, 1000 * 2 ** failure)),
  });

/** The same for a page that is about to go away. */
export function trackMediaWithBeacon(body: object): void {
  const content = new Blob([JSON.stringify(body)], { type: 'application/json' });
  navigator.sendBeacon(`${App.system.baseURL}/api/media${TRACK}`, content);
}
