/*
 * Decides from device, flags and session whether the app is to be locked, and tells whether a lock
 * page is showing.
 */
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { tryReach } from '@/core/registry';
import { bridge } from '@/native/bridge';
import { getBranchConfig, getUser, hasUser } from './session/record';

export const LOCK_ROUTE_ID = 'lock';
export const LOCK_ROUTE_PATH = `/${LOCK_ROUTE_ID}`;

/** People whose data may stand on a device without a passcode. */
export function isExcludedFromAppLock(): boolean {
  const user = getUser();
  const excluded = getBranchConfig()?.applockExcludedAccessors ?? [];
  // One match of the person or a group is enough. Without a user the list holds only `undefined`,
  // and the result is false.
  return [user?.id, ...(user?.groupIDs ?? [])].some((id) => id && excluded.includes(id));
}

export function isLockPageShown(): boolean {
  return [LOCK_ROUTE_ID, 'lockPage'].includes(tryReach('NavigationMgr')?.getPage()?.id ?? '');
}

export async function shouldLockApp(): Promise<boolean> {
  // Awaited first, so the other conditions are read as they stand after the wait.
  const hasPasscode = await bridge.deviceHasPasscode();
  return (
    App.isNative &&
    hasUser() &&
    FlagMgr.has('CHECK_NATIVE_PASSCODE') &&
    !hasPasscode &&
    !isExcludedFromAppLock()
  );
}
