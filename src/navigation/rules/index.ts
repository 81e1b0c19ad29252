import { LOCK_ROUTE_ID, LOCK_ROUTE_PATH, shouldLockApp } from '@/auth/lock';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { fetchTwice, load } from '@/core/on-demand';
import { AppStorage, StorageKey } from '@/core/storage';
import { AnalyticsMgr } from '@/core/tracking';
import { defaultOnError } from '@/core/ui/forms';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import { type LoadPage, NavigationMgr } from '../NavigationMgr';
import { RequestErrors } from '../requestErrors';
import type { NavigationData } from '../types';
import { _setAfterSigninURL, rememberPath } from './afterSignin';
import type { AreaName } from './areas';
import { content } from './content';
import { type Answer, type Destination, isMember, listed, type Rule, routed, type Visit } from './rule';

export { _setAfterSigninURL };

/** Until the first page of this page load is reached. */
let isInitialNavigation = true;

export function resetInitialNavigation(): void {
  isInitialNavigation = true;
}

/** Turns a path into a page: the first rule that applies names it, and `load` shows it. */
export async function applyNavigationRules(
  path: string,
  load: LoadPage,
  data: NavigationData = {},
): Promise<void> {
  const visit = createVisit(path, data);
  try {
    for (const rule of RULES) {
      const answer = await rule(visit);
      if (answer === 'handled') return NavigationMgr._finishFirstNavigation();
      if (answer) return finish(answer, visit, load);
    }
  } catch (error) {
    // The frame, and what hides the splash screen, must not wait for a page that cannot be shown.
    NavigationMgr._finishFirstNavigation();
    // The page before is still there: the same link leads on when it is pressed again.
    if (NavigationMgr._currentUrl === path) NavigationMgr.returnToPage();
    throw error;
  }
  // Somebody may have gone on while the rules were asked.
  if (NavigationMgr._currentUrl === path) goHome(visit);
}

function createVisit(path: string, data: NavigationData): Visit {
  const segments = path.split('/');
  const url = `/${path.replace(/^\//, '')}`;
  if (segments.at(-1) !== 'overlay') return { path, segments, url, data };
  segments.pop();
  return { path, segments, url, data: App.isMobile ? { ...data, forceOverlay: true } : data };
}

function finish({ page, data, target }: Destination, visit: Visit, load: LoadPage): void {
  AnalyticsMgr.trackPageView(visit.segments, NavigationMgr.getPage()?.id);
  isInitialNavigation = false;
  void load(page, data ?? visit.data, target);
}

function goHome({ path, data }: Visit): void {
  // A visitor who came for what only members see finds it after signing in.
  if (!AuthMgr.getUser() && isInitialNavigation && App.isWeb) rememberPath(path, path && data.search);
  isInitialNavigation = false;
  NavigationMgr.redirect(App.homeLink, data);
}

/** For signed-in people only. */
const forMembers =
  (rule: Rule): Rule =>
  (visit) =>
    isMember() ? rule(visit) : undefined;

const RULES: Rule[] = [
  // Its notice covers everything.
  () => (we._haltLoadErrorOrUpdate ? 'handled' : undefined),
  area('download', 'install', 'get', 'legal', 'about'),
  offlineAfterFailedStart,
  failedStart,
  appLock,
  signIn,

  area('search', 'search-mobile'),
  (visit) => content(visit, isInitialNavigation),
  forMembers(area('profile', 'editor', 'notifications', 'journey-navigator')),
  listed,
  forMembers(area('settings')),
];

/** Areas that begin with these segments. Most people start elsewhere: the code comes with the first visit. */
function area(...names: AreaName[]): Rule {
  return async (visit) => {
    const name = names.find((first) => first === visit.segments[0]);
    return name && (await fetchTwice(() => import('./areas'))).areas[name](visit);
  };
}

async function offlineAfterFailedStart(visit: Visit): Promise<Answer> {
  const type = App.haltLoadErrorOrUpdate?.type;
  if (!Object.values(RequestErrors).some((kind) => kind === type) || !isOfflinePagesEnabled())
    return undefined;
  const { Network } = await import('@/native/plugins');
  const { connected } = await Network.getStatus();
  return connected ? undefined : routed(visit, { target: '/offline', overlay: false });
}

async function failedStart(): Promise<Answer> {
  const failure = App.haltLoadErrorOrUpdate;
  if (!failure || Object.keys(failure).length === 0) return undefined;
  const { requestErrorPage } = await import('../pages/RequestErrorPage');
  await requestErrorPage.show(failure);
  return { page: null };
}

async function appLock(visit: Visit): Promise<Answer> {
  try {
    App.isLocked = await shouldLockApp();
  } catch (error) {
    defaultOnError(error);
    return 'handled';
  }
  if (!App.isNative || !FlagMgr.has('CHECK_NATIVE_PASSCODE') || !isMember()) return undefined;
  if (!App.isLocked && visit.segments[0] !== LOCK_ROUTE_ID) return undefined;
  const destination = await routed(visit, { target: LOCK_ROUTE_PATH, overlay: true });
  // Back and a swipe close overlays: this one gives way only when the lock is lifted.
  if (destination.page) destination.page._onClose = () => {};
  return destination;
}

async function signIn({ path, data }: Visit): Promise<Answer> {
  const mustCompleteProfile = AppStorage.getItem(StorageKey.EnforceCompleteProfile);
  if ((isMember() || App.isPublic) && !mustCompleteProfile) return undefined;
  if (App.isWeb) rememberPath(path, data.search);
  const { SigninPage } = await load('signinPage');
  // What it stands in for may have been told to open as an overlay.
  return { page: SigninPage, data: { ...data, asPage: undefined }, target: '/' };
}
