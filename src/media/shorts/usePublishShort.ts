import { useEffect, useRef, useState } from 'react';
import { AppApiClient } from '@/api/typed/client';
import type { ShortsNotificationChannel } from '@/api/typed/values';
import { getGrowlAdapter } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { Logger } from '@/core/logger';
import { AnalyticsMgr } from '@/core/tracking';
import { textToMarkup } from '@/core/util/html';
import type { FileHandle } from '@/native/files';
import { arrivedPosts, findOwnPost } from '@/news/data/findOwnPost';
import { useMediaUpload } from '../upload/useMediaUpload';
import { type MediaEntry, videoValueFromLibraryEntry } from '../values';
import { SHORTS_TRACKING_SCOPE } from './tracking';

/** What the last form says of a short film. */
export interface ShortsPostData {
  channelId: string;
  /** The caption. */
  title: string;
  likingEnabled: boolean;
  notificationChannels: ShortsNotificationChannel[];
}

export type ShortsStatus =
  | { variant: 'info' }
  /** A film that was just taken may be nowhere else: another try needs neither it nor its caption again. */
  | { variant: 'critical'; retry?: () => void }
  /** The post that holds the film. */
  | { variant: 'success'; postId: string };

const FILES = { types: ['video' as const], number: 1 };

/** Uploads a film and publishes it as a post. Each upload carries what belongs to it, and another may begin meanwhile. */
export function usePublishShort(onRefreshShorts: () => unknown) {
  const [status, setStatus] = useState<ShortsStatus>();
  const [running, setRunning] = useState(0);
  const isGone = useRef(false);
  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
    };
  }, []);
  const { uploadMedia } = useMediaUpload({
    // What has begun is answered to the caller.
    onUploadMedia: () => {},
    fileRestrictions: FILES,
  });

  const finish = (end: ShortsStatus) => {
    setRunning((count) => count - 1);
    setStatus(end);
    // The banner has gone with its page.
    if (!isGone.current) return;
    const type = end.variant === 'success' ? 'success' : 'error';
    getGrowlAdapter().show(i18n.get(`shorts-create.banner.${end.variant}`), { type });
  };
  const fail = (
    message: string,
    error: unknown,
    name: 'Shorts_VideoUploadFailed' | 'Shorts_VideoCreationFailed',
    retry?: () => void,
  ) => {
    Logger.error(message, error);
    AnalyticsMgr.trackSimpleEvent({ name, scope: SHORTS_TRACKING_SCOPE });
    finish({ variant: 'critical', retry });
  };

  /** `triedAt`: since when it is being tried. */
  const publish = async (film: FileHandle, data: ShortsPostData, triedAt?: number) => {
    const startedAt = triedAt ?? Date.now();
    setRunning((count) => count + 1);
    setStatus({ variant: 'info' });
    const [upload] = uploadMedia([film], FILES.types);
    if (!upload) {
      fail('Error uploading short', new Error('The file was refused.'), 'Shorts_VideoUploadFailed');
      return;
    }
    try {
      const postId = await createPost(await upload, data, triedAt);
      AnalyticsMgr.trackSimpleEvent({ name: 'Shorts_ShortCreated', scope: SHORTS_TRACKING_SCOPE });
      finish({ variant: 'success', postId });
      void onRefreshShorts();
    } catch (error) {
      fail('Error creating short', error, 'Shorts_VideoCreationFailed', () => {
        void publish(film, data, startedAt);
      });
    }
  };
  return { status, setStatus, isUploading: running > 0, publish };
}

async function createPost(
  entry: MediaEntry,
  { channelId, title, ...options }: ShortsPostData,
  triedAt?: number,
): Promise<string> {
  const locale = i18n.getClientLanguage()?.locale ?? 'en_US';
  // Titles of posts are markup.
  const contents = { [locale]: { video: videoValueFromLibraryEntry(entry), title: textToMarkup(title) } };
  const arrived = triedAt === undefined ? undefined : await findOwnPost(channelId, contents, triedAt);
  const { id } =
    arrived ??
    (await AppApiClient.channels.posts.create<{ id: string }>(channelId, {
      ...options,
      contents,
      published: new Date().toISOString(),
    }));
  arrivedPosts.add(id);
  return id;
}
