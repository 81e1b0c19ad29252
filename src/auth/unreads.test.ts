/*
 * Checks the unread bubble, the polling behind the counts, and the flags that switch on the new
 * menus. Session, flags, address parameters and device are shared state and are reset after each
 * test. The unread counter is a single instance that keeps its label and last poll time from one
 * test to the next.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { MenuStore } from '@/frame/menu/MenuStore';
import { isKivDesktopMenu, isKivMobileMenu } from './frameChecks';
import { AuthMgr } from './session/AuthMgr';
import { bubbleAttributes, UnreadsMgr } from './unreads';

const marker = { ref: 'news', number: 3, hasMore: true, present: true };

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  FlagMgr.setDeployedFlags([]);
  AuthMgr.setSessionInfo(null);
  App.urlParameters = {};
  Object.assign(we, { mobile: false, platform: 'web' });
});

// The first row is a complete marker, and each other row changes one field. A ready label replaces
// `3+`; a count of zero, a missing `ref` or an absent marker gives no bubble.
test.each([
  [marker, '3+'],
  [{ ...marker, label: 'new' }, 'new'],
  [{ ...marker, number: 0 }, undefined],
  [{ ...marker, ref: undefined }, undefined],
  [{ ...marker, present: false }, undefined],
])('the bubble of %o shows %s', (shown, label) => {
  expect(bubbleAttributes(shown)?.label).toBe(label);
});

test('a burst of markings costs one refresh of the menu, five seconds after the last', async () => {
  vi.useFakeTimers();
  const refresh = vi.spyOn(MenuStore, 'fetchRootMenuItem').mockResolvedValue({ children: { data: [] } });
  AuthMgr.setSessionInfo({ user: { id: 'u' } });
  // The very first poll runs without delay and only notes the time, because the menu has just been
  // loaded. This holds only as long as no earlier test has polled.
  UnreadsMgr.pollUnreads();
  await vi.advanceTimersByTimeAsync(0);
  expect(refresh).not.toHaveBeenCalled();
  // The first call sets a timer for 5000 ms and the other two return while it is pending. Nothing
  // has happened after 4900 ms; 200 ms more pass the mark.
  for (let times = 0; times < 3; times++) UnreadsMgr.pollUnreads();
  await vi.advanceTimersByTimeAsync(4900);
  expect(refresh).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  // Modules imported on demand do not follow the fake clock.
  await vi.dynamicImportSettled();
  expect(refresh).toHaveBeenCalledOnce();
});

test('the label of the root menu counts for the whole client', () => {
  const changed = vi.fn();
  const stop = UnreadsMgr.on('hasUnreadsChanged', changed);
  // The repeated `9+` is no change, so only the first label and its later removal are reported.
  for (const label of ['9+', '9+']) UnreadsMgr.refreshGlobalUnreadCount({ unreadMarker: { label } });
  expect(UnreadsMgr.getGlobalUnreadCountNumber()).toBe(9);
  UnreadsMgr.refreshGlobalUnreadCount({});
  expect(UnreadsMgr.getGlobalUnreadCountNumber()).toBeUndefined();
  expect(changed).toHaveBeenCalledTimes(2);
  // No link is known for this `ref`, so nothing can be marked.
  expect(UnreadsMgr.markRead('unknown')).toBe(false);
  stop();
});

test('editors may get the new mobile menu first, and testers ask for a part by address', () => {
  FlagMgr.setDeployedFlags(['kiv_mobile_menu', 'kiv_mobile_menu_for_editors']);
  // The flag for editors holds the menu back from a session without the admin right.
  expect(isKivMobileMenu()).toBe(false);
  AuthMgr.setSessionInfo({ rights: ['ACCESS_ADMIN_MENU'] });
  expect(isKivMobileMenu()).toBe(true);

  expect(isKivDesktopMenu()).toBe(false);
  // The address at the start counts for the whole page load.
  App.urlParameters = { kivmenu: 'true' };
  expect(isKivDesktopMenu()).toBe(true);
});

// On the web the quicklinks flag takes the new menu away again; on iOS it does not.
test.each<[flags: string[], platform: typeof we.platform, hasNewMenu: boolean]>([
  [[], 'web', false],
  [['preview_client_toolbar'], 'web', true],
  [['preview_client_toolbar', 'mobile_quicklinks_v2'], 'ios', true],
  [['preview_client_toolbar', 'mobile_quicklinks_v2'], 'web', false],
])('a phone with %j on %s has a bar that leads to the new menu: %s', (flags, platform, hasNewMenu) => {
  Object.assign(we, { mobile: true, platform });
  AuthMgr.setSessionInfo({ user: { id: 'u' } });
  FlagMgr.setDeployedFlags(['kiv_mobile_menu', ...flags]);
  expect(isKivMobileMenu()).toBe(hasNewMenu);
});
