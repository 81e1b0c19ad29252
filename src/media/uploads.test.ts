/*
 * Uploads real blobs from a browser page to a sandbox server and checks which requests go out,
 * what comes back and how failures are sorted. The session is opened once, ahead of the tests.
 * They share one spy on `fetch`, which still sends the requests, so a test that looks at the calls
 * clears them first. Memory and thread time are read through the browser's debugging protocol in
 * `usage`.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { WebFileHandle } from '@/native/files';
import { startSandboxSession } from '../../tests/session';
import { failOnAbort } from './failOnAbort';
import { imageUploadApi } from './ImageUploadApi';
import { mediaApi } from './MediaApi';
import { mediaLibraryApi } from './MediaLibraryApi';
import { describeUploadError } from './uploadErrors';

beforeAll(startSandboxSession);

/**
 * The content is zeros and the type is PNG unless stated. `malware.png` and `setup.exe` therefore
 * differ from an accepted file by name alone.
 */
const file = (name: string | null, size = 80_000, type = 'image/png') =>
  new WebFileHandle(new Blob([new Uint8Array(size)], { type }), name);
/**
 * Without an implementation of its own the spy passes calls on. It is set while the module loads,
 * so it also records what the session setup fetches.
 */
const sent = vi.spyOn(window, 'fetch');
/**
 * `new URL` throws on a relative address such as `/sandbox/fail`, so calls like that have to be
 * cleared away before this is used.
 */
const requests = () =>
  sent.mock.calls.map(([url, request]) => `${request?.method} ${new URL(String(url)).pathname}`);

test('a file goes up in one request and is then entered into the library', async () => {
  sent.mockClear();
  const result = await mediaLibraryApi.uploadAndRegister(file('Größe 1.png'));
  expect(result).toMatchObject({ fileName: 'Größe 1.png', resourceInfo: { type: 'image', bytes: 80_000 } });
  // The whole list is compared: an extra request fails the test just as a wrong order does.
  expect(requests()).toEqual(['POST /api/media', `PUT /api/medialibrary/entries/${result.id}`]);
});

test('an upload in parts goes on after a failure and says how far it is', async () => {
  // With `times: 1` a single PATCH is answered with 502, so the repeated one gets through.
  const fault = { request: 'PATCH /api/media/tus', status: 502, times: 1 };
  await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(fault) });
  const onUploadProgress = vi.fn();
  // No name is given, yet the result is expected to carry one: `video`.
  const result = await mediaApi.upload(file(null, 80_000, 'video/mp4'), { onUploadProgress });
  expect(result).toMatchObject({ fileName: 'video', resourceInfo: { bytes: 80_000 } });
  // 80,000 bytes arrive in four steps of 20,000. The failed part must neither add a report nor set
  // the count back.
  expect(onUploadProgress.mock.calls.map(([{ loaded }]) => loaded)).toEqual([20_000, 40_000, 60_000, 80_000]);
  // Nothing is left in the browser that would fill up with time.
  expect(Object.keys(localStorage).filter((key) => key.startsWith('tus'))).toEqual([]);
});

test('a film of 200 MB neither fills the memory nor keeps the page from answering', async () => {
  // All 200 entries are the same array of 1 MiB, so building the film does not itself put 200 MiB
  // into the script's memory.
  const parts = Array(200).fill(new Uint8Array(1024 ** 2));
  const film = new WebFileHandle(new Blob(parts, { type: 'video/mp4' }), 'film.mp4');
  const controller = new AbortController();
  const before = await usage();
  // The wait ends once more than 10,000,000 bytes are reported. An upload that fails earlier never
  // resolves it, and the test runs into its time limit.
  await new Promise<void>((resolve) => {
    const onUploadProgress = ({ loaded }: { loaded: number }) => loaded > 10_000_000 && resolve();
    void mediaApi.upload(film, { abortSignal: controller.signal, onUploadProgress });
  });
  // Measured before the abort, while the upload still holds whatever it needs.
  const after = await usage();
  controller.abort();
  expect(after.memory - before.memory).toBeLessThan(50 * 1024 ** 2);
  expect(after.seconds - before.seconds).toBeLessThan(1);
});

test('a cancelled upload is taken back and enters nothing into the library', async () => {
  sent.mockClear();
  const controller = new AbortController();
  // One spy serves as both handlers, so a single check covers success and failure.
  const settled = vi.fn();
  const options = { abortSignal: controller.signal, onUploadProgress: () => controller.abort() };
  void mediaLibraryApi.uploadAndRegister(file('a.png'), options).then(settled, settled);
  // The promise gives no sign after a cancellation, so the DELETE is what can be waited for. The
  // two checks below count only once it has gone out.
  await vi.waitFor(() => expect(requests().some((request) => request.startsWith('DELETE'))).toBe(true));
  expect(requests().some((request) => request.startsWith('PUT'))).toBe(false);
  expect(settled).not.toHaveBeenCalled();
});

test('whoever waits for an upload hears of its end, also of one that came before', async () => {
  // A signal that is already aborted fires no further event. Code that merely listened for one
  // would wait forever.
  await expect(failOnAbort(AbortSignal.abort())).rejects.toMatchObject({ name: 'AbortError' });
});

test('what the platform refuses is told apart from other failures', async () => {
  const onUploadProgress = () => {};
  const upload = (name: string, size?: number) => mediaApi.upload(file(name, size), { onUploadProgress });
  // A success becomes `none`, so an upload that is wrongly accepted shows up as a plain mismatch.
  // An omitted size falls back to 80,000, while an explicit 0 stays 0.
  const reason = (name: string, size?: number) => upload(name, size).then(() => 'none', describeUploadError);
  expect(await reason('malware.png')).toBe('malware');
  expect(await reason('setup.exe')).toBe('rejected');
  expect(await reason('empty.png', 0)).toBe('unreadable');
});

test('a file that was changed since it was chosen is not taken for a lost connection', async () => {
  // The browser's private file system gives a file that can really change after it was chosen,
  // which a blob in memory cannot.
  const folder = await navigator.storage.getDirectory();
  const handle = await folder.getFileHandle('plan.png', { create: true });
  // The new content takes effect on `close`. A writable starts out empty by default, so the second
  // call replaces `first` instead of extending it.
  const write = async (text: string) => {
    const writable = await handle.createWritable();
    await writable.write(text);
    await writable.close();
  };
  await write('first');
  // This must come between the two writes: the `File` describes the state at this moment, and the
  // later write makes it outdated.
  const chosen = new WebFileHandle(await handle.getFile(), 'plan.png');
  await write('and more');
  await expect(mediaApi.upload(chosen)).rejects.toMatchObject({
    type: 'FileUpload.unreadable',
  });
});

// The bodies cover the platform's record, a proxy's page and JSON that is no object. Markup with
// status 413 counts as too big, while the JSON text `"Too large"` with the default 400 stays
// `other`, since the wording is not looked at.
test.each([
  ['{"identifier":40003,"message":"No HEIC"}', 'unsupported'],
  ['<h1>Bad gateway</h1>', 'other'],
  ['<h1>Too large</h1>', 'tooBig', 413],
  ['"Too large"', 'other'],
  ['null', 'other'],
  ['', 'other'],
])('an upload that ends with the answer %s', (body, reason, status = 400) => {
  const originalResponse = { getBody: () => body, getStatus: () => status };
  expect(describeUploadError({ originalResponse })).toBe(reason);
});

test('the older road takes pictures only', async () => {
  expect(await imageUploadApi.uploadImage('comment', file('a.png'))).toMatchObject({
    original: { url: expect.any(String) },
  });
  // Forgets the accepted picture, so that the last check proves that the PDF was refused before
  // anything was sent.
  sent.mockClear();
  const refused = imageUploadApi.uploadImage('comment', file('a.pdf', 10, 'application/pdf'));
  await expect(refused).rejects.toMatchObject({ type: 'FileUpload.wrong-type' });
  expect(sent).not.toHaveBeenCalled();
});

/** The bytes that the page holds, and for how long its thread has worked: waiting for other programs does not count. */
async function usage(): Promise<{ memory: number; seconds: number }> {
  const session = cdp();
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  // Garbage that happens to lie around would otherwise be counted as memory that the upload holds.
  await session.send('HeapProfiler.collectGarbage');
  // The contents of array buffers lie outside the script heap. Without `backingStorageSize` the
  // pieces of a film would go unnoticed.
  const { usedSize, backingStorageSize } = await session.send('Runtime.getHeapUsage');
  const { metrics } = await session.send('Performance.getMetrics');
  const work = metrics.find(({ name }) => name === 'TaskDuration');
  // A missing metric becomes NaN, which is not less than 1, so the check on time fails instead of
  // passing unnoticed.
  return { memory: usedSize + backingStorageSize, seconds: work?.value ?? Number.NaN };
}
