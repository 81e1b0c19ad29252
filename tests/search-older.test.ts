/*
 * Walks through the search as it looks with the newer versions switched off by flags, once on the
 * desktop page and once on a phone. The desktop test goes from address to page and back again:
 * text, tab and filter are set on the page, read from the URL, then restored by a reload. The
 * phone test closes and reopens the search to see what outlasts it.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

test('the older results page keeps text, tab and filters in its address', async () => {
  const page = await openApp({
    as: 'employee',
    flags: ['-SEARCH_RESULTS_PAGE_V2', '-SEARCH_FLYOUT_V2'],
    path: '/search/R%26D?utm_medium=mail',
  });
  const content = page.locator('.older-search');
  await content.getByRole('link', { name: 'R&D roadmap.pdf' }).first().waitFor();
  await content.getByRole('searchbox').fill('a');
  await content.getByRole('searchbox').press('Enter');
  // The tab label carries the number of hits. Two digits here and one digit after the filter are
  // how the test knows that the filter has taken effect.
  await content.getByRole('tab', { name: /^News \(\d\d\)/ }).click();
  await content.getByRole('button', { name: 'Filter' }).click();
  await content.getByRole('checkbox', { name: 'Leeds' }).check();
  await content.getByRole('tab', { name: /^News \(\d\)/ }).waitFor();
  const { pathname, searchParams } = new URL(page.url());
  // Keys are compared in order, so this also proves that `utm_medium` from the opening address is
  // gone.
  expect([pathname, ...searchParams.keys()]).toEqual(['/search/a', 'type', 'newsChannel']);
  await page.reload();
  await content.getByRole('tab', { name: /^News \(\d\)/, selected: true }).waitFor();
  await content.getByRole('button', { name: 'Clear all' }).click();
  await content.getByRole('tab', { name: /^News \(\d\d\)/ }).waitFor();
});

test('the older search of phones shows each kind in a tab and begins empty the next time', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', flags: ['-MOBILE_SEARCH_V2'] });
  const open = () => page.getByRole('button', { name: 'Search Halvern' }).tap();
  await page.getByRole('link', { name: 'Menu', exact: false }).last().tap();
  await open();
  await page.locator('#app-search-input:focus').pressSequentially('R&D');
  await page.getByRole('tab', { name: 'Files' }).tap();
  await page.getByRole('link', { name: 'R&D roadmap.pdf' }).waitFor();
  await page.getByRole('button', { name: 'Cancel' }).tap();
  await open();
  // The chosen tab outlasts Cancel, while the text does not.
  await page.getByRole('tab', { name: 'Files', selected: true }).waitFor();
  await page.getByText('What are you looking for?').waitFor();
  expect(await page.locator('#app-search-input').inputValue()).toBe('');
});
