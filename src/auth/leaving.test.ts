/*
 * Checks where the page goes when a sign-in is given up, started in a host's popup or finished
 * there. A `navigate` listener cancels each navigation and notes its address in `left`, so the
 * tests can compare addresses while their own page stays.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { uiState } from '@/core/ui/state';
import { isInFrame } from '@/core/util/frame';
import '@/navigation/history';
import { signOutAndReload } from './signOut';
import { SSOForm } from './sso/SSOForm';
import { initialSSOInTeamsRedirect } from './sso/teams';

// With `spy` the real functions keep working until a test replaces their result.
vi.mock('@/core/util/frame', { spy: true });

const left: string[] = [];
const stay = (event: NavigateEvent) => {
  event.preventDefault();
  left.push(event.destination.url);
};

afterEach(() => {
  navigation.removeEventListener('navigate', stay);
  left.length = 0;
  we.native = '';
  vi.restoreAllMocks();
});

// `sent` is the expected number of calls both to `api.logout` and to `App.reload`: 1 means that
// each ran once, 0 that neither did.
test.each<[string, typeof we.native, boolean, string[], number]>([
  ['at the identity provider as well', '', false, [`${App.system.baseURL}/api/slo`], 0],
  ['here, in a frame', '', true, [], 1],
  ['here, in the native app', 'ios', false, [], 1],
])('a sign-in that is given up ends %s, and nowhere else', async (_where, native, isFramed, places, sent) => {
  navigation.addEventListener('navigate', stay);
  we.native = native;
  vi.mocked(isInFrame).mockReturnValue(isFramed);
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const logout = vi.spyOn(api, 'logout').mockResolvedValue({} as never);
  const reload = vi.spyOn(App, 'reload').mockReturnValue();
  // It only ends where the page stays.
  void signOutAndReload('closed');
  // The sign-out is not awaited, so the three results are polled together until they fit.
  await vi.waitFor(() =>
    expect([left, logout.mock.calls.length, reload.mock.calls.length]).toEqual([places, sent, sent]),
  );
});

// The second address begins with `/auth/` as text, but URL parsing reads `%2e%2e` as `..`, which
// turns its path into `/api/slo`.
test.each([
  ['our own', `${App.system.baseURL}/auth/saml/acme`, true],
  ['the sign-out’s', `${App.system.baseURL}/auth/%2e%2e/api/slo`, false],
  ['somebody else’s', 'https://outside.example/auth', false],
])('the popup of a host leaves for %s address: %s', (_whose, address, isFollowed) => {
  navigation.addEventListener('navigate', stay);
  App.urlParameters = { SSOUrl: address };
  initialSSOInTeamsRedirect();
  expect(left).toEqual(isFollowed ? [address] : []);
  App.urlParameters = {};
});

test('only the page that the provider sends back to our own address ends the sign-in in a popup', () => {
  navigation.addEventListener('navigate', stay);
  uiState.openSSOFlowInPopup = true;
  vi.spyOn(window, 'open').mockReturnValue({ closed: false } as Window);
  new SSOForm({ type: 'SAML', id: 'acme' }).submit();
  // `dispatchEvent` runs the listeners before it returns, so `left` can be compared right after
  // each message.
  const tell = (origin: string) =>
    dispatchEvent(new MessageEvent('message', { origin, data: 'embeddedSSOFinished' }));
  tell('https://outside.example');
  expect(left).toEqual([]);
  tell(location.origin);
  expect(left).toHaveLength(1);
  uiState.openSSOFlowInPopup = false;
});
