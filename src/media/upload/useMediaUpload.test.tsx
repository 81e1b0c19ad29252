/*
 * Runs the upload hook in a browser with only the request to the media library replaced, so that
 * its checks, state and error handling are the real ones. Each test hands files or library entries
 * to the hook, then looks at two sides: the state it returns, and what the owner callback
 * received. Uploads succeed unless a test queues another outcome for the next call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import type { FileRestrictions } from '../files';
import { mediaLibraryApi } from '../MediaLibraryApi';
import type { MediaEntry, MediaUploadResult } from '../values';
import { useMediaUpload } from './useMediaUpload';

const resourceInfo = { url: 'a.png', bytes: 5, type: 'image', width: 4, height: 3 };
const result: MediaUploadResult = { id: 'm1', created: '2027-01-01', resourceInfo };
const upload = vi.spyOn(mediaLibraryApi, 'uploadAndRegister');
/**
 * The hook ignores what its owner returns, so a rejection passed on from here would go unhandled;
 * hence the empty catch.
 */
const owner = vi.fn(async (media: MediaEntry | Promise<MediaEntry>) => {
  await Promise.resolve(media).catch(() => {});
});

beforeEach(() => {
  // Clearing forgets the calls but keeps the implementation. The upload is reset instead, which
  // also drops outcomes that an earlier test queued and did not use.
  owner.mockClear();
  upload.mockReset().mockResolvedValue(result);
});

const start = (fileRestrictions: FileRestrictions = { types: ['image', 'video'] }) =>
  renderHook(() => useMediaUpload({ onUploadMedia: owner, fileRestrictions }));
const file = (type: string, size = 5) => new File([new Uint8Array(size)], 'a', { type });

test('of several files the good ones arrive, and what is wrong with the others is told', async () => {
  const { result: hook, act } = await start();
  // One file for each path: the first is one byte above 25 MiB (25 * 1024 * 1024 = 26,214,400),
  // the second is of a kind not allowed, the third passes.
  const files = [file('image/png', 26_214_401), file('application/pdf'), file('image/png')];
  await act(() => hook.current.handleDrop(files));
  await vi.waitFor(() => expect(hook.current.isUploading).toBe(false));
  // Refused files never begin to upload, so they set their own flags and leave isError alone.
  expect(hook.current).toMatchObject({ fileTooBig: true, fileNotSupported: true, isError: false });
  expect(hook.current.sizeLimit).toBe(26_214_400);
  expect(owner).toHaveBeenCalledOnce();
  // The owner was given a promise, not an entry, so it has to be awaited.
  expect(await owner.mock.lastCall?.[0]).toMatchObject({ id: 'm1', original: { width: 4 } });
});

test('a field for one file takes the first', async () => {
  const { result: hook, act } = await start({ types: ['image'], number: 1 });
  // The second file is cut off before any check, so it causes no problem message.
  await act(() => hook.current.handleDrop([file('image/png'), file('image/gif')]));
  expect(upload.mock.calls.map(([handle]) => handle.mimeType())).toEqual(['image/png']);
});

test('what did not arrive can be sent again, unless it was refused', async () => {
  const { result: hook, act } = await start();
  upload.mockRejectedValueOnce(new Error('response text: anti-malware check failed'));
  await act(() => hook.current.handleDrop([file('image/png')]));
  await vi.waitFor(() => expect(hook.current).toMatchObject({ isError: true, isMalware: true }));
  // Only a failure with no more specific reason keeps its file for another try.
  expect(hook.current.retryUpload).toBeUndefined();

  upload.mockRejectedValueOnce(new Error('failed to upload chunk'));
  await act(() => hook.current.handleDrop([file('image/png')]));
  // The malware flag is gone because each new choice of files first clears the problems of its
  // place.
  await vi.waitFor(() => expect(hook.current).toMatchObject({ isError: true, isMalware: false }));
  // The rejection was queued for one call only, so the second attempt gets the usual result.
  await act(() => hook.current.retryUpload?.());
  await vi.waitFor(() => expect(hook.current).toMatchObject({ isError: false, isUploading: false }));
  expect(await owner.mock.lastCall?.[0]).toMatchObject({ id: 'm1' });
});

test('where films are shown, the library gives only those that can be played', async () => {
  const film = { id: 'f', type: 'video', original: { url: 'a.mov' } } as MediaEntry;
  const { result: hook, act } = await start();
  await act(() => hook.current.insertFromMyFiles([film]));
  // Playability is checked only where types are given, as they are by default in start.
  expect([owner.mock.calls.length, hook.current.isUnplayable]).toEqual([0, true]);
  await act(() => hook.current.insertFromMyFiles([{ ...film, playbackUrl: 'a.mp4' }]));
  expect([owner.mock.calls.length, hook.current.isUnplayable]).toEqual([1, false]);
});

test('a failed upload is tried again where it was begun', async () => {
  const {
    result: hook,
    act,
    rerender,
  } = await renderHook((place: string | undefined = 'de_DE') =>
    useMediaUpload({ onUploadMedia: owner, place }),
  );
  upload.mockRejectedValueOnce(new Error('failed to upload chunk'));
  await act(() => hook.current.handleDrop([file('image/png')]));
  await vi.waitFor(() => expect(hook.current.isError).toBe(true));
  // Problems and failed files are stored by place: another place shows its own, empty state, and
  // going back finds the old one untouched.
  await rerender('en_US');
  expect(hook.current).toMatchObject({ isError: false, retryUpload: undefined });
  await rerender('de_DE');
  expect(hook.current).toMatchObject({ isError: true, retryUpload: expect.any(Function) });
});

test('a cancelled upload is no error, its owner hears of the end, and the next one arrives', async () => {
  // Never settles, so only the cancelling can end this upload.
  upload.mockReturnValueOnce(new Promise(() => {}));
  const { result: hook, act } = await start();
  await act(() => hook.current.handleDrop([file('video/mp4')]));
  expect(hook.current.isUploading).toBe(true);
  await act(() => hook.current.cancelUpload());
  // The abort wins the race inside the hook, and the owner holds that same promise.
  await expect(owner.mock.lastCall?.[0]).rejects.toMatchObject({ name: 'AbortError' });
  expect(hook.current).toMatchObject({ isUploading: false, isError: false });
  // Cancelling also installs a new controller; with the aborted one, this upload would fail at
  // once.
  await act(() => hook.current.handleDrop([file('image/png')]));
  expect(await owner.mock.lastCall?.[0]).toMatchObject({ id: 'm1' });
});
