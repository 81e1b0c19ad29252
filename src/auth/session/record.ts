/*
 * Holds the session record and the CSRF token in two module variables and answers questions about
 * user, rights and branch from them. The getters read `record` when they are called, so replacing
 * it changes their answers at once. The token is kept apart from the record and outlives it.
 * Branch settings, legal documents and web addresses go through `getBranch(true)`, which also
 * works before anybody has signed in.
 */
import { LinksStore } from '@/api/links';
import { App } from '@/core/app';
import { we } from '@/core/device';
import type { FlagName } from '@/core/feature-flags';
import { FlagMgr } from '@/core/flags';
import { AppStorage } from '@/core/storage';
import { copy } from '@/core/util/common';
import type {
  Branch,
  BranchConfig,
  LegalConfig,
  LegalDocumentRecord,
  PublicAreaToken,
  SessionInfo,
  User,
  UserConfig,
} from './types';

let record: SessionInfo | null = null;
let csrfToken: string | undefined;

export const getSessionInfo = (): SessionInfo | null => record;

/** A record without a CSRF token leaves the known one in force. */
export function setSessionInfo(next: SessionInfo | null): void {
  record = next;
  if (next?.csrfToken) csrfToken = next.csrfToken;
}

export const getCsrfToken = (): string | undefined => csrfToken;
export function setCsrfToken(token: string | undefined): void {
  csrfToken = token;
}

export const getE2ESessionID = () => record?.e2eSessionID;
export const getForcePublicArea = () => App.isInPublicSimulationMode;
export const getToken = (): PublicAreaToken | null => record?.token ?? null;

/**
 * The stored stub counts as a user too, so this can be true while `getUser()` is null. In the
 * public simulation it is the reverse: false, although the record still holds the person.
 */
export const hasUser = () => Boolean(record?.user || record?.hasUser) && !App.isInPublicSimulationMode;
export const getUser = (): User | null => record?.user ?? null;
export const getUserId = (): string | null => getUser()?.id ?? null;
export const isTemporaryUser = () => getUser()?.temporary === true;
export const getUserConfig = (): UserConfig | undefined => getUser()?.config;
export const getUserName = (user = getUser()) => user?.userName?.value;
/**
 * Leaving the argument out means the user of the session; an explicit null does not and gives
 * undefined.
 */
export const getPrimaryEmailAddress = (user: Pick<User, 'emails'> | null | undefined = getUser()) =>
  user?.emails?.find((email) => email.primary)?.value;
export const hasEmailAddress = () => Boolean(getUser()?.emails?.length);
export const hasPreventTracking = () => getUserConfig()?.preventTracking;
export const hasGroups = () => Boolean(record?.groups?.total);
/**
 * Sorted, so that the same groups give the same key in whatever order they come: `['g2', 'g1']`
 * becomes `g1-g2`. The spread keeps `sort` from reordering the user's own array.
 */
export const getGroupIDsKey = () => [...(getUser()?.groupIDs ?? [])].sort().join('-');
export const getTags = () => getUser()?.tags ?? [];
export const hasTag = (tag: string, tags = getTags()) => tags.includes(tag);
export const getRights = () => record?.rights ?? [];
/**
 * An empty list passed in means no rights at all; null or undefined falls back to those of the
 * session.
 */
export const hasRight = (right: string, rights?: string[] | null) => (rights ?? getRights()).includes(right);

export const hasFlag = (name: FlagName) => FlagMgr.has(name);
export const isClient = () => we.component === 'client';
export const isAdminPanel = () => we.component === 'admin';
export const getUserSearchLink = () => (isAdminPanel() ? undefined : record?.users?.links?.search);
export const getIdeaPortalLink = () => record?.links?.aha_idea_portal;
export const canAccessAnalytics = () => branchOffers('analytics');
export const canAccessApiTokens = () => branchOffers('tokens');
export const canEditPrimaryEmail = () => FlagMgr.has('EDIT_PRIMARY_EMAIL');
export const canViewCalendarContextInformation = () =>
  FlagMgr.hasAll(['EDITORIAL_CALENDAR', 'EDITORIAL_CALENDAR_CONTEXT_INFORMATION']);

const FEED_TYPES = 'feedTypePreference';

export function getFeedTypePreference(feed: string): string | undefined {
  return feed ? AppStorage.getItem<Record<string, string>>(FEED_TYPES)?.[feed] : undefined;
}

export function setFeedTypePreference(feed: string, type: string): void {
  // All feeds share one stored object, so the earlier entries are spread in first; otherwise
  // setting one feed would lose the rest.
  if (feed && type)
    AppStorage.setItem(FEED_TYPES, { ...AppStorage.getItem<object>(FEED_TYPES), [feed]: type });
}

/** With `withFallback` a visitor's branch counts too: the public area's, or else the one named in `app.json`. */
export function getBranch(withFallback = false): Branch | null {
  const user = getUser();
  // Compared with `true` itself, so that another truthy argument does not switch the fallback on.
  if (withFallback !== true) return user?.branch ?? null;
  // A user without a branch goes straight to the snapshot; the token is asked only when there is
  // no user.
  return (user ? user.branch : getToken()?.branch) ?? getBranchSnapshot() ?? null;
}

/** `app.json` describes the branch with the fields that matter before a session is known. */
export const getBranchSnapshot = () => App.branchSnapshot as Branch | undefined;
export const getBranchConfig = (withFallback = false): BranchConfig | null =>
  getBranch(withFallback)?.config ?? null;
export const getBranchLegalConfig = (): LegalConfig => getBranchConfig(true)?.whitelabelConfig?.legal ?? {};

/**
 * Keyed by slug, or by position where there is none: a document `terms` followed by one without a
 * slug gives the keys `terms` and `1`. Of two documents with the same slug the later one stays.
 */
export function getBranchLegalDocuments(legal = getBranchLegalConfig()): Record<string, LegalDocumentRecord> {
  return Object.fromEntries(
    copy(legal.items ?? []).map((document, position) => [document.slug ?? position, document]),
  );
}

/**
 * `||` rather than `??`, so that an empty `frontendURL` also gives way to the default.
 */
export const getWebURL = () =>
  getBranchConfig(true)?.whitelabelConfig?.frontendURL || App.system.webURLs.default;

export function getRedirectURL(target?: string): string | undefined {
  if (!target) return undefined;
  // Encoded, or a `&` within the target would end the parameter early.
  return `${getWebURL()}/external/redirect.html?target=${encodeURIComponent(target)}`;
}

function branchOffers(link: string): boolean {
  return LinksStore.hasAction(getBranch(true), link);
}
