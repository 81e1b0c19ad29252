import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

/** The address of a page of the menu, by its English title. */
async function pathOf(page: Page, title: string): Promise<string> {
  const menu = await (await page.request.get('/api/menu')).json();
  const address = JSON.stringify(menu).match(
    new RegExp(
      `"target":\\{"url":"([^"]+)"\\},"config":\\{[^{]*"localization":\\{"en_US":\\{"title":"${title}"`,
    ),
  )?.[1];
  return new URL(address ?? '').pathname;
}

test('what the search has found is marked on the page, also in closed panels', async () => {
  const page = await openApp({ as: 'employee' });
  await page.goto(`${await pathOf(page, 'IT help')}?search=RESTART`);
  const bar = page.getByRole('region', { name: 'Search on this page' });
  await bar.getByRole('button', { name: 'Show in text' }).click();
  await page.locator('mark.selected').filter({ hasText: 'Restart' }).waitFor();
  await bar.getByText('1/1').waitFor();
  await bar.getByRole('button', { name: 'Close search' }).click();
  await bar.waitFor({ state: 'detached' });
  expect(await page.locator('mark').count()).toBe(0);
  expect(new URL(page.url()).search).toBe('');
});

test('a phone leads from the menu to a page, which can be translated', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await page.locator('.bottom-bar').getByText('People').click();
  await page.getByText('Works council').click();
  const translate = page.getByRole('button', { name: 'Translate' });
  await translate.click();
  await page.getByRole('heading', { name: 'Office hours' }).waitFor();
  await page.getByRole('button', { name: 'Show original' }).click();
  await page.getByRole('heading', { name: 'Sprechstunde' }).waitFor();
  await translate.waitFor();
});

test('an address may name a place in a page', async () => {
  const page = await openApp({ as: 'employee' });
  await page.goto(`${await pathOf(page, 'Commissioning')}#curve`);
  const heading = page.getByRole('heading', { name: 'The heating curve' });
  await expect.poll(async () => (await heading.boundingBox())?.y).toBeLessThan(400);
});
