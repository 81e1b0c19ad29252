/*
 * Plays journeys of the phone app against the shell that stands on the page as nativeShell. Two
 * helpers carry them: fire sends plugin events into the client, such as links and the Back button,
 * and calls reads what the client asked of the plugins. Since calls also waits, it marks the
 * moment from which the client listens, or at which a question has been put. Tests steer the
 * shell's replies through answers, and a server reply through the faults given to openApp.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';
import type { NativeShell } from './native-shell';

declare const nativeShell: NativeShell;

/**
 * evaluate passes a single argument into the page, so the three values travel as one tuple and are
 * spread there.
 */
const fire = (page: Page, plugin: string, eventName: string, data?: unknown) =>
  page.evaluate((event) => nativeShell.fire(...event), [plugin, eventName, data] as const);

/** The options of the calls of an operation, once there are some. */
async function calls(page: Page, name: string): Promise<object[]> {
  // Fails by timeout if the operation is never called. Earlier calls count too and stay in the
  // result, so a second use with the same name returns at once and does not wait for a new call.
  await page.waitForFunction((wanted) => nativeShell.calls.some((call) => call.name === wanted), name);
  return page.evaluate(
    (wanted) => nativeShell.calls.filter((call) => call.name === wanted).map(({ options }) => options),
    name,
  );
}

test('inside the Android app the device joins its push channel and links are followed', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'android' });
  expect(await calls(page, 'CorvantelParse.subscribe')).toEqual([
    { channel: expect.stringMatching(/^user-/) },
  ]);
  await page.getByText('Our Kassel plant now heats itself').waitFor();

  // This needs no wait: the shell holds back events of CorvantelDeepLink until the client calls
  // notifyReadyForMessages, and then fires them in order.
  await fire(page, 'CorvantelDeepLink', 'appUrlOpen', { url: 'corvantel://settings' });
  await page.getByText('Rate the app').waitFor();
});

test('a photo from the phone goes into a comment', async () => {
  const path = '/content/news/article/706f73740000000000000001/comments';
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'ios', path });
  const form = page.getByTestId('comment-creation-form');
  await form.getByLabel('Add a picture').tap();
  // The label comes from the path that pickFiles returns, /photos/beach.png, without folder and
  // ending.
  await form.getByRole('button', { name: 'Remove picture beach' }).waitFor();
  // Measured before the tap, which puts an editor in an iframe in the place of the plain field;
  // the editor may not be taller.
  const { height: heightBefore } = (await form.getByRole('textbox').boundingBox()) ?? {};
  await form.getByRole('textbox').tap();
  const editor = form.locator('iframe:visible');
  expect((await editor.boundingBox())?.height).toBeLessThanOrEqual(heightBefore ?? 0);
  await editor.contentFrame().locator('body').fill('From the sea');
  await form.getByRole('button', { name: 'Send' }).tap();
  const comment = page.getByTestId('comment-item').filter({ hasText: 'From the sea' });
  await comment.getByTestId('comment-image').waitFor();
});

test('a tap on the bar asks before it takes away what was typed', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'ios' });
  await page.getByText('Our Kassel plant now heats itself').waitFor();
  await page.evaluate(() => {
    // By default the shell answers true. Here the user declines, so the page and its text have to
    // stay.
    nativeShell.answers['Dialog.confirm'] = () => ({ value: false });
  });
  await calls(page, 'CorvantelDeepLink.notifyReadyForMessages');
  await fire(page, 'CorvantelDeepLink', 'appUrlOpen', { url: 'corvantel://profile' });
  await page.getByLabel('Headline').fill('Heat pumps');
  await page.locator('.bottom-bar').getByText('People').tap();
  // Without this wait the field could be read before the question had been put, when it would hold
  // its text in any case.
  await calls(page, 'Dialog.confirm');
  expect(await page.getByLabel('Headline').inputValue()).toBe('Heat pumps');
});

test('a link from outside shows its page, whatever dialog, sheet or tab stood open', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'android' });
  await page.getByText('Our Kassel plant now heats itself').waitFor();
  await calls(page, 'CorvantelDeepLink.notifyReadyForMessages');
  const follow = (path: string) =>
    fire(page, 'CorvantelDeepLink', 'appUrlOpen', { url: `corvantel://${path}` });
  await follow('profile');
  await page.getByText('Edit', { exact: true }).tap();
  await page.getByText('Choose another picture').waitFor();
  await follow('settings');
  await page.getByText('Rate the app').waitFor();

  await follow('content/network/6d656e750000000000000033');
  await page.getByText('Filters', { exact: true }).tap();
  await page.getByText('Show people').waitFor();
  await page.evaluate("corvantel.getRuntimeAdapter().openTab({ url: 'https://www.halvern.example' })");
  await follow('bookmarks');
  // A tap and not a mere wait: Playwright taps only what no other element covers, so a sheet left
  // open over the page would make this fail.
  await page.getByText('You have no bookmarks yet').tap();
  // The shell counts its tabs from 1, so the tab opened above is tab-1, and it must have been
  // closed exactly once.
  expect(await calls(page, 'CorvantelTabs.close')).toEqual([{ tabId: 'tab-1' }]);

  await follow('content/chat/6d656e750000000000000049');
  await page.getByText('Daniel Okafor').tap();
  await page.getByLabel('Write a message').fill('On my way');
  await follow('bookmarks');
  await page.getByText('You have no bookmarks yet').tap();
  await fire(page, 'App', 'backButton');
  await page.getByLabel('Write a message').tap();
});

test('on iPhones a swipe leaves one screen, and asks before it takes away what was typed', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'ios' });
  const finger = await page.context().newCDPSession(page);
  const swipeBack = async () => {
    // The protocol wants an empty list of points at touchEnd, which is the call without x.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
      finger.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y: 400 }] : [] });
    await touch('touchStart', 10);
    for (let x = 40; x <= 340; x += 30) await touch('touchMove', x);
    await touch('touchEnd');
  };
  await page.getByRole('link', { name: 'Menu' }).tap();
  await page.getByRole('link', { name: /^Chat/ }).tap();
  await page.getByText('Daniel Okafor').tap();
  await page.getByText('may I interview you').tap();
  await swipeBack();
  // With trial, Playwright checks that the text could be tapped but does not tap, so the screen
  // stays as the swipe left it.
  await page.getByText('Ticket 20871 has been closed').tap({ trial: true });

  await page.evaluate(() => {
    nativeShell.answers['Dialog.confirm'] = () => ({ value: false });
  });
  await fire(page, 'CorvantelDeepLink', 'appUrlOpen', { url: 'corvantel://profile' });
  await page.getByLabel('Headline').fill('Heat pumps');
  await swipeBack();
  await calls(page, 'Dialog.confirm');
  expect(await page.getByLabel('Headline').inputValue()).toBe('Heat pumps');
});

test('Back leads from a step of the sign-in to the one before, and past the offer at its end', async () => {
  const page = await openApp({ size: 'phone', shell: 'android' });
  await page.getByText('Forgot your password?').tap();
  await page.getByRole('heading', { name: 'Reset your password' }).waitFor();
  await fire(page, 'App', 'backButton');
  await page.getByRole('heading', { name: 'Sign in' }).waitFor();

  await page.getByLabel('User name or e-mail address').fill('lena.hofmann');
  await page.getByLabel('Password*').fill('employee-2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).tap();
  await page.getByRole('button', { name: 'Create a passkey' }).waitFor();
  // Signing in is done by now, so Back on the offer of a passkey leads on to the news and not back
  // to the form.
  await fire(page, 'App', 'backButton');
  await page.getByText('Our Kassel plant now heats itself').waitFor();
});

test('a profile keeps the pages beneath it when the menu changes', async () => {
  const path = '/content/news/article/706f73740000000000000001';
  const flags = ['-user_profile_widget'];
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'android', path, flags });
  await page.getByRole('link', { name: 'Daniel Okafor' }).tap();
  await page.getByRole('heading', { name: 'Comments' }).waitFor();
  // The menu sent along is the one already in use; the event alone must not cost the profile the
  // article beneath it.
  await page.evaluate("we.authMgr.emit('menuChanged', we.authMgr.getMenu())");
  await fire(page, 'App', 'backButton');
  await page.locator('header').getByText('Article', { exact: true }).waitFor();
});

test('an update that the app cannot do without leaves nothing else to use', async () => {
  const update = { optional: false, title: 'Time for a new version' };
  const user = { id: 'u1', branch: { slug: 'halvern' } };
  const reply = { request: 'GET /auth/discover', status: 200, body: { user, update } };
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'android', faults: [reply] });
  await page.getByText('Time for a new version').waitFor();
  await calls(page, 'SplashScreen.hide');
  // count() does not wait, so the call that hides the splash screen has to be seen before the page
  // and the missing bar are counted.
  expect([await page.locator('.page').count(), await page.locator('.bottom-bar').count()]).toEqual([1, 0]);
});

test('support staff signs in with a link', async () => {
  const page = await openApp({ size: 'phone', shell: 'ios' });
  await page.getByRole('heading', { name: 'Sign in' }).waitFor();
  await calls(page, 'CorvantelDeepLink.notifyReadyForMessages');
  await fire(page, 'CorvantelDeepLink', 'appUrlOpen', { url: 'corvantel://support-login?otp=424242' });
  await expect.poll(() => page.evaluate('window.we?.authMgr?.getUser()?.firstName')).toBe('Mira');
});

test('without a connection the saved pages are there, in the tenant’s look', async () => {
  const flags = ['NATIVE_OFFLINE_MODE_PAGES'];
  const page = await openApp({ as: 'employee', size: 'phone', flags, shell: 'android' });
  // The header image has to be in the device's store before the connection goes, or the logo could
  // not be shown later.
  await page.waitForFunction(() => localStorage.getItem('native-shell-store')?.includes('header_image'));
  // Two entries belong together: the list is kept under a key with the user's id, and the id p1 in
  // it is the key of the page's text.
  await page.evaluate(`Promise.all([
    corvantel.bridge.setItem({ key: 'p1', value: '<p>Soup on Monday</p>' }),
    corvantel.bridge.setItem({
      key: 'mobile_offline_pages_list_' + we.authMgr.getUserId(),
      value: '[{ "id": "p1", "title": "Canteen" }]',
    }),
  ])`);

  // The app's own files lie on the device.
  await page.route(/\/(api|auth|tracking)\//, (route) => route.abort());
  // Takes effect in documents loaded from here on, where the shell's getStatus reads
  // navigator.onLine until an event tells it otherwise; the event below informs the page that is
  // already open.
  await page.addInitScript("Object.defineProperty(navigator, 'onLine', { value: false })");
  await fire(page, 'Network', 'networkStatusChange', { connected: false, connectionType: 'none' });
  await page.getByRole('button', { name: 'Show saved pages' }).click();

  const saved = page.getByRole('button', { name: 'Canteen' });
  await saved.waitFor();
  await page.locator('.header-logo[src^="data:image"]').waitFor();
  expect(await page.locator('.growl').count()).toBe(0);
  await saved.click();
  await page.getByText('Soup on Monday').waitFor();
});
