/*
 * Checks how content pages are found, reached, laid out and printed. Many tests take an address
 * from pathOf, add a query or a fragment, and then measure the result in the browser: scroll
 * position, element boxes, computed styles. Such measurements do not wait by themselves, so a wait
 * for visible content comes first or the measurement is polled. Some tests put a link of their own
 * into the page to try navigation from within the text.
 */
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';
import { pathOf } from './pathOf';

test('what the search has found is marked on the page, also in closed panels', async () => {
  const page = await openApp({ as: 'employee' });
  // The term comes with the address, so the search bar has to open without anybody typing.
  await page.goto(`${await pathOf(page, 'IT help')}?search=RESTART`);
  const bar = page.getByRole('region', { name: 'Search on this page' });
  await bar.getByRole('button', { name: 'Show in text' }).click();
  await page.locator('mark.selected').filter({ hasText: 'Restart' }).waitFor();
  await bar.getByText('1/1').waitFor();
  await bar.getByRole('button', { name: 'Close search' }).click();
  await bar.waitFor({ state: 'detached' });
  // Neither count() nor url() waits, so both are read after the bar has gone. Closing it must take
  // away the marks and the query in the address.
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
  // The locator is looked up anew with each use, so this finds the button that has returned after
  // "Show original".
  await translate.waitFor();
});

test('a phone keeps the words of a wide table whole: the table scrolls', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await page.goto(await pathOf(page, 'Safety'));
  const table = page.locator('.table-wrap');
  await table.waitFor();
  // The wrapper's content is wider than the wrapper itself, so the table overflows inside it
  // instead of squeezing its columns.
  expect(await table.evaluate(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)).toBe(true);
});

test.each([
  ['Commissioning', 'curve', 'The heating curve'],
  // Made with the content designer, inside a closed panel.
  ['Heat pumps for staff', 'leaving', 'The pump stays yours'],
])('an address may name a place in the page "%s"', async (title, place, text) => {
  const page = await openApp({ as: 'employee' });
  await page.goto(`${await pathOf(page, title)}#${place}`);
  // The text makes sure that the id sits on the intended passage and not on some other element.
  const goal = page.locator(`#${place}`).filter({ hasText: text });
  await goal.waitFor();
  // Runs in the browser and wants the whole element inside the window. In a window 800 pixels
  // high, a top of 120 and a bottom of 160 pass, while a bottom of 830 fails. An element that is
  // not displayed has a box of zeros and fails on its top.
  const isInView = (element: Element) => {
    const { top, bottom } = element.getBoundingClientRect();
    return top > 0 && bottom < innerHeight;
  };
  await expect.poll(() => goal.evaluate(isInView)).toBe(true);

  // So may a link on the page itself.
  await page.locator('.rich-text, [data-testid="content-document"]').evaluate((text, hash) => {
    // The function runs in the browser and cannot see the variables of the test, so the hash comes
    // in as an argument.
    text.insertAdjacentHTML('afterbegin', `<a href="${hash}">Down there</a>`);
  }, `#${place}`);
  await page.getByText('Down there').scrollIntoViewIfNeeded();
  // The goal must be out of view before the click, or its being in view afterwards would prove
  // nothing.
  expect(await goal.evaluate(isInView)).toBe(false);
  await page.getByText('Down there').click();
  await expect.poll(() => goal.evaluate(isInView)).toBe(true);
});

test('going back and forward again leads to the place that the address of a page names', async () => {
  const page = await openApp({ as: 'employee' });
  const goal = `${await pathOf(page, 'Heat pumps for staff')}#leaving`;
  await page.goto(await pathOf(page, 'Safety'));
  await page.locator('.rich-text').evaluate((text, address) => {
    text.insertAdjacentHTML('afterbegin', `<a href="${address}">Over there</a>`);
  }, goal);
  await page.getByText('Over there').click();
  // A page that starts at its top has a scrollY of 0, so more than 300 pixels stand for having
  // been taken down to the named place.
  const isReached = () => page.evaluate(() => scrollY > 300);
  await expect.poll(isReached).toBe(true);
  await goBack(page);
  await page.getByText('What you wear where').waitFor();
  // The text of the first page is there by now, so the position that is polled belongs to that
  // page and not to the one just left.
  await expect.poll(isReached).toBe(false);
  await page.goForward();
  await expect.poll(isReached).toBe(true);
});

test('a text that runs the other way than the interface has arrows that point outwards', async () => {
  // Properties defined on navigator itself hide the browser's own values, so scripts that run
  // later read Arabic as the language.
  const language = `Object.defineProperties(navigator, { language: { value: 'ar' }, languages: { value: ['ar'] } })`;
  const path = '/content/news/article/706f73740000000000000011';
  const page = await openApp({ as: 'employee', flags: ['right_to_left'], before: language, path });
  const forwards = page.locator('.picture-gallery-widget .swiper-button-next svg');
  await forwards.waitFor();
  expect(await page.evaluate(() => document.body.dir)).toBe('rtl');
  // A mirrored arrow would have a matrix with -1 as its computed transform; "none" means that it
  // is drawn as it is.
  expect(await forwards.evaluate((sign) => getComputedStyle(sign).transform)).toBe('none');
});

/**
 * These flags bring up the menus that the last three rows look for. On the desktop they lead to
 * #mega-menu, and with '-horizontal_menu' added to #sidebar.
 */
const OLDER_MENUS = ['-intranet_floating_navigation', '-kiv_desktop_menu', '-kiv_mobile_menu'];
test.each([
  ['phone', '#toolbar', []],
  ['desktop', '#header', []],
  ['desktop', '#contextual-action-toolbar', []],
  ['phone', '#sidebar', OLDER_MENUS],
  ['desktop', '#sidebar', [...OLDER_MENUS, '-horizontal_menu']],
  ['desktop', '#mega-menu', OLDER_MENUS],
] as const)('a post is printed in full, on a %s without its %s', async (size, menu, flags) => {
  const page = await openApp({
    as: 'editor',
    size,
    flags: [...flags],
    path: '/content/news/article/706f73740000000000000001',
  });
  await page.getByText('What it saves').waitFor();
  // The menu has to be seen on the screen first, because isVisible() is also false for an element
  // that was not rendered at all.
  await page.locator(menu).waitFor();
  await page.emulateMedia({ media: 'print' });
  expect(await page.locator(menu).isVisible()).toBe(false);
  // The height counted in windows: 1200 pixels in a window of 800 give 1.5. A layout that is
  // locked to the window and scrolls inside would stay at 1 and lose the rest of the post on
  // paper.
  const height = await page.evaluate(() => document.documentElement.scrollHeight / innerHeight);
  expect(height).toBeGreaterThan(1.2);
});

test('what is open over a post is printed in its place', async () => {
  const page = await openApp({ as: 'editor', path: '/content/news/article/706f73740000000000000001' });
  await page.getByRole('button', { name: 'Statistics' }).click();
  const panel = page.getByRole('dialog', { name: 'Statistics' });
  await panel.getByText('All sources').waitFor();
  await page.emulateMedia({ media: 'print' });
  await page.getByText('What it saves').waitFor({ state: 'hidden' });
  expect(await panel.isVisible()).toBe(true);
});

test('a window of the desktop that is zoomed to 400 % keeps its header within reach', async () => {
  const page = await openApp({ as: 'employee' });
  const bell = page.getByRole('button', { name: 'Notifications' });
  await bell.waitFor();
  // A window of 1280 by 1024 pixels at 400 % leaves 1280 / 4 = 320 by 1024 / 4 = 256 for the
  // layout.
  await page.setViewportSize({ width: 320, height: 256 });
  for (const [button, menu] of [
    [page.getByRole('button', { name: 'Launchpad' }), '.launchpad-flyout'],
    [bell, '.notification-dropdown.open'],
    [page.getByRole('button', { name: 'My account' }), '.menu-list.open:not(.notification-dropdown)'],
  ] as const) {
    await button.click();
    const box = await page.locator(menu).boundingBox();
    // Without a box, x is undefined and this line fails, so the zeros in the next one cannot hide
    // a missing menu. A menu at 40 that is 280 wide ends at 320 and just fits.
    expect(box?.x).toBeGreaterThanOrEqual(0);
    expect((box?.x ?? 0) + (box?.width ?? 0)).toBeLessThanOrEqual(320);
    // Closes the menu, so that it does not cover the next button.
    await page.keyboard.press('Escape');
  }
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(320);
});
