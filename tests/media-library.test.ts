/*
 * Writes a post from start to end as an editor: a title picture chosen from the library by
 * keyboard, a second one uploaded into the text, then publishing. The result is read from the API
 * in the end, so it proves what was stored and not just what the editor shows.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

test('a post gets a picture of the media library, and another that was uploaded there', async () => {
  const page = await openApp({ as: 'editor', flags: ['preview_toolbar_media_rework'] });
  await page.getByTestId('header-button-create-post-newspage').click();
  await page.getByTestId('select-channel-dialog-item').filter({ hasText: 'Company news' }).click();
  await page.getByLabel('Title').fill('The turbine stands');

  // By keyboard. Escape closes the library, not the editor behind it.
  const library = page.getByRole('dialog', { name: 'My files' });
  // Looks anew at each call, so it also finds a file that was uploaded after the library had
  // opened.
  const file = (name: string) => library.getByRole('checkbox', { name }).first();
  const source = page.getByTestId('file-upload').getByRole('button', { name: 'Add' });
  // The first round closes the library with Escape and the second opens it again from the same
  // button, which works only if the editor is still there. The second leaves it open for the steps
  // below.
  for (const isFirst of [true, false]) {
    await source.press('Enter');
    await page.getByRole('menuitem', { name: 'My files' }).press('Enter');
    await file('wind park Kassel').waitFor();
    await expect.poll(() => library.locator(':focus').count()).toBe(1);
    if (isFirst) await page.keyboard.press('Escape');
  }
  // Arrows lead through the files, Tab to what can be done with them.
  await file('wind park Kassel').press('ArrowRight');
  // Right and left again lead back to the first file, which Space then selects.
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Space');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await library.getByRole('button', { name: 'Clear selection' }).and(page.locator(':focus')).waitFor();
  // Escape leads from a preview back to where the list was left.
  const menu = library.getByRole('button', { name: 'More actions' }).first();
  await menu.press('Enter');
  await page.getByRole('menuitem', { name: 'Preview' }).press('Enter');
  await library.getByRole('button', { name: 'Back' }).press('Escape');
  await menu.and(page.locator(':focus')).waitFor();
  await library.getByRole('button', { name: 'Add', exact: true }).press('Enter');
  await page.getByLabel('Add an alternative text').and(page.locator(':focus')).waitFor();

  const text = page.frameLocator('.form.editor iframe').locator('body');
  await text.click();
  await page.keyboard.type('It turns, too.');
  await page.getByRole('button', { name: 'Pictures, films and files' }).click();
  await page.getByRole('menuitem', { name: /my files/i }).click();
  await library.getByTestId('upload-input').setInputFiles({
    name: 'rotor.png',
    mimeType: 'image/png',
    buffer: PICTURE,
  });
  await file('rotor').press('Space');
  await library.getByRole('button', { name: 'Add', exact: true }).click();
  // The picture has to stand in the text before publishing, or the stored content could lack it.
  await text.locator('img[src*="rotor"]').waitFor();

  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  await page.locator('.dialog.show').getByText('Publish and notify').click();
  await page.getByText('Published.').waitFor();
  await page.getByText('The turbine stands').first().click();
  await page.waitForURL(/\/article\//);
  // The last part of the address is the id: /article/abc asks for /api/articles/abc. The request
  // carries the cookies of the browser.
  const reply = await page.context().request.get(`/api/articles/${page.url().split('/').at(-1)}`);
  const { image, content } = (await reply.json()).contents.en_US;
  expect(image.original.url).toMatch(/wind.*jpg/);
  // The s flag lets the dot cross line breaks; the order in the pattern asks for the picture after
  // the sentence.
  expect(content).toMatch(/It turns, too\..*<img[^>]+rotor/s);
});
