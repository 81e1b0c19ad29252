/*
 * Answers the paths whose first segment is a key of `areas`; the rule list in index.ts picks the
 * rule by that segment and loads this module only then. A rule sends its visit to the route table
 * through `routed`, or to a page object through `older`. Undefined passes the path on to the later
 * rules, so an area may serve phones here and leave the desktop to the table. Whether somebody is
 * signed in is mostly settled before, by `forMembers` in index.ts.
 */
import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { NavigationMgr } from '../NavigationMgr';
import { getLocationSearchParam } from '../navigationUrlUtil';
import { getPageObjects } from './pageObjects';
import { type Answer, asPageSuffix, listed, older, onPhones, type Rule, routed, type Visit } from './rule';
import { settings } from './settings';

/** By the first segment of their paths. */
export const areas = {
  download,
  install: download,
  get: download,
  legal,
  about,
  search,
  'search-mobile': searchOnPhones,
  profile,
  editor,
  notifications,
  'journey-navigator': journeyOnPhones,
  settings,
} satisfies Record<string, Rule>;

/**
 * Taken from the keys, so that index.ts can name no area that has no rule here.
 */
export type AreaName = keyof typeof areas;

/**
 * A function declaration, like the other rules here: it is hoisted, which lets `areas` above name
 * it before this line runs.
 */
function download(visit: Visit): Answer | Promise<Answer> {
  if (App.isNative) return undefined;
  // The browser leaves the client here, so "handled" ends the rules without a page to show.
  if (visit.segments[1] === 'redeem' && !App.isAndroid && AuthMgr.hasABMDistributionEnabled()) {
    location.assign(AuthMgr.getABMRedemptionLink());
    return 'handled';
  }
  return routed(visit, { overlay: visit.data.forceOverlay || onPhones() });
}

function legal(visit: Visit): Promise<Answer> {
  return routed(visit, { overlay: onPhones(), data: { documentSlug: visit.segments[1] } });
}

async function about(visit: Visit): Promise<Answer> {
  // Without a row in the route table, or when routed pages are held back, the settings page takes
  // over.
  const page = visit.data.preventRoutedNavigation ? undefined : await listed(visit);
  return page ?? older(visit, (await getPageObjects()).UserSettingsPage, '/about');
}

async function search(visit: Visit): Promise<Answer> {
  if (FlagMgr.has('SEARCH_RESULTS_PAGE_V2')) {
    // Older links have the text in their path.
    const term = visit.segments[1];
    // "search/tea" gives "?q=tea", in place of the search that came with the visit. Without a term
    // nothing is spread, and that search stays.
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
  // The data keeps the term as typed; only the address has it encoded.
  return { page, data: { ...visit.data, searchString: searchTerm }, target };
}

async function searchOnPhones(visit: Visit): Promise<Answer> {
  if (!App.isMobile || NavigationMgr.getPage()?.id === 'search-page-mobile') return undefined;
  const { createMobileSearchPage } = await load('mobileSearch');
  return older(visit, createMobileSearchPage);
}

async function profile(visit: Visit): Promise<Answer> {
  // "profile" alone means one's own. "profile/u2/comments/c1/likes" gives the form "comments", the
  // comment "c1" and the list "likes".
  const [, userID = AuthMgr.getUserId() ?? '', form, commentID, list] = visit.segments;
  const asPage = form === 'page';
  if (FlagMgr.has('USER_PROFILE_WIDGET')) {
    const className = App.isMobile ? 'page user-profile' : 'user-profile';
    // "profile/u2" is an overlay on phones, "profile/u2/page" is not.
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
  if (!App.isMobile) return undefined;
  return older(visit, (await getPageObjects()).Editor, '/editor');
}

async function notifications(visit: Visit): Promise<Answer> {
  const [, form] = visit.segments;
  if (!App.isMobile || !isNotificationCenterAvailable()) return undefined;
  const asPage = form === 'page';
  const target = `/notifications${asPageSuffix(asPage)}`;
  return older(visit, (await getPageObjects()).NotificationsPage, target, { asPage });
}

function journeyOnPhones(visit: Visit): Answer | Promise<Answer> {
  const { segments } = visit;
  if (!App.isMobile || !FlagMgr.has('JOURNEY_NAVIGATOR')) return undefined;
  const target = journeyTarget(segments);
  // Without a target, as for "journey-navigator/content", the path keeps its own address and is
  // left to the later rules.
  return target ? routed(visit, { target, overlay: true }) : undefined;
}

/** On phones a journey, and a step of it, has a page of its own. */
function journeyTarget(segments: string[]): string | undefined {
  const detail = '/journey-navigator/detail-view';
  // The ids stand on both sides of "steps": in "journey-navigator/j1/steps/s1" it has index 2, so
  // "j1" and "s1" end up in "/journey-navigator/detail-view/j1/steps/s1".
  const steps = segments.indexOf('steps');
  if (segments.length > 3 && steps > 0)
    return `${detail}/${segments[steps - 1]}/steps/${segments[steps + 1]}`;
  // "journey-navigator/j1" and "journey-navigator/detail-view/j1" both lead to the same address,
  // built from the last segment.
  const isJourney = segments.length === 2 && !segments.includes('content');
  const isDetail = segments.length === 3 && segments.includes('detail-view');
  return isJourney || isDetail ? `${detail}/${segments.at(-1)}` : undefined;
}
