/*
 * Drives the bridge from both sides: navigations go in through `NavigationMgr`, commands come in
 * as window messages, and a stub in the place of `window.parent` records what the bridge posts.
 * The stub has to stand before the bridge is installed, which gives up when the window is its own
 * parent and later compares the source of each message with that parent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { FlagMgr } from '@/core/flags';
import { AppStorage } from '@/core/storage';
import { uiState } from '@/core/ui/state';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { installSharePointBridge } from './sharePointBridge';

const host = { postMessage: vi.fn() };
const parent = window.parent;

beforeEach(() => {
  Object.defineProperty(window, 'parent', { value: host, configurable: true });
  uiState.embedMode = 'sharepoint';
  AppStorage.setItem('after-signin-url', null);
});

afterEach(() => {
  Object.defineProperty(window, 'parent', { value: parent, configurable: true });
  uiState.embedMode = '';
  NavigationMgr.beforeNavigation = undefined;
});

test('the web part opens what a link leads to, and only it may give commands', async () => {
  const logout = vi.spyOn(api, 'logout').mockResolvedValue(undefined as never);
  installSharePointBridge();
  const circular: Record<string, unknown> = {};
  // A record that contains itself makes `JSON.stringify` throw, so the request for the dialog goes
  // out a second time without its data.
  circular.self = circular;
  NavigationMgr.goTo('/content/page/1', circular);
  // What asks or shows something above the page is none of its business.
  expect(NavigationMgr.beforeNavigation?.(`${location.origin}/login/confirm-dialog`, {})).toBe(true);
  const messages = host.postMessage.mock.calls.map(([text]) => JSON.parse(text));
  // The lengths must match too: the confirm dialog above has posted nothing.
  expect(messages).toMatchObject([
    { command: 'register', data: { loggedIn: false } },
    { command: 'openDialog', url: `${location.origin}/content/page/1?embedMode=sharepoint-dialog` },
  ]);

  const tell = (source: object, message: unknown) => {
    // The constructor takes no plain object as `source`, so the property is defined on the
    // finished event.
    const event = new MessageEvent('message', { data: JSON.stringify(message) });
    Object.defineProperty(event, 'source', { value: source });
    window.dispatchEvent(event);
  };
  const { classList } = document.documentElement;
  // Neither has an effect: the first does not come from the parent, and the second is read as an
  // empty message.
  tell(window, { command: 'setScrollbar', data: { visible: false } });
  tell(host, null);
  expect(classList.contains('embed-hide-scroll')).toBe(false);
  tell(host, { command: 'setScrollbar', data: { visible: false } });
  expect(classList.contains('embed-hide-scroll')).toBe(true);
  tell(host, { command: 'setScrollbar', data: { visible: true } });

  tell(host, { command: 'kx_logout', url: 'javascript:alert(1)' });
  expect(logout).not.toHaveBeenCalled();
  // `signOut` stores the address only after a logout that succeeded. Awaiting the rejected call,
  // the first one recorded, lets it settle before the storage is checked.
  logout.mockRejectedValueOnce({ type: 'req-abort-by-user' });
  tell(host, { command: 'kx_logout', url: 'https://site.example/failed' });
  await expect(logout.mock.results[0]?.value).rejects.toBeDefined();
  expect(AppStorage.getItem('after-signin-url')).toBeNull();
  tell(host, { command: 'kx_logout', url: 'https://site.example/team' });
  await vi.waitFor(() => expect(AppStorage.getItem('after-signin-url')).toBe('https://site.example/team'));
});

test('the way back after a single sign-on opens no dialog, every other way does', () => {
  const flag = 'SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN';
  const flags = vi.spyOn(FlagMgr, 'has').mockImplementation((name) => name === flag);
  AppStorage.setItem(flag, true);
  installSharePointBridge();
  // Drops the `register` message, so that only requests for dialogs are counted.
  host.postMessage.mockClear();
  const goTo = (id: number) => NavigationMgr.beforeNavigation?.(`${location.origin}/content/page/${id}`, {});
  // Both calls return false, so only the messages tell them apart: the first uses up the stored
  // mark, the second asks for page 2.
  expect([goTo(1), goTo(2)]).toEqual([false, false]);
  expect(host.postMessage.mock.calls.map(([text]) => JSON.parse(text).url)).toEqual([
    expect.stringContaining('/content/page/2'),
  ]);
  flags.mockRestore();
});
