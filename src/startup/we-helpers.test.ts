/*
 * Checks the home link, the public-area switch and the step after a sign-up against spies on
 * shared objects. Discovery, session processing and the group chooser are replaced, so each test
 * decides what they answer and when. App.isPublic is a plain field that the tests set directly,
 * and it has to be put back between them.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode, SessionInfo } from '@/auth/session/types';
import { SigninPage } from '@/auth/signin/SigninPage';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { afterSignupStep, checkPublicArea, getHomeLink } from './we-helpers';

type Discovery = ReturnType<typeof api.discover>;

afterEach(() => {
  // The spies sit on api, AuthMgr and SigninPage, which all tests share. Restoring them does not
  // touch App.isPublic, hence the reset by hand.
  vi.restoreAllMocks();
  App.isPublic = false;
});

test.each<[item: Partial<MenuNode> | undefined, isPublic: boolean, link: string]>([
  [{ nodeType: 'folder', id: 'f' }, false, '/content/menu/f'],
  [{ nodeType: 'folder', id: 'f', restrictedPluginID: 'news' }, false, '/content/news/f'],
  [{ pluginID: 'page', id: 'p' }, false, '/content/page/p'],
  [undefined, false, '/profile/me'],
  [undefined, true, '/about'],
])('home: %j (public: %s) is %s', (item, isPublic, link) => {
  App.isPublic = isPublic;
  // A user exists exactly when the area is not public, so no row ends at the early '/' and each
  // one reaches the menu item or the fallback.
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(!isPublic);
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('me');
  vi.spyOn(AuthMgr, 'getHomeMenuItem').mockReturnValue(item as MenuNode);
  expect(getHomeLink()).toBe(link);
});

test('a public area that has gone is switched off once', () => {
  App.isPublic = true;
  expect(checkPublicArea({ token: { menuNodes: { data: [{ id: 'a' } as MenuNode] } } })).toBe(true);
  expect(checkPublicArea({ token: { menuNodes: { data: [] } } })).toBe(false);
  // The flag is read before the second call. With it off, even a null session answers true.
  expect([App.isPublic, checkPublicArea(null)]).toEqual([false, true]);
});

test('whoever comes back from a single sign-on gets the session of the platform', async () => {
  const session = { user: { id: 'me' }, csrfToken: 'token' } as SessionInfo;
  // The null session leads to discovery. Its reply has a user, so the step runs again with that
  // reply.
  vi.spyOn(api, 'discover').mockReturnValue(new Deferred().resolve(session) as unknown as Discovery);
  const obtain = vi.spyOn(api, 'obtainSessionInfo').mockReturnValue(session);
  const done = vi.fn();
  await afterSignupStep(null, done);
  expect(api.discover).toHaveBeenCalledWith({ skipToken: true }, { sessionProcessing: false });
  expect([obtain.mock.calls, done.mock.calls]).toEqual([[[session]], [[session]]]);
  expect(AuthMgr.getCsrfToken()).toBe('token');
});

test('every failure of that step reaches the caller, also a profile to complete', async () => {
  const error = { identifier: 403010 };
  vi.spyOn(api, 'discover').mockReturnValue(new Deferred().reject(error) as unknown as Discovery);
  const failed = vi.fn();
  await afterSignupStep(null, undefined, failed);
  expect(failed).toHaveBeenCalledWith(error);
});

test('the start waits for the chooser of groups, and goes on once', async () => {
  const config = { signupGroupsActive: true };
  // Both flags must be on, and a total other than 0 opens the chooser.
  const session = { user: { id: 'me', config, branch: { config } }, groups: { total: 2 } } as SessionInfo;
  let isThere = () => {};
  const chooser = new Promise<void>((resolve) => {
    isThere = resolve;
  });
  const show = vi.spyOn(SigninPage, 'showGroupChooser').mockReturnValue(chooser);
  const done = vi.fn();
  // Not awaited here, as the step cannot end before isThere is called.
  const step = afterSignupStep(session, done);
  // The sign-in page is imported dynamically, so the call comes only some ticks later.
  await vi.waitFor(() => expect(show).toHaveBeenCalledWith(session));
  expect(done).not.toHaveBeenCalled();
  isThere();
  await step;
  expect(done.mock.calls).toEqual([[session]]);
});
