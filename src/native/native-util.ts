/*
 * Connects events of the native shell to the parts of the client that deal with them: links,
 * pushes, the Back button, the status bar and analytics. `init` registers the listeners, and its
 * last step tells the analytics plugin that it may deliver. The reactions to pause and resume are
 * subscribed as soon as the module is loaded, without waiting for `init`.
 */
import type { PluginListenerHandle } from '@capacitor/core';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { getLogger } from '@/core/logger';
import { reach, tryReach } from '@/core/registry';
import { AnalyticsMgr } from '@/core/tracking';
import { scrollToPageTop } from '@/core/ui/scroll';
import { handleBackButton } from './back-button';
import { bridge } from './bridge';
import { handleAppLink } from './deep-links';
import { CorvantelAnalytics, type NativeActivity } from './plugins';
import { alignPushChannelsAgain, initPushNotifications } from './push-notifications';

/**
 * After each of these another page may be in front, so the status bar's colour is worked out
 * again.
 */
const NAVIGATION_EVENTS = ['onMainPageChange', 'onNavigate', 'onOverlayOpened', 'onOverlayClosed'] as const;
/**
 * Matches the embedding address with and without the "-nocookie" part of the host name.
 */
const VIDEO_PORTAL = /youtube(-nocookie)?\.com\/embed/;
/** Understood by the portal's player where its address asks for `enablejsapi`. */
const PAUSE_COMMAND = JSON.stringify({ event: 'command', func: 'pauseVideo', args: [] });

const logger = getLogger('NativeUtil');

/** Ties the client to the events of the native shell. Loaded inside the shell only. */
export const NativeUtil = {
  /** Runs once, when the first page is shown. */
  async init(): Promise<void> {
    const updateStatusBar = () => bridge.updateStatusBarColor();
    for (const event of NAVIGATION_EVENTS) reach('NavigationMgr').on(event, updateStatusBar);
    whenDocumentIsComplete(updateStatusBar);
    if (App.isAndroid && App.isCompact) void bridge.forcePortrait();
    void bridge.addListener('appUrlOpen', handleAppLink);
    initPushNotifications();
    if (App.isIOS) {
      void bridge.addListener('statusTapped', scrollToPageTop);
      void bridge.disableScrolling();
    } else {
      // Outside iOS there is a Back button to listen to; iOS gets the tap on the status bar
      // instead.
      void bridge.addListener('backButtonPressed', handleBackButton);
    }
    void bridge.setScreenshotsEnabled({ enable: !FlagMgr.has('NATIVE_DISABLE_SCREENSHOTS') });
    // Awaited, unlike the listeners above, because the plugin may be released only when both
    // analytics listeners are in place.
    await bridge.addListener('analyticsTrackActivity', trackNativeActivity);
    await bridge.addListener('analyticsTrackSimpleEvent', (event) => AnalyticsMgr.trackSimpleEvent(event));
    // Must stay last: it releases the events held back so far, and without listeners they would
    // reach nobody.
    await CorvantelAnalytics.notifyReadyForMessages();
  },

  /** Runs whenever the app is refreshed after a resume. */
  refresh: alignPushChannelsAgain,
};

/** Those that a browser does not have are missing. */
export function filterPluginListenerHandles(
  handles: Array<PluginListenerHandle | null | undefined>,
): PluginListenerHandle[] {
  return handles.filter((handle) => handle != null);
}

AppLifecycleMgr.subscribeToPause(() => {
  if (App.isAndroid) stopPlayers();
});

AppLifecycleMgr.subscribeToResume(() => {
  // A resume may come before the navigation exists, or while no plugin page is shown; then nothing
  // is sent.
  const page = tryReach('NavigationMgr')?.isPageShown('plugin');
  const frame = page ? page.widget?.querySelector('iframe') : null;
  frame?.contentWindow?.postMessage('appResumed', '*');
});

function whenDocumentIsComplete(action: () => void): void {
  // On a complete document the load event has already fired, and a listener added now would never
  // run.
  if (document.readyState === 'complete') action();
  else window.addEventListener('load', action, { once: true });
}

function trackNativeActivity({ eventName, trackingData }: NativeActivity): void {
  // The shell sends plain strings, so a name is checked before it counts as one of the client's
  // events.
  if (AnalyticsMgr.isValidEvent(eventName)) AnalyticsMgr.trackActivity(eventName, trackingData);
  else logger.debug(`${eventName} is not a valid analytic event name`);
}

/** Android goes on playing in the background. */
function stopPlayers(): void {
  for (const video of document.querySelectorAll('video')) video.pause();
  for (const frame of document.querySelectorAll('iframe')) {
    if (!VIDEO_PORTAL.test(frame.src)) continue;
    // An address with `?enablejsapi=1` gets the pause command; one without it would ignore the
    // command and is loaded again.
    if (new URL(frame.src).searchParams.has('enablejsapi')) {
      frame.contentWindow?.postMessage(PAUSE_COMMAND, new URL(frame.src).origin);
    } else {
      // Loaded anew, the player stands still.
      const { src } = frame;
      // Assigning the same address still makes the browser load the frame afresh.
      frame.src = src;
    }
  }
}
