/*
 * Checks what becomes of written texts, photos and open pages when the connection, the session, a
 * request or the version of the client gives out. The tests first bring the page into a known
 * state, then break one thing, and then look for what has to be left. Failures come from the
 * faults given to openApp, from routes of the browser context, or from switching the context
 * offline. endSession and signInAgain belong together: the first takes the session away, the
 * second waits for the notice of it and signs in.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';
import { pathOf } from './pathOf';

const comments = '/content/news/article/706f73740000000000000001/comments';
const conversation = '/content/chat/6d656e750000000000000049/direct/757365720000000000000005';
const PUMP =
  '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>';

test('what a phone could not open without a connection opens by itself when there is one again', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  const title = 'Brand and templates';
  const path = await pathOf(page, title);
  // The start page has to be there before the line goes, so that only the next page is missing.
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
  await page.context().setOffline(true);
  // Moves within the running client. A load by the browser itself would end at the browser's own
  // error page, without the button.
  await page.evaluate(`NavigationMgr.goTo('${path}')`);
  await page.getByRole('button', { name: 'Try again' }).waitFor();
  await page.context().setOffline(false);
  await page.getByText('Hello Lena').waitFor();
});

/**
 * Taking the cookies changes nothing on the page, which learns of it only by its next request.
 * `void` keeps the call from waiting for the reply, and the catch swallows the error of a page
 * that navigates away meanwhile.
 */
async function endSession(page: Page): Promise<void> {
  await page.context().clearCookies();
  // Whatever is asked next finds out. It may have done so, and the page may be on its way.
  await page.evaluate('void we.api.discover()').catch(() => {});
}

async function signInAgain(page: Page): Promise<void> {
  await page.getByText('Your session has ended').waitFor();
  await page.getByLabel('User name').fill('lena.hofmann');
  await page.getByRole('textbox', { name: 'Password' }).fill('employee-2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByRole('button', { name: 'Not now' }).click();
}

/** What still closes or opens on this page has the time to get in the way of the next one. */
async function delayNextPages(page: Page): Promise<void> {
  // openApp asks for reduced motion; this brings the animations back. The start page is then held
  // for a second before the request goes its usual way.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await page.context().route('/', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    await route.fallback();
  });
}

test.each([
  ['a comment', 'phone', comments, '[data-testid="comment-creation-form"] textarea', 'Half a sentence'],
  ['their profile', 'desktop', '/profile', 'input[name="phone"]', '0561 12'],
] as const)(
  'a session that ends while somebody writes %s leads to the sign-in, and back to what was written',
  async (_, size, path, place, text) => {
    const page = await openApp({ as: 'employee', size, path });
    const field = page.locator(place);
    await field.fill(text);
    // Has to be in place before the session ends, because the way back may begin right after it.
    await delayNextPages(page);
    await endSession(page);
    await signInAgain(page);
    // The locator finds the field again on whatever page is there, and the text may return a
    // little after the field.
    await expect.poll(() => field.inputValue()).toBe(text);
  },
);

async function choosePhoto(page: Page): Promise<void> {
  // The wait starts before the click and is awaited after it; a chooser that opens at once would
  // be missed otherwise.
  const chooser = page.waitForEvent('filechooser');
  await page.getByTestId('add-attachment-button').click();
  await (await chooser).setFiles({ name: 'pump.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(PUMP) });
}

test('a photo on its way and a text that is being written wait in their conversation for the next session', async () => {
  // The upload hangs for 30 seconds, so the session ends while the photo is still on its way.
  const faults = [{ request: 'POST /api/media', delay: 30_000 }];
  const page = await openApp({ as: 'employee', size: 'phone', path: conversation, faults });
  const field = page.getByLabel('Write a message');
  await field.fill('The pump');
  await choosePhoto(page);
  await page.getByLabel('Send', { exact: true }).click();
  await field.fill('Half a sentence');
  await endSession(page);
  await signInAgain(page);
  const log = page.getByTestId('messages-log');
  await log.getByText('Not sent').waitFor();
  expect(await field.inputValue()).toBe('Half a sentence');
  // Without this the second try would hang like the first one.
  await page.request.delete('/sandbox/fail');
  const upload = page.waitForRequest(/\/api\/media$/);
  await log.getByRole('button', { name: 'Send again' }).click();
  // What is sent again has to be the photo with its type, not just the text beside it.
  expect((await upload).headers()['content-type']).toBe('image/svg+xml');
  await log.getByText('Not sent').waitFor({ state: 'detached' });
  await log.getByText('The pump').waitFor();
});

test('messages wait for the next tab, and stand there once, whether they or their answers were lost', async () => {
  // A socket would outlive the line.
  const page = await openApp({ as: 'employee', flags: ['-preview_chat_websockets'], path: conversation });
  const context = page.context();
  const messages = /conversations\/direct\//;
  // Only a POST is touched. It reaches the platform, then the line goes and the reply is thrown
  // away: "In the tunnel" has arrived, though its sender sees "Not sent".
  await context.route(messages, async (route) => {
    if (route.request().method() !== 'POST') return route.fallback();
    await route.fetch();
    await context.setOffline(true);
    await route.abort();
  });
  const field = page.getByLabel('Write a message');
  for (const text of ['In the tunnel', 'At gate 3']) {
    await field.fill(text);
    await field.press('Enter');
    await page.getByTestId('message').filter({ hasText: text }).getByText('Not sent').waitFor();
    // From here on nothing intercepts the requests, but the line is still down. "At gate 3"
    // therefore never leaves the browser, and is the one that has to be sent again.
    await context.unroute(messages);
  }
  await field.fill('Half a sentence');
  const next = await context.newPage();
  // The first tab closes before the line returns, so it cannot send the message itself. The new
  // tab is in the same context and shares its storage.
  await page.close();
  await context.setOffline(false);
  await next.goto(conversation);
  const log = next.getByTestId('messages-log');
  // The other one had arrived.
  await expect.poll(() => log.getByText('Send again').count()).toBe(1);
  expect(await next.getByLabel('Write a message').inputValue()).toBe('Half a sentence');
  await log.getByText('Send again').click();
  await log.getByText('Not sent').waitFor({ state: 'detached' });
  await next.reload();
  // It may stand there before those that the platform has.
  await log.getByText('In the tunnel').waitFor();
  await log.getByText('At gate 3').waitFor();
  // A message that was sent twice would be counted twice. The waits above come first because a
  // count takes the log as it is.
  for (const text of ['In the tunnel', 'At gate 3']) expect(await log.getByText(text).count()).toBe(1);
});

test.each([
  ['signs out', []],
  ['signs out, also at the identity provider,', ['single_logout']],
])('who %s leaves no photo in the browser', async (_, flags) => {
  const page = await openApp({ as: 'employee', path: conversation, flags });
  // Counts the entries in all caches of this origin, whatever their names.
  const countKept = () =>
    page.evaluate(async () => {
      const places = await Promise.all((await caches.keys()).map((name) => caches.open(name)));
      return (await Promise.all(places.map((place) => place.keys()))).flat().length;
    });
  await choosePhoto(page);
  await expect.poll(countKept).toBe(1);
  // The page is left before a busy disk answers.
  await page.evaluate(() => {
    // In this page a listing of the caches now never ends, so signing out cannot rely on one. The
    // page after it has an untouched prototype, and countKept works there again.
    CacheStorage.prototype.keys = () => new Promise(() => {});
  });
  await page.getByRole('button', { name: 'My account' }).click();
  await page.getByRole('menuitem', { name: 'Sign out' }).click();
  await page.getByLabel('Password').first().waitFor();
  expect(await countKept()).toBe(0);
});

test.each([
  ['/settings?clientEmbedMode=intranet', 'client-embed-mode'],
  ['/settings#__simulate_android_phone', 'simulated'],
])('a session that ends at %s leads back into what shows the app', async (path, mode) => {
  const page = await openApp({ as: 'employee', path });
  await page.getByText('Sign out').waitFor();
  await endSession(page);
  await page.getByLabel('User name').fill('lena.hofmann');
  await page.getByRole('textbox', { name: 'Password' }).fill('employee-2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByRole('button', { name: 'Not now' }).click();
  await page.locator('.loggedin .page').first().waitFor();
  // The mode was in the query or the hash of the first address; the class shows that it outlasted
  // the sign-in.
  expect(await page.getAttribute('html', 'class')).toContain(mode);
});

test.each([
  ['/bookmarks', 'bookmarks'],
  ['/settings/passkeys', 'passkeys'],
  ['/hashtag/safety', 'hashtags'],
  ['/mygroups', 'groups'],
])('whoever tries again to load %s by keyboard goes on where the button was', async (path, subject) => {
  // The fault stays, so the second try fails as well and the button has to be there again.
  const page = await openApp({ as: 'employee', path, faults: [{ request: subject, status: 500 }] });
  const again = page.getByRole('button', { name: 'Try again' });
  // Compares with the button that is on the page now. One that was drawn anew without getting the
  // focus gives false.
  const hasFocus = () => again.evaluate((button) => button === document.activeElement);
  await again.press('Enter');
  await expect.poll(hasFocus).toBe(true);
});

test('a page that stays open while a new version comes leads into it, and says so where something is missing', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  // They come last of what the start leaves for later.
  await expect.poll(() => page.evaluate('typeof window.we?.util?.text')).toBe('object');
  const context = page.context();
  // The platform now reports another version, and the files of the running one are gone, so a part
  // that is not loaded yet cannot come.
  await context.route('**/build.json', (route) =>
    route.fulfill({ json: { rev: 'newer', buildNumber: '2' } }),
  );
  await context.route('**/assets/**', (route) => route.fulfill({ status: 404 }));
  await page.getByRole('button', { name: 'Share' }).first().click();
  await page.getByText('A new version is available').waitFor();
  // The new version is there from the next start on.
  await context.route('/search?q=plan', async (route) => {
    await context.unroute('**/assets/**');
    await route.fallback();
  });
  await page.evaluate("NavigationMgr.goTo('/search?q=plan')");
  await page.getByText('Results for plan').waitFor();
});
