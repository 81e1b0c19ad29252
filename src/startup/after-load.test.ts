/*
 * Plays a session that ends while the menu is loading: the first run of the start has to leave the
 * stored reason alone, the second, without a user, has to use it up.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AppStorage } from '@/core/storage';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { afterLoad } from './after-load';

const KEY = 'showErrorAfterLogout';

afterEach(() => {
  vi.restoreAllMocks();
  AppStorage.setItem(KEY, null);
});

test('why a session ended is told on the sign-in page, not on the page that is being left', async () => {
  vi.spyOn(NavigationMgr, 'initMenuAndSidebar').mockImplementation(async () => {
    // The platform answers that there is no session any more.
    vi.spyOn(AuthMgr, 'getUser').mockReturnValue(null);
    AppStorage.setItem(KEY, { type: 'NotLoggedInException' });
  });
  // The session passed in still names a user though getUser answers null, so afterLoad returns
  // before showErrorAfterLogout.
  await afterLoad({ user: { id: 'u' } });
  expect(AppStorage.getItem(KEY)).toEqual({ type: 'NotLoggedInException' });

  await afterLoad(null);
  expect(AppStorage.getItem(KEY)).toBeNull();
});
