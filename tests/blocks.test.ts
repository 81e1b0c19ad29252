/*
 * Opens pages and posts made of blocks and checks that their parts show, react and keep their
 * place. Most tests start from the page "Brand and templates", whose address pathOf looks up in
 * the page that openApp has opened. The plugin is the one part that lives in a frame and is
 * searched through it.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';
import { pathOf } from './pathOf';

/** The page that holds everything that can stand in one. */
async function openBlocksPage(size: 'desktop' | 'phone'): Promise<Page> {
  const page = await openApp({ as: 'employee', size });
  await page.goto(await pathOf(page, 'Brand and templates'));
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
  // The plugin shows the locale that openApp signs in with unless told otherwise.
  await plugin.getByText('en_US').waitFor();
  await plugin.getByRole('link').click();
  // Looked for in the page, not in the frame: the link inside the plugin has to move the client
  // around it.
  await page.locator('.news-feed-post-headline').first().waitFor();
});

/** How far what stood on the page has been moved by what came later. */
const measureShift = () =>
  new Promise<number>((answer) => {
    // `buffered` also hands over the shifts from before the observer existed. Shifts of 0.04 and
    // 0.03 add up to 0.07, which stays below the limit of 0.1.
    new PerformanceObserver((list) => {
      const shifts = list.getEntries() as Array<PerformanceEntry & { value: number }>;
      answer(shifts.reduce((sum, { value }) => sum + value, 0));
    }).observe({ type: 'layout-shift', buffered: true });
    // Without any shift the observer is not called, and this answers 0. After an earlier answer it
    // changes nothing, as a promise settles once.
    setTimeout(() => answer(0), 500);
  });

test('on a phone the blocks come with the text, and a panel opens at a tap', async () => {
  const page = await openBlocksPage('phone');
  expect(await page.evaluate(measureShift)).toBeLessThan(0.1);
  await page.getByRole('button', { name: 'Who pays for printing?' }).tap();
  await page.getByText('Small jobs are free').waitFor();
  // The width of the phone's window; a block that sticks out would make it larger.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390);
});

test('on a phone whoever presses the floating button is asked, above the page, where to write', async () => {
  const page = await openApp({ as: 'editor', size: 'phone' });
  await page.goto(await pathOf(page, 'Brand and templates'));
  await page.getByRole('button', { name: 'What would you like to share?' }).tap();
  await page.getByRole('dialog').getByRole('button', { name: 'Company news' }).tap();
  await page.getByRole('textbox', { name: 'Title' }).waitFor();
});

test("who opens a post by its address sees the company's own widget in it", async () => {
  const page = await openApp({ as: 'employee' });
  const address = await page
    .getByRole('link', { name: 'Our Kassel plant now heats itself' })
    .first()
    .getAttribute('href');
  await page.goto(address ?? '');
  await page.locator('.news-detail-post-content').getByText('412 MWh').waitFor();
});
