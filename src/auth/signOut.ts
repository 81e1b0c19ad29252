import { keepFilesOf } from '@/api/legacy/interruption';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { isInFrame } from '@/core/util/frame';

/**
 * Signs out, and at the identity provider as well where the tenant wants it: the page is left for that, and the
 * promise never settles. `we.api.logout` ends the session of the platform alone; `session/leave` then leads on.
 */
export async function signOut(reason: string): Promise<void> {
  if (isSingleLogoutEnabled()) {
    performSingleLogout();
    return new Promise(() => {});
  }
  await reach('we.api').logout(reason);
}

/** Signs out somebody whose sign-in is not complete. The next one leads to where this one was to lead. */
export async function breakOffSignIn(reason: string): Promise<void> {
  const place = AppStorage.getText(StorageKey.AfterSigninUrl);
  // The sign-in page leaves a full address as it is.
  const keepPlace = () =>
    place && AppStorage.setItem(StorageKey.AfterSigninUrl, new URL(place, location.origin).href);
  const signingOut = signOut(reason);
  // The way out by the identity provider has left the page by now.
  keepPlace();
  await signingOut;
  keepPlace();
}

/** Starts the client anew after that. */
export async function signOutAndReload(reason: string): Promise<void> {
  await breakOffSignIn(reason);
  App.reload();
}

/** The platform ends no session for a frame: a host's page could then sign anybody out. */
const isSingleLogoutEnabled = () => FlagMgr.has('SINGLE_LOGOUT') && !App.isNative && !isInFrame();

/** The platform ends the session here and at the identity provider. */
function performSingleLogout(): void {
  AppStorage.clear();
  void keepFilesOf();
  reach('we.history').leave(() => location.assign(`${App.system.baseURL}/api/slo`));
}
