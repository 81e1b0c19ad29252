import { beforeAll, expect, test, vi } from 'vitest';
import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { WebFileHandle } from '@/native/files';
import { ImageUploadApi } from './ImageUploadApi';
import { MediaApi } from './MediaApi';
import { MediaLibraryApi } from './MediaLibraryApi';
import { describeUploadError } from './uploadErrors';

beforeAll(async () => {
  await fetch('/sandbox/sign-in?as=editor', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
  const csrfToken = AuthMgr.getCsrfToken();
  setRequestBuilder(new RequestBuilder({ baseUrl: location.origin, corvantelApp: 'test', csrfToken }));
});

const file = (name: string | null, size = 80_000, type = 'image/png') =>
  new WebFileHandle(new Blob([new Uint8Array(size)], { type }), name);
const sent = vi.spyOn(window, 'fetch');
const requests = () =>
  sent.mock.calls.map(([url, request]) => `${request?.method} ${new URL(String(url)).pathname}`);

test('a file goes up in one request and is then entered into the library', async () => {
  sent.mockClear();
  const result = await new MediaLibraryApi().uploadAndRegister(file('Größe 1.png'));
  expect(result).toMatchObject({ fileName: 'Größe 1.png', resourceInfo: { type: 'image', bytes: 80_000 } });
  expect(requests()).toEqual(['POST /api/media', `PUT /api/medialibrary/entries/${result.id}`]);
});

test('an upload in parts goes on after a failure and says how far it is', async () => {
  const fault = { request: 'PATCH /api/media/tus', status: 502, times: 1 };
  await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(fault) });
  const onUploadProgress = vi.fn();
  const result = await MediaApi.getInstance().upload(file(null, 80_000, 'video/mp4'), { onUploadProgress });
  expect(result).toMatchObject({ fileName: 'video', resourceInfo: { bytes: 80_000 } });
  expect(onUploadProgress.mock.calls.map(([{ loaded }]) => loaded)).toEqual([20_000, 40_000, 60_000, 80_000]);
  // Nothing is left in the browser that would fill up with time.
  expect(Object.keys(localStorage).filter((key) => key.startsWith('tus'))).toEqual([]);
});

test('a cancelled upload is taken back and enters nothing into the library', async () => {
  sent.mockClear();
  const controller = new AbortController();
  const settled = vi.fn();
  const options = { abortSignal: controller.signal, onUploadProgress: () => controller.abort() };
  void new MediaLibraryApi().uploadAndRegister(file('a.png'), options).then(settled, settled);
  await vi.waitFor(() => expect(requests().some((request) => request.startsWith('DELETE'))).toBe(true));
  expect(requests().some((request) => request.startsWith('PUT'))).toBe(false);
  expect(settled).not.toHaveBeenCalled();
});

test('what the platform refuses is told apart from other failures', async () => {
  const onUploadProgress = () => {};
  const upload = (name: string, size?: number) =>
    MediaApi.getInstance().upload(file(name, size), { onUploadProgress });
  const reason = (name: string, size?: number) => upload(name, size).then(() => 'none', describeUploadError);
  expect(await reason('malware.png')).toBe('malware');
  expect(await reason('setup.exe')).toBe('rejected');
  // An empty file has no part whose answer could describe it.
  expect(await reason('empty.png', 0)).toBe('other');
});

test('the older road takes pictures only', async () => {
  const api = ImageUploadApi.getInstance();
  expect(await api.uploadImage('comment', file('a.png'))).toMatchObject({
    original: { url: expect.any(String) },
  });
  sent.mockClear();
  const refused = api.uploadImage('comment', file('a.pdf', 10, 'application/pdf'));
  await expect(refused).rejects.toMatchObject({ type: 'FileUpload.wrong-type' });
  expect(sent).not.toHaveBeenCalled();
});
