/*
 * Opens the app through `openApp` and checks what its start comes to under trouble and special
 * wishes: failed or late requests, lost scripts, stored sign-in state, tenant flags and native
 * shells. Tests that must prepare something before the app loads open `/build.json` first, set
 * routes, cookies, storage or faults there, and then go to `/`. Routes work inside the browser and
 * end with `unroute`; faults belong to the sandbox and are lifted by a DELETE to `/sandbox/fail`.
 * Where a fault ends without a reload or a click, the recovery has to be the app's own.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';
import type { NativeShell } from './native-shell';

/**
 * Used only in functions that `page.evaluate` runs inside the page; the declaration gives the type
 * checker its shape and creates nothing here.
 */
declare const nativeShell: NativeShell;

const HOME = '.loggedin .page';
/**
 * Is handed to `page.evaluate` and runs in the page, so it must not refer to anything else in this
 * module.
 */
const brandColor = () => getComputedStyle(document.documentElement).getPropertyValue('--kx-brand');

/** The platform's answer, as another tenant would get it. */
async function changeAnswer<Answer>(page: Page, path: string, change: (answer: Answer) => void) {
  // The trailing `*` lets a query string follow the path, but does not reach across a further
  // slash. The route has to be set before the request it should catch.
  await page.route(`**${path}*`, async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    // The answer is altered in place; whatever `change` returns is ignored.
    change(json);
    // Passing `response` along keeps the real status and headers, and only the body is replaced.
    await route.fulfill({ response, json });
  });
}

test('a German employee sees the tenant in its colours and in German', async () => {
  const page = await openApp({ as: 'employee', locale: 'de_DE' });
  await page.locator(HOME).waitFor();
  // A custom property that nobody has set reads as an empty string, so the leading `#` shows that
  // a colour has arrived.
  expect(await page.evaluate(brandColor)).toMatch(/^#/);
  expect(await page.evaluate('we.i18n.get("cancel")')).toBe('Abbrechen');
  expect(await page.getAttribute('html', 'lang')).toBe('de');
  // The event reaches the sandbox in its own time, hence the poll. Other events and further fields
  // are allowed beside it.
  await expect
    .poll(async () => (await page.request.get('/sandbox/events')).json())
    .toContainEqual(expect.objectContaining({ event: 'AppOpened', type: 'initial' }));
});

test('without its configuration the app says so, and starts as soon as that comes', async () => {
  const page = await openApp({ faults: [{ request: 'GET /app.json', status: 500 }], locale: 'de_DE' });
  await page.getByText('Die App konnte nicht gestartet werden.').waitFor();
  await page.getByRole('button', { name: 'Erneut versuchen' }).waitFor();
  // The button above is only waited for and never pressed, so the sign-in page has to come from
  // the app trying again by itself.
  await page.request.delete('/sandbox/fail');
  await page.getByRole('heading', { name: 'Anmelden' }).waitFor();
});

test('what a poor line takes from the frame comes with it, without a reload', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/build.json' });
  const lost = /\/assets\/phone-.*\.js$|\/corvantel-icons\.woff2?$|\/GetBlacklists$/;
  // Two kinds of failure: the service answers with an error, while the script and the icon font do
  // not arrive at all.
  await page.route(lost, (route) =>
    route.request().url().endsWith('GetBlacklists') ? route.fulfill({ status: 503 }) : route.abort(),
  );
  await page.goto('/');
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
  // `count` does not wait. It says something only because the news is already visible, so the page
  // stands without its bar.
  expect(await page.locator('.bottom-bar').count()).toBe(0);
  await page.unroute(lost);
  await page.locator('.bottom-bar').getByText('Menu').waitFor();
  // Its code borrows from that of the bar.
  await page.getByRole('button', { name: 'Like' }).first().waitFor();
  await page.getByTestId('quillmate-search-root').getByRole('button').waitFor();
  // `document.fonts` also lists faces that are declared but not loaded, so the status has to be
  // compared as well as the family.
  const hasSigns = () =>
    page.evaluate(() =>
      [...document.fonts].some(({ family, status }) => family === 'kiv-icon' && status === 'loaded'),
    );
  await expect.poll(hasSigns).toBe(true);
});

test('news that got lost come by themselves, though the device never was offline', async () => {
  const page = await openApp({ as: 'employee', path: '/build.json' });
  const lost = /\/api\/menu\/.*|\/api\/launchpad\/apps$/;
  await page.route(lost, (route) => route.abort());
  await page.goto('/');
  // Waiting for the button makes sure that the failure has been shown before the line is mended;
  // nobody presses it.
  await page.getByRole('button', { name: 'Try again' }).waitFor();
  await page.unroute(lost);
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
  await page.getByRole('button', { name: 'Launchpad' }).waitFor();
});

test('colours that come late keep nobody from the news', async () => {
  // The delay is a minute, twice the 30 seconds that a Playwright wait lasts unless set otherwise.
  // The news is therefore expected while this answer is still out.
  const faults = [{ request: 'GET /api/theming/discover', delay: 60_000 }];
  const page = await openApp({ as: 'employee', flags: ['BRANDING_APPINTRANET'], faults });
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});

test('without its first script the page offers to load itself again', async () => {
  const page = await openApp({ as: 'employee', path: '/build.json' });
  const script = /\/assets\/index-.*\.js$/;
  await page.route(script, (route) => route.abort());
  await page.goto('/');
  const again = page.getByRole('link', { name: 'Try again' });
  await again.waitFor({ timeout: 20_000 });
  // The route must go before the click, because the link loads the page anew and would lose the
  // same script again.
  await page.unroute(script);
  await again.click();
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});

test('a session that cannot be asked for stops the content, not the start', async () => {
  const page = await openApp({ faults: [{ request: 'GET /auth/discover', status: 500 }] });
  await page.getByRole('heading', { name: 'We will be back soon' }).waitFor();
});

test('what an address tells waits for a page under which it can be read', async () => {
  // The JSON has to be encoded, or its quotes and braces would not travel as one plain query
  // value.
  const path = `/?error=${encodeURIComponent('{"type":"signed-in-elsewhere"}')}`;
  const page = await openApp({ as: 'employee', path: '/build.json' });
  // Set only now, so that it meets the load below. For seven seconds the session is unknown, and
  // the message must outlast that time to be found after the start page.
  await page.request.post('/sandbox/fail', { data: { request: 'GET /auth/discover', delay: 7000 } });
  await page.goto(path);
  await page.locator(HOME).waitFor();
  await page.getByText('Somebody else has signed in').waitFor();
});

test.each(['desktop', 'phone'] as const)('a menu that comes late leads home (%s)', async (size) => {
  const page = await openApp({ as: 'employee', size, path: '/build.json' });
  await page.request.post('/sandbox/fail', { data: { request: 'GET /api/menu$', status: 503 } });
  await page.goto('/');
  await page.getByText('Ask me about heat pumps').waitFor();
  // By now the page has settled without its menu. Nothing is pressed or reloaded afterwards, so
  // the way to the news is the app's own.
  await page.request.delete('/sandbox/fail');
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});

test('a first page whose code is lost says so, and comes as soon as the line allows', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/build.json' });
  const code = /\/assets\/news-.*\.js$/;
  await page.route(code, (route) => route.abort());
  await page.goto('/');
  await page.getByRole('button', { name: 'Try again' }).waitFor();
  await page.unroute(code);
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});

test('a first page whose code the browser has given up comes when all is loaded anew', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/build.json' });
  // Counts from here on, so the earlier load of `/build.json` is left out. The `goto` below makes
  // it 1 and the broken script is served; a second navigation, which the test does not make
  // itself, raises it to 2 and lets the real file through.
  let loads = 0;
  page.on('request', (request) => {
    if (request.isNavigationRequest()) loads++;
  });
  // The file is there, and importing it fails for as long as the page lives.
  await page.route(/\/assets\/news-.*\.js$/, (route) =>
    loads > 1
      ? route.continue()
      : route.fulfill({ contentType: 'text/javascript', body: 'import "./gone.js"' }),
  );
  await page.goto('/');
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});

test('a tenant may show the app as on a phone', async () => {
  const page = await openApp({ as: 'employee', flags: ['USE_MOBILE_APP'] });
  const app = page.frameLocator('iframe');
  await app.locator(HOME).waitFor();
  // Only the end of the address is fixed; the part before the query may differ.
  expect(await page.locator('iframe').getAttribute('src')).toMatch(
    /\?openSSOFlowInPopup=true#__simulate_android_phone$/,
  );
});

test('a tenant may send phones to the native app', async () => {
  const page = await openApp({
    as: 'employee',
    size: 'phone',
    flags: ['DISABLE_MOBILE_APP'],
    path: '/build.json',
  });
  // The store is answered within the browser, so the test needs no such host to exist.
  await page.route('https://apps.halvern.example/*', (route) => route.fulfill({ body: 'The store' }));
  await page.goto('/');
  await page.waitForURL('https://apps.halvern.example/android');
});

test.each([
  ['/admin/users?page=2', '/admin/users?page=2'],
  ['https://evil.example/admin/users', '/admin/users'],
])('whoever was on the way to %s is sent there once, on this host', async (stored, path) => {
  const page = await openApp({ as: 'employee', path: '/build.json' });
  // Storage belongs to an origin, so it can be filled only while a page of the app is open. In the
  // second row of the table another host is stored, and only its path is expected to count.
  await page.evaluate((url) => {
    localStorage.setItem(`${location.origin}__after-signin-url`, JSON.stringify(url));
    localStorage.setItem(`${location.origin}__sessionInfo`, '{"sessionID":"1","hasUser":true}');
  }, stored);
  await page.goto('/');
  await page.waitForURL(`**${path}`);
  // `getItem` gives null for a missing entry: the address is used up, and the next start will not
  // lead there again.
  expect(await page.evaluate(() => localStorage.getItem(`${location.origin}__after-signin-url`))).toBeNull();
});

test('a preview build is named and can be left', async () => {
  const page = await openApp({ path: '/build.json' });
  // Playwright takes host and path of the cookie from the address; `/build.json` yields the path
  // `/`, which covers the whole app.
  await page.context().addCookies([{ name: 'corvantel-preview', value: '4711', url: page.url() }]);
  await page.goto('/');
  await page.getByRole('link', { name: '#4711' }).waitFor();
  await page.getByRole('button', { name: 'Leave preview' }).click();
  await page.waitForURL('**/?_preview_version=');
  // Without `exact` the name would also match longer ones that contain it.
  await page.getByRole('button', { name: 'Hide', exact: true }).click();
  expect(await page.locator('#preview-banner-wrap').count()).toBe(0);
});

test('the native app stays locked until the device has a passcode', async () => {
  const page = await openApp({
    as: 'employee',
    size: 'phone',
    flags: ['CHECK_NATIVE_PASSCODE'],
    shell: 'ios',
    before: `nativeShell.answers['CorvantelPasscode.deviceHasPasscode'] =
        () => ({ hasPasscode: Boolean(localStorage.getItem('passcode')) });`,
  });
  const lockPage = page.getByTestId('lockPage');
  await lockPage.getByText('Your device needs a passcode').waitFor();

  // The shell's answer reads storage at each call, so it turns from false to true here. Storage
  // alone tells the app nothing; the event, a return to the foreground, gives it the occasion to
  // ask again.
  await page.evaluate(() => {
    localStorage.setItem('passcode', 'set');
    nativeShell.fire('App', 'appStateChange', { isActive: true });
  });
  await lockPage.waitFor({ state: 'detached' });
  await page.locator(HOME).waitFor();
  expect(await page.getAttribute('html', 'class')).toContain('ios17');
  expect(await page.evaluate('we.native')).toBe('ios');
});

test('a script of the tenant runs once and finds the older names at hand', async () => {
  const page = await openApp({ as: 'employee', path: '/build.json' });
  await changeAnswer<{ user: { branch: { config: object } } }>(page, '/auth/discover', ({ user }) => {
    // One script listed twice and an empty entry between: exactly one script element and one
    // dialog may come of it.
    Object.assign(user.branch.config, { customJS: ['/own.js', '', '/own.js'] });
  });
  // Uses the global names that such scripts rely on. 1024 bytes are expected to read `1.0 KB`, so
  // the text proves the helper as well as the dialog.
  const body = "new we.ui.widget.Dialog({ headline: 'Canteen', content: we.util.text.formatBytes(1024) })";
  await page.route('**/own.js', (route) => route.fulfill({ contentType: 'text/javascript', body }));
  await page.goto('/');
  const dialog = page.getByRole('dialog', { name: 'Canteen' });
  await dialog.getByText('1.0 KB').waitFor();
  expect([await dialog.count(), await page.locator('script[data-src=customJS]').count()]).toEqual([1, 1]);
});

test('a native app that the tenant serves itself recommends each newer version once', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'android', path: '/build.json' });
  await changeAnswer(page, '/app.json', (config: object) => {
    Object.assign(config, { distributionType: 'directDownloadPage' });
  });
  // The route below reads this variable at each answer, so a later assignment changes what the
  // next load is told without a new route.
  let recommendedAndroidVersion = '2';
  await changeAnswer<{ app: object }>(page, '/auth/discover', ({ app }) => {
    const androidCustomDownloadLink = 'https://apps.halvern.example/latest.apk';
    Object.assign(app, { updateAvailable: true, recommendedAndroidVersion, androidCustomDownloadLink });
  });
  // The list of calls lives in the page and begins anew with each load; undefined means that
  // nothing has been opened since.
  const opened = () =>
    page.evaluate(() => nativeShell.calls.find(({ name }) => name === 'AppLauncher.openUrl')?.options);
  const latest = { url: 'https://apps.halvern.example/latest.apk' };
  const start = () => page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  await page.goto('/');
  await start();
  await expect.poll(opened).toEqual(latest);

  await page.reload();
  await start();
  // Asks once more on purpose, so that the missing call is not merely one that has yet to come.
  // Version 2 was already recommended in the load before.
  await page.evaluate('we.checkUpdateAvailable()');
  expect(await opened()).toBeUndefined();

  // Must be set before the reload, which fetches the answer that carries it.
  recommendedAndroidVersion = '3';
  await page.reload();
  await start();
  await expect.poll(opened).toEqual(latest);
});
