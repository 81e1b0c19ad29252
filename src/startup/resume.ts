import type { ApiErrorRecord } from '@/api/errors';
import { api } from '@/api/legacy/client';
import { isExcludedFromAppLock, isLockPageShown, LOCK_ROUTE_PATH } from '@/auth/lock';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { SessionInfo } from '@/auth/session/types';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { isInBackground } from '@/core/lifecycle';
import { AppStorage, StorageKey } from '@/core/storage';
import { AnalyticsMgr } from '@/core/tracking';
import { defaultOnError } from '@/core/ui/forms';
import { debounce } from '@/core/util/common';
import { bridge } from '@/native/bridge';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { discoverSession } from './session';
import { checkPublicArea, checkUpdateAvailable } from './we-helpers';

const REFRESH_DELAY = 1000;
const RELOAD_DELAY = 80;
const PUBLIC_PAGES = ['feed', 'archive'];
const MEMBER_PAGES = [...PUBLIC_PAGES, 'chat', 'bookmarks'];
const CONNECTION_ERRORS = ['req-abort-bad-connection', 'req-abort-server-down'];

/** The app has come back to the foreground. */
export async function handleAppResume(): Promise<void> {
  App.appState = we.appState = 'active';
  const isUser = AuthMgr.hasUser();
  if ((!isUser && !App.isPublic) || App.skipResume || App.completeProfileLink) return;
  if (isUser) AnalyticsMgr.trackActivity('AppOpened', { type: 'resume' });
  if (isUser && App.isNative && FlagMgr.has('CHECK_NATIVE_PASSCODE')) {
    await bridge.deviceHasPasscode().then(handleAppLock, defaultOnError);
    return;
  }
  setTimeout(refreshApp, REFRESH_DELAY);
}

/** In another window somebody has signed out or in. Pages in the background ask as they come back. */
export function handleStorageChange({ key }: StorageEvent): void {
  if (key === AppStorage.getPrefixedKey(StorageKey.UserId) && !isInBackground()) followPerson();
}

const followPerson = debounce(() => {
  const isOther = AppStorage.getItem(StorageKey.UserId) !== AuthMgr.getUserId();
  if (isOther && AuthMgr.hasUser() && !App.skipResume) refreshApp();
}, REFRESH_DELAY);

export function handleAppPause(): void {
  App.appState = we.appState = 'paused';
  AnalyticsMgr.trackActivity('AppLeft', { lastUrlPath: NavigationMgr.getCurrentURL() });
}

/** Locks the app on a device that has lost its passcode, and unlocks it when the passcode is back. */
export function handleAppLock(deviceHasPasscode: boolean): void {
  if (!deviceHasPasscode && !isExcludedFromAppLock()) {
    AnalyticsMgr.trackActivity('AppLocked');
    void NavigationMgr.uncoverPages();
    NavigationMgr.goTo(LOCK_ROUTE_PATH);
    return;
  }
  App.isLocked = false;
  if (isLockPageShown()) {
    AnalyticsMgr.trackActivity('AppUnlocked');
    setTimeout(() => App.reload(), RELOAD_DELAY);
    return;
  }
  refreshApp();
}

/** Asks for the session again and refreshes the page that the person is most likely looking at. */
export function refreshApp(): void {
  discoverSession('refresh_app').done(refreshPage).fail(showRefreshError);
}

function refreshPage(session: SessionInfo): void {
  const isUser = AuthMgr.hasUser();
  if (!isUser && !App.isPublic) return;
  if (App.isNative) void import('@/native/native-util').then(({ NativeUtil }) => NativeUtil.refresh());
  if (!checkPublicArea(session)) return;
  NavigationMgr.refreshTopMostPage(isUser ? MEMBER_PAGES : PUBLIC_PAGES);
  void checkUpdateAvailable();
}

/** A connection that is not back yet is no more than a warning. */
function showRefreshError(error: ApiErrorRecord | null): void {
  if (error && CONNECTION_ERRORS.includes(error.type ?? '')) error.afterAppResume = true;
  if (!api.isBreakingException(error)) defaultOnError(error);
}
