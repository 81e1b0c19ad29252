/*
 * Goes through the menus by mouse, keyboard and Back, and checks where they lead and, in several
 * tests, that what was open has closed again. Every test opens its own page with openApp, which
 * takes the flags and the size that decide which menu is shown. A fault is posted to the app's
 * sandbox, and on Android the shell on the page fires the Back button.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import type { NativeShell } from './native-shell';
import { pathOf } from './pathOf';

declare const nativeShell: NativeShell;

const OLDER = ['-kiv_desktop_menu', '-desktop_menu_accessibility', '-intranet_floating_navigation'];

test.each([
  ['the floating bar', []],
  ['the bar below the header', ['-intranet_floating_navigation']],
  ['the older bar', OLDER],
])('%s leads to the third level of the menu', async (_name, flags) => {
  const page = await openApp({ as: 'employee', flags });
  await page.getByText('Work', { exact: true }).last().hover();
  await page.getByRole('menuitem', { name: 'Service handbook' }).hover();
  await page.getByRole('menuitem', { name: 'Fault codes' }).click();
  await expect.poll(() => new URL(page.url()).pathname).toMatch(/^\/content\/page\//);
  await page.getByRole('menuitem', { name: 'Fault codes' }).waitFor({ state: 'detached' });
});

test('the page of the menu shows what is known when its own request fails', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  const menu = page.locator('.bottom-bar').getByText('Menu');
  await menu.waitFor();
  // Posted only once the bar stands, so that the fault meets the request of the menu page and not
  // the start of the app.
  await page.request.post('/sandbox/fail', { data: { request: 'GET /api/menu$', status: 503 } });
  await menu.click();
  await page.locator('.mobile-menu-list-page').getByText('Locations').waitFor();
});

test('reading a channel takes its count from the menu', async () => {
  const page = await openApp({ as: 'employee', flags: ['-intranet_floating_navigation'] });
  const locations = page.getByRole('menuitem', { name: /^Locations/ });
  // Seen first, because waiting for a bubble to be detached would succeed at once if it had never
  // been there.
  await locations.getByTestId('unread-bubble').waitFor();
  await locations.hover();
  await page.getByRole('menuitem', { name: /^Kassel/ }).click();
  await locations.getByTestId('unread-bubble').waitFor({ state: 'detached' });
});

test('the keyboard reaches the user menu and signs out with it', async () => {
  const page = await openApp({ as: 'employee' });
  await page.getByRole('button', { name: 'My account' }).focus();
  await page.keyboard.press('Enter');
  await page.keyboard.press('ArrowDown');
  expect(await page.locator(':focus').textContent()).toContain('Lena Hofmann');
  // Escape has to close the menu and hand the focus back to its button, which is then the focused
  // element that reports aria-expanded as false.
  await page.keyboard.press('Escape');
  expect(await page.locator(':focus').getAttribute('aria-expanded')).toBe('false');
  await page.keyboard.press('Space');
  await page.getByRole('menuitem', { name: 'Sign out' }).focus();
  await page.keyboard.press('Enter');
  await page.getByLabel('Password').first().waitFor();
});

test('what hangs from the header goes with its page', async () => {
  const page = await openApp({ as: 'employee' });
  const settings = page.getByRole('menuitem', { name: 'Settings' });
  for (const [name, inside] of [
    ['My account', settings],
    ['Launchpad', page.getByTestId('launchpad-flyout')],
    ['Notifications', page.locator('.notification-dropdown.open')],
  ] as const) {
    await page.getByRole('link', { name: /^Chat/ }).first().click();
    await page.waitForURL('**/chat/**');
    await page.getByRole('button', { name }).click();
    await inside.waitFor();
    await page.goBack();
    await inside.waitFor({ state: 'hidden' });
    // The next round starts from the news page again, so its address has to be back before Chat is
    // clicked.
    await page.waitForURL('**/content/news/*');
  }
  // Here one step back must be enough to leave the settings for the news: the menu that was opened
  // on the way may not stay behind as a step of its own.
  await page.getByRole('button', { name: 'My account' }).click();
  await settings.click();
  await page.waitForURL('**/settings');
  await page.goBack();
  await page.waitForURL('**/content/news/*');
});

test('on Android the menu button opens the pages of the user, and Back closes them', async () => {
  const page = await openApp({
    as: 'employee',
    size: 'phone',
    flags: ['-kiv_mobile_menu', '-preview_client_toolbar'],
    shell: 'android',
  });
  const menu = page.locator('#menu');
  // From then on the client hears the shell.
  await page.waitForFunction(() =>
    nativeShell.calls.some(({ name }) => name.endsWith('setScreenshotsEnabled')),
  );
  await page.locator('.header-button-menu').click();
  await menu.getByText('Settings').waitFor();
  // The App plugin has no notifyReadyForMessages, so the shell keeps none of its events: fired
  // before a listener is there, this one would be lost.
  await page.evaluate(() => nativeShell.fire('App', 'backButton', {}));
  await menu.getByText('Settings').waitFor({ state: 'hidden' });

  await page.locator('.header-button-menu').click();
  await menu.getByText('Bookmarks').click();
  await page.locator('.header-button-back').waitFor();
  await menu.getByText('Bookmarks').waitFor({ state: 'hidden' });
});

test('beside another window there is room for all quick links, and for what one has written', async () => {
  const page = await openApp({ as: 'editor' });
  await page.setViewportSize({ width: 900, height: 700 });
  const rows = () =>
    page
      .locator('.quick-links a')
      .evaluateAll((links) => links.map((link) => link.getBoundingClientRect().top));
  await expect.poll(async () => (await rows()).length).toBe(5);
  // Five links in one row share one top, so the set holds one value; tops of 120, 120, 120, 120
  // and 160 would give two.
  expect(new Set(await rows()).size).toBe(1);

  await page.setViewportSize({ width: 700, height: 700 });
  await page.goto(await pathOf(page, 'Chat'));
  await page.getByText('Heat pump pilots').first().click();
  const balloon = page.getByRole('listitem').filter({ hasText: 'Welcome to the pilot group' }).last();
  expect((await balloon.boundingBox())?.width).toBeGreaterThan(150);
});
