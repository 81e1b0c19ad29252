import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

/** The page that holds everything that can stand in one. */
async function openBlocksPage(size: 'desktop' | 'phone'): Promise<Page> {
  const page = await openApp({ as: 'employee', size });
  const menu = await (await page.request.get('/api/menu')).json();
  const entries = menu.children.data.flatMap(
    (entry: { children: { data: unknown[] } }) => entry.children.data,
  );
  const entry = entries.find(
    ({ config }: { config: { localization: { en_US: { title: string } } } }) =>
      config.localization.en_US.title === 'Brand and templates',
  );
  await page.goto(new URL(entry.target.url).pathname);
  await page.getByText('Hello Lena').waitFor();
  return page;
}

test('an employee reads a page with every block, and its plugin leads back into the client', async () => {
  const page = await openBlocksPage('desktop');
  const texts = page.locator('.rich-text');
  // A widget of the company's own, whose settings are a list.
  await texts.locator('halvern-energy').getByText('412 MWh').waitFor();
  await texts.getByRole('link', { name: 'Karl-Heinz Brandt' }).waitFor();
  await texts.getByRole('link', { name: 'Download letter.docx' }).waitFor();

  const question = texts.getByRole('button', { name: 'Which font do I take?' });
  await question.focus();
  await page.keyboard.press('Enter');
  await texts.getByText('Headings: semi-bold').waitFor();
  expect(await question.getAttribute('aria-expanded')).toBe('true');

  const plugin = page.frameLocator('[data-testid="plugin-widget-iframe"]');
  await plugin.getByText('en_US').waitFor();
  await plugin.getByRole('link').click();
  await page.locator('.news-feed-post-headline').first().waitFor();
});

test('on a phone a panel opens at a tap', async () => {
  const page = await openBlocksPage('phone');
  await page.getByRole('button', { name: 'Who pays for printing?' }).tap();
  await page.getByText('Small jobs are free').waitFor();
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390);
});
