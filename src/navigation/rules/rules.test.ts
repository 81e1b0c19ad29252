/*
 * Sends whole paths through `applyNavigationRules` and checks what reaches `load`, or that the
 * visitor is redirected instead. The rules and the route table run for real; page views, the
 * redirect and, where a test needs it, single page objects are replaced. Session, flags, storage
 * and the device are shared state, so `beforeEach` sets up a signed-in user on a desktop, and a
 * test that needs something else changes it before it calls `navigate`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { AppStorage } from '@/core/storage';
import { AnalyticsMgr } from '@/core/tracking';
import { pageObjects } from '@/startup/pages';
import { NavigationMgr } from '../NavigationMgr';
import type { LoadablePage, NavigationData } from '../types';
import { applyNavigationRules, resetInitialNavigation } from '.';

const ID = 'a1b2c3d4e5f6a1b2c3d4e5f6';
/**
 * Stands in for what shows a page; its last call holds what the rules decided.
 */
const load = vi.fn();
// Page views are reported a second later, when the test is over.
vi.spyOn(AnalyticsMgr, 'trackPageView').mockResolvedValue();
const redirect = vi.spyOn(NavigationMgr, 'redirect').mockImplementation(() => {});

beforeEach(() => {
  // Forgets the calls but keeps the implementations: `redirect` still does nothing, and `navigate`
  // cannot read a call of the test before.
  vi.clearAllMocks();
  we.mobile = false;
  we.getHomeLink = () => '/home';
  App.isPublic = false;
  App.haltLoadErrorOrUpdate = null;
  FlagMgr.reset();
  AppStorage.clear();
  // Without a user the sign-in rule would answer most paths before their own rule is asked.
  AuthMgr.setSessionInfo({ user: { id: 'u1' } });
  // The rules keep this in a variable of their module, which the first page shown turns off for
  // the tests that follow.
  resetInitialNavigation();
});

function setFlags(...names: string[]): void {
  FlagMgr.useDeployedFlags = false;
  for (const name of names) FlagMgr.addUserFlag(name);
}

/** What the rules hand over: the address to show, whether as an overlay, and the page object. */
async function navigate(path: string, data: NavigationData = {}) {
  // The rules compare this with the path before they lead home or return to the page before. Were
  // it to differ, they would take it that somebody has gone on, and do neither.
  NavigationMgr._currentUrl = path;
  await applyNavigationRules(path, load, data);
  // When the rules end without a page there is no call, and all four fields come back undefined.
  const [page, shown, target] = (load.mock.lastCall ?? []) as [LoadablePage?, NavigationData?, string?];
  return { page, data: shown, target, overlay: shown?.forceOverlay };
}

type Device = 'desktop' | 'phone';

// The expected overlay may be true, false or undefined, the last when no rule has decided. Some
// rows rest on the order of the rules: "settings/groups" reaches "/mygroups" because the route
// table is asked before the settings rule. "bookmarks/overlay" keeps its ending, since the address
// is made before that segment is taken off.
test.each<[path: string, Device, flags: string[], target: string, overlay?: boolean]>([
  ['download/ios', 'desktop', [], '/download/ios', false],
  ['legal/privacy', 'phone', [], '/legal/privacy', true],
  ['about/app', 'phone', [], '/about/app', true],
  ['bookmarks', 'desktop', [], '/bookmarks', false],
  ['bookmarks/overlay', 'phone', [], '/bookmarks/overlay', true],
  ['search', 'desktop', ['SEARCH_RESULTS_PAGE_V2'], '/search', undefined],
  [`content/news/${ID}`, 'phone', [], `/content/news/${ID}`, undefined],
  [`content/news/post/${ID}`, 'phone', [], `/content/news/post/${ID}`, true],
  [`content/news/post/${ID}/photo-view`, 'desktop', [], `/content/news/post/${ID}`, undefined],
  [`content/chat/${ID}/groups/7`, 'phone', [], `/content/chat/${ID}/groups/7`, undefined],
  ['profile/u2/page', 'phone', ['USER_PROFILE_WIDGET'], '/profile/u2/page', false],
  ['profile/u2', 'phone', ['USER_PROFILE_WIDGET'], '/profile/u2', true],
  ['settings/groups', 'desktop', ['MODERN_MY_GROUPS'], '/mygroups', false],
  ['settings/language', 'phone', [], '/settings/language', true],
  [
    'hr-integrations/acc/payslip/7',
    'phone',
    ['MERGE_DEV_INTEGRATION'],
    '/hr-integrations/acc/payslip/7',
    true,
  ],
  ['journey-navigator/j1', 'desktop', ['JOURNEY_NAVIGATOR'], '/journey-navigator/j1', false],
  ['journey-navigator/content', 'phone', ['JOURNEY_NAVIGATOR'], '/journey-navigator/content', true],
  ['journey-navigator/j1', 'phone', ['JOURNEY_NAVIGATOR'], '/journey-navigator/detail-view/j1', true],
  [
    'journey-navigator/detail-view/j1/steps/s1',
    'phone',
    ['JOURNEY_NAVIGATOR'],
    '/journey-navigator/detail-view/j1/steps/s1',
    true,
  ],
])('%s on a %s leads to the route table', async (path, device, flags, target, overlay) => {
  we.mobile = device === 'phone';
  setFlags(...flags);
  const shown = await navigate(path);
  // `routed` builds the page from the target, so both have to name the same address.
  expect(shown).toMatchObject({ target, page: { url: target } });
  expect(shown.overlay).toBe(overlay);
});

test('the people directory has its name and the ground of a page before it shows', async () => {
  // "network" is none of the routed types, so the path runs down to `installation`, which gives
  // the id and the class for signed-in people.
  const { page, data } = await navigate(`content/network/${ID}`);
  expect([page?.id, data?.className]).toEqual(['network', 'page network']);
});

test('a quick link never stacks pages, whatever the rule says', async () => {
  // On a phone, where a row without an overlay rule of its own would open as one; `routed`
  // overrides that last.
  we.mobile = true;
  expect((await navigate('bookmarks', { from: 'quicklinks' })).overlay).toBe(false);
});

test('an older page gets what its address says, and its own address back', async () => {
  const page = { id: 'profile', show: vi.fn() };
  // No flag is set, so the profile rule takes the older page object instead of the route table.
  vi.spyOn(pageObjects, 'UserProfilePage').mockResolvedValueOnce(page);
  const shown = await navigate('profile/u2/page');
  expect(shown).toMatchObject({ page, target: '/profile/u2/page', data: { userID: 'u2', asPage: true } });
});

test.each([
  ['is there for those who have one', { secret: {} }, '/settings/password'],
  ['gives way to the settings for those who sign in elsewhere', {}, '/settings'],
])('the page of the password %s', async (_who, fields, target) => {
  const views = [{ id: 'sso', enabled: true }];
  // With a secret the route table answers. Without one the path falls through to the settings
  // rule, which knows no "password" and answers with "/settings".
  AuthMgr.setSessionInfo({ user: { id: 'u1', ...fields }, app: { onboarding: { views } } });
  vi.spyOn(pageObjects, 'UserSettingsPage').mockResolvedValue({ id: 'settings', show: vi.fn() });
  expect((await navigate('settings/password')).target).toBe(target);
});

test('the search term stands in the address as one segment', async () => {
  const page = { id: 'search', show: vi.fn() };
  // The term comes from the page object, not from the "x" in the path. Its space, question mark,
  // percent sign and slash must all be encoded, or the address would split in the wrong places.
  const found = { page, searchTerm: 'who are we? 100%/a' };
  vi.spyOn(pageObjects, 'TabbedSearchResultsPage').mockResolvedValueOnce(found);
  const { target, data } = await navigate('search/x');
  expect(target).toBe('/search/who%20are%20we%3F%20100%25%2Fa');
  expect(data?.searchString).toBe('who are we? 100%/a');
});

test('nobody signed in: the sign-in page comes, and the way back is a path of the client without secrets', async () => {
  AuthMgr.setSessionInfo(null);
  const { page, data, target } = await navigate('https://outside.example/login', {
    // What was left lay above another page; beneath this one lies nothing.
    asPage: false,
    search: '?action=signin&identifier=lena&password=secret&tab=2',
  });
  expect(page?.id).toBe('signin');
  expect(data?.asPage).toBeUndefined();
  expect(target).toBe('/');
  // The slash in front turns the full address into a path of the client. Of the search only
  // "tab=2" is left.
  expect(AppStorage.getItem('after-signin-url')).toBe('/https://outside.example/login?tab=2');
});

test('a profile that has to be completed goes before everything else', async () => {
  // The user from `beforeEach` is still signed in: this entry alone brings the sign-in page.
  AppStorage.setItem('enforce-complete-profile', true);
  expect((await navigate('bookmarks')).page?.id).toBe('signin');
});

test('after a failed start every content page gives way to the explanation', async () => {
  vi.spyOn(NavigationMgr, 'showPage').mockResolvedValue();
  App.haltLoadErrorOrUpdate = { type: 'req-abort-server-down' };
  // The explanation shows itself through `showPage`, so `load` is called with null for a page.
  expect((await navigate('bookmarks')).page).toBeNull();
  expect(NavigationMgr.showPage).toHaveBeenCalledWith(expect.objectContaining({ id: 'error' }));
  // The legal texts still open, because their rule stands before the one for the failed start.
  expect((await navigate('legal/terms')).target).toBe('/legal/terms');
});

test.each([
  ['has no page', 'unknown/path'],
  ['only members see', 'bookmarks'],
])('a visitor of a path that %s is led home with the same data', async (_what, path) => {
  const data = { parentID: 'm1' };
  AuthMgr.setSessionInfo(null);
  // On a client that is not public the sign-in page would answer first, and nobody would be led
  // home.
  App.isPublic = true;
  await navigate(path, data);
  expect(load).not.toHaveBeenCalled();
  expect(redirect).toHaveBeenCalledWith('/home', data);
});

test('a code that cannot be loaded keeps neither the frame from starting nor the link from trying again', async () => {
  const finish = vi.spyOn(NavigationMgr, '_finishFirstNavigation');
  const failure = new TypeError('Failed to fetch dynamically imported module');
  // Fails inside the settings rule, so the error passes through the catch of
  // `applyNavigationRules`, which tidies up and throws it again.
  vi.spyOn(pageObjects, 'UserSettingsPage').mockRejectedValueOnce(failure);
  const goBack = vi.spyOn(NavigationMgr, 'returnToPage').mockReturnValue();
  await expect(navigate('settings')).rejects.toThrow(TypeError);
  expect(finish).toHaveBeenCalledOnce();
  // Called only because `navigate` has made the failed path the current one.
  expect(goBack).toHaveBeenCalledOnce();
});
