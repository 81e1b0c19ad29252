/*
 * Tests how the app reacts to resuming, pausing, locking and a change of user in another window.
 * Timers are fake and the discovery returns a deferred that each test settles itself, so a test
 * decides when the delay ends and how the platform answers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { we } from '@/core/device';
import { AppStorage } from '@/core/storage';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { handleAppLock, handleAppPause, handleAppResume, handleStorageChange, refreshApp } from './resume';

const tracked = vi.fn();
let answer: Deferred;

beforeEach(() => {
  vi.useFakeTimers();
  answer = new Deferred();
  vi.spyOn(api, 'trackEvent').mockImplementation(tracked);
  vi.spyOn(api, 'discover').mockReturnValue(answer as unknown as ReturnType<typeof api.discover>);
  vi.spyOn(NavigationMgr, 'goTo').mockImplementation(() => {});
  vi.spyOn(NavigationMgr, 'refreshTopMostPage').mockImplementation(() => {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  // This mock is created once for the whole module, so its calls would otherwise add up from test
  // to test.
  tracked.mockClear();
  AppStorage.clear();
  Object.assign(App, { isPublic: false, skipResume: false, isLocked: false });
});

const isSignedIn = (value: boolean) => vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(value);
const events = () => tracked.mock.calls.map(([event]) => event);

test('coming back records it and refreshes the page a second later', async () => {
  isSignedIn(true);
  await handleAppResume();
  expect([events(), we.appState, App.appState]).toEqual([['AppOpened'], 'active', 'active']);
  // The refresh waits for a timer of 1000 ms, so nothing has been asked yet.
  expect(api.discover).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1000);
  answer.resolve({ user: {} });
  expect(NavigationMgr.refreshTopMostPage).toHaveBeenCalledWith(['feed', 'archive', 'chat', 'bookmarks']);
});

// Signing out stores null, which differs from `me`, so one refresh follows. Signing in again
// stores `me`, the same id, so none does.
test.each([
  ['signs out', null, 1],
  ['signs in again', 'me', 0],
])('what a page does when its person %s in another window', (_what, id, times) => {
  isSignedIn(true);
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('me');
  AppStorage.setItem('user_id', id);
  // The two events for `user_id` are debounced into one check, and the key `classes` is ignored.
  for (const name of ['user_id', 'user_id', 'classes'])
    handleStorageChange(new StorageEvent('storage', { key: AppStorage.getPrefixedKey(name) }));
  vi.advanceTimersByTime(1000);
  expect(api.discover).toHaveBeenCalledTimes(times);
});

test('in the middle of a sign-in nothing is refreshed', async () => {
  isSignedIn(true);
  App.skipResume = true;
  await handleAppResume();
  vi.runAllTimers();
  expect(api.discover).not.toHaveBeenCalled();
});

// Resuming returns early for a visitor without a public area, before anything is tracked or
// scheduled. Pausing has no such check.
test('a visitor leaves a record only when going', async () => {
  isSignedIn(false);
  await handleAppResume();
  handleAppPause();
  expect([events(), we.appState]).toEqual([['AppLeft'], 'paused']);
});

test('a device without a passcode is locked, one with a passcode goes on', () => {
  isSignedIn(true);
  handleAppLock(false);
  expect([events(), vi.mocked(NavigationMgr.goTo).mock.calls]).toEqual([['AppLocked'], [['/lock']]]);
  App.isLocked = true;
  handleAppLock(true);
  // The single discovery stems from the second call, since locking returns before the refresh.
  expect([App.isLocked, vi.mocked(api.discover).mock.calls.length]).toEqual([false, 1]);
});

test('a connection that is not back yet is marked as such', () => {
  isSignedIn(true);
  const error = { type: 'req-abort-bad-connection' };
  refreshApp();
  answer.reject(error);
  // The handler marks the very object the deferred was rejected with, so the test can look at its
  // own `error`.
  expect(error).toHaveProperty('afterAppResume', true);
});
