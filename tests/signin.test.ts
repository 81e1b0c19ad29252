/*
 * Goes through the ways into the app: password, code, invitation, identity provider and passkey,
 * each in a page opened by `openApp`. Most tests fill a form with `enter`, dismiss the offer of a
 * passkey and then wait with `signedIn` for the class that marks an open app. Requests sent
 * through `page.context().request` share the cookies of the page, so they can prepare its session
 * or plant a fault for it. Where the passkey offer appears, it has to be answered before
 * `signedIn` can succeed.
 */
import type { FrameLocator, Page } from 'playwright';
import { expect, inject, test } from 'vitest';
import { goBack, openApp } from './app';

/**
 * Fills the fields by their labels, in the order given, and presses the button. With an empty
 * `values` it only presses, which is how a form is sent incomplete. The name of the button is
 * matched exactly, because "Sign in" is also the beginning of other buttons on the page. It takes
 * a frame as well as a page, since both offer the same two lookups.
 */
const enter = async (page: Page | FrameLocator, values: Record<string, string>, button: string) => {
  for (const [label, value] of Object.entries(values)) await page.getByLabel(label).first().fill(value);
  await page.getByRole('button', { name: button, exact: true }).click();
};

/**
 * Waits for the class on the root element to be there, whatever can be seen at that moment.
 */
const signedIn = (page: Page) => page.locator('html.loggedin').waitFor({ state: 'attached' });

/** The offer of a passkey comes once after the first sign-in on a device. */
const skipPasskey = (page: Page) => page.getByRole('button', { name: 'Not now' }).click();

test('a wrong password is told, a right one opens the app, and signing out leads back', async () => {
  const page = await openApp();
  await enter(page, { 'User name': 'lena.hofmann', Password: 'guess' }, 'Sign in');
  await page.getByRole('alert').getByText('incorrect').waitFor();
  expect(await page.getByLabel('User name').inputValue()).toBe('lena.hofmann');

  // Only the password is given. This works because the user name stayed in its field after the
  // failure, as the line above has checked.
  await enter(page, { Password: 'employee-2027' }, 'Sign in');
  await skipPasskey(page);
  await signedIn(page);
  // The spread copies the entries of the storage into a plain object, so one search through the
  // text covers all keys and values.
  const stored = await page.evaluate(() => JSON.stringify({ ...localStorage }));
  expect(stored).not.toContain('employee-2027');

  await page.evaluate(() =>
    (window as unknown as { we: { api: { logout(reason: string): void } } }).we.api.logout('test'),
  );
  await page.getByLabel('Password').first().waitFor();
  expect(await page.getByLabel('User name').inputValue()).toBe('lena.hofmann');
});

test('a browser that keeps nothing signs in as well', async () => {
  // Merely reading `window.localStorage` throws here, before any method is called on it. Code that
  // guards only `getItem` or `setItem` would still break.
  const refuse = `Object.defineProperty(window, 'localStorage', { get() { throw new Error('refused'); } });`;
  const page = await openApp({ before: refuse });
  await enter(page, { 'User name': 'lena.hofmann', Password: 'employee-2027' }, 'Sign in');
  await signedIn(page);
});

test('in the frame of another site people learn why they stay outside, and get no passkeys', async () => {
  const page = await openApp({ path: `${inject('address').replace('127.0.0.1', 'localhost')}/build.json` });
  await page.setContent(`<iframe src="${inject('address')}" width="900" height="700"></iframe>`);
  const client = page.frameLocator('iframe');
  await enter(client, { 'User name': 'lena.hofmann', Password: 'employee-2027' }, 'Sign in');
  await client.getByText('Please allow cookies for this page').waitFor();
  expect(await client.getByRole('button', { name: /passkey/ }).count()).toBe(0);
});

test.each([
  ['a profile, which only members see', '/profile/757365720000000000000004', 'jonas.weidner@halvern.example'],
  ['the post that they read', '/content/news/article/706f73740000000000000002', 'I have read this'],
])('visitors of the public area who sign in on a phone find %s', async (_place, path, text) => {
  const page = await openApp({ size: 'phone' });
  // Starts the visit in the cookies that the page shares, so it has to come before the first
  // `goto` to the path.
  await page.context().request.post('/sandbox/visit?menu=public');
  await page.goto(path);
  // The page may hold more than one such button, some of them hidden. Only visible ones are
  // considered, and the last of these is pressed.
  await page.getByRole('button', { name: 'Sign in', exact: true }).locator('visible=true').last().click();
  await page.getByLabel('User name').first().fill('lena.hofmann');
  await page.getByLabel('Password').first().fill('employee-2027');
  await page.keyboard.press('Enter');
  await skipPasskey(page);
  await page.getByText(text).first().waitFor();
});

test('while the app is on its way after a sign-in, nothing can be sent again, and Back then leads out', async () => {
  const page = await openApp();
  await enter(page, { 'User name': 'lena.hofmann', Password: 'employee-2027' }, 'Sign in');
  // Slows down one answer by a second, so that the state between the sign-in and the open app
  // lasts long enough to be looked at. It is planted before the passkey offer is dismissed,
  // because the app goes on from there.
  const slow = { request: 'GET /auth/discover', delay: 1000, times: 1 };
  await page.context().request.post('/sandbox/fail', { data: slow });
  await skipPasskey(page);
  // `attached` is enough, as the message need not be visible to be announced by a screen reader.
  await page.getByRole('status').getByText('Opening Halvern').waitFor({ state: 'attached' });
  expect(await page.getByLabel('Password').first().isVisible()).toBe(false);
  await signedIn(page);

  // The remembered address has to be gone once it has been used, or a later sign-in could be led
  // to an old place.
  const place = () => page.evaluate(() => localStorage.getItem(`${location.origin}__after-signin-url`));
  await expect.poll(place).toBeNull();
  // The start page has opened once.
  await goBack(page);
  // A new tab begins at `about:blank`. Reaching it with a single step back shows that the sign-in
  // has left no entry of its own in the history.
  await page.waitForURL('about:blank');
});

test('a code from the phone is asked for, and a wrong one can be corrected', async () => {
  const page = await openApp({ size: 'phone' });
  await enter(page, { 'User name': 'jonas.weidner', Password: 'employee-2027' }, 'Sign in');
  // Collects the body of each code that is sent, so that the number of requests can be checked as
  // well as the digits.
  const sent: unknown[] = [];
  page.on('request', (request) => request.url().endsWith('/otp') && sent.push(request.postDataJSON()));
  // All six digits go into the first box, as when a code is pasted. No button is pressed: the
  // complete code is sent by itself.
  await page.getByLabel('Code 1/6').fill('111111');
  await page.getByText('This code isn’t valid').waitFor();
  // The next one is typed over it, and sent when it is whole.
  await page.locator('[aria-label="Code 1/6"]:focus').waitFor();
  await page.keyboard.type('121212');
  await page.getByText('This code isn’t valid').waitFor();
  // Exactly two requests: typing the second code digit by digit has not sent any unfinished one.
  expect(sent).toEqual([{ otp: '111111' }, { otp: '121212' }]);
  // As an Arabic keyboard writes 246810.
  await page.getByLabel('Code 1/6').fill('٢٤٦٨١٠');
  await skipPasskey(page);
  await signedIn(page);
});

test('missing profile values are asked for before the app opens', async () => {
  const page = await openApp({ locale: 'de_DE' });
  await enter(page, { Benutzername: 'aylin.demir', Passwort: 'employee-2027' }, 'Anmelden');
  await page.getByRole('heading', { name: 'Vervollständigen Sie Ihr Profil' }).waitFor();
  // The first name is shown but locked; only what is missing can be filled in.
  expect(await page.getByLabel('Vorname').isDisabled()).toBe(true);
  // Sends the form as it is, to see that the missing value is pointed out before anything goes on.
  await enter(page, {}, 'Speichern und weiter');
  await page.getByText('Bitte prüfen Sie das markierte Feld').waitFor();
  await enter(page, { 'E-Mail': 'aylin@halvern.example' }, 'Speichern und weiter');
  await page.getByRole('button', { name: 'Jetzt nicht' }).click();
  await signedIn(page);
});

test('a forgotten password is replaced with the code from the e-mail', async () => {
  const page = await openApp();
  await page.getByRole('button', { name: 'Forgot your password?' }).click();
  await enter(page, { 'User name': 'tom.ashworth' }, 'Continue');
  await page.getByText('We’ve sent you an e-mail').waitFor();
  // The code belongs to this user name, so the name can no longer be changed while the code is
  // being entered.
  expect(await page.getByLabel('User name').isDisabled()).toBe(true);
  await enter(page, { 'Code from the e-mail': '246810' }, 'Continue');
  await enter(page, { 'New password': 'heat-pumps-4-all' }, 'Save password');
  await skipPasskey(page);
  await signedIn(page);
});

test('an invitation in the address fills the form of its access code', async () => {
  const page = await openApp({ path: '/?action=use-invitation&company=halvern&code=WELCOME-2027' });
  await page.getByLabel('Access code').waitFor();
  // The code is taken out of the address once the form holds it, so it does not stay in the
  // address bar. The button below is pressed without typing anything, which works only if the
  // field was filled.
  expect(page.url()).not.toContain('WELCOME');
  await page.getByRole('button', { name: 'Continue' }).click();
  const values = {
    'First name': 'Nele',
    'Last name': 'Brandt',
    'E-mail': 'nele@halvern.example',
    'New password': 'fork-lift-9',
  };
  await enter(page, values, 'Save and continue');
  await skipPasskey(page);
  await signedIn(page);
});

test('a tenant without a public area offers its ways to sign in, too', async () => {
  const address = inject('address');
  const system = { baseURL: address, type: 'test', webURLs: { default: address } };
  // Replaces the description of the app by a minimal one. Its addresses still point to the same
  // server, so everything else is answered by the sandbox.
  const appJson = { request: 'GET /app.json', status: 200, body: { appName: 'Halvern', system } };
  const page = await openApp({ faults: [appJson] });
  await page.getByLabel('Password').first().waitFor();
  await page.goto('/?action=use-invitation&company=halvern&code=WELCOME-2027');
  await page.getByLabel('Access code').waitFor();
});

test('the identity provider signs in and sends back', async () => {
  const page = await openApp();
  await page.getByRole('button', { name: 'Sign in with Halvern ID' }).click();
  await page.locator('.sso').getByRole('button').click();
  await page.getByRole('button', { name: 'I agree' }).click();
  await page.getByRole('button', { name: 'Mira Santos' }).click();
  await signedIn(page);
});

test('within a host the provider opens in a popup, which leaves a signed-in page behind', async () => {
  const page = await openApp({ path: '/?embedMode=sharepoint&openSSOFlowInPopup=true' });
  await page.getByRole('button', { name: 'Sign in with Halvern ID' }).click();
  await page.locator('.sso button').click();
  const agree = page.getByRole('button', { name: 'I agree' });
  // The wait for the popup has to be running before the click, or a popup that opens quickly would
  // be missed. `Promise.all` starts both in this order.
  const [popup] = await Promise.all([page.waitForEvent('popup'), agree.click()]);
  await popup.getByRole('button', { name: 'Mira Santos' }).click();
  await signedIn(page);
  // The test never closes the popup itself, so it must have gone on its own by the time the page
  // is signed in.
  expect(popup.isClosed()).toBe(true);
});

test('a newcomer chooses groups once', async () => {
  // With passkeys switched off no offer comes between the groups and the app, so there is none to
  // dismiss.
  const page = await openApp({ flags: ['-passkeys'] });
  await enter(page, { 'User name': 'hannah.vogt', Password: 'employee-2027' }, 'Sign in');
  await page.getByRole('heading', { name: 'Choose your groups' }).waitFor();
  await page.getByRole('button', { name: 'Continue' }).click();
  await signedIn(page);
});

test('a password is changed when both entries agree', async () => {
  const page = await openApp({ as: 'employee', path: '/settings/password' });
  // The header has a form of its own.
  const form = page.getByRole('main').locator('form');
  // In the order of the fields: the current password, the new one and its repetition. The last two
  // differ only in the capital H, which has to count as a difference.
  const values = ['guess', 'Heat-pumps', 'heat-pumps'];
  for (const [index, value] of values.entries()) await form.locator('input').nth(index).fill(value);
  await form.locator('button').click();
  // A locator that matches two elements makes `getAttribute` fail, so this also proves that only
  // the repetition is marked. The wrong current password is not marked at this point.
  expect(await form.locator('[aria-invalid=true]').getAttribute('id')).toBe('confirm_new_password');
  await form.locator('input').nth(1).fill('heat-pumps');
  // Some password managers tell nobody of what they fill in.
  await form
    .locator('input')
    .first()
    .evaluate((field: HTMLInputElement) => {
      // Setting the property fires no `input` event. The form has to read the field when it is
      // sent; a value remembered from typing would still be "guess".
      field.value = 'employee-2027';
    });
  await form.locator('button').click();
  await page.getByText('Your password has been changed').waitFor();
  expect(await form.locator('input').first().inputValue()).toBe('');
});

test('a passkey made after the sign-in opens the app the next time', async () => {
  // Passkeys belong to a domain, which a bare address is not.
  const page = await openApp({ path: inject('address').replace('127.0.0.1', 'localhost') });
  // Speaks to the browser through its DevTools protocol, which Playwright offers for Chromium
  // only.
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('WebAuthn.enable');
  // A simulated authenticator takes the place of the fingerprint reader or the screen lock, so no
  // system dialog has to be answered. Resident keys let it find the passkey later without a user
  // name.
  const { authenticatorId } = await devtools.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasResidentKey: true,
      hasUserVerification: true,
      isUserVerified: true,
    },
  });
  await enter(page, { 'User name': 'lena.hofmann', Password: 'employee-2027' }, 'Sign in');
  // Makes the user check fail for the first attempt. The offer has to stay open after that, so
  // that the second attempt can succeed on the same page.
  await devtools.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: false });
  await page.getByRole('button', { name: 'Create a passkey' }).click();
  await page.getByText('The passkey couldn’t be created').waitFor();
  await devtools.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: true });
  await page.getByRole('button', { name: 'Create a passkey' }).click();
  await signedIn(page);

  // Without its cookies the page is signed out, while the passkey stays in the simulated
  // authenticator. That is the situation of a returning user.
  await page.context().clearCookies();
  await page.reload();
  await page.getByRole('button', { name: 'Sign in with a passkey' }).click();
  await signedIn(page);
});

test('a passkey leaves the list in the settings when it is deleted', async () => {
  const passkey = { id: 'a', device: { browser: 'Chrome 130', device: 'Mac' } };
  // The list is answered from here only once; a later request for it would reach the sandbox. The
  // deletion is answered with success each time, without anything being deleted there.
  const faults = [
    { request: 'GET /api/passkeys', status: 200, body: [passkey], times: 1 },
    { request: 'DELETE /api/passkeys/a', status: 200, body: {} },
  ];
  const page = await openApp({ as: 'employee', path: '/settings/passkeys', faults });
  await page.getByRole('button', { name: 'Delete passkey' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await page.getByText('Passkey #1 has been deleted').waitFor();
  await page.locator('.passkey-item').waitFor({ state: 'detached' });
});
