/*
 * Checks how upload answers become stored values, and how files are limited, labelled and tracked.
 * `resource` and `upload` build a complete answer of which a test states just the differing
 * fields; the results are then followed through the library entry to the value. The tracking test
 * alone changes the page, namely its address, and puts it back.
 */
import { expect, test } from 'vitest';
import { App } from '@/core/app';
import { acceptStringFor, exceedsUploadLimit, isMediaKindAllowed } from './files';
import {
  fileExtensionLabel,
  formatDurationPadded,
  formatExactFileSize,
  formatFileSize,
  formatPlayTime,
} from './formats';
import { getMediaTrackingContext } from './mediaTrackingContext';
import {
  imageValueFromLibraryEntry,
  libraryEntryFromUpload,
  type MediaResource,
  type MediaUploadResult,
  mediaValuesEqual,
  videoValueFromLibraryEntry,
} from './values';

/**
 * The renditions expected below have their transformation right behind this folder, in front of
 * `v1`.
 */
const folder = `${App.system.baseURL}/api/media/acme/image/upload`;
const resource = (more: Partial<MediaResource> = {}): MediaResource => ({
  url: `${folder}/v1/a.JPG`,
  bytes: 5000,
  width: 4000,
  height: 3000,
  type: 'image',
  mimeType: 'image/jpeg',
  format: 'JPG',
  ...more,
});
/**
 * A promise, because `libraryEntryFromUpload` takes an upload that is still pending. A given
 * `resourceInfo` replaces the default one as a whole.
 */
const upload = (result: Partial<MediaUploadResult>) =>
  Promise.resolve({ id: 'm1', created: '2027-01-01', resourceInfo: resource(), ...result });

test('an uploaded picture becomes a value with all renditions, in the form that is stored', async () => {
  const entry = await libraryEntryFromUpload(upload({}), 'image');
  // Fitting 4000 × 3000 into 2000 × 2000 halves both sides to 2000 × 1500, while the filled thumb
  // has exactly its 240 × 135. `JPG` is stored in lower case. Fields that are not listed here are
  // not compared.
  expect(imageValueFromLibraryEntry(entry)).toMatchObject({
    original: { width: 4000, height: 3000, size: 5000, format: 'jpg', mimeType: 'image/jpeg' },
    crop: null,
    original_scaled: { url: `${folder}/c_limit,w_2000,h_2000/v1/a.JPG`, width: 2000, height: 1500 },
    thumb: { url: `${folder}/g_faces:center,c_fill,w_240,h_135/v1/a.JPG`, width: 240, height: 135 },
  });
});

test('a film is played from its MP4, and without one is of no use', async () => {
  const film = resource({ url: 'film.mov', type: 'video' });
  const t_mp4 = { resourceInfo: resource({ url: 'film.mp4', type: 'video', duration: 14 }) };
  const t_preview = { resourceInfo: resource({ url: 'film.jpg', width: 640, height: 360 }) };
  const result = upload({ resourceInfo: film, transformations: { t_mp4, t_preview } });
  // Address and duration come from the MP4, the picture from the preview. Width, height and size
  // belong to the uploaded file: 4000, 3000 and 5000 are the defaults of `resource`.
  expect(videoValueFromLibraryEntry(await libraryEntryFromUpload(result, 'video'))).toEqual({
    url: 'film.mp4',
    width: 4000,
    height: 3000,
    size: 5000,
    duration: 14,
    thumbnail: { url: 'film.jpg', width: 640, height: 360 },
  });
  // The entry is built in an async function, so the error arrives as a rejection and not as a
  // throw at this call.
  const broken = libraryEntryFromUpload(upload({ resourceInfo: film }), 'video');
  await expect(broken).rejects.toThrow('Video response without mp4 transformation.');
});

test('values are compared as they are stored', () => {
  expect(mediaValuesEqual({ url: 'a', width: 1 }, { url: 'a', width: 1 })).toBe(true);
  // The JSON texts differ, as `url` comes first in one and `width` in the other.
  expect(mediaValuesEqual({ url: 'a', width: 1 }, { width: 1, url: 'a' })).toBe(false);
  expect(mediaValuesEqual(null, undefined)).toBe(true);
});

test('controls accept what they are made for, up to its limit', () => {
  expect(acceptStringFor({ types: ['image', 'video'] })).toBe('image/*,.heic,video/*');
  expect(acceptStringFor()).toBe('');
  expect(['image', 'pdf'].map((kind) => isMediaKindAllowed(kind, ['image', 'pdf']))).toEqual([true, false]);
  expect(isMediaKindAllowed('pdf')).toBe(true);
  // 25 × 1024² = 26214400 bytes is still allowed for a picture; one byte more is not. A film of
  // that size passes, so the limit depends on the MIME type.
  expect([26214400, 26214401].map((size) => exceedsUploadLimit('image/png', size))).toEqual([false, true]);
  expect(exceedsUploadLimit('video/mp4', 26214401)).toBe(false);
});

// Sizes go by thousands: 2 ** 31 = 2,147,483,648 bytes are 2.1 GB. Seconds are rounded before they
// are split, so 3599.6 gives a full hour and not 60 seconds, and 93,600 seconds stay 26 hours
// without turning into days. The calls run while the table is built, so one that throws stops the
// whole file.
test.each([
  [formatFileSize(0), 'n/a'],
  [formatFileSize(999), '999 Bytes'],
  [formatFileSize(1000), '1 KB'],
  [formatFileSize(1500), '1.5 KB'],
  [formatExactFileSize(), ''],
  [formatExactFileSize(999), '999.0 Bytes'],
  [formatExactFileSize(2 ** 31), '2.1 GB'],
  [formatDurationPadded(), '00:00:00'],
  [formatDurationPadded(3599.6), '01:00:00'],
  [formatDurationPadded(93_600), '26:00:00'],
  [formatPlayTime(65), '0:01:05'],
  [fileExtensionLabel('clip.final.mov'), 'MOV'],
  [fileExtensionLabel('clip'), 'OTHER'],
])('files are described as %s', (written, expected) => expect(written).toBe(expected));

test('the tracking names the content that the address leads to', () => {
  const [first, second] = ['a', 'b'].map((letter) => letter.repeat(24));
  // Has to be read before the first `contextAt`, which overwrites the address.
  const { href } = location;
  const contextAt = (path: string) => {
    // Changes the address without loading a page, which would end the test run.
    history.replaceState(history.state, '', path);
    return getMediaTrackingContext();
  };
  // Of two ids in the path the last one counts, and `news` is reported as `article`.
  expect(contextAt(`/content/news/${first}/${second}`)).toEqual({
    contentId: second,
    contentType: 'article',
  });
  expect(contextAt(`/content/page/${first}`)).toEqual({ contentId: first, contentType: 'page' });
  expect(contextAt('/search')).toEqual({});
  history.replaceState(history.state, '', href);
});
