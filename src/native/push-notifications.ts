import { App } from '@/core/app';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { defaultOnError } from '@/core/ui/forms';
import { parseInternalLink } from '@/core/ui/links';
import { timeSince, wait } from '@/core/util/common';
import { bridge } from './bridge';
import { openFromOutside } from './deep-links';
import type { PushMessage } from './plugins';

/** The channel of a device whose user the platform names none for. */
const NO_CREDENTIALS = 'no-credentials';

/** All in milliseconds. */
const RELOAD_REST = 2000;
const RESUME_WINDOW = 3000;
const RESUME_TOLERANCE = 500;
const WAIT_STEP = 200;

let lastResume = 0;
/** A tapped push may open its link once after each start or resume. */
let isInitialPush = false;

AppLifecycleMgr.subscribeToResume(expectPush);

export function initPushNotifications(): void {
  expectPush();
  void bridge.addListener('messagePushed', handlePush);
  void register();
}

/** Devices with iOS may have lost their channel while the app was away. */
export function alignPushChannelsAgain(): void {
  if (App.isIOS && reach('we.authMgr').hasUser()) void alignChannels();
}

function expectPush(): void {
  lastResume = Date.now();
  isInitialPush = true;
  if (App.isIOS) void bridge.setBadgeNumber(0);
}

async function register(): Promise<void> {
  await wait(100);
  if (reach('we.authMgr').hasUser()) {
    try {
      await bridge.registerForNotifications();
    } catch (error) {
      return defaultOnError(error);
    }
    await wait(2500);
  }
  await alignChannels();
}

let lastAlignment = Promise.resolve();

/** The plugin must never subscribe and unsubscribe at the same time, so that alignments follow one another. */
function alignChannels(): Promise<void> {
  lastAlignment = lastAlignment.then(subscribeToWantedChannel).catch(() => {});
  return lastAlignment;
}

async function subscribeToWantedChannel(): Promise<void> {
  const { NotificationsApi } = await load('notificationsApi');
  const [subscribed = [], { pushChannel }] = await Promise.all([
    bridge.getSubscribedChannels(),
    new NotificationsApi().discover(),
  ]);
  const wanted = pushChannel || NO_CREDENTIALS;
  if (subscribed.includes(wanted)) return;
  await Promise.allSettled(subscribed.filter(Boolean).map((channel) => bridge.unsubscribe(channel)));
  await bridge.subscribe(wanted);
}

/** Follows the link of a push whose tap brought the app up. One that arrives while the app is used opens nothing. */
async function handlePush({ notificationID, link }: PushMessage): Promise<void> {
  const previous = AppStorage.getItem<string>(StorageKey.LastPush);
  AppStorage.setItem(StorageKey.LastPush, notificationID);
  if ((notificationID ?? null) === previous) return;
  if (timeSince(AppStorage.getItem<number>(StorageKey.LastReload) ?? 0) < RELOAD_REST) return;

  // The shell may report the push before the resume that belongs to it.
  const sinceResume = () => Date.now() - lastResume;
  for (let waited = 0; sinceResume() > RESUME_WINDOW && waited < RESUME_WINDOW; waited += WAIT_STEP) {
    await wait(WAIT_STEP);
  }
  if (!isInitialPush || sinceResume() > RESUME_WINDOW + RESUME_TOLERANCE) return;
  isInitialPush = false;

  const path = link && parseInternalLink(null, link);
  if (!path) return;
  reach('NavigationMgr').hideNotificationsOverlay();
  openFromOutside(path);
}
