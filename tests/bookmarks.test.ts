/*
 * Sets a bookmark in the feed, finds the post in the list, takes the bookmark back on the post and
 * returns to the list.
 */
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

test('a bookmarked post is found again, until its bookmark is taken back', async () => {
  const page = await openApp({ as: 'employee' });
  const card = page.locator('.news-feed-post').first();
  await card.getByRole('button', { name: 'Bookmark' }).click();
  await card.getByRole('button', { name: 'Bookmark', pressed: true }).waitFor();

  await page.goto('/bookmarks');
  const bookmarks = page.getByTestId('bookmarks');
  await bookmarks.getByRole('link', { name: 'Our Kassel plant now heats itself' }).press('Enter');
  // The star comes when the buttons are in view.
  await page.getByRole('button', { name: 'Comment' }).scrollIntoViewIfNeeded();
  await page.getByRole('button', { name: 'Bookmark', pressed: true }).press('Enter');
  await page.getByRole('button', { name: 'Bookmark', pressed: false }).waitFor();
  // Goes back instead of loading the list by its address: the list has to drop the post on the way
  // back, too.
  await goBack(page);
  await bookmarks.getByText('You have no bookmarks yet.').waitFor();
  expect(await bookmarks.getByRole('link').count()).toBe(0);
});
