/*
 * Drives the subscriptions through the `visibilitychange` event, with `document.hidden` mocked to
 * stand for a tab that goes away and comes back.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AppLifecycleMgr } from './lifecycle';

afterEach(() => {
  AppLifecycleMgr.unsubscribeAll();
  vi.restoreAllMocks();
});

test('a hidden and shown page pauses and resumes; a failing callback does not stop the next', () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const heard: string[] = [];
  // Callbacks run in the order of subscription, so 'pause' is heard only if the run goes on after
  // this one has thrown.
  AppLifecycleMgr.subscribeToPause(() => {
    throw new Error('broken');
  });
  const pause = AppLifecycleMgr.subscribeToPause(() => heard.push('pause'));
  AppLifecycleMgr.subscribeToResume(() => heard.push('resume'));

  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  hidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(heard).toEqual(['pause', 'resume']);
  expect(warning).toHaveBeenCalledWith('Visibility change handler execution failed!', expect.any(Error));

  // The second call answers false because the first has removed the id.
  expect([AppLifecycleMgr.unsubscribe(pause), AppLifecycleMgr.unsubscribe(pause)]).toEqual([true, false]);
});
