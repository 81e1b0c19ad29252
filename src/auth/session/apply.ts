import type { ApiErrorRecord } from '@/api/errors';
import { keepsPage, returnDrafts, setWorkAside } from '@/api/legacy/interruption';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { defaultOnError } from '@/core/ui/forms';
import { copy } from '@/core/util/common';
import * as changes from './changes';
import { sessionEvents } from './events';
import {
  isIdentityChange,
  isSomebodyElse,
  leavePage,
  offerLanguageReload,
  SIGNED_IN_ELSEWHERE,
} from './leave';
import { getMenuAsync, indexMenu } from './menu';
import { hasOnboardingView, isSSOUserOnly } from './onboarding';
import { indexPlugins } from './plugins';
import {
  getBranch,
  getBranchConfig,
  getCsrfToken,
  getPrimaryEmailAddress,
  getSessionInfo,
  getUser,
  getUserName,
  isAdminPanel,
  isClient,
  setCsrfToken,
  setSessionInfo,
} from './record';
import {
  type Branch,
  type BranchConfig,
  type LegalConfig,
  LOGOUT_REASON,
  type ProfileFieldSchema,
  type SessionInfo,
  type User,
  type UserConfig,
} from './types';

/** The record of a session without a user, kept while a sign-in is under way. */
let recordBeforeSignin: SessionInfo | null = null;

/**
 * Makes a record the session of this page. Another person never meets what this page holds: the page is then
 * loaded anew, from the record stored just before.
 */
export function processSessionInfo(record: SessionInfo | null, errorToShow?: ApiErrorRecord | null): void {
  if (we._haltLoadErrorOrUpdate || App.isInPublicSimulationMode) {
    void _applySessionInfo(record);
    return;
  }
  if (isForeignBranch(record)) {
    void signOutForeignUser(record);
    return;
  }
  const previous = getSessionInfo();
  const isChangeOfPerson = isIdentityChange(previous, record);
  const isReplaced = isChangeOfPerson && isSomebodyElse(previous?.user, record?.user);
  if (isReplaced && !App.isLoading) {
    if (keepsPage(SIGNED_IN_ELSEWHERE)) return;
    setWorkAside();
  }
  const cameFromTeams = AppStorage.getItem<boolean>(StorageKey.CameFromTeams);
  if ((isChangeOfPerson && !record?.user) || isSuccessor(record?.user)) {
    forgetPerson();
    if (errorToShow) AppStorage.setItem(StorageKey.ErrorAfterLogout, errorToShow);
  }
  if (isChangeOfPerson && !App.isLoading) {
    // What is still pressed here until the page is gone must not count as done by the next person.
    if (!isReplaced) setSessionInfo(record);
    _storeSessionInfo(record);
    // Whoever still has to answer something stays on the sign-in page, which asks for it.
    const isAsked = !isReplaced && record && reach('we.api').isBreakingException(record);
    if (!isAsked) leavePage(previous, record, cameFromTeams);
    return;
  }
  void _applySessionInfo(record);
  if (record?.user) void offerLanguageReload(previous?.user, record.user);
}

/** The record is in force when this returns; the promise waits for the menu. */
export async function _applySessionInfo(record: SessionInfo | null): Promise<void> {
  const isHalted = Boolean(we._haltLoadErrorOrUpdate);
  const previous = isHalted ? null : changes.noteSessionState();
  setSessionInfo(record);
  if (record?.locations) changes.updateLocationClasses(record.locations);
  FlagMgr.parseFromSessionInfo(record);
  document.documentElement.classList.toggle('accessibilityMode', FocusMgr.accessibilityModeEnabled);
  const isKnown = Boolean(record?.user || record?.token);
  if (isHalted || !isKnown) {
    storeStub(record);
    return;
  }

  App.whitelabelConfig = getBranchConfig(true)?.whitelabelConfig ?? {};
  indexPlugins();
  indexMenu([]);
  if (previous?.user || previous?.token) {
    if (!changes._checkChangedRights(previous.rights)) return;
    changes._checkChangedBranch(previous.branch, previous.branchConfig);
  }
  changes._checkChangedBranchLocales();
  if (record?.user) applyUser(record.user, previous);
  storeStub(record);
  await applyMenu(record);
}

function applyUser(user: User, previous: changes.SessionState | null): void {
  const identifier = getUserName(user) || getPrimaryEmailAddress(user);
  if (identifier && hasOnboardingView('signin')) AppStorage.setItem(StorageKey.SigninIdentifier, identifier);
  if (user.id) {
    AppStorage.setItem(StorageKey.UserId, user.id);
    returnDrafts(user.id);
  }
  if (isSSOUserOnly()) AppStorage.setItem(StorageKey.SigninIdentifier, null);
  changes.updateUserGroupClasses(previous?.user?.groupIDs, user.groupIDs);
  if (!previous?.user) return;
  changes._checkChangedUserInfo(previous.user, user);
  changes._checkChangedUserSystemFields(previous.user, user);
  changes._checkChangedUserLocale(previous.user, user);
  if (isAdminPanel()) changes._checkChangedPlugins(previous.plugins);
}

async function applyMenu(record: SessionInfo | null): Promise<void> {
  const isIncomplete =
    record?.user?.status === 'pending' || record?.type === 'LegalNotificationNotConfirmedException';
  if (!isClient() || isIncomplete) return;
  const menu = await getMenuAsync();
  if (getSessionInfo() !== record) return;
  indexMenu(menu);
  if (!record?.user) sessionEvents.emitAsync('menuChanged', menu);
}

export function _storeSessionInfo(record: SessionInfo | null): void {
  AppStorage.setItem(StorageKey.SessionInfo, record);
}

export const getStoredSessionInfo = () => AppStorage.getItem<SessionInfo>(StorageKey.SessionInfo);

function storeStub(record: SessionInfo | null): void {
  _storeSessionInfo({
    sessionID: record?.sessionID,
    hasUser: record?.user ? true : record?.hasUser,
  });
}

/** Another frame or tab may have done it before: where the next sign-in is to lead since then still holds. */
function forgetPerson(): void {
  const returnAddress = getStoredSessionInfo()?.hasUser
    ? null
    : AppStorage.getItem(StorageKey.AfterSigninUrl);
  AppStorage.clear();
  AppStorage.setItem(StorageKey.AfterSigninUrl, returnAddress);
}

/** Not everybody signs out before the next person signs in, perhaps in another tab. */
function isSuccessor(user?: User | null): boolean {
  const lastUserId = AppStorage.getItem(StorageKey.UserId);
  return Boolean(user && lastUserId) && user?.id !== lastUserId;
}

/** The demo of a branch shares its app. */
export function isForeignBranch(record: SessionInfo | null): boolean {
  const own = App.branchSlug;
  const slug = record?.user?.branch?.slug;
  return Boolean(own && record?.user) && slug !== own && slug !== `${own}---demo`;
}

async function signOutForeignUser(record: SessionInfo | null): Promise<void> {
  const leavesPage = Boolean(getUser()) && !App.isLoading;
  // The platform ends a session only for those who know its token.
  if (record?.csrfToken) setCsrfToken(record.csrfToken);
  try {
    await reach('we.api').logout(LOGOUT_REASON.PROGRESS_SESSION_INFO);
  } catch (error) {
    defaultOnError(error);
    return;
  }
  // Nobody asked the platform for the ways to sign in: its answer belonged to the foreign session.
  if (!leavesPage) App.reload();
}

/** Changes of the signed-in person or their branch that the platform has confirmed. */
export function updateUser(user: Partial<User>): void {
  const merged = { ...copy(getUser()), ...user, avatar: user.avatar, externalID: user.externalID } as User;
  if (merged.profile) merged.profile = { ...merged.profile, avatar: user.avatar };
  const { app, groups, users, rights, plugins, links, versions, type } = getSessionInfo() ?? {};
  processSessionInfo({
    app,
    csrfToken: getCsrfToken(),
    groups,
    user: merged,
    users,
    rights,
    plugins,
    links,
    versions,
    type,
  });
}

export function updateUserConfig(config: UserConfig): void {
  const user = getUser();
  if (user) updateUser({ ...user, config });
}

export function updateBranch(fields: Partial<Branch>): void {
  const user = getUser();
  if (user?.branch) updateUser({ ...user, branch: { ...user.branch, ...fields } });
}

export function updateBranchConfig(config: BranchConfig): void {
  if (getUser()?.branch?.config) updateBranch({ config });
}

export function updateBranchLegalConfig(legal?: LegalConfig | null): void {
  const config = getBranchConfig(true);
  if (!legal || !config) return;
  const { whitelabelConfig } = config;
  updateBranchConfig(
    whitelabelConfig ? { ...config, whitelabelConfig: { ...whitelabelConfig, legal } } : config,
  );
}

export const updateBranchProfileFields = (schema: ProfileFieldSchema) => updateProfileFields({ schema });
export const setBranchProfileFields = (profileFields: unknown) => updateProfileFields({ profileFields });

function updateProfileFields(fields: Branch['profileFields']): void {
  updateBranch({ profileFields: { ...getBranch()?.profileFields, ...fields } });
}

/** Lets the steps of a sign-in act for the person before the session is final. */
export function applyTemporarySessionInfo(record?: SessionInfo | null): void {
  if (!record) return;
  App.skipResume = true;
  const temporary = copy(record);
  if (temporary.user) temporary.user.temporary = true;
  const current = getSessionInfo();
  if (current && !current.user) recordBeforeSignin = copy(current);
  setSessionInfo(temporary);
  _storeSessionInfo(temporary);
}

export function resetTemporarySessionInfo(): void {
  App.skipResume = false;
  if (!recordBeforeSignin) return;
  setSessionInfo(recordBeforeSignin);
  _storeSessionInfo(recordBeforeSignin);
  recordBeforeSignin = null;
}
