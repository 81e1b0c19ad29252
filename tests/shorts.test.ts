/*
 * Takes a short film from watching to publishing on a phone, in one journey with one page. The
 * film chosen from disk and the words typed into the form have to survive a step back and a failed
 * upload, and the caption is finally looked up in the published film. The steps build on each
 * other, so a failure early on stops everything after it.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import { pathOf } from './pathOf';

test('on a phone an employee watches a short film, then makes one', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  const address = await pathOf(page, 'Brand and templates');
  await page.goto(address);
  await page.getByRole('button', { name: 'Short film: Forty seconds on the test bench', exact: true }).tap();
  await page.waitForFunction(
    () => document.querySelector<HTMLVideoElement>('.overlay video')?.paused === false,
  );

  await page.goto(address);
  await page.getByRole('button', { name: 'Add a short film' }).tap();
  // Starts listening before the tap and is awaited after it. An `await` here would block for good,
  // and listening later could miss the event.
  const choice = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose a film' }).tap();
  await (await choice).setFiles('sandbox/media/wind-film.webm');
  await page.getByText('This one is wider than high.').waitFor();
  await page.getByRole('button', { name: 'Next', exact: true }).tap();

  const form = page.getByRole('dialog', { name: 'Publish a short film' });
  await form.getByRole('button', { name: 'Publish' }).tap();
  await form.getByText('Please choose a channel.').waitFor();
  await form.locator('input[name=caption]:focus').waitFor();
  // The ampersand and the angle brackets have to come back as they were typed, in the list as well
  // as in the player.
  await form.getByLabel('Caption').fill('Wind & <weather> over the new hall');
  await form.getByRole('combobox', { name: 'Channel' }).tap();
  await page.getByRole('option', { name: 'Pictures of the week' }).tap();
  expect(await form.getByLabel('E-mail').isDisabled()).toBe(true);
  // Another look at the film costs nothing that was written.
  await form.getByRole('button', { name: 'Back' }).tap();
  await page.getByRole('button', { name: 'Next', exact: true }).tap();
  // Nor does a failure: the film may be nowhere else.
  await page.context().request.post('/sandbox/fail', {
    data: { request: 'POST /api/channels', status: 500, times: 1 },
  });
  await form.getByRole('button', { name: 'Publish' }).tap();
  await page.getByRole('button', { name: 'Try again' }).tap();

  await page.getByText('Your film is online.').waitFor();
  await page.getByRole('button', { name: 'Short film: Wind & <weather> over the new hall' }).waitFor();
  await page.getByRole('button', { name: 'View', exact: true }).tap();
  await page.locator('.overlay').getByText('Wind & <weather> over the new hall').first().waitFor();
});
