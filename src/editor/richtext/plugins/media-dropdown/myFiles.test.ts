/*
 * Drives a real field and the media library in a browser, in two rounds. The first picks a file
 * and waits for it in the field's value. The second disposes of the field during an upload and
 * checks that the library's host element outlives it until the upload ends.
 */
import type { Editor } from 'hugerte';
import { beforeAll, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { startSandboxSession } from '../../../../../tests/session';
import { RichTextField } from '../../RichTextField';
import { openMyFiles } from './myFiles';

beforeAll(startSandboxSession);

const library = page.getByTestId('my-files-overlay');
/**
 * Counts the div elements directly under the body, where the library puts its host. The field's
 * own place is a main element and stays out of the count.
 */
const hosts = () => document.body.querySelectorAll(':scope > div').length;

test('files go into the text; when the editor goes, the library does as soon as its last file has arrived', async () => {
  const before = hosts();
  const place = document.createElement('main');
  document.body.append(place);
  const field = new RichTextField({ minHeight: 100, contents: { en_US: '<p>One</p>' } });
  field.render(place);
  field.switchLanguage('en_US', true);
  await vi.waitFor(() => expect(field._initDone).toBe(true));

  const editor = field._editor as Editor;
  await openMyFiles(editor);
  await library.getByRole('gridcell', { name: 'wind park Kassel 2026 JPG' }).click();
  await library.getByRole('button', { name: 'Add', exact: true }).click();
  await vi.waitFor(() => expect(field.getValue()).toContain('wind-park-Kassel-2026.jpg'));

  await openMyFiles(editor);
  const arrival = Promise.withResolvers<void>();
  // Kept before the spy replaces it, otherwise the mock would call itself.
  const send = window.fetch;
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    // Holds back the upload alone. Other requests pass, so the library works as usual meanwhile.
    if (input instanceof Request && input.method === 'PUT') await arrival.promise;
    return send(input, init);
  });
  await userEvent.upload(library.getByTestId('upload-input'), new File(['x'], 'late.txt'));
  await expect.element(library.getByTestId('uploading-grid-item')).toBeVisible();
  field.dispose();
  await expect.element(library).not.toBeInTheDocument();
  // The overlay is gone from view, yet its host must still be there for the pending upload.
  expect(hosts()).toBeGreaterThan(before);
  arrival.resolve();
  await vi.waitFor(() => expect(hosts()).toBe(before), 5000);
});
