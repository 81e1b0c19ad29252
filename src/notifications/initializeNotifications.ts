import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { AppLifecycleMgr, isInBackground } from '@/core/lifecycle';
import { notificationsMgr } from './notificationsMgr';

let isPaused = false;

/**
 * Starts the inbox of the signed-in user and keeps it up to date while the app is in the foreground; and in the
 * background, too, where the browser tells people of what is new.
 */
export async function initializeNotifications(): Promise<void> {
  if (!AuthMgr.hasUser() || !isNotificationCenterAvailable()) return;
  notificationsMgr.on('unseenCount', tellMenus);
  AppLifecycleMgr.subscribeToResume(start);
  AppLifecycleMgr.subscribeToPause(pause);
  // Coming to the foreground starts it.
  if (isInBackground() && !tellsInBackground()) await notificationsMgr.reload();
  else await start();
}

const tellMenus = ({ unseen }: { unseen: number }) => UnreadsMgr.toggleUnseenNotifications(unseen > 0);

async function start(): Promise<void> {
  isPaused = false;
  await notificationsMgr.reload();
  if (!isPaused) void notificationsMgr.startLiveUpdate(true);
}

const tellsInBackground = (): boolean =>
  !App.isMobile &&
  FlagMgr.has('DESKTOP_NOTIFICATIONS') &&
  'Notification' in window &&
  Notification.permission === 'granted';

function pause(): void {
  if (tellsInBackground()) return;
  isPaused = true;
  notificationsMgr.stopLiveUpdate();
}
