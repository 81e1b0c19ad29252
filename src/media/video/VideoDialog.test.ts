/*
 * Drives the video dialog in a browser page, finding its parts by the texts editors see. The
 * upload, the file picker and the question for the supported types are replaced before each test,
 * and the last test also replaces the sending of requests. A test opens the dialog through `open`,
 * works on it with real clicks and keys, and mostly reads the outcome from `onDoneCallback`. That
 * callback and `upload` are shared by all tests, so their calls must be cleared in between.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { tracking } from '@/api/legacy/operations/tracking';
import { AppApiClient } from '@/api/typed/client';
import '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { notePresses } from '@/core/ui/lastPress';
import { openDialogs } from '@/design/legacy/openDialogs';
import { WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import english from '../../../resources/ozu.en_US.json';
import { mediaLibraryApi } from '../MediaLibraryApi';
import type { VideoValue } from '../values';
import { frameOf } from './posters';
import { VideoDialog } from './VideoDialog';

// The tests find buttons by their English names, so the texts have to be there before a dialog is
// built.
for (const [key, text] of Object.entries(english)) i18n.set(key, text);

/**
 * An address below the platform's own media path makes the dialog open the upload step instead of
 * the address step.
 */
const folder = `${App.system.baseURL}/api/media/acme`;
const film = { url: `${folder}/video/upload/v1/clip.mp4`, width: 640, height: 360 };
const upload = vi.spyOn(mediaLibraryApi, 'uploadAndRegister');
const onDoneCallback = vi.fn();
const answer = vi.fn<() => Promise<Response>>();

beforeEach(() => {
  onDoneCallback.mockClear();
  // A reset also drops one-time results that a failed test has left unused; clearing alone would
  // keep them.
  upload.mockReset();
  vi.spyOn(tracking, 'trackFileUpload').mockReturnValue();
  vi.spyOn(AppApiClient.media, 'getSupportedVideoMimeTypes').mockRejectedValue(new Error('offline'));
  vi.spyOn(getRuntimeAdapter(), 'requestFile').mockImplementation((_request, pick) =>
    pick(new WebFileHandle(new Blob(['a']), 'a')),
  );
});

afterEach(() => {
  // Object.values makes its own list first, so the loop holds even if hiding takes a dialog out of
  // openDialogs.
  for (const dialog of Object.values(openDialogs)) dialog.hide();
  document.body.replaceChildren();
});

const open = async (data?: VideoValue) => {
  const dialog = new VideoDialog({ data, onDoneCallback });
  await dialog.show();
  return dialog;
};
const apply = page.getByRole('button', { name: 'Apply' });

test('an uploaded film can be kept whatever becomes of its picture', async () => {
  await open();
  // The chooser is not a step, so there is no film to confirm yet.
  await expect.element(apply).toBeDisabled();
  await page.getByRole('button', { name: 'Upload a video' }).click();
  const resourceInfo = { ...film, bytes: 5 };
  upload.mockResolvedValueOnce({ id: 'm1', created: '', resourceInfo });
  await page.getByRole('button', { name: 'Choose a video' }).click();
  await page.getByRole('radio', { name: 'Frame at 50' }).click({ force: true });

  // The failed picture must end the busy state, or Apply would stay disabled, and must leave the
  // chosen frame at 50 in place.
  upload.mockRejectedValueOnce(new Error('failed'));
  await page.getByRole('button', { name: 'Choose a picture' }).click();
  await apply.click();
  await vi.waitFor(() => expect(onDoneCallback).toHaveBeenCalledOnce());
  expect(onDoneCallback.mock.lastCall?.[0]).toMatchObject({ ...film, size: 5, thumbnail: frameOf(film, 50) });
});

// No choice stands for a frame at 10 percent, so nothing is checked, yet Apply must hand that
// picture back unchanged.
test.each([
  [frameOf(film, 10), undefined],
  [frameOf(film, 75), 'Frame at 75 percent of the video'],
  [{ url: 'own.png' }, 'Your own picture'],
])('the stored picture %o is marked', async (thumbnail, name) => {
  await open({ ...film, thumbnail });
  const chosen = document.querySelector('input:checked')?.getAttribute('aria-label');
  expect(chosen ?? undefined).toBe(name);
  await apply.click();
  await vi.waitFor(() => expect(onDoneCallback.mock.lastCall?.[0].thumbnail).toEqual(thumbnail));
});

// The first press replaces the chooser with the address step and focuses its field; the second
// must not take the focus away.
test('whoever presses twice to come to the address writes it', async () => {
  notePresses();
  await open();
  const button = page.getByRole('button', { name: 'From another service' });
  // The second press finds something else there.
  await button.dblClick({ position: { x: 9, y: 9 } });
  await expect.element(page.getByPlaceholder('Address of the video')).toHaveFocus();
});

test('another address loses the picture of the old film, and a cancelled search inserts nothing', async () => {
  vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (this: XMLHttpRequest) {
    void answer().then(async (reply) => {
      // Both are read-only on a request, so properties of its own have to cover them.
      Object.defineProperties(this, {
        status: { value: reply.status },
        responseText: { value: await reply.text() },
      });
      this.onloadend?.(new ProgressEvent('loadend'));
    });
  });
  const dialog = await open({ url: 'https://vimeo.com/1', thumbnail: { url: 'old.jpg' } });
  const input = page.getByPlaceholder('Address of the video');
  await userEvent.fill(input, 'https://vimeo.com/2');
  expect(dialog.serializeData()).toMatchObject({ url: 'https://vimeo.com/2', thumbnail: undefined });

  // Neither the type nor the ending of the address makes this a film, and the provider's name
  // selects the message about sharing.
  answer.mockResolvedValueOnce(Response.json({ type: 'rich', provider_name: 'Vimeo' }));
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('The owner of this video')).toBeInTheDocument();
  await expect.element(apply).toBeEnabled();

  // The reply is held back so that Cancel comes while the lookup is still under way.
  const { promise, resolve } = Promise.withResolvers<Response>();
  answer.mockReturnValueOnce(promise);
  await apply.click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  // This reply describes a playable film, so nothing but the cancelling can keep the callback from
  // being called.
  resolve(Response.json({ type: 'video', html: '<iframe src="a"></iframe>' }));
  // Lets the reply work its way through the waiting promises; checked earlier, the expectation
  // would prove nothing.
  await new Promise((done) => setTimeout(done));
  expect(onDoneCallback).not.toHaveBeenCalled();
});
