/*
 * Drives the client in a real browser at the places where it meets something outside itself: a
 * ticket system, plugins in iframes, the shell of a phone app and a host page that embeds it. Each
 * test opens a page of its own, then plays the other side through sandbox addresses or events
 * fired at the shell. Most steps wait for an element or poll a value, because answers arrive some
 * time after the action that causes them.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';
import type { NativeShell } from './native-shell';
import { pathOf } from './pathOf';

/**
 * Both globals exist in the browser page, not in the test process, so they can be used only inside
 * functions handed to evaluate or waitForFunction.
 */
declare const nativeShell: NativeShell;
declare const we: { api: { discover(): void }; reload(): void };

/** The page with the tickets, of somebody whose account is connected or not. */
async function openTickets(size: 'desktop' | 'phone', isConnected: boolean): Promise<Page> {
  const page = await openApp({ as: 'employee', size });
  // Requests of the page share its cookies, so the connection counts for the user just signed in.
  // It has to come before the page with the tickets is loaded, which then finds the account
  // connected.
  if (isConnected) await page.request.get('/sandbox/connect/serviceNow');
  await page.goto(await pathOf(page, 'IT help'));
  return page;
}

test('an employee connects the ticket system, searches and deletes a notification with an old token', async () => {
  const page = await openTickets('desktop', false);
  await page.getByRole('button', { name: 'Sign in' }).click();
  const widget = page.locator('service-now-block');
  // A locator looks anew at each use, so the same constant gives the full list here and the search
  // results below.
  const rows = widget.locator('.service-now__list').getByRole('link');
  await rows.first().waitFor();

  // Sent only once the first rows stand: the list has loaded before the change, and the search is
  // what follows it.
  await page.request.post('/sandbox/service-desk/new-token');
  await widget.getByPlaceholder('Search').fill('vpn');
  // Rows "VPN slow" and "Printer" would give the set VPN, Pri and go on polling. An empty list
  // gives an empty set, so it does not pass either.
  await expect
    .poll(async () => new Set((await rows.allTextContents()).map((text) => text.slice(0, 3))))
    .toEqual(new Set(['VPN']));
  // Moves the page away from the top first; at 0 the later check could not tell a kept position
  // from one that was reset. The wheel does not wait for the scrolling to end, hence the poll.
  await page.mouse.wheel(0, 140);
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(140);
  await widget.getByRole('button', { name: 'Notifications (3)' }).click();
  // The key goes to whatever has the focus within the dialog, so this also needs the dialog to
  // have taken it.
  await page.getByRole('dialog').locator(':focus').press('Tab');
  expect(await page.evaluate(() => scrollY)).toBe(140);
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).first().press('Enter');
  await widget.getByRole('button', { name: 'Notifications (2)' }).waitFor();
  // The pressed button goes with its notification. Both conditions must hold for one element, so
  // the focus has to land on another Delete button instead of falling out of the dialog.
  await page
    .getByRole('dialog')
    .getByRole('button', { name: 'Delete' })
    .and(page.locator(':focus'))
    .waitFor();
});

test('on a phone tickets are filtered in a sheet, and the last row loads more', async () => {
  const page = await openTickets('phone', true);
  const list = page.locator('.service-now__list');
  await list.waitFor();
  // The list scrolls by itself, not the window. Reaching its end brings the further rows, which
  // the count then waits for.
  await list.evaluate((element) => element.scrollTo(0, element.scrollHeight));
  await expect.poll(() => list.getByRole('link').count()).toBe(132);

  await page.getByRole('button', { name: 'Filters' }).tap();
  await page.getByRole('button', { name: 'Priority' }).tap();
  await page.getByRole('dialog').getByText('2 - High').tap();
  await page.getByRole('button', { name: 'Apply' }).tap();
  // The set folds equal priorities into one, so it matches only when at least one ticket is left
  // and each priority shown is this one.
  await expect
    .poll(async () => new Set(await list.getByText(/^\d - /).allTextContents()))
    .toEqual(new Set(['2 - High']));
  // The width would grow beyond this as soon as something stuck out sideways.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390);
});

test('on a phone an employee connects an account, and comes back to where that began', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/settings/account' });
  await page.getByRole('link', { name: 'ServiceNow' }).tap();
  await page.getByRole('button', { name: 'Sign in' }).tap();
  // That this button can be tapped proves the way back to the settings. It also cuts the
  // connection again, so that the second part can begin with signing in from the tickets.
  await page.getByRole('button', { name: 'Sign out' }).tap();
  await page.getByRole('button', { name: 'Sign in' }).waitFor();

  await page.goto(await pathOf(page, 'IT help'));
  await page.locator('service-now-block').getByRole('button', { name: 'Sign in' }).tap();
  await page.locator('.service-now__list').waitFor();
});

test('a plugin opens where its link leads, and brings its reader back into the client', async () => {
  const page = await openApp({ as: 'editor' });
  await page.goto(`${await pathOf(page, 'Poll')}/covers/2?from=mail`);
  const plugin = page.frameLocator('.page.plugin iframe');
  await plugin.getByText('covers/2?from=mail').waitFor();
  await page.getByRole('button', { name: 'Manage poll' }).waitFor();
  // The place within the plugin has to survive a fresh load, so it must come from the address
  // alone.
  await page.reload();
  await plugin.getByText('covers/2?from=mail').waitFor();
  await page.getByRole('button', { name: 'Manage poll' }).click();
  await page.frameLocator('.dialog iframe').getByText('Edit:').waitFor();
  await page.getByRole('button', { name: 'Close' }).click();
  await plugin.getByRole('link', { name: 'All posts' }).click();
  await page.locator('.news-feed-post-headline').first().waitFor();
  await goBack(page);
  await plugin.getByRole('link', { name: 'All posts' }).waitFor();
  // The address can be handed on, wherever the way there began.
  await plugin.getByRole('link', { name: 'All posts' }).click();
  await page.locator('.news-feed-post-headline').first().waitFor();
  // Passed as a string, because the global is known only in the page. The path is worked out here
  // first and stands in the text as a finished address.
  await page.evaluate(`NavigationMgr.goTo('${await pathOf(page, 'Poll')}?form=17')`);
  await page.waitForURL('**/poll/*?form=17');
});

test('inside the iOS app a plugin that needs it opens in a tab of the device, which is answered', async () => {
  const page = await openApp({ as: 'editor', size: 'phone', shell: 'ios' });
  const path = await pathOf(page, 'Poll');
  await page.goto(path);
  // Runs in the page. Until the shell has noted a call of that name it gives undefined, which
  // keeps waitForFunction waiting; then it gives the options of the first such call.
  const find = (name: string) => nativeShell.calls.find((call) => call.name === name)?.options;
  const tab = await page.waitForFunction(find, 'CorvantelTabs.open');
  expect(await tab.jsonValue()).toMatchObject({
    title: 'Poll',
    url: expect.stringContaining('/sandbox/plugins/poll'),
  });
  // Beneath the tab lies the first page, for when it closes.
  await page.locator('.page.feed').waitFor();
  await page.evaluate(() => nativeShell.fire('CorvantelTabs', 'loadFinished', { tabId: 'tab-1' }));
  await page.waitForFunction(find, 'CorvantelTabs.setTitle');
  // The 7 sent here must come back in second place of the reply, which ties the answer to its
  // question.
  await page.evaluate(() =>
    nativeShell.fire('CorvantelTabs', 'message', { tabId: 'tab-1', result: { data: ['HELLO', 7, []] } }),
  );
  const reply = await page.waitForFunction(find, 'CorvantelTabs.sendReply');
  expect(await reply.jsonValue()).toMatchObject({
    tabReply: { data: ['SUCCESS', 7, { platform: { native: 'ios' } }] },
  });

  // Editors turn from there to its administration, and back.
  for (const [icon, address] of [
    ['settings', '/sandbox/plugins/poll?edit='],
    ['undo', '/sandbox/plugins/poll?locale='],
  ] as const) {
    // Calls pile up over both rounds, so the newest one counts, not the first as in find. Before
    // there is any, the text reads "undefined" and matches neither icon.
    await page.waitForFunction((text) => {
      const buttons = nativeShell.calls.filter(({ name }) => name === 'CorvantelTabs.setRightButton');
      return String(buttons.at(-1)?.options.icon).includes(text);
    }, icon);
    await page.evaluate(() => nativeShell.fire('CorvantelTabs', 'buttonPressed', { tabId: 'tab-1' }));
    await page.waitForFunction((text) => {
      const opened = nativeShell.calls.filter(({ name }) => name === 'CorvantelTabs.openUrl');
      return String(opened.at(-1)?.options.url).includes(text);
    }, address);
    // Tells the client that the new address stands, before the next round waits for the other
    // icon.
    await page.evaluate(() => nativeShell.fire('CorvantelTabs', 'loadFinished', { tabId: 'tab-1' }));
  }
});

test('a narrow web part signs in without a dialog of its host', async () => {
  const page = await openApp({ size: 'phone', path: '/sandbox/web-part' });
  const client = page.frameLocator('#client');
  // Looked for within the frame of the client, so a form in a dialog of the host would not be
  // found.
  await client.getByLabel('User name').first().fill('lena.hofmann');
  await client.getByLabel('Password').first().fill('employee-2027');
  await client.getByRole('button', { name: 'Sign in', exact: true }).click();
  await client.getByRole('button', { name: 'Not now' }).click();
  await client.getByRole('link', { name: 'Our Kassel plant now heats itself' }).first().waitFor();
});

test('inside a web part links open its dialogs, and who signs out comes back to it', async () => {
  const page = await openApp({ as: 'employee', path: '/sandbox/web-part' });
  const client = page.frameLocator('#client');
  const link = client.getByRole('link', { name: 'Our Kassel plant now heats itself' }).first();
  await link.waitFor();
  // The app stays a part of its host when it loads anew, such as in another language.
  await Promise.all([
    page.waitForEvent('framenavigated'),
    client.locator('body').evaluate(() => void we.reload()),
  ]);
  await link.click();
  await page.getByText(/^openDialog .*embedMode=sharepoint-dialog$/).waitFor();
  await page.frameLocator('dialog iframe').getByText('Our Kassel plant now heats itself').first().waitFor();
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await client.getByLabel('Password*').waitFor();

  // The client in the closed dialog hears of it later, unless it is loading anew already.
  const dialog = page.frames().find((frame) => frame.url().includes('sharepoint-dialog'));
  // The frame may be gone or between two documents, so each step allows for a missing object.
  await dialog?.evaluate(() => 'we' in window && void we.api?.discover());
  // The dialog is closed and its content hidden; waiting for the field to be visible would never
  // end.
  await page.frameLocator('dialog iframe').getByLabel('Password*').waitFor({ state: 'attached' });
  const kept = await page.evaluate(() => JSON.stringify(Object.entries(localStorage)));
  expect(kept).toContain('/sandbox/web-part');
});
