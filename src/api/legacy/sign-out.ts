import { App } from '@/core/app';
import { reach, tryReach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import type { ApiErrorRecord } from '../errors';
import { keepFilesOf, keepsPage, setWorkAside } from './interruption';

const SIGN_OUT_ERRORS = [
  'NotLoggedInException',
  'UserDeactivatedException',
  'MaximumParallelSessionsExceededException',
];

/** The platform says that the session is gone. */
export function isSignOutError(error?: ApiErrorRecord | null): boolean {
  return SIGN_OUT_ERRORS.includes(error?.type ?? '');
}

/** Ends the session on this device; the platform is not asked. The sign-in page shows the cause. */
export function performLogout(clearIdentifier?: boolean, cause?: ApiErrorRecord | null): void {
  if (cause && keepsPage(cause)) return;
  if (!cause) void keepFilesOf();
  const session = reach('we.authMgr');
  if (clearIdentifier === true && session.hasOnboardingView('signin')) {
    AppStorage.setItem(StorageKey.SigninIdentifier, null);
  }
  const place = cause && !session.isAdminPanel() ? setWorkAside() : null;
  AppStorage.setItem(StorageKey.UserId, null);
  const places = tryReach('we.history');
  // On phones the page that was open would come back with the next person.
  if (!cause) places?.remember({ place: undefined });
  if (!App.isNative) places?.amend(session.isAdminPanel() ? '/admin/' : '/');
  session.processSessionInfo(null, cause);
  if (place) AppStorage.setItem(StorageKey.AfterSigninUrl, place);
}
