/*
 * Runs initializeNotifications() with the real manager and a mocked inbox request, and counts the
 * requests to learn whether the live updates go on. Pausing and resuming happen by calling the
 * lifecycle callbacks by hand. The manager is shared by all tests here, so each has to end with
 * its loop stopped.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { FlagMgr } from '@/core/flags';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { initializeNotifications } from './initializeNotifications';
import { type InboxResponse, notificationsApi } from './NotificationsApi';
import { notificationsMgr } from './notificationsMgr';

const inbox = vi.spyOn(notificationsApi, 'inbox');

beforeEach(() => {
  vi.useFakeTimers();
  inbox.mockReset();
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  FlagMgr.setDeployedFlags(['notification_center']);
});

afterEach(() => {
  // The stubbed permission goes first: while it is granted, pause() returns early and the loop
  // would run on into the next test. The callbacks must also run before they are unsubscribed.
  vi.unstubAllGlobals();
  AppLifecycleMgr.executePauseCallbacks();
  AppLifecycleMgr.unsubscribeAll();
  vi.useRealTimers();
  vi.spyOn(document, 'hidden', 'get').mockRestore();
});

test('the menus show that something is new until it has been seen', async () => {
  inbox.mockResolvedValue({ data: [], unseen: 2 });
  await initializeNotifications();
  expect(UnreadsMgr.hasUnseenNotifications()).toBe(true);
  inbox.mockResolvedValue({ data: [], unseen: 0 });
  await notificationsMgr.reload(true);
  expect(UnreadsMgr.hasUnseenNotifications()).toBe(false);
});

test.each([
  ['an app that goes to the background as it starts', false],
  ['a tab that is opened there', true],
])('%s does not go on asking in the background', async (_, beginsThere) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(beginsThere);
  const answer = Promise.withResolvers<InboxResponse>();
  inbox.mockReturnValue(answer.promise);
  const started = initializeNotifications();
  // The pause comes while the first request is still open; start() looks at isPaused after its
  // reload and then leaves the loop alone.
  if (!beginsThere) AppLifecycleMgr.executePauseCallbacks();
  answer.resolve({ data: [], unseen: 0 });
  await started;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(inbox).toHaveBeenCalledOnce();
  AppLifecycleMgr.executeResumeCallbacks();
  // Resuming reloads at once and the loop asks again after 30 seconds, which with the first
  // request makes three.
  await vi.advanceTimersByTimeAsync(40_000);
  expect(inbox.mock.calls.length).toBeGreaterThan(2);
});

test('a hidden tab goes on asking while the browser may tell of what is new', async () => {
  vi.stubGlobal('Notification', { permission: 'granted' });
  FlagMgr.setDeployedFlags(['notification_center', 'desktop_notifications']);
  inbox.mockResolvedValue({ data: [], unseen: 0 });
  await initializeNotifications();
  AppLifecycleMgr.executePauseCallbacks();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(inbox.mock.calls.length).toBeGreaterThan(2);
});
