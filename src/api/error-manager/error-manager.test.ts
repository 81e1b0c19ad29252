/*
 * Runs the error manager against the sandbox, from a refused request through the dialog to the
 * repeated call. A test first tells the sandbox what to ask or which request to fail, then starts
 * a call without awaiting it, as it cannot settle before a button is pressed. It then presses the
 * button and checks the call's result and the session. The page, the storage and the session are
 * shared, so each test starts with a new sign-in and ends with a clean-up.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { provideOnDemand } from '@/core/on-demand';
import { AppStorage } from '@/core/storage';
import { onDemand } from '@/startup/on-demand';
import { api } from '../legacy/operations';
import { AppApiClient } from '../typed/client';
import { errorMgr } from './manager';

const showSignin = vi.fn();
// Only the sign-in page is replaced; the other parts load as they do in the client.
provideOnDemand({ ...onDemand, signinPage: async () => ({ SigninPage: { show: showSignin } }) } as never);

const TERMS = {
  type: 'LegalNotificationNotConfirmedException',
  identifier: 40325,
  legalConfig: { confirmation: { enabled: true, localization: { en_US: { content: 'Agree?' } } } },
};

const sandbox = (path: string, body?: object) =>
  fetch(`/sandbox/${path}`, { method: 'POST', body: JSON.stringify(body) });

/**
 * The dialog opens some time after the refusal. Throwing makes `waitFor` try again until the
 * button of a shown dialog exists.
 */
const press = (name: 'ok' | 'cancel') =>
  vi.waitFor(() => {
    const button = document.querySelector<HTMLElement>(`.terms-confirmation.show .${name}-button`);
    if (!button) throw new Error('Nothing is asked.');
    button.click();
  });

beforeEach(async () => {
  vi.spyOn(App, 'apiBaseUrl', 'get').mockReturnValue(location.origin);
  vi.spyOn(App, 'branchSlug', 'get').mockReturnValue('halvern');
  App.isLoading = false;
  App.completeProfileLink = null;
  document.documentElement.classList.add('loggedin');
  await sandbox('sign-in?as=employee&locale=en_US');
  // The session is filled by hand from the reply, since the call itself is told not to process it.
  AuthMgr.setSessionInfo(await api.discover({}, { sessionProcessing: false }));
});

// Dialogs and the stored wish for a profile would otherwise carry over into the next test.
afterEach(() => {
  vi.restoreAllMocks();
  AppStorage.setItem('enforce-complete-profile', null);
  for (const dialog of document.querySelectorAll('.dialog')) dialog.remove();
});

test('one question about the terms serves all calls that wait for it', async () => {
  await sandbox('ask?for=terms');
  // The calls go through both the legacy and the typed client, so the question has to be shared
  // between them.
  const answers = Promise.all([api.getUser('me'), AppApiClient.oldUsers.get('me'), api.getMenu()]);
  await vi.waitFor(() => expect(document.querySelector('.confirm-message')).not.toBeNull());
  expect(document.querySelector('.confirm-message')?.textContent).toContain('agree to our Terms of use & to');
  const logo = document.querySelector<HTMLElement>('.terms-confirmation > .logo');
  expect(logo?.style.backgroundImage).toContain('halvern-logo');
  await press('ok');
  expect(await answers).toMatchObject([{ id: AuthMgr.getUserId() }, { id: AuthMgr.getUserId() }, {}]);
  expect(document.querySelectorAll('.terms-confirmation').length).toBeLessThanOrEqual(1);
  expect(AuthMgr.getUserConfig()).toMatchObject({ acceptedLegalNotification: true, acceptedDocuments: null });
  expect(AppStorage.getItem('ongoing-confirmation')).toBe(false);
});

test('a change that was held back is sent again with its body', async () => {
  // The first attempt is refused and the second gets through. Reading the user afterwards shows
  // that the theme arrived with the repeated request.
  await sandbox('fail', { request: 'POST /api/users/me/config', status: 403, body: TERMS, times: 1 });
  const saved = AppApiClient.oldUsers.updateConfig('me', { theme: 'dark' });
  await press('ok');
  await saved;
  expect(await api.getUser('me')).toMatchObject({ config: { theme: 'dark' } });
});

test('a call that is refused although the user agreed fails, and the next one asks again', async () => {
  // Two refusals: the first opens the question, the second meets the repeat that follows the
  // agreement. The handler recognises the call it has just repeated and hands the failure back,
  // where queueing it would leave it waiting for itself.
  await sandbox('fail', { request: 'GET /api/users/me', status: 403, body: TERMS, times: 2 });
  const refused = api.getUser('me');
  await press('ok');
  await expect(refused).rejects.toMatchObject({ identifier: 40325 });
});

test('whoever declines the terms is signed out', async () => {
  const leave = vi.spyOn(AuthMgr, 'processSessionInfo').mockReturnValue();
  // Both stubs keep the sign-out from changing the session and the address of the page on which
  // the tests run.
  vi.spyOn(history, 'replaceState').mockReturnValue();
  const logout = vi.spyOn(api, 'logout');
  await sandbox('ask?for=terms');
  const blocked = api.getMenu();
  await press('cancel');
  await expect(blocked).rejects.toBeNull();
  expect(logout).toHaveBeenCalledWith('declined legal terms');
  expect(leave).toHaveBeenCalledWith(null, undefined);
});

test('the choice about tracking stays open until it is saved', async () => {
  await sandbox('ask?for=analytics');
  const menu = api.getMenu();
  // Must be set before the button is pressed, so that the first attempt to save meets the 500.
  await sandbox('fail', { request: 'POST /api/users/me/config', status: 500, times: 1 });
  await press('cancel');
  const button = document.querySelector<HTMLButtonElement>('.analytics-opt-in .cancel-button');
  await vi.waitFor(() => expect(document.querySelector('.growl')).not.toBeNull());
  // After the failed save the same button works again; the second click saves the refusal, which
  // lets the menu call finish.
  expect(button?.disabled).toBe(false);
  button?.click();
  expect(await menu).toMatchObject({ children: {} });
  expect(AuthMgr.getUserConfig()?.preventTracking).toBe(true);
  await vi.waitFor(() => expect(document.querySelector('.analytics-opt-in')).toBeNull());
});

test('at start-up the discovery succeeds with the wish for a complete profile', async () => {
  // Takes back the class that the set-up added, so that the page looks as it does before anyone is
  // signed in.
  document.documentElement.classList.remove('loggedin');
  await sandbox('ask?for=profile');
  const reply = await api.discover({}, { sessionProcessing: false });
  expect(reply).toMatchObject({ identifier: 403010 });
  expect(AppStorage.getItem('enforce-complete-profile')).toBe(true);
  expect(App.completeProfileLink).toMatchObject({ action: 'update', entity: reply });
});

test('inside the app the sign-in page asks for the missing profile', async () => {
  vi.spyOn(AuthMgr, 'isClient').mockReturnValue(false);
  await sandbox('ask?for=profile');
  await expect(api.getMenu()).rejects.toMatchObject({ identifier: 403010 });
  await vi.waitFor(() =>
    expect(showSignin).toHaveBeenCalledWith({ asDialog: true, asPage: false, preventHide: true }),
  );
});

test('all other failures go back to their caller', async () => {
  const context = { callParams: { type: 'GET' } };
  // The type "constructor" is a name that every plain object inherits, so a careless lookup by
  // type would find something that is no handler. The last case has a known identifier but no
  // type.
  for (const error of [null, 'text', { type: 'constructor' }, { identifier: 403010 }]) {
    const failed = vi.fn();
    errorMgr.handleError(error, context).fail(failed);
    expect(failed).toHaveBeenCalledWith(error, context);
  }
  // The type decides: with the identifier 40326 of the tracking question, the type of the terms
  // still finds handler 40325.
  expect(errorMgr._findErrorHandler({ type: TERMS.type, identifier: 40326 })?.identifier).toBe(40325);
  // A failure that brings a new token updates the session, even without a context.
  errorMgr.handleError({ csrfToken: 'fresh' });
  expect(AuthMgr.getCsrfToken()).toBe('fresh');

  // In another tab somebody else has signed in.
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('me');
  // The stored user now differs from the session's, so the token "theirs" must not be taken over
  // and "fresh" stays.
  AppStorage.setItem('user_id', 'they');
  errorMgr.handleError({ csrfToken: 'theirs' });
  AppStorage.setItem('user_id', null);
  expect(AuthMgr.getCsrfToken()).toBe('fresh');
});
