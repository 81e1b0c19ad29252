/*
 * Drives the library in a browser against a sandbox server that can be told to refuse, delay or
 * replace its answers. Before each test the faults are withdrawn and the cached answers dropped,
 * so that no test lives on what another left. Three mocks play the host, and their calls show what
 * it was told and given.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AppApiClient } from '@/api/typed/client';
import { startSandboxSession } from '../../../tests/session';
import type { MediaEntry } from '../values';
import { myFilesQueryClient } from './data/queries';
import { MyFilesOverlay } from './MyFilesOverlay';

const insertMedia = vi.fn<(entries: MediaEntry[]) => void>();
const setUploadInProgress = vi.fn<(isInProgress: boolean) => void>();
const onDismiss = vi.fn();

beforeAll(startSandboxSession);
beforeEach(async () => {
  // The client is shared by the whole module: a list cached by one test would keep the next from
  // asking, and its fault from striking.
  myFilesQueryClient.clear();
  await fetch('/sandbox/fail', { method: 'DELETE' });
  vi.clearAllMocks();
});

/**
 * A fault names a request by method and path, which may hold a pattern, and says how it is
 * answered and how many times.
 */
const fail = (fault: object) => fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(fault) });

/**
 * isOpen is fixed, so a dismissed library does not vanish here; the tests look at onDismiss
 * instead.
 */
const open = (number?: number) =>
  render(
    <MyFilesOverlay
      {...{ insertMedia, onDismiss, setUploadInProgress }}
      isOpen
      fileRestrictions={{ types: ['image', 'text'], number }}
    />,
  );
const library = page.getByTestId('my-files-overlay');
/**
 * Names match in part, so that "DOCX" is enough, and several tiles may fit.
 */
const tile = (name: string) => library.getByRole('gridcell', { name }).first();

test('of the files that the host can use some are found, looked at, and handed over as they were picked', async () => {
  await open(2);
  await tile('wind park Kassel 2026 JPG').click();
  await library.getByRole('searchbox').fill('hills');
  // Picked under another search than the first file, which is no longer listed but has to stay
  // selected.
  await tile('hills at Malmö 2025 PNG').click();
  await expect.element(library.getByText('wind park')).not.toBeInTheDocument();

  // A second file beyond the limit is only looked at.
  await tile('hills at Malmö 2025 SVG').getByTestId('mimeType-icon').dblClick();
  await expect.element(library.getByRole('heading', { name: 'hills at Malmö 2025.svg' })).toBeVisible();
  await userEvent.keyboard('{Tab}');
  await library.getByRole('button', { name: 'Back' }).click();
  await expect.element(library.getByTestId('footer')).toHaveTextContent('2 files selected');
  await library.getByRole('button', { name: 'Add', exact: true }).click();
  // The order is that of picking, and the file that was only looked at is missing.
  expect(insertMedia.mock.lastCall?.[0].map(({ fileName }) => fileName)).toEqual([
    'wind park Kassel 2026.jpg',
    'hills at Malmö 2025.png',
  ]);
  expect(onDismiss).toHaveBeenCalledOnce();
});

test('an upload that was refused half-way goes on when asked to, and joins the collection it began in', async () => {
  await open();
  await library.getByRole('tab', { name: 'Collections' }).click();
  await library.getByRole('button', { name: /^Autumn/ }).click();
  // The collection has to be open before the upload starts, as the list in view decides where a
  // file goes.
  await expect.element(tile('DOCX')).toBeVisible();

  // In tus the bytes travel by PATCH, so the upload is created and then refused while sending. One
  // failure lets the second try pass.
  await fail({ request: 'PATCH /api/media/tus', status: 403, times: 1 });
  const file = new File(['x'.repeat(60_000)], 'minutes.txt', { type: 'text/plain' });
  await userEvent.upload(library.getByTestId('upload-input'), file);
  await expect.element(library.getByText('Upload failed')).toBeVisible();
  // The first false is reported on mounting, true when the upload starts, and the last false when
  // it fails.
  await vi.waitFor(() => expect(setUploadInProgress.mock.calls.flat()).toEqual([false, true, false]));

  await library.getByRole('button', { name: 'Try again' }).click();
  // The platform counts the file among those of the collection.
  await expect.element(tile('minutes TXT')).toBeVisible();
  await library.getByRole('button', { name: 'Back' }).click();
  await expect.element(library.getByRole('button', { name: /^Autumn.* 56 items/ })).toBeVisible();
});

test('a file that arrives before the list does not make people wait for it anew', async () => {
  // Holds back the first listing for two seconds, so that the upload can overtake it.
  await fail({ request: 'POST /api/medialibrary/entries', delay: 2000, times: 1 });
  const asked = vi.spyOn(AppApiClient.medialibrary, 'list');
  await open();
  await userEvent.upload(
    library.getByTestId('upload-input'),
    new File(['x'], 'rota.txt', { type: 'text/plain' }),
  );
  await expect.element(tile('wind park Kassel 2026 JPG')).toBeVisible();
  // The third argument is the abort signal. Had the upload caused a fresh request in place of the
  // first, this one would be aborted.
  const [, , signal] = asked.mock.calls[0] ?? [];
  expect(signal?.aborted).toBe(false);
  await expect.element(tile('rota TXT')).toBeVisible();
});

test('a library that cannot say who is there closes again, and asks anew at its next opening', async () => {
  await fail({ request: 'GET /api/branch', status: 500, times: 1 });
  const view = await open();
  await vi.waitFor(() => expect(onDismiss).toHaveBeenCalledOnce());
  // Mounting anew stands for the next opening. The cache is not cleared in between, so a failure
  // kept there would show.
  await view.unmount();
  await open();
  await expect.element(tile('wind park Kassel 2026 JPG')).toBeVisible();
});

test('files that did not come can be asked for again where that is said', async () => {
  // So many failures outlast automatic repeats, and the message has to appear.
  await fail({ request: 'POST /api/medialibrary', status: 500, times: 99 });
  await open();
  const again = await vi.waitFor(() => library.getByRole('alert').getByRole('button').element());
  // The fault is lifted before the click, or the new request would fail as well.
  await fetch('/sandbox/fail', { method: 'DELETE' });
  (again as HTMLElement).click();
  await expect.element(tile('wind park Kassel 2026 JPG')).toBeVisible();
});

test('a file of which the platform knows little is told of all the same', async () => {
  // Sent with status 200: the request succeeds, but the details have to cope with null in these
  // fields.
  const body = { fileName: null, size: null, createdBy: null, created: null, thumbnail: null };
  await fail({ request: 'GET /api/media/medium/.*/metadata', status: 200, body });
  await open();
  await tile('wind park Kassel 2026 JPG').getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('menuitem', { name: 'Insights' }).click();
  await expect.element(library.getByText('Where it is used')).toBeVisible();
});

test('Escape leads from a file that the mouse opened to the list, and then out of the library', async () => {
  await open();
  // The mouse may leave no focus in the list, so the second Escape depends on focus being returned
  // to the dialog.
  await tile('wind park Kassel 2026 JPG').dblClick();
  await expect.element(library.getByRole('heading', { name: 'wind park Kassel 2026.jpg' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect
    .element(library.getByRole('heading', { name: 'wind park Kassel 2026.jpg' }))
    .not.toBeInTheDocument();
  // Closing the whole library would remove the heading too; this tells the two apart.
  expect(onDismiss).not.toHaveBeenCalled();
  await userEvent.keyboard('{Escape}');
  await vi.waitFor(() => expect(onDismiss).toHaveBeenCalledOnce());
});
