/*
 * Exercises the session through `AuthMgr`, with spies in place of the platform's answers. Session,
 * storage and the flags on `App` and `we` are shared by the tests, so `beforeEach` resets much of
 * it and a test that changes more puts that back itself. A typical test lays down the earlier
 * state with `setSessionInfo`, lets a new session arrive through `processSessionInfo`, and then
 * checks getters, storage or spies. Work that happens later is awaited as microtasks, dynamic
 * imports or fake timers before anything is counted.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import { provideOnDemand } from '@/core/on-demand';
import { AppStorage } from '@/core/storage';
import { MenuStore } from '@/frame/menu/MenuStore';
import { onDemand } from '@/startup/on-demand';
import { AuthMgr, initializeAuthMgr } from './AuthMgr';
import { isIdentityChange } from './leave';
import type { Plugin, SessionEvents, SessionInfo, User } from './types';

const Dialog = vi.fn();
// Replaces the dialog alone; the other modules loaded on demand stay as at start-up.
provideOnDemand({ ...onDemand, dialog: async () => ({ Dialog }) } as never);

const branch = { id: 'b1', slug: 'halvern', config: { defaultLocale: 'en_US' } };
const user = (fields: Partial<User> = {}): User => ({ id: 'u1', firstName: 'Lena', branch, ...fields });
const installation = (id: string) => ({ id, pluginID: 'news' });
/**
 * One plugin, `news`, with an installation per id in the order given; the inner `total` matches
 * their number.
 */
const plugins = (...ids: string[]): { total: number; data: Plugin[] } => ({
  total: 1,
  data: [{ id: 'news', installations: { total: ids.length, data: ids.map(installation) } }],
});

beforeEach(() => {
  // Must come before the menu spy below, which it would otherwise remove again.
  vi.restoreAllMocks();
  Dialog.mockClear();
  // The test of the page starting anew sets this to false, so it is put back here.
  App.isLoading = true;
  AuthMgr.setSessionInfo(null);
  AppStorage.clear();
  vi.spyOn(MenuStore, 'fetchRootMenuItem').mockResolvedValue({});
});

// Each row gives the record before, the record after and whether that counts as another identity.
// The stub `{ hasUser: true }` names nobody, so a user arriving after it passes for the same
// person, while an empty record after it means that the person is gone. Status, branch and a
// settled `type` count as well; a changed name does not.
test.each<[string, SessionInfo | null, SessionInfo | null, boolean]>([
  ['somebody signs in', { token: {} }, { user: user() }, true],
  ['the person of a stored stub comes back', { hasUser: true }, { user: user() }, false],
  ['a stored session is gone', { hasUser: true }, {}, true],
  ['the person signs out', { user: user() }, null, true],
  ['another branch', { user: user() }, { user: user({ branch: { ...branch, id: 'b2' } }) }, true],
  [
    'a registration is complete',
    { user: user({ status: 'pending' }) },
    { user: user({ status: 'active' }) },
    true,
  ],
  [
    'terms are confirmed',
    { user: user(), type: 'LegalNotificationNotConfirmedException' },
    { user: user() },
    true,
  ],
  ['a new name', { user: user() }, { user: user({ firstName: 'Mira' }) }, false],
])('identity change: %s', (_case, before, after, expected) => {
  expect(isIdentityChange(before, after)).toBe(expected);
});

test('a session is in force at once, and a change of it tells what has changed', async () => {
  const heard: string[] = [];
  const names: Array<keyof SessionEvents> = [
    'userInfoChanged',
    'rightsChanged',
    'branchChanged',
    'userLocaleChanged',
  ];
  const stops = names.map((name) => AuthMgr.on(name, () => heard.push(name)));
  AuthMgr.processSessionInfo({ sessionID: 's1', user: user(), rights: ['SEARCH'], plugins: plugins('i1') });
  expect(AuthMgr.hasRight('SEARCH')).toBe(true);
  expect(AuthMgr.getInstallation('i1')).toEqual(installation('i1'));
  // The stored stub says that somebody is signed in, but not who, nor with which rights.
  expect(AppStorage.getItem('sessionInfo')).toEqual({ sessionID: 's1', hasUser: true });
  // Announcements are delivered in a microtask. Without this wait the empty list would prove
  // nothing, since they might still be on their way.
  await Promise.resolve();
  expect(heard).toEqual([]);

  // The name and the locale change while the branch stays the same, so `branchChanged` must not be
  // heard. The rights were not part of the update and have to survive it.
  AuthMgr.updateUser(user({ lastName: 'Hofmann', config: { locale: 'de_DE' } }));
  await Promise.resolve();
  expect(heard).toEqual(['userInfoChanged', 'userLocaleChanged']);
  expect(AuthMgr.hasRight('SEARCH')).toBe(true);
  // Listeners outlive the test unless they are stopped.
  for (const stop of stops) stop();
});

test('the session of another branch is signed out and not applied', async () => {
  vi.spyOn(App, 'branchSlug', 'get').mockReturnValue('halvern');
  const logout = vi.spyOn(api, 'logout').mockResolvedValue({} as never);
  const reload = vi.spyOn(App, 'reload').mockReturnValue();
  // A slug that continues the expected one after `---` is accepted: `halvern---demo` passes where
  // `halvern` is asked for, while `elsewhere` below does not.
  AuthMgr.processSessionInfo({ user: user({ branch: { ...branch, slug: 'halvern---demo' } }) });
  expect(logout).not.toHaveBeenCalled();
  // Back to no session, so that the next one is not compared with the demo branch.
  AuthMgr.setSessionInfo(null);

  AuthMgr.processSessionInfo({
    csrfToken: 'theirs',
    user: user({ branch: { ...branch, slug: 'elsewhere' } }),
  });
  expect(logout).toHaveBeenCalledWith('authMgr processSessionInfo');
  expect(AuthMgr.getUser()).toBeNull();
  // The token is taken over even though the user who came with it is refused.
  expect(AuthMgr.getCsrfToken()).toBe('theirs');
  // Start-up asks anew who is there, or the sign-in page would have nothing to offer.
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
});

test('a page that the browser brings back is shown only to the person who left it', () => {
  const reload = vi.spyOn(App, 'reload').mockReturnValue();
  initializeAuthMgr();
  AuthMgr.processSessionInfo({ user: user() });
  // `persisted` marks a page restored from the browser's back/forward cache; for other page views
  // the listener returns at once.
  const bringBack = () => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  bringBack();
  expect(reload).not.toHaveBeenCalled();
  // Stands for a sign-out elsewhere: the stored user id is gone, while this page still has `u1` in
  // its record. The two no longer match, so the next return reloads.
  AppStorage.clear();
  bringBack();
  expect(reload).toHaveBeenCalledOnce();
});

test('whoever comes next finds nothing that the last person has stored', () => {
  AuthMgr.setSessionInfo({ hasUser: true });
  AuthMgr.processSessionInfo({ user: user() });
  AuthMgr.setFeedTypePreference('news', 'latest');
  // The same id with a new name: the stored preference has to stay.
  AuthMgr.processSessionInfo({ user: user({ lastName: 'Hofmann' }) });
  expect(AuthMgr.getFeedTypePreference('news')).toBe('latest');

  // The stub carries no id, so the record alone cannot show that `u2` follows `u1`.
  // `isIdentityChange` sees no change here either, yet the stored entries must go.
  AuthMgr.setSessionInfo({ hasUser: true });
  AuthMgr.processSessionInfo({ user: user({ id: 'u2' }) });
  expect(AuthMgr.getFeedTypePreference('news')).toBeUndefined();
});

test('whoever changes their language is asked to load the page anew, and nobody as they sign in', async () => {
  // Held at true throughout, so that the difference between signing in and changing the setting
  // alone decides about the dialog.
  vi.spyOn(i18n, 'needsLanguageUpdate').mockReturnValue(true);
  vi.spyOn(i18n, 'checkLocaleAfterLoad').mockReturnValue();
  AuthMgr.processSessionInfo({ user: user({ config: { locale: 'de_DE' } }) });
  // The dialog is loaded on demand. Without waiting for pending imports, the check that it did not
  // open could pass too early.
  await vi.dynamicImportSettled();
  expect(Dialog).not.toHaveBeenCalled();
  AuthMgr.updateUserConfig({ locale: 'it_IT' });
  await vi.waitFor(() => expect(Dialog).toHaveBeenCalledOnce());
});

test('the page starts anew with the session that has just begun', () => {
  const reload = vi.spyOn(App, 'reload').mockReturnValue();
  App.isLoading = false;
  we.mobile = true;
  AuthMgr.setSessionInfo({ token: {} });
  AuthMgr.processSessionInfo({ user: user() });
  // Put back before the checks, because a failing one would end the test and leave `we.mobile` set
  // for those that follow.
  we.mobile = false;
  expect(reload).toHaveBeenCalledOnce();
  // Without a public area the platform is asked only for those who are stored as signed in.
  expect(AuthMgr.getStoredSessionInfo()).toEqual({ user: user() });
});

test.each([
  ['whoever was writing', 'u1', 'Half a sentence'],
  ['nobody else', 'u2', null],
])('what was begun when the session ran out is there again for %s', (_case, id, expected) => {
  vi.spyOn(history, 'replaceState').mockReturnValue();
  AuthMgr.processSessionInfo({ user: user() });
  AppStorage.setItem('comment_draft_7', 'Half a sentence');
  // An answer without a user while `u1` is signed in: the session has run out.
  api.obtainSessionInfo({});
  // The draft leaves its usual key at once, so that whoever signs in next does not find it there.
  expect(AppStorage.getItem('comment_draft_7')).toBeNull();
  // The address to return to is kept without query and hash.
  expect(AppStorage.getItem('after-signin-url')).toBe(location.origin + location.pathname);
  AuthMgr.processSessionInfo({ user: user({ id }) });
  expect(AppStorage.getItem('comment_draft_7')).toBe(expected);
});

test('a sign-in under way can be taken back', () => {
  AuthMgr.setSessionInfo({ token: { branch } });
  // The fixture does not set `temporary`; applying the session this way marks the user.
  AuthMgr.applyTemporarySessionInfo({ user: user(), csrfToken: 'fresh' });
  expect(AuthMgr.isTemporaryUser()).toBe(true);
  AuthMgr.resetTemporarySessionInfo();
  expect(AuthMgr.hasUser()).toBe(false);
  // Taking the sign-in back restores a record without a token of its own, so the newer token stays
  // in force.
  expect(AuthMgr.getCsrfToken()).toBe('fresh');
});

// Each change starts from `a, b, c`. `moveInstallation` takes the installation out and puts it
// before the second id, or at the end when that is left out. If the second id is unknown, it goes
// to the front: `c` before `x` gives `c, a, b`.
test.each<[string, () => void, string[]]>([
  ['created', () => AuthMgr.createInstallation(installation('d')), ['a', 'b', 'c', 'd']],
  ['moved before another', () => AuthMgr.moveInstallation('a', 'c'), ['b', 'a', 'c']],
  ['moved to the end', () => AuthMgr.moveInstallation('a'), ['b', 'c', 'a']],
  ['moved before one that is not there', () => AuthMgr.moveInstallation('c', 'x'), ['c', 'a', 'b']],
  ['removed', () => AuthMgr.removeInstallation('b'), ['a', 'c']],
])('an installation is %s', (_case, change, expected) => {
  AuthMgr.processSessionInfo({ user: user(), plugins: plugins('a', 'b', 'c') });
  change();
  expect(AuthMgr.getInstallations('news').map(({ id }) => id)).toEqual(expected);
  // The count is read from `total` and not from the length of `data`, so a change has to keep both
  // in step.
  expect(AuthMgr.getInstallationCount('news')).toBe(expected.length);
});

test('a plugin leaves with its last installation', () => {
  AuthMgr.processSessionInfo({ user: user(), plugins: plugins('a') });
  AuthMgr.removeInstallation('a');
  expect(AuthMgr.getPlugin('news')).toBeNull();
});

test('while no menu is known, the platform is soon asked again', async () => {
  // Set before the session begins, so that the timers it starts also run on the fake clock.
  vi.useFakeTimers();
  AuthMgr.setSessionInfo({ user: user() });
  const ask = vi.mocked(MenuStore.fetchRootMenuItem).mockRejectedValue(new Error('down'));
  // Resolves although the request behind it fails; a rejection would end the test here.
  await AuthMgr.refreshMenu();
  // What the new session has asked for by itself is over then.
  await vi.advanceTimersByTimeAsync(4000);
  await vi.dynamicImportSettled();
  // Forgets the calls so far but keeps the failing answer, so exactly one new request is counted
  // in the next five seconds.
  ask.mockClear();
  await vi.advanceTimersByTimeAsync(5000);
  await vi.dynamicImportSettled();
  expect(ask).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('the first page waits for a menu whose first requests were lost', async () => {
  AuthMgr.setSessionInfo({ user: user() });
  const lost = new Error('down');
  // The first two requests fail, and later ones bring a menu with one node. `getMenuAsync` must
  // therefore outlast the failures instead of settling for an empty menu.
  vi.mocked(MenuStore.fetchRootMenuItem)
    .mockRejectedValueOnce(lost)
    .mockRejectedValueOnce(lost)
    .mockResolvedValue({ etag: 'late', children: { data: [{ id: 'n' }] } });
  expect(await AuthMgr.getMenuAsync()).toHaveLength(1);
});

test('however often the menu was refreshed, it is next asked for once', async () => {
  vi.useFakeTimers();
  AuthMgr.setSessionInfo({ user: user() });
  const ask = vi.mocked(MenuStore.fetchRootMenuItem).mockResolvedValue({ children: { data: [] } });
  // If every refresh left its own timer behind, the thirty seconds below would show several
  // requests instead of one.
  for (let times = 0; times < 3; times++) {
    await AuthMgr.refreshMenu();
    await vi.advanceTimersByTimeAsync(1000);
  }
  ask.mockClear();
  // Goes second by second, because a timer may start a dynamic import, which the fake clock does
  // not drive; it has to settle before time moves on.
  for (let second = 0; second < 30; second++) {
    await vi.advanceTimersByTimeAsync(1000);
    await vi.dynamicImportSettled();
  }
  expect(ask).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('the menu is announced when its tag changes, and every caller shares a refresh', async () => {
  const changed = vi.fn();
  const refreshed = vi.fn();
  AuthMgr.on('menuChanged', changed);
  AuthMgr.on('menuRefreshed', refreshed);
  const folder = { id: 'f', nodeType: 'folder', children: { data: [{ id: 'n' }] } };
  // Node `n` stands both inside the folder and at the top. The lookup below must find the one in
  // the folder, whose parent is `f`.
  vi.mocked(MenuStore.fetchRootMenuItem).mockResolvedValue({
    etag: 'one',
    children: { data: [folder, { id: 'n' }] },
  });
  AuthMgr.setSessionInfo({ user: user() });
  const [first, second] = [AuthMgr.refreshMenu(), AuthMgr.refreshMenu()];
  // The very same promise, not just an equal result: the second call joins the refresh under way.
  expect(first).toBe(second);
  await first;
  await AuthMgr.refreshMenu();
  // Two refreshes took place, the shared one and the one after it, but both brought the tag `one`,
  // so the menu counts as changed once.
  expect(changed).toHaveBeenCalledOnce();
  expect(refreshed).toHaveBeenCalledTimes(2);
  expect(AuthMgr.getMenuItem('n')?.parent?.id).toBe('f');
  expect(AuthMgr.getHomeMenuItem()?.id).toBe('f');
});

test('a view is known by its fields', () => {
  const form = [
    { id: 'Identifier', format: 'text' },
    { id: 'secret', format: 'password' },
  ];
  const recovery = { id: 'email', enabled: true };
  const views = [{ id: 'signin', enabled: true, links: { create: { href: '/', form } }, recovery }];
  AuthMgr.setSessionInfo({ app: { onboarding: { views } } });
  // Naming some of the fields is enough, and a format may follow after a colon. The form's
  // `Identifier` is found as `identifier`, but the name asked for must itself be in lower case, so
  // the last entry fails. The third fails because the format is `text`, not `email`.
  const known = [['identifier'], ['identifier:text', 'secret'], ['identifier:email'], ['Identifier']];
  expect(known.map((fields) => AuthMgr.hasOnboardingView('signin', fields))).toEqual([
    true,
    true,
    false,
    false,
  ]);
  // The dot leads from a view to the one nested in it.
  expect(AuthMgr.getOnboardingView('signin.recovery')).toEqual(recovery);
  expect(AuthMgr.getOnboardingView('signin.other')).toBeUndefined();
});

test('profile fields stand in their order, the picture first', () => {
  const schema = {
    phone: { priority: 1 },
    lastName: { slug: 'lastName', system: true, priority: 0 },
    avatar: { slug: 'avatar', system: true, type: 'image', priority: 0 },
    hobby: { priority: 0 },
  };
  AuthMgr.setSessionInfo({ user: user({ branch: { ...branch, profileFields: { schema } } }) });
  const fields = AuthMgr.getSortedBranchProfileFields();
  // `lastName` is the first system field and gets 0. `avatar` is the second and would get 1, but
  // is moved to -1. `phone` keeps its own 1, and `hobby`, second of the others with priority 0,
  // gets 2 + 1 = 3.
  expect(fields.map(({ slug, priority }) => [slug, priority])).toEqual([
    ['avatar', -1],
    ['lastName', 0],
    ['phone', 1],
    ['hobby', 3],
  ]);
});

test('a request id names branch, person and request', () => {
  AuthMgr.setSessionInfo(null);
  // With neither branch nor user, both fallbacks show.
  expect(AuthMgr.createRequestId()).toMatch(/^corvantel-anonymous-[0-9A-Za-z]{5}$/);
  AuthMgr.setSessionInfo({ user: user() });
  expect(AuthMgr.createRequestId()).toMatch(/^halvern-u1-/);
});

test('nobody is signed in while an editor looks at the public area', () => {
  AuthMgr.setSessionInfo({ user: user() });
  // The record still holds the user; `hasUser` turns false because the simulation overrides it.
  we.publicMode = true;
  expect(AuthMgr.hasUser()).toBe(false);
  // `beforeEach` does not reset this flag.
  we.publicMode = false;
});
