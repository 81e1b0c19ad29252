/*
 * Starts the sound of an article, moves through other pages by menu and by script, then stops it
 * from the dock. Whether anything plays is read from the audio elements themselves, not from the
 * buttons.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const path = '/content/news/article/706f73740000000000000011';
/**
 * Without any audio element this is false, so it also holds once the player has been removed.
 */
const isHeard = (page: Page) =>
  page.evaluate(() => [...document.querySelectorAll('audio')].some(({ paused }) => !paused));

test.each(['desktop', 'phone'] as const)(
  'on a %s an attachment is heard while pages change',
  async (size) => {
    const page = await openApp({ as: 'employee', size, path });
    const button = page.getByRole('button', { name: 'Play: How a pump should sound' });
    await button.click();
    await page.getByRole('button', { pressed: true, name: 'How a pump' }).waitFor();

    const menu = page.locator(size === 'phone' ? '.bottom-bar' : 'nav');
    await menu.getByText('People', { exact: true }).first().click();
    const dock = page.getByRole('region', { name: 'Now playing' });
    await dock.waitFor();
    expect(await isHeard(page)).toBe(true);
    // Changes the page within the client; page.goto would load a new document and end the sound.
    await page.evaluate("NavigationMgr.goTo('/content/chat/6d656e750000000000000049')");
    await page.getByRole('button', { name: 'Archive' }).click();
    // It covers neither the menu nor the other way round.
    await menu.getByText('Benefits', { exact: true }).first().click();
    await dock.getByRole('button', { name: 'Stop and close' }).click();
    await dock.waitFor({ state: 'detached' });
    expect(await isHeard(page)).toBe(false);
  },
);
