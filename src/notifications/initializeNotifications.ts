import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { AppLifecycleMgr, isInBackground } from '@/core/lifecycle';
import { notificationsMgr } from './notificationsMgr';

let isPaused = false;

/** Starts the inbox of the signed-in user and keeps it up to date while the app is in the foreground. */
export async function initializeNotifications(): Promise<void> {
  if (!AuthMgr.hasUser() || !isNotificationCenterAvailable()) return;
  notificationsMgr.on('unseenCount', tellMenus);
  AppLifecycleMgr.subscribeToResume(start);
  AppLifecycleMgr.subscribeToPause(pause);
  // Coming to the foreground starts it.
  if (isInBackground()) await notificationsMgr.reload();
  else await start();
}

const tellMenus = ({ unseen }: { unseen: number }) => UnreadsMgr.toggleUnseenNotifications(unseen > 0);

async function start(): Promise<void> {
  isPaused = false;
  await notificationsMgr.reload();
  if (!isPaused) void notificationsMgr.startLiveUpdate(true);
}

function pause(): void {
  isPaused = true;
  notificationsMgr.stopLiveUpdate();
}
