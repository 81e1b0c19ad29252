import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';

/** Whether pages can be kept for reading without a connection. */
export function isOfflinePagesEnabled(): boolean {
  return App.isNative && FlagMgr.has('NATIVE_OFFLINE_MODE_PAGES') && reach('we.authMgr').hasUser();
}
