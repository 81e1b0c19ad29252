/*
 * Stands in for the native shell in a browser, so that callers can use the same methods in both
 * places. Many device requests simply resolve without effect, some give a fixed answer, and the
 * key-value store refuses. Real work is left to a few: state in localStorage, links in a new
 * window, the gallery, static paths and the connection. The network status is the one value that
 * changes, and it follows the browser only once initConnectionStateDetection has run.
 */
import type { PluginListenerHandle } from '@capacitor/core';
import { App } from '@/core/app';
import { Logger } from '@/core/logger';
import { load } from '@/core/on-demand';
import { tryReach } from '@/core/registry';
import { debounce } from '@/core/util/common';
import type {
  NativeActivity,
  NativeSimpleEvent,
  PodcastOptions,
  PodcastStatus,
  PushMessage,
  StoreEntry,
  UserInterfaceIdiom,
} from './plugins';

export interface NetworkStatus {
  connected: boolean;
  connectionType: string;
}

/** What the client hears from the native shell, with the values its listeners receive. */
export interface BridgeEvents {
  messagePushed: [message: PushMessage];
  statusTapped: [event: Event];
  appResumed: [];
  appPaused: [];
  backButtonPressed: [exitApp: () => Promise<void>];
  appUrlOpen: [link: { url: string }];
  podcastPlaybackStarted: [status: PodcastStatus];
  podcastPlaybackPaused: [status: PodcastStatus];
  podcastPlaybackUpdated: [status: PodcastStatus];
  analyticsTrackActivity: [activity: NativeActivity];
  analyticsTrackSimpleEvent: [event: NativeSimpleEvent];
}

export interface ImageRecord {
  src: string;
  title?: string;
  w?: number;
  h?: number;
}

export interface GalleryOptions {
  title?: string;
  showBackButton?: boolean;
  downloadEnabled?: boolean;
  shareEnabled?: boolean;
  onClose?: () => void;
}

declare global {
  interface Window {
    /** Where static files lie; the hosting page or the shell may set both before the start. */
    mutableStaticsUrl?: string;
    immutableStaticsUrl?: string;
  }
}

/** Milliseconds without news after which a change of the connection counts. */
export const NETWORK_BURST = 50;

/**
 * Fields set to this that take arguments spell out their type, because the inferred one would
 * allow none.
 */
const done = async (): Promise<void> => {};
/**
 * Being async, it rejects instead of throwing at the call, and a promise of never fits the result
 * type of each store method.
 */
const noStore = async (): Promise<never> => {
  throw new Error('CorvantelKVStore is not available on Web');
};

/** What the client asks its host for, answered by the browser or not at all. */
export class WebBridge {
  /**
   * The wide type matters: inferred from a readonly false, it would be the literal false, and a
   * subclass could not answer true.
   */
  readonly isNativeShell: boolean = false;
  /**
   * Assumes a connection until the detection starts. Later changes replace the object, so a status
   * handed out earlier keeps its old values.
   */
  networkStatus: NetworkStatus = { connected: true, connectionType: '' };

  getNetworkStatus = (): NetworkStatus => this.networkStatus;
  getMutableStaticFilePath = (path: string): string => staticPath(window.mutableStaticsUrl, path);
  getImmutableStaticFilePath = (path: string): string => staticPath(window.immutableStaticsUrl, path);

  getDeviceInfo = async (): Promise<{ osVersion: string; model: string } | null> => null;
  getUserInterfaceIdiom = async (): Promise<UserInterfaceIdiom> => (App.isMobile ? 'phone' : 'desktop');
  hideSplashScreen = done;
  initializeRuntime = done;
  setKeyboardResizeMode: (mode: string) => Promise<void> = done;

  setStatusBarStyle: (style?: unknown) => Promise<void> = done;
  updateStatusBarColor: () => void = done;
  setStatusBarTransparent = done;
  setStatusBarVisible: (visible: boolean) => Promise<void> = done;

  deviceHasPasscode = async (): Promise<boolean> => true;
  openPasscodeSettings = done;
  setScreenshotsEnabled: (options: { enable: boolean }) => Promise<void> = done;
  logout = done;
  composeMail: (options: object) => Promise<void> = done;
  allowAnyOrientation = done;
  forcePortrait = done;
  disableScrolling = done;

  /**
   * As the function is async, an error of localStorage, such as a full quota, reaches the caller
   * as a rejection.
   */
  setState = async (key: string, value: string): Promise<void> => localStorage.setItem(key, value);
  getState = async (key: string): Promise<string | null> => localStorage.getItem(key);

  registerForNotifications = done;
  setBadgeNumber: (number: number) => Promise<void> = done;
  /**
   * With this empty list the push alignment has nothing to unsubscribe and goes straight to
   * subscribe, which does nothing here.
   */
  getSubscribedChannels = async (): Promise<string[] | undefined> => [];
  subscribe: (channel: string) => Promise<void> = done;
  unsubscribe: (channel: string) => Promise<void> = done;
  getPushStatus = async (): Promise<unknown[]> => [];

  playPodcast: (options: PodcastOptions) => Promise<void> = done;
  pausePodcast = done;
  stopPodcast = done;
  setPosition: (options: { position: number }) => Promise<void> = done;
  updatePosition: (options: object) => Promise<void> = done;
  getPodcastStatus = async (): Promise<PodcastStatus> => ({ source: '' });

  getItem: (options: { key: string }) => Promise<{ value?: string }> = noStore;
  hasKey: (options: { key: string }) => Promise<{ hasKey: boolean; updatedAt?: string }> = noStore;
  setItem: (entry: StoreEntry) => Promise<void> = noStore;
  removeItem: (options: { key: string; handleAssets?: boolean }) => Promise<void> = noStore;

  canOpenUrl = (_url: string): Promise<boolean> => {
    throw new Error('Bridge.canOpenUrl is not available on Web');
  };
  /**
   * The promise never settles, so code that awaits it does not continue after the window has been
   * opened.
   */
  openUrl = (url: string): Promise<boolean> => {
    window.open(url, '_blank', 'noopener');
    return new Promise(() => {});
  };
  openTelephoneUrl = (_url: string): Promise<boolean> => {
    throw new Error('Bridge.openTelephoneUrl is not available on Web');
  };

  /**
   * Registers nothing and resolves without a handle, so callers must allow for undefined. The
   * types still tie a callback's parameters to its event name.
   */
  addListener = async <Name extends keyof BridgeEvents>(
    _eventName: Name,
    _callback: (...values: BridgeEvents[Name]) => unknown,
  ): Promise<PluginListenerHandle | undefined> => undefined;

  initConnectionStateDetection = async (): Promise<void> => {
    this.networkStatus = { connected: navigator.onLine, connectionType: '' };
    // Reads the state when the burst is over, not from the event. If the line drops and returns
    // within 20 ms, the state equals the stored one and nothing is replaced or logged.
    const follow = debounce(() => {
      const connected = navigator.onLine;
      if (connected === this.networkStatus.connected) return;
      Logger.debug(`onConnectionStateChange - ${connected ? 'online' : 'offline'}`);
      this.networkStatus = { connected, connectionType: '' };
    }, NETWORK_BURST);
    // Both events share one debounced function, so that each restarts the other's delay. A second
    // call of the method would add another pair of listeners.
    window.addEventListener('online', follow);
    window.addEventListener('offline', follow);
  };

  openGallery = async (images: ImageRecord[], index = 0, { onClose }: GalleryOptions = {}): Promise<void> => {
    // The page is compared before and after the viewer loads. Without a NavigationMgr both are
    // undefined, thus equal, and the gallery opens.
    const getPage = () => tryReach('NavigationMgr')?.getTopPage();
    const page = getPage();
    const { PhotoViewer } = await load('photoViewer');
    // On a slow line one may have gone on to another page.
    if (getPage() === page) new PhotoViewer(images, { index, onClose });
  };
}

/** A text on the page may hold an element with the id of the global, which then answers to its name. */
function staticPath(global: unknown, path: string): string {
  // Anything but a string, such as that element, counts as no base.
  const base = typeof global === 'string' ? global : '';
  // Puts a single slash at the joint: "/static" or "/static/" with "/a.png" gives "/static/a.png",
  // and an empty base gives "/a.png".
  return `${base}${base.endsWith('/') ? '' : '/'}${path.replace(/^\//, '')}`;
}
