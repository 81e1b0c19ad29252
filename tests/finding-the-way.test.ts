/*
 * Walks the ways through the app: the menus on a phone, breadcrumbs, quick links, Back, links
 * opened in new tabs, and the public area for visitors. The tests choose a size, flags or a native
 * shell when opening the app, since these decide which menu there is. They then move by visible
 * names and check where they have arrived. Several look beyond the address, at the place to which
 * a page was scrolled, at the focus, or at the room that bars and notches leave.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';
import type { NativeShell } from './native-shell';
import { pathOf } from './pathOf';

/**
 * Gives the type only. The object exists in the page, so it can be used solely inside functions
 * that `evaluate` runs there.
 */
declare const nativeShell: NativeShell;

const OLDER = ['-kiv_mobile_menu', '-preview_client_toolbar'];
const bar = (page: Page) => page.locator('.bottom-bar');

test('an employee reaches every entry of the menu on a phone', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await bar(page).getByText('Menu').click();
  const menu = page.getByRole('navigation', { name: 'Menu', exact: true });
  await menu.getByRole('button', { name: 'Show the menu of News' }).click();
  await menu.getByRole('link', { name: 'Pictures of the week' }).waitFor();

  await menu.getByRole('link', { name: 'Work' }).click();
  await page.getByRole('menuitem', { name: 'Service handbook' }).click();
  await page.getByRole('menuitem', { name: 'Fault codes' }).waitFor();
  await page.getByRole('button', { name: 'Back' }).last().click();
  // One Back leads up one level: the entries of the handbook go, and those of Work, such as 'Shift
  // plans', are there again.
  await page.getByRole('menuitem', { name: 'Fault codes' }).waitFor({ state: 'detached' });
  await page.getByRole('menuitem', { name: 'Shift plans' }).waitFor();

  await bar(page).getByText('People').click();
  await page.getByRole('menuitem', { name: 'Works council' }).waitFor();
  // The level that was open is seen leaving.
  await expect.poll(() => page.locator('.overlay').count()).toBe(0);
});

test('in the browser of a phone Back leads to the start page and out, and a reload stays where one is', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await bar(page).getByText('Work').click();
  await page.getByRole('menuitem', { name: 'Service handbook' }).click();
  const entry = page.getByRole('menuitem', { name: 'Fault codes' });
  await entry.waitFor();
  await page.reload();
  await entry.waitFor();
  await bar(page).getByText('Work').waitFor({ state: 'attached' });
  // Two levels had been opened, Work and the handbook, yet a single Back leads to the start page,
  // even after a reload.
  await goBack(page);
  await entry.waitFor({ state: 'detached' });
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
  // Picks the element that scrolls, by the feed directly inside it; its `scrollTop` is the place
  // compared below.
  const feed = page.locator('.page-content:has(> .news-feed)');
  const scrolled = () => feed.evaluate(({ scrollTop }) => scrollTop);
  await feed.locator('article').nth(5).scrollIntoViewIfNeeded();
  const place = await scrolled();
  // Guards the test itself: had nothing scrolled, coming back to 0 would prove nothing.
  expect(place).toBeGreaterThan(500);
  await bar(page).getByText('People').click();
  await page.getByRole('menuitem', { name: 'Works council' }).waitFor();
  await goBack(page);
  await expect.poll(scrolled).toBe(place);
  await feed.locator('article').nth(5).getByRole('link').first().click();
  await page.getByRole('button', { name: 'Back' }).waitFor();
  await goBack(page);
  await page.reload();
  // The place has to outlast a reload too, so it cannot be kept in the memory of the page alone.
  await expect.poll(scrolled).toBe(place);
  await goBack(page);
  // The blank page comes before the app in the history of the tab. Reaching it shows that no
  // further step of the app was left behind.
  await page.waitForURL('about:blank');
});

test('the older menu lies beneath the pages', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', flags: OLDER });
  await page.getByRole('button', { name: /^Menu/ }).click();
  const sidebar = page.getByTestId('client-sidebar');
  await sidebar.getByRole('link', { name: 'Benefits' }).click();
  await page.getByRole('menuitem', { name: 'Bike leasing' }).waitFor();
  // An attribute without a value reads as '' when it is there and as null when it is not. So ''
  // means that the menu lies out of reach beneath the page, and null that it is open.
  await expect.poll(() => sidebar.getAttribute('inert')).toBe('');

  await page.getByRole('button', { name: /^Menu/ }).click();
  await expect.poll(() => sidebar.getAttribute('inert')).toBeNull();
  expect(await sidebar.locator('.selected').textContent()).toContain('Benefits');
  // What is left of the page leads back to it.
  await page.mouse.click(20, 400);
  await expect.poll(() => sidebar.getAttribute('inert')).toBe('');

  await page.getByRole('button', { name: /^Menu/ }).press('Enter');
  // The keyboard goes along: opening with Enter puts the focus into the menu, and Escape returns
  // it to the button.
  await sidebar.locator(':focus').waitFor();
  await page.keyboard.press('Escape');
  await page.locator('.header-button-sidebar:focus').waitFor();
});

test('the quick links of the native app make room for the keyboard', async () => {
  const page = await openApp({
    as: 'employee',
    size: 'phone',
    flags: ['mobile_quicklinks_v2'],
    shell: 'ios',
  });
  await bar(page).getByText('Shifts').click();
  await page.locator('.active-link', { hasText: 'Shifts' }).waitFor();
  // No keyboard appears in the test browser, so its event is fired by hand, with a height of 300.
  // The bar must leave the page altogether and come back with the second event.
  await page.evaluate(() => nativeShell.fire('Keyboard', 'keyboardWillShow', { keyboardHeight: 300 }));
  await bar(page).waitFor({ state: 'detached' });
  await page.evaluate(() => nativeShell.fire('Keyboard', 'keyboardWillHide'));
  await bar(page).getByText('Menu').waitFor();
});

test('phone browsers have no bar of quick links, and the chat takes its room', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', flags: ['mobile_quicklinks_v2'] });
  await page.goto(await pathOf(page, 'Chat'));
  const archive = page.getByRole('button', { name: 'Archive' });
  await expect
    .poll(async () => {
      // The lower edge of the button: y 790 and height 44 give 834, which is far enough down. A
      // bar beneath it would push it up, and a missing box counts as 0.
      const { y = 0, height = 0 } = (await archive.boundingBox()) ?? {};
      return y + height;
    })
    .toBeGreaterThan(800);
});

test('breadcrumbs lead up from a page, quick links across', async () => {
  const page = await openApp({ as: 'employee' });
  await page.getByRole('link', { name: 'Shifts' }).click();
  const breadcrumbs = page.getByRole('navigation', { name: 'Breadcrumb' });
  await breadcrumbs.getByText('Shift plans').waitFor();
  expect(await page.locator('.active-item').getAttribute('aria-label')).toBe('Shifts');
  await breadcrumbs.getByRole('link', { name: 'Work' }).click();
  await page.getByRole('menuitem', { name: 'Meeting rooms' }).waitFor();
  expect(await breadcrumbs.locator('[aria-current]').textContent()).toBe('Work');
});

test('on the way back, the news stand at their place from the first', async () => {
  // Notes each vertical move of the feed that the browser reports as a layout shift. A jump from
  // 120 to 180 is kept as [120, 180], so a failure shows the distance. A node may be null once it
  // has left the page, hence the `?.`.
  const before = `
    window.moved = [];
    new PerformanceObserver((list) => {
      for (const { sources } of list.getEntries())
        for (const { node, previousRect, currentRect } of sources)
          if (node?.matches?.('.new-feed') && previousRect.y !== currentRect.y) moved.push([previousRect.y, currentRect.y]);
    }).observe({ type: 'layout-shift' });`;
  const page = await openApp({ as: 'employee', before });
  await page.getByRole('link', { name: 'Our Kassel plant now heats itself' }).first().click();
  await page.getByRole('navigation', { name: 'Breadcrumb' }).waitFor();
  // What moved during the first loading does not matter; only the way back is judged.
  await page.evaluate('moved.length = 0');
  await goBack(page);
  await page.getByRole('navigation', { name: 'Breadcrumb' }).waitFor({ state: 'detached' });
  await page.getByText('Latest posts').waitFor();
  expect(await page.evaluate('moved')).toEqual([]);
});

test('a link that is pressed together with a key opens in a new tab', async () => {
  const page = await openApp({ as: 'employee' });
  const press = async (link: Locator, byKeyboard = false) => {
    await link.waitFor();
    const start = page.url();
    // The wait for the new tab begins before the press, as the tab may open at once.
    const opening = page.context().waitForEvent('page');
    if (byKeyboard) await link.press('ControlOrMeta+Enter');
    else await link.click({ modifiers: ['ControlOrMeta'] });
    const tab = await opening;
    // A new tab can start out blank, so its address is read once it has turned to http. 'commit'
    // is enough, for the content is not looked at.
    await tab.waitForURL(/^http/, { waitUntil: 'commit' });
    expect(await link.getAttribute('href')).toContain(new URL(tab.url()).pathname);
    await tab.close();
    // The page that holds the link must stay where it was, or the press has worked twice.
    expect(page.url()).toBe(start);
  };
  // The home address becomes that of the first page.
  await page.waitForURL('**/content/news/*');
  await press(page.getByRole('link', { name: 'Shifts' }));
  await press(page.locator('.news-feed-post-published').first());
  await page.goto(await pathOf(page, 'Brand and templates'));
  await press(page.locator('a.user-profile-row').first());
  await press(page.getByRole('link', { name: 'the page about our trade fairs' }), true);
});

test('visitors of the public area reach its menu and the legal pages on a phone', async () => {
  const page = await openApp({ size: 'phone' });
  // The request shares its cookies with the page, which was opened without a role. Only the reload
  // shows the page as this visitor gets it.
  await page.context().request.post('/sandbox/visit?menu=public');
  await page.reload();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('#sidebar').getByText('About this app').tap();
  await page.getByRole('link', { name: 'Legal information' }).tap();
  await page.getByRole('button', { name: 'Back' }).last().tap();
  // The page itself offers the menu again.
  await page.getByRole('button', { name: 'Menu' }).last().tap();
  await page.locator('#sidebar').getByText('Locations').tap();
  await page.getByRole('heading', { name: 'Locations' }).waitFor();
});

test('the way back on a phone leads from the chat to the profile and the comment that one came from', async () => {
  const path = '/content/news/article/706f73740000000000000001/comments';
  const page = await openApp({ as: 'employee', size: 'phone', path });
  await page.getByTestId('comment-item').getByRole('link', { name: 'Wen Li' }).tap();
  await page.getByRole('button', { name: 'Chat with Wen Li' }).tap();
  await page.getByText('No messages yet').waitFor();
  // A locator is looked up anew on each use, so every tap meets the last Back button that is there
  // at that moment.
  const back = page.getByRole('button', { name: 'Back' }).last();
  await back.tap();
  // The inbox is a stop of its own, although the conversation was opened straight from the
  // profile.
  await page.getByText('Inbox').waitFor();
  await back.tap();
  await page.getByRole('button', { name: 'Chat with Wen Li' }).waitFor();
  await back.tap();
  await page.getByTestId('comment-item').getByRole('link', { name: 'Wen Li' }).waitFor();
});

// Each row gives a name for the title, the address, the button that opens something, or null when
// the page itself is meant, and the button that is measured.
test.each([
  ['a page', '/content/news/article/706f73740000000000000001', null, 'Back'],
  ['a window', '/content/network/6d656e750000000000000033', 'Filters', 'Clear all'],
  ['a sheet', '/content/news/article/706f73740000000000000001', 'Share', 'Close'],
])('on a turned phone, %s keeps out of the notch', async (_name, path, opener, name) => {
  const notch = 47;
  const page = await openApp({ as: 'employee', size: 'phone', path });
  const devtools = await page.context().newCDPSession(page);
  // Tells the browser of a notch of 47 pixels at both sides; the window is then made wide and low,
  // like a turned phone.
  await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets: { left: notch, right: notch } });
  await page.setViewportSize({ width: 844, height: 390 });
  if (opener) await page.getByRole('button', { name: opener }).first().tap();
  const button = page.getByRole('button', { name, exact: true }).last();
  const isFree = async () => {
    const { x = 0, width = 0 } = (await button.boundingBox()) ?? {};
    // With a width of 844, the button has to lie between 47 and 797. One from 47 to 91 just
    // passes, one that starts at 16 does not, and a missing box starts at 0 and fails.
    return x >= notch && x + width <= 844 - notch;
  };
  await expect.poll(isFree, { timeout: 10_000 }).toBe(true);
});
