/*
 * Runs uploads against the sandbox platform, both in one piece and in resumable chunks.
 * `/sandbox/fail` makes the next matching request fail a set number of times, which shows what the
 * upload retries by itself and what it leaves to its caller.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { getChunkSize } from '../resumable-upload';
import type { UploadProgress } from '../upload-progress';
import { AppApiClient } from './client';

beforeAll(async () => {
  await fetch('/sandbox/sign-in?as=employee', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
});

const picture = (size: number, name = 'größe & maß.png') =>
  new File([new Uint8Array(size).fill(7)], name, { type: 'image/png' });

// Between the two limits a chunk is a quarter of the file, rounded up: 51201 / 4 = 12800.25 gives
// 12801. Files of 51200 or 2097152 bytes fit into a single chunk.
test.each([
  [51200, 2097152],
  [51201, 12801],
  [1000001, 250001],
  [2097151, 524288],
  [2097152, 2097152],
])('a file of %i bytes goes in chunks of %i', (fileSize, chunkSize) => {
  expect(getChunkSize(fileSize)).toBe(chunkSize);
});

test('a file goes up in one piece', async () => {
  const medium = await AppApiClient.media.upload(picture(100));
  expect(medium).toMatchObject({ fileName: 'größe & maß.png', resourceInfo: { type: 'image', bytes: 100 } });
  expect(AppApiClient.media.getType(new File([], ''))).toBe('raw');
});

test('a resumable upload goes on after a failed chunk and reports each accepted one', async () => {
  const progress: UploadProgress[] = [];
  // Chunks of 20001 bytes, so the first three end at about 25, 50 and 75 percent.
  const file = picture(80001);
  const upload = await AppApiClient.chunkedMedia.uploadInChunks(file, (report) => progress.push(report));
  expect(await upload.hasPreviousUploads()).toBe(false);
  // One failure with status 500 is retried within the same `start`.
  const fault = { request: 'PATCH /api/media/tus', status: 500, times: 1 };
  await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(fault) });
  expect(await upload.start()).toMatchObject({ fileName: 'größe & maß.png', resourceInfo: { bytes: 80001 } });
  const percents = progress.filter(({ processing }) => !processing).map((report) => report.progress);
  // The last chunk may already count as processing.
  expect(percents.slice(0, 3)).toEqual([25, 50, 75]);
});

test('a cancelled upload fails and is forgotten by the platform', async () => {
  const file = picture(90000, 'b.png');
  const upload = await AppApiClient.chunkedMedia.uploadInChunks(file, () => {
    void upload.abort();
  });
  await expect(upload.start()).rejects.toMatchObject({ name: 'AbortError', message: 'Upload aborted' });
  // `start` rejects before the platform has been told, so the check is repeated until the upload
  // is gone.
  await vi.waitFor(async () => expect(await upload.hasPreviousUploads()).toBe(false));
});

test('so is one that has failed and is given up', async () => {
  const upload = await AppApiClient.chunkedMedia.uploadInChunks(picture(70000, 'c.png'));
  // A 400 is not retried. What was received stays known until `abort` is called.
  const fault = { request: 'PATCH /api/media/tus', status: 400, times: 1 };
  await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(fault) });
  await expect(upload.start()).rejects.toThrow('400');
  expect(await upload.hasPreviousUploads()).toBe(true);
  await upload.abort();
  expect(await upload.hasPreviousUploads()).toBe(false);
});
