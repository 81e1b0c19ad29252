/*
 * Runs the upload fields of the component sheet in a browser: a picture is uploaded after a
 * cancelled and a failed attempt and then cut, and a 200 MB film is sent while memory and pauses
 * are measured. Both tests share one Vite server, started before them and closed after them, and
 * openFields loads the sheet from it. Failures are ordered by a POST to /sandbox/fail and called
 * off by a DELETE there, which has to come before the step that is meant to succeed.
 */
import { rm, truncate, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { createServer, type ViteDevServer } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openApp } from './app';

/** The sheet of components needs the sources, not the built app. */
let server: ViteDevServer;
let address: string;

beforeAll(async () => {
  server = await createServer({
    logLevel: 'warn',
    server: { port: 4800, host: '127.0.0.1', hmr: false, watch: null },
  });
  await server.listen();
  // Read from the server and not fixed, since Vite moves to another port when 4800 is taken. The
  // origin has no slash at its end, so paths such as /sandbox/fail can be appended as they are.
  address = new URL(server.resolvedUrls?.local[0] ?? '').origin;
}, 120_000);

afterAll(() => server.close());

const openFields = async () => {
  const page = await openApp({ path: `${address}/sandbox/design?section=media` });
  const field = page.getByTestId('file-upload').first();
  // The sources are put together when they are first asked for.
  await field.getByRole('button', { name: 'Add' }).waitFor({ timeout: 60_000 });
  return { page, field };
};
const fail = (page: Page, data: object) => page.request.post(`${address}/sandbox/fail`, { data });
const pick = async (page: Page, open: () => Promise<void>, file: string) => {
  // The wait is registered before open() clicks; begun after the click, it could miss the event.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), open()]);
  await chooser.setFiles(file);
};

declare const longestPause: number;

/** Notes for how long the page could not have shown a typed letter. */
function watchPauses(): void {
  let last = performance.now();
  Object.assign(window, { longestPause: 0 });
  const look = (now: number) => {
    Object.assign(window, { longestPause: Math.max(longestPause, now - last) });
    last = now;
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

test('an editor uploads a picture in spite of a lost connection, and cuts it', {
  timeout: 120_000,
}, async () => {
  const { page, field } = await openFields();
  const fromComputer = async () => {
    await field.getByRole('button', { name: 'Add' }).click();
    await page.getByRole('menuitem', { name: 'From this computer' }).click();
  };
  const picture = 'public/img/shared/logo_en.png';
  // The delay keeps the upload under way long enough for Cancel to find something to take back.
  await fail(page, { request: 'PATCH /api/media/tus', delay: 20_000 });
  await pick(page, fromComputer, picture);
  const takenBack = page.waitForRequest((request) => request.method() === 'DELETE');
  await field.getByRole('button', { name: 'Cancel' }).click();
  await takenBack;

  await page.request.delete(`${address}/sandbox/fail`);
  await fail(page, { request: 'POST /api/media/tus' });
  await pick(page, fromComputer, picture);
  await field.getByText('The upload has failed.').waitFor();
  await page.request.delete(`${address}/sandbox/fail`);
  await field.getByRole('button', { name: 'Try again' }).click();

  await field.getByRole('button', { name: 'edit' }).click();
  const corner = page.locator('.dialog').getByTestId('cut-box-handle-br');
  await corner.hover();
  await page.mouse.down();
  await page.mouse.move(500, 300, { steps: 3 });
  await page.mouse.up();
  await page.getByRole('textbox', { name: 'Alternative text' }).fill('The logo');
  await page.getByRole('button', { name: 'Apply' }).click();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  const stored = await page.getByTestId('post-media').textContent();
  // The crop has to come before the padding to 700 by 394; its own size depends on the drag, so
  // only digits are asked for.
  expect(JSON.parse(stored ?? '').image.en_US.wide.url).toMatch(/c_crop,w_\d+,h_\d+\/c_pad,w_700,h_394/);
  await field.getByRole('button', { name: 'Edit the alternative text' }).waitFor();
});

test('a film of 200 MB fills no memory, holds nothing up, and gets a cover', {
  timeout: 120_000,
}, async () => {
  const { page } = await openFields();
  const film = join(tmpdir(), `film-${process.pid}.mp4`);
  await writeFile(film, '');
  // Sets the length to 209,715,200 bytes without the test having to build that content in its own
  // memory.
  await truncate(film, 200 * 1024 ** 2);
  await page.getByRole('button', { name: 'New video' }).click();
  await page.getByRole('button', { name: 'Upload a video' }).click();
  const session = await page.context().newCDPSession(page);
  const usedMemory = async () => {
    // Without a collection first, garbage would count as used memory and blur the difference.
    await session.send('HeapProfiler.collectGarbage');
    return (await session.send('Runtime.getHeapUsage')).usedSize;
  };
  const before = await usedMemory();
  await page.evaluate(watchPauses);
  await pick(page, () => page.getByRole('button', { name: 'Choose a video' }).click(), film);
  await page.getByRole('progressbar', { name: 'Uploading' }).first().waitFor({ state: 'attached' });
  expect((await usedMemory()) - before).toBeLessThan(50 * 1024 ** 2);
  await page.getByRole('radio', { name: 'Frame at 75' }).check();
  expect(await page.evaluate(() => longestPause)).toBeLessThan(2000);
  await page.getByRole('button', { name: 'Apply' }).click();
  await page.getByTestId('dialog-result').getByText('so_75p').waitFor();
  await rm(film);
});
