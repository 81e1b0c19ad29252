/*
 * Runs the picture actions in a browser while file choice, upload and saving are replaced by
 * spies. One test hands over a file that is no image; the other two share takePicture, which
 * returns once the crop box is in the document, and then save or cancel. What the user would see
 * is read from the session through shownPicture.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { mediaApi } from '@/media/MediaApi';
import { WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { startSandboxSession } from '../../../tests/session';
import { choosePictureAction } from './pictureActions';
import { pictureOf } from './pictureOf';

// Dialogs are added to the document itself, so an open one would still be found by the next test.
afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

test('what is no picture does not become one', async () => {
  const upload = vi.spyOn(mediaApi, 'upload');
  const hasEnded = new Promise<void>((resolve) => {
    vi.spyOn(getRuntimeAdapter(), 'requestFile').mockImplementation((_request, take) =>
      take(new WebFileHandle(new Blob(['x']), 'notes')),
    );
    // The callback gets true first and false at the end. Only false resolves the promise, so the
    // expectation below runs after the file has been turned down.
    choosePictureAction({ id: 'u' }, (isUploading) => isUploading || resolve());
  });
  await hasEnded;
  expect(upload).not.toHaveBeenCalled();
});

const shownPicture = () => pictureOf(AuthMgr.getUser())?.thumb?.url;

/** Takes a first picture, up to the question which part of it shows. */
async function takePicture() {
  vi.spyOn(App, 'system', 'get').mockReturnValue({ ...App.system, baseURL: location.origin });
  await startSandboxSession();
  const url = `${location.origin}/api/media/halvern/image/upload/v1700000000/me.jpg`;
  const resourceInfo = { url, width: 900, height: 900, bytes: 5, type: 'image' };
  vi.spyOn(mediaApi, 'upload').mockResolvedValue({ id: 'm', created: '', resourceInfo });
  vi.spyOn(getRuntimeAdapter(), 'requestFile').mockImplementation((_request, take) =>
    take(new WebFileHandle(new Blob(['x'], { type: 'image/jpeg' }), 'me.jpg')),
  );
  const save = vi.spyOn(api, 'updateUser').mockReturnValue(new Deferred().resolve({}) as never);
  // The user given here has no picture, so the file request starts at once and no list opens. The
  // picture to fall back on is taken from the session instead.
  choosePictureAction({ id: 'u' }, () => {});
  // The crop box comes with a dynamic import and is not there yet when the action returns.
  await vi.waitFor(() => expect(document.querySelector('.cropbox .box')).not.toBeNull());
  return save;
}

test('a first picture is cut, and saved in both of its sizes', async () => {
  const save = await takePicture();
  await page.getByRole('button', { name: 'save' }).click();
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce());
  // Both addresses must ask for a square, such as w_48,h_48 for the icon, and still end in the
  // uploaded file.
  const sized = (side: number) => ({ url: expect.stringMatching(`w_${side},h_${side}.*/me.jpg$`) });
  expect(save.mock.lastCall).toEqual(['me', { avatar: { icon: sized(48), thumb: sized(200) } }]);
  await vi.waitFor(() => expect(document.querySelector('.dialog')).toBeNull());
  expect(shownPicture()).toMatch(/me.jpg$/);
});

test('whoever gives up a new picture sees the one that all others see', async () => {
  const save = await takePicture();
  expect(shownPicture()).toMatch(/me.jpg$/);
  expect(document.body.textContent).not.toContain('profile.info.done');
  await page.getByRole('button', { name: 'cancel' }).click();
  await vi.waitFor(() => expect(shownPicture()).not.toMatch(/me.jpg$/));
  // The session's user had a picture before, so giving up has to bring back an address and not an
  // empty place.
  expect(shownPicture()).toBeDefined();
  expect(save).not.toHaveBeenCalled();
});
