import { chromium } from 'playwright';
import { expect, inject, test } from 'vitest';
import { findChromium } from '../scripts/chromium.mjs';
import { measureFirstCard } from '../scripts/first-card.mjs';
import { FIRST_PAGE_BUDGET, sizeOf } from '../scripts/first-page-size';
import { openApp } from './app';

declare const firstPage: { shownAt?: number };

/** What may have come until the first news card shows on a phone, in KB: code, texts, answers and fonts. */
const FIRST_CARD_BUDGET = 350;
const HEADLINE = '.news-feed-post-headline';

/** Notes when the first post is drawn, before the page is shown. What a card asks for once it stands comes later. */
function watchFirstPage(headline: string): void {
  Object.assign(window, { firstPage: {} });
  for (const name of ['appendChild', 'insertBefore'] as const) {
    const insert = Node.prototype[name] as (...nodes: Node[]) => Node;
    Object.assign(Node.prototype, {
      [name](this: Node, ...nodes: Node[]) {
        const [added] = nodes;
        if (added instanceof Element && added.matches(headline)) firstPage.shownAt ??= performance.now();
        return insert.apply(this, nodes);
      },
    });
  }
}

/** The code and style sheets that the page has asked for, in all or until the first post. */
function listFiles(when: string): string[] {
  const end = when === 'all' ? Number.POSITIVE_INFINITY : (firstPage.shownAt ?? 0);
  return performance
    .getEntriesByType('resource')
    .filter(({ name, startTime }) => /\.(?:js|css)$/.test(name) && startTime < end)
    .map(({ name }) => new URL(name).pathname.slice(1));
}

const listBlocking = (): string[] =>
  performance
    .getEntriesByType('resource')
    .filter((entry) => entry.toJSON().renderBlockingStatus === 'blocking')
    .map(({ name }) => name);

test.each(['desktop', 'phone'] as const)(
  'on the %s the first page loads what the build says, within the budget',
  async (size) => {
    const files = inject('firstPage')[size];
    const page = await openApp({ as: 'employee', size, before: `(${watchFirstPage})('${HEADLINE}')` });
    await page.locator(HEADLINE).first().waitFor();
    const loaded = await page.evaluate(listFiles, 'first');
    expect(loaded.length).toBeGreaterThan(0);
    expect(loaded.filter((name) => !(name in files))).toEqual([]);
    // The frame around the page belongs to it and may come a moment later.
    await expect
      .poll(() => page.evaluate(listFiles, 'all'))
      .toEqual(expect.arrayContaining(Object.keys(files)));
    expect(sizeOf(files)).toBeLessThan(FIRST_PAGE_BUDGET);
    expect(await page.evaluate(listBlocking), 'keep the screen white until they come').toEqual([]);
  },
);

test('each heavier surface stays within its budget', () => {
  expect(inject('surfaces').filter(({ size, budget }) => size > budget)).toEqual([]);
});

test('what is asked for ahead is not asked for again', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', locale: 'de_DE' });
  await page.locator(HEADLINE).first().waitFor();
  const paths = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname),
  );
  const ahead = paths.filter((path) => /ozu\.|^\/(?:app|build)\.json|\/dashboard$|^\/api\/menu$/.test(path));
  expect(ahead.map((path) => path.replace(/\w{24}/, 'ID')).sort()).toEqual([
    '/api/menu',
    '/api/menu/ID/dashboard',
    '/app.json',
    '/build.json',
    '/resources/ozu.de_DE.json',
    '/shared/resources/ozu.de_DE.json',
  ]);
});

test('the first news card waits for little on a poor line', async () => {
  const browser = await chromium.launch({ executablePath: findChromium() ?? undefined });
  const { bytes } = await measureFirstCard(browser, inject('address'));
  await browser.close();
  expect(bytes / 1024).toBeLessThan(FIRST_CARD_BUDGET);
});
