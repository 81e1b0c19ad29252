import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';

/** Something in the menus behind the sidebar's button waits for the user. */
export const hasSidebarUnreads = (): boolean =>
  Boolean(UnreadsMgr.getGlobalUnreadCountNumber()) ||
  UnreadsMgr.hasUnseenNotifications() ||
  (App.isIOS && AuthMgr.isUpdateAvailable());
