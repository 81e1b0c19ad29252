import { useEffect } from 'react';
import { appQueryClient } from '@/api/query/client';
import { attempt, type Sent } from '@/api/sent';
import { AppApiClient } from '@/api/typed/client';
import type { ShortsNotificationChannel } from '@/api/typed/values';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { ObservableStore, useObservableStore } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { Logger } from '@/core/logger';
import { AnalyticsMgr } from '@/core/tracking';
import { textToMarkup } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';
import type { FileHandle } from '@/native/files';
import { findOwnPost, NEWEST } from '@/news/data/findOwnPost';
import { exceedsUploadLimit, mediaKindOfFile, uploadLimitOf } from '../files';
import { mediaLibraryApi } from '../MediaLibraryApi';
import { describeUploadError, showUploadError } from '../uploadErrors';
import { libraryEntryFromUpload, type MediaEntry, videoValueFromLibraryEntry } from '../values';
import { SHORTS_QUERY_KEY } from './shortsList';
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
  | { variant: 'info' | 'critical' }
  /** The post that holds the film. */
  | { variant: 'success'; postId: string };

interface Film extends Pick<ShortsPostData, 'channelId'> {
  file: FileHandle;
  /** The film in the library, once it has got there. */
  media?: MediaEntry;
  post: Omit<ShortsPostData, 'channelId' | 'title'> & { contents: Record<string, { title: string }> };
  sent: Array<Sent<Film['post']>>;
}

interface Publishing {
  status?: ShortsStatus;
  /** How many are on their way. */
  running: number;
  /** They may be nowhere else: another try needs neither them nor their captions again. */
  failed: readonly Film[];
}

/** It goes on while people look at other pages, and what has failed waits until they come back. */
export const publishing = new ObservableStore<Publishing>({ running: 0, failed: [] });
const change = (changes: Partial<Publishing>) => publishing.set({ ...publishing.get(), ...changes });

let banners = 0;

/** For the banner that tells how publishing goes. Elsewhere a notice does. */
export function useShortsStatus(): ShortsStatus | undefined {
  useEffect(() => {
    banners += 1;
    return () => {
      banners -= 1;
      // A failure waits for the way back; what has gone well was read.
      if (publishing.get().status?.variant === 'success') closeStatus();
    };
  }, []);
  return useObservableStore(publishing)[0].status;
}

/** The device has not handed over a film. */
export const showShortsFailure = (): void => change({ status: { variant: 'critical' } });

/** Uploads a film and publishes it as a post. Another one may begin meanwhile. */
export function publishShort(
  file: FileHandle,
  { channelId, title, ...options }: ShortsPostData,
): Promise<void> {
  const locale = i18n.getClientLanguage()?.locale ?? 'en_US';
  // Titles of posts are markup.
  const contents = { [locale]: { title: textToMarkup(title) } };
  return publish({ file, channelId, post: { ...options, contents }, sent: [] });
}

export function retryFailedShorts(): void {
  const { failed } = publishing.get();
  change({ failed: [] });
  for (const film of failed) void publish(film);
}

/** Once the failure itself has been read, its films are given up. */
export function closeStatus(): void {
  const { status, failed } = publishing.get();
  const waits = status?.variant === 'success' && failed.length > 0;
  change(waits ? { status: { variant: 'critical' } } : { status: undefined, failed: [] });
}

async function publish(film: Film): Promise<void> {
  keepPageOf(AuthMgr.getUserId());
  change({ status: { variant: 'info' }, running: publishing.get().running + 1 });
  try {
    film.media ??= await upload(film.file);
    const { id } = await createPost(film, film.media);
    AnalyticsMgr.trackSimpleEvent({ name: 'Shorts_ShortCreated', scope: SHORTS_TRACKING_SCOPE });
    end({ variant: 'success', postId: id });
    void appQueryClient.invalidateQueries({ queryKey: [SHORTS_QUERY_KEY] });
  } catch (error) {
    Logger.error('Error creating short', error);
    const name = film.media ? 'Shorts_VideoCreationFailed' : 'Shorts_VideoUploadFailed';
    AnalyticsMgr.trackSimpleEvent({ name, scope: SHORTS_TRACKING_SCOPE });
    // Another try does not help a file that is refused.
    const isRefused = !film.media && describeUploadError(error) !== 'other';
    if (isRefused) showUploadError(error, uploadLimitOf(film.file.mimeType()));
    else change({ failed: [...publishing.get().failed, film] });
    end({ variant: 'critical' });
  }
}

function end(status: ShortsStatus): void {
  const isSuccess = status.variant === 'success';
  change({ status, running: publishing.get().running - 1 });
  if (banners > 0) return;
  const type = isSuccess ? 'success' : 'error';
  showGrowl(i18n.get(`shorts-create.banner.${status.variant}`), { type });
  if (isSuccess) closeStatus();
}

async function upload(file: FileHandle): Promise<MediaEntry> {
  if (mediaKindOfFile(file) !== 'video') throw { message: 'Media type has been rejected.' };
  if (exceedsUploadLimit(file.mimeType(), file.fileSize())) throw { type: 'too-big' };
  const options = { disableDefaultErrorHandling: true };
  return libraryEntryFromUpload(mediaLibraryApi.uploadAndRegister(file, options), 'video');
}

async function createPost({ channelId, post, sent }: Film, media: MediaEntry): Promise<{ id: string }> {
  const arrived = await findOwnPost(channelId, sent, post, () =>
    AppApiClient.shorts.list({ channelId }, NEWEST),
  );
  if (arrived) return arrived;
  const video = videoValueFromLibraryEntry(media);
  const contents = Object.entries(post.contents).map(([locale, text]) => [locale, { ...text, video }]);
  return attempt(sent, post, () =>
    AppApiClient.channels.posts.create<{ id: string }>(channelId, {
      ...post,
      contents: Object.fromEntries(contents),
      published: new Date().toISOString(),
    }),
  );
}

let writer: string | null;

/** The browser asks before it closes a page that has a film of which nothing else may be left. */
function keepPageOf(userId: string | null): void {
  writer = userId;
  window.addEventListener('beforeunload', keepPage);
}

function keepPage(event: Event): void {
  const { running, failed } = publishing.get();
  if (running + failed.length > 0 && AuthMgr.getUserId() === writer) event.preventDefault();
}
