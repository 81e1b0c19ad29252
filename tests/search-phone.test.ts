/*
 * Follows the phone search through typing, sorting, filtering, leaving and coming back. Some tests
 * enter through the menu with `openSearch`, others open `/search-mobile` directly, and the text is
 * read from the same input in each case. What is on screen is compared before and after a step
 * such as Back, a reload or a sign-in, so the order of steps within a test matters. Scroll
 * positions are polled, because they settle only some time after the tap that causes them.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const field = (page: Page) => page.locator('#app-search-input');

/**
 * Returns only when the input has the focus, so that a caller can type at once without losing the
 * first letters.
 */
async function openSearch(page: Page): Promise<void> {
  await page.getByRole('link', { name: 'Menu', exact: false }).last().tap();
  await page.getByRole('button', { name: 'Search Halvern' }).tap();
  await page.locator('#app-search-input:focus').waitFor();
}

test('a phone searches while one types, and filters that leave nothing can be taken back', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await openSearch(page);
  await field(page).pressSequentially('a');
  await page.getByRole('button', { name: /^News, \d+ results/ }).tap();
  const sorting = page.getByRole('dialog', { name: 'Sort results' });
  await page.getByRole('button', { name: 'Sort results' }).tap();
  await sorting.getByText('Newest first').tap();
  // Close drops the choice made in the sheet. That is why the same entry is tapped again below,
  // this time followed by Apply.
  await sorting.getByRole('button', { name: 'Close' }).tap();
  // Nothing has been applied yet.
  await page.getByRole('button', { name: 'Sort results' }).tap();
  await sorting.getByText('Newest first').tap();
  await sorting.getByRole('button', { name: 'Apply' }).tap();
  await page.getByRole('button', { name: 'Filter results' }).tap();
  // The sheet changes its name when one goes from the list of filters into a single one. The
  // pattern matches both names, so one locator serves throughout.
  const sheet = page.getByRole('dialog', { name: /Filters|Channel/ });
  await sheet.getByRole('button', { name: 'Channel' }).tap();
  await sheet.getByText('Leeds').tap();
  await sheet.getByRole('button', { name: /^Show results \(\d\)/ }).tap();

  // A new text keeps the filter and the sorting. The post exists but is not from the chosen
  // channel, so it turns up only once the filters are cleared.
  await field(page).fill('canteen salt');
  await page.getByText('No results for “canteen salt”').waitFor();
  await page.getByRole('button', { name: 'Sorted by: Newest first' }).waitFor();
  await page.getByRole('button', { name: 'Filter results' }).tap();
  await sheet.getByRole('button', { name: 'Clear all filters' }).tap();
  await sheet.getByRole('button', { name: 'Close' }).tap();
  await page.getByRole('link', { name: /^The canteen cooks with less salt/ }).tap();
  await page.locator('.feed-post-page').getByRole('button', { name: 'Back' }).tap();
  expect(await field(page).inputValue()).toBe('canteen salt');
});

test('Back from one kind of results leads to all of them, where they were left', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/search-mobile' });
  await field(page).fill('a');
  const results = page.getByTestId('mobile-search-overlay');
  const position = () => results.evaluate(({ scrollTop }) => scrollTop);
  const showAll = results.getByRole('button', { name: /Show all in People/ });
  await showAll.tap();
  await expect.poll(position).toBe(0);
  await page.goBack();
  await showAll.waitFor();
  // The list had been scrolled to reach the button, so a position near zero would mean that Back
  // had started it afresh.
  await expect.poll(position).toBeGreaterThan(100);
  // Phones load a page anew by themselves.
  await showAll.tap();
  await page.reload();
  await page.getByRole('button', { name: /^People, /, pressed: true }).waitFor();
  await page.goBack();
  await showAll.waitFor();
});

test('other results begin with the first, and a search goes on after the sign-in at a connected system', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/search-mobile' });
  await field(page).fill('a');
  const results = page.getByTestId('mobile-search-overlay');
  await results.getByRole('heading', { name: 'Apps' }).scrollIntoViewIfNeeded();
  const position = () => results.evaluate(({ scrollTop }) => scrollTop);
  // Makes sure that the list really is scrolled down; otherwise the zero expected after the next
  // text would prove nothing.
  expect(await position()).toBeGreaterThan(500);
  await field(page).fill('budget');
  await expect.poll(position).toBe(0);
  await page.getByRole('button', { name: 'Confluence, Sign-in needed' }).tap();
  await page.getByRole('button', { name: 'Sign in', exact: true }).tap();
  // Either the system's count or one of its hits may show first. Both may also be there together,
  // and `first` keeps the locator from failing on two matches.
  await page
    .getByRole('button', { name: /^Confluence, \d/ })
    .or(results.getByText('Trade fair stand'))
    .first()
    .waitFor();
  expect(await field(page).inputValue()).toBe('budget');
  // It is not taken up again when it was closed in the meantime.
  await page.getByRole('button', { name: 'Back' }).last().tap();
  // The reload must not come before the search has closed, or it would be taken up again with its
  // text.
  await field(page).waitFor({ state: 'detached' });
  await page.reload();
  await openSearch(page);
  expect(await field(page).inputValue()).toBe('');
});
