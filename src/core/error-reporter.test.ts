/*
 * Runs `ClientErrorReporter.handleError` against a mocked `trackEvent` and checks the event that
 * arrives there and whether a dialog opens. The stubs on `we` and `window` supply session and
 * navigation, and `sent` flattens each recorded call into one object. As both are global, the hook
 * after each test removes the stubs together with an open dialog.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { App } from './app';
import { we } from './device';
import { ClientErrorReporter } from './error-reporter';

const trackEvent = vi.fn();
const page = window as { NavigationMgr?: object };
/**
 * The stub reads it on each call, so a test sets it before it reports an error.
 */
let email = '';

beforeEach(() => {
  we.api = { trackEvent };
  we.authMgr = {
    getPrimaryEmailAddress: () => email,
    getUser: () => ({ branch: { slug: 'halvern' } }),
    hasOnboardingConfig: () => true,
    isAdminPanel: () => false,
  };
});

afterEach(() => {
  trackEvent.mockClear();
  vi.restoreAllMocks();
  delete we.authMgr;
  delete page.NavigationMgr;
  document.querySelector('.dialog')?.remove();
});

const sent = () => trackEvent.mock.calls.map(([event, data]) => ({ event, ...data }));

test('an error is sent with its place, without the origin of the page', async () => {
  page.NavigationMgr = { history: [{ id: 'feed' }, {}], hasSidebar: true, isLoggedIn: false };
  const error = Object.assign(new Error('Broken'), {
    stack: `Error: Broken\n  at ${location.origin}/js/a.js:1:2`,
  });
  await ClientErrorReporter.handleError(error);
  expect(sent()).toEqual([
    expect.objectContaining({
      event: 'Error',
      errorID: 'Broken',
      errorStack: ['Error: Broken', '  at /js/a.js:1:2'],
      errorNavHistory: 'feed > unknown',
      errorHasSidebar: true,
      errorHasOnboardingConfig: true,
      errorCommitHash: 'aaddccee',
      showErrorAsDialog: false,
    }),
  ]);
});

test('without a session and a navigation the error is still sent; nothing is not', async () => {
  delete we.authMgr;
  await ClientErrorReporter.handleError('Only a text');
  // An object with an empty message is dropped just like `undefined`, so only the first of the
  // three calls leaves an event.
  await ClientErrorReporter.handleError({ message: '' });
  await ClientErrorReporter.handleError(undefined);
  expect(sent()).toEqual([
    expect.objectContaining({ errorID: 'Only a text', errorStack: [], errorNavHistory: '' }),
  ]);
});

// The columns are the address, whether it is production, and whether the dialog is expected. The
// third row is a test account, which sees no dialog although its domain belongs to the staff.
test.each([
  ['someone@corvantel.example', false, true],
  ['Someone@Corvantel-Agency.test', false, true],
  ['tester7@corvantel.example', false, false],
  ['someone@corvantel.example', true, false],
  ['someone@halvern.example', false, false],
])('%s sees the error itself (production: %s): %s', async (address, isProduction, isShown) => {
  email = address;
  vi.spyOn(App, 'isProduction', 'get').mockReturnValue(isProduction);
  // The markup has to arrive as text: its characters can be read in the dialog, but no `img`
  // element comes into being.
  await ClientErrorReporter.handleError(new Error('<img src=x onerror=alert(1)>'));
  expect(sent()[0]?.showErrorAsDialog).toBe(isShown);
  expect(document.querySelector('.dialog img')).toBeNull();
  expect(document.body.textContent?.includes('<img src=x')).toBe(isShown);
});
