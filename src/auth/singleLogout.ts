import { keepFilesOf } from '@/api/legacy/interruption';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';
import { AppStorage } from '@/core/storage';

export const isSingleLogoutEnabled = () => FlagMgr.has('SINGLE_LOGOUT') && !App.isNative;

/** The platform ends the session here and at the identity provider. */
export function performSingleLogout(): void {
  AppStorage.clear();
  void keepFilesOf();
  location.assign(`${App.system.baseURL}/api/slo`);
}

/** Signs out somebody whose sign-in is not complete, and starts the client anew. */
export async function signOutAndReload(reason: string): Promise<void> {
  if (isSingleLogoutEnabled()) {
    performSingleLogout();
    return;
  }
  await reach('we.api').logout(reason);
  App.reload();
}
