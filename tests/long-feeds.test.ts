/*
 * Checks how the news feed behaves when it is long and when it is idle. The first test fills it,
 * scrolls far down, opens a post and comes back; the second looks for animations without an end.
 */
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

test('whoever comes back from a post finds a long feed where they left it', async () => {
  const page = await openApp({ as: 'employee' });
  // Signs in again with more entries; the reload below lets the page fetch them.
  await page.request.post('/sandbox/sign-in?as=employee&entries=300');
  await page.reload();
  await page.getByRole('switch', { name: 'Latest posts' }).click();
  const cards = page.locator('.news-feed-list > * > article');
  const last = cards.last();
  // Each look at the end brings the next posts.
  await expect
    .poll(async () => {
      await last.scrollIntoViewIfNeeded();
      return Number(await last.getAttribute('aria-posinset'));
    })
    .toBeGreaterThan(100);
  // The last card stands beyond position 100, yet far fewer are in the document, so an index among
  // the cards says nothing about the place in the feed.
  expect(await cards.count()).toBeLessThan(40);

  await page.evaluate(() => window.scrollTo(0, document.body.scrollHeight / 2));
  const positionInTheMiddle = () =>
    page.evaluate(
      () => document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.closest('article')?.ariaPosInSet,
    );
  await expect.poll(positionInTheMiddle).toBeTruthy();
  // Found by its position in the feed, which still names the same post after the cards have been
  // drawn anew.
  const post = page.locator(`article[aria-posinset="${await positionInTheMiddle()}"]`);
  const link = post.locator('.news-feed-post-published').first();
  await link.scrollIntoViewIfNeeded();
  // Measured after the scrolling and relative to the window, so an equal box means the same place
  // on the screen.
  const place = await post.boundingBox();
  await link.click();
  await page.locator('.feed-post-detail').waitFor();
  await goBack(page);
  await expect.poll(() => post.boundingBox()).toEqual(place);
});

test('a feed that has come stands still, beyond the screen as well', async () => {
  const page = await openApp({ as: 'employee' });
  await page.locator('.news-feed-list article').nth(3).waitFor({ state: 'attached' });
  // What turns for ever costs the battery, and slows down every window above it.
  const turning = () =>
    page.evaluate(() =>
      document
        .getAnimations()
        .filter(({ effect }) => effect?.getTiming().iterations === Number.POSITIVE_INFINITY)
        .map(({ effect }) => (effect as KeyframeEffect).target?.closest('[class]')?.className),
    );
  await expect.poll(turning).toEqual([]);
});
