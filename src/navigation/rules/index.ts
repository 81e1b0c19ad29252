import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { LOCK_ROUTE_ID, LOCK_ROUTE_PATH, shouldLockApp } from '@/auth/lock';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { AppStorage, StorageKey } from '@/core/storage';
import { AnalyticsMgr } from '@/core/tracking';
import { defaultOnError } from '@/core/ui/forms';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import { type LoadPage, NavigationMgr } from '../NavigationMgr';
import { getLocationSearchParam } from '../navigationUrlUtil';
import { RequestErrors } from '../requestErrors';
import type { NavigationData } from '../types';
import { _setAfterSigninURL, rememberPath } from './afterSignin';
import { content } from './content';
import { getPageObjects } from './pageObjects';
import {
  type Answer,
  asPageSuffix,
  type Destination,
  older,
  onPhones,
  type Rule,
  routed,
  type Visit,
} from './rule';
import { settings } from './settings';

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

const isMember = () => Boolean(AuthMgr.getUser());

/** For signed-in people only. */
const forMembers =
  (rule: Rule): Rule =>
  (visit) =>
    isMember() ? rule(visit) : undefined;

const RULES: Rule[] = [
  // Its notice covers everything.
  () => (we._haltLoadErrorOrUpdate ? 'handled' : undefined),
  download,
  legal,
  about,
  offlineAfterFailedStart,
  failedStart,
  appLock,
  signIn,

  search,
  searchOnPhones,
  (visit) => content(visit, isInitialNavigation),
  forMembers(profile),
  forMembers(editor),
  forMembers(notifications),
  forMembers(journeyOnPhones),
  listed,
  forMembers(settings),
];

function download(visit: Visit): Answer | Promise<Answer> {
  const [first = '', second] = visit.segments;
  if (App.isNative || !['download', 'install', 'get'].includes(first)) return undefined;
  if (second === 'redeem' && !App.isAndroid && AuthMgr.hasABMDistributionEnabled()) {
    location.assign(AuthMgr.getABMRedemptionLink());
    return 'handled';
  }
  return routed(visit, { overlay: visit.data.forceOverlay || onPhones() });
}

function legal(visit: Visit): Answer | Promise<Answer> {
  const [first, documentSlug] = visit.segments;
  return first === 'legal' ? routed(visit, { overlay: onPhones(), data: { documentSlug } }) : undefined;
}

async function about(visit: Visit): Promise<Answer> {
  const [first, page = ''] = visit.segments;
  if (first !== 'about') return undefined;
  if (['app', 'dependencies'].includes(page) && !visit.data.preventRoutedNavigation) {
    return routed(visit, { overlay: visit.data.forceOverlay || onPhones() });
  }
  return older(visit, (await getPageObjects()).UserSettingsPage, '/about');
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
  return { page: SigninPage, target: '/' };
}

async function search(visit: Visit): Promise<Answer> {
  if (visit.segments[0] !== 'search') return undefined;
  if (FlagMgr.has('SEARCH_RESULTS_PAGE_V2')) {
    // Older links have the text in their path.
    const term = visit.segments[1];
    const query = term && { search: `?q=${encodeURIComponent(term)}` };
    const className = App.isMobile ? 'page search' : 'search';
    return routed(visit, { target: '/search', data: { className, ...query } });
  }
  if (App.isMobile) return undefined;
  const { TabbedSearchResultsPage } = await getPageObjects();
  const type = getLocationSearchParam('type', visit.data.search ?? '');
  const { page, searchTerm } = await TabbedSearchResultsPage(type);
  // Written as one segment: a term may hold slashes, question marks and percent signs.
  const target = `/search/${encodeURIComponent(searchTerm).replaceAll('%2C', ',')}`;
  return { page, data: { ...visit.data, searchString: searchTerm }, target };
}

async function searchOnPhones(visit: Visit): Promise<Answer> {
  if (visit.segments[0] !== 'search-mobile' || !App.isMobile) return undefined;
  if (NavigationMgr.getPage()?.id === 'search-page-mobile') return undefined;
  const { createMobileSearchPage } = await load('mobileSearch');
  return older(visit, createMobileSearchPage);
}

async function profile(visit: Visit): Promise<Answer> {
  const [first, userID = AuthMgr.getUserId() ?? '', form, commentID, list] = visit.segments;
  if (first !== 'profile') return undefined;
  const asPage = form === 'page';
  if (FlagMgr.has('USER_PROFILE_WIDGET')) {
    const className = App.isMobile ? 'page user-profile' : 'user-profile';
    return routed(visit, { overlay: onPhones() && !asPage, data: { className, userId: userID } });
  }
  const { UserList, UserProfilePage } = await getPageObjects();
  const target = `/profile/${userID}`;
  if (App.isMobile && form === 'comments' && list === 'likes') {
    const data = { postID: commentID, type: 'commentLikes' };
    return older(visit, UserList, `${target}/comments/${commentID}/likes`, data);
  }
  return older(visit, UserProfilePage, target + asPageSuffix(asPage), { userID, asPage });
}

async function editor(visit: Visit): Promise<Answer> {
  if (visit.segments[0] !== 'editor' || !App.isMobile) return undefined;
  return older(visit, (await getPageObjects()).Editor, '/editor');
}

async function notifications(visit: Visit): Promise<Answer> {
  const [first, form] = visit.segments;
  if (first !== 'notifications' || !App.isMobile || !isNotificationCenterAvailable()) return undefined;
  const asPage = form === 'page';
  const target = `/notifications${asPageSuffix(asPage)}`;
  return older(visit, (await getPageObjects()).NotificationsPage, target, { asPage });
}

function journeyOnPhones(visit: Visit): Answer | Promise<Answer> {
  const { segments } = visit;
  if (!App.isMobile || segments[0] !== 'journey-navigator' || !FlagMgr.has('JOURNEY_NAVIGATOR'))
    return undefined;
  const target = journeyTarget(segments);
  return target ? routed(visit, { target, overlay: true }) : undefined;
}

/** On phones a journey, and a step of it, has a page of its own. */
function journeyTarget(segments: string[]): string | undefined {
  const detail = '/journey-navigator/detail-view';
  const steps = segments.indexOf('steps');
  if (segments.length > 3 && steps > 0)
    return `${detail}/${segments[steps - 1]}/steps/${segments[steps + 1]}`;
  const isJourney = segments.length === 2 && !segments.includes('content');
  const isDetail = segments.length === 3 && segments.includes('detail-view');
  return isJourney || isDetail ? `${detail}/${segments.at(-1)}` : undefined;
}

/** All other pages are rows of the table, which say who may see them, and where. */
async function listed(visit: Visit): Promise<Answer> {
  const { findRoute } = await import('../pages/PageRouteTable');
  const row = findRoute(visit.url);
  if (!row || row.page === 'NotFoundPage' || (row.members && !isMember())) return undefined;
  const { id, target, overlay = onPhones } = row;
  return routed(visit, { id, target, overlay: overlay(visit.data) });
}
