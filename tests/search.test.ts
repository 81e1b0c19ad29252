/*
 * Tests the search on a desktop, from the flyout under the header to the page with all results.
 * The address is the state that the tests lean on: tab, filter and period are read from it, and
 * reloads, Back and Forward have to bring the same view again. Failures are produced in two ways,
 * by telling the sandbox to fail or by intercepting requests in the browser. Counts are matched by
 * their number of digits, so the tests depend on how many records the sandbox holds.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

const field = (page: Page) => page.getByRole('searchbox').first();
const results = (page: Page) => page.getByTestId('search-container');

test('from the header a misspelt name leads to the person, and Enter to all results', async () => {
  const page = await openApp({ as: 'employee' });
  await field(page).fill('Krüeger');
  const hit = page.getByTestId('search-flyout').getByRole('link', { name: 'Beate Krüger', exact: true });
  // `press` first puts the focus on the link. Escape therefore has to close the flyout and also
  // hand the focus back to the input, which is checked below.
  await hit.press('Escape');
  await hit.waitFor({ state: 'hidden' });
  expect(await field(page).evaluate((input) => input === document.activeElement)).toBe(true);

  await field(page).fill('heat pump');
  await page.getByTestId('search-flyout').getByRole('link', { name: 'Heat pumps for staff' }).waitFor();
  // Magnified to twice its size the page has half the room.
  await page.setViewportSize({ width: 640, height: 400 });
  // `boundingBox` gives null for an element that is not visible. The zeros then fail the check of
  // the width, so a missing flyout cannot pass for one that fits.
  const { width, y, height } = (await page.getByTestId('search-flyout').boundingBox()) ?? {
    width: 0,
    y: 0,
    height: 0,
  };
  expect(width).toBeGreaterThan(600);
  // The lower edge has to lie within the 400 pixels of the window, or the last hits would be out
  // of reach.
  expect(y + height).toBeLessThan(400);
  await page.setViewportSize({ width: 1280, height: 800 });
  await field(page).press('Enter');
  await results(page).getByRole('heading', { name: 'Microsoft 365' }).waitFor();
  await field(page).fill('R&D');
  await field(page).press('Enter');
  await results(page).getByRole('link', { name: 'R&D roadmap.pdf' }).waitFor();
  // Each Enter made an entry in the history, so one step back brings the earlier text into the
  // field along with its results.
  await goBack(page);
  await results(page).getByRole('link', { name: 'Heat pumps for staff' }).waitFor();
  expect(await field(page).inputValue()).toBe('heat pump');
});

test('what is chosen among the results stands in the address, and goes back and forth', async () => {
  const page = await openApp({ as: 'employee', path: '/search/a' });
  await results(page).getByRole('button', { name: 'Show all in News' }).click();
  // The button that was pressed belongs to the view that has just been left. The focus has to move
  // to the first hit, or people at a keyboard would start again at the top of the page.
  await results(page).locator('article a:focus').waitFor();
  expect(await field(page).inputValue()).toBe('a');
  await results(page).getByRole('button', { name: 'Channel' }).click();
  await results(page).getByRole('button', { name: 'Leeds' }).click();
  await results(page).locator('[aria-pressed="true"]:focus', { hasText: 'Leeds' }).waitFor();
  const count = results(page).getByRole('region', { name: 'News' }).locator('.count');
  // One digit followed by a space: "7 results" matches, "17 results" does not. The filter has to
  // bring the number below ten.
  await expect.poll(() => count.textContent()).toMatch(/^\d result/);
  // Taken only after the count has changed, so that the address already holds the filter. Going
  // forward must lead to exactly this address.
  const filtered = page.url();
  await page.reload();
  await results(page).getByRole('button', { name: 'Leeds', pressed: true }).waitFor();

  await goBack(page);
  await expect.poll(() => count.textContent()).toMatch(/^\d\d result/);
  await page.goForward();
  await results(page).getByRole('button', { name: 'Leeds', pressed: true }).waitFor();
  expect(page.url()).toBe(filtered);

  // A link may name days that are none of the periods on offer.
  await page.goto('/search?q=a&s=news&updatedAt_from=2020-01-01&updatedAt_to=2020-01-03');
  // The pattern wants a zero and a space, so "10 results" could not be mistaken for an empty list.
  await expect.poll(() => count.textContent()).toMatch(/^0 /);
  await results(page).getByRole('combobox', { name: 'Limit results to a period' }).click();
  await page.getByRole('option', { name: 'Any time' }).click();
  await expect.poll(() => count.textContent()).toMatch(/^\d\d result/);

  await page.goto('/search?q=a');
  await results(page).getByRole('button', { name: 'Show all in Files' }).click();
  await results(page).locator('article a:focus').waitFor();
  // The button sits far down the page. The new list has to begin near the top, and Back has to
  // return to the depth where the button was pressed.
  expect(await page.evaluate(() => scrollY)).toBeLessThan(100);
  await goBack(page);
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(500);
});

test('a page that could not be loaded waits for the next press, and a hit leads there and back', async () => {
  const page = await openApp({ as: 'employee', path: '/search?q=and&s=news' });
  const articles = results(page).getByRole('article');
  await articles.nth(9).waitFor();
  // Has no `times`, so the search keeps failing until the fault is deleted below. Any further
  // attempt in between would be counted too.
  await page.request.post('/sandbox/fail', { data: { request: 'POST /api/search$', status: 500 } });
  let failures = 0;
  page.on('response', (response) => {
    if (response.status() === 500) failures++;
  });
  const more = results(page).getByRole('button', { name: 'Load more' });
  // Scrolling the button into view is enough to ask for the next page; nothing has been pressed
  // yet.
  await more.scrollIntoViewIfNeeded();
  await results(page).getByRole('alert').waitFor();
  await more.hover();
  // One failure and still ten articles: neither the button staying in view nor the pointer above
  // it has sent the request again.
  expect([failures, await articles.count()]).toEqual([1, 10]);
  await page.request.delete('/sandbox/fail');
  // The button goes with the last page, and the keyboard goes on at what has come.
  await more.press('Enter');
  // Index 10 is the eleventh article, the first one of the page that was added.
  await articles.nth(10).locator('a:focus').waitFor();

  await articles.first().getByRole('link').first().click();
  await page.waitForURL('**/content/news/**');
  await goBack(page);
  await articles.first().waitFor();
});

test('what is missing among the results says so, and comes with another try', async () => {
  const page = await openApp({ as: 'employee' });
  let isDown = true;
  // Set up before the page is opened, as the searches start with it. Only a request whose list of
  // types is exactly `post` fails, so the other sections still get their hits. `isDown` is read
  // anew for each request, so changing it is enough to let the next try through.
  await page.route('**/api/search', (route) =>
    isDown && route.request().postData()?.includes('"types":["post"]')
      ? route.fulfill({ status: 500, body: '{}' })
      : route.continue(),
  );
  await page.goto('/search?q=pump');
  const news = results(page).getByRole('region', { name: 'News' });
  await news.getByText('The search did not work').waitFor();
  await results(page).getByRole('link', { name: 'Heat pumps for staff' }).waitFor();
  isDown = false;
  await news.getByRole('button', { name: 'Try again' }).click();
  await news.getByRole('link', { name: 'The quietest pump we have ever built' }).waitFor();
});

test('a connected system shows its hits after the sign-in there', async () => {
  const page = await openApp({ as: 'employee', path: '/search?q=firmware&s=atlassian' });
  await results(page).getByRole('button', { name: 'Sign in', exact: true }).click();
  await results(page).getByRole('link', { name: 'Heat pump firmware: release notes' }).waitFor();
});

test('with the large menu the results scroll beside the sections, and the page around them stays', async () => {
  const flags = ['INTRANET_MEGA_MENU', '-INTRANET_FLOATING_NAVIGATION'];
  const page = await openApp({ as: 'employee', flags, path: '/search?q=a' });
  await results(page).getByRole('heading', { name: 'Microsoft 365' }).waitFor();
  // The height of a document is never less than that of its window. In a window 800 pixels high,
  // exactly 800 means that nothing is left to scroll outside the results. The heading is awaited
  // first, since a page without hits would be short anyway.
  expect(await page.evaluate(() => document.documentElement.scrollHeight)).toBe(800);
});
