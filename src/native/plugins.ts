/*
 * Registers the shell's plugins under typed names and passes on the ready-made ones, so that the
 * client has one place to import them from. The types describe what crosses to the shell and back;
 * nothing here checks them at run time. Plugins with events share the `Listening` shape. Those
 * that also hold events back need a fixed order: add the listeners first, then call
 * `notifyReadyForMessages`.
 */
import { type PluginListenerHandle, registerPlugin } from '@capacitor/core';

/**
 * The plugins of the native shell. In a browser those with a fallback load it on first use; the others reject
 * every call.
 */
export { ActionSheet, ActionSheetButtonStyle } from '@capacitor/action-sheet';
export { App } from '@capacitor/app';
export { AppLauncher } from '@capacitor/app-launcher';
export { Device } from '@capacitor/device';
export { Dialog } from '@capacitor/dialog';
export { Keyboard, KeyboardResize } from '@capacitor/keyboard';
export { Network } from '@capacitor/network';
export { Preferences } from '@capacitor/preferences';
export { Share } from '@capacitor/share';
export { SplashScreen } from '@capacitor/splash-screen';
export { StatusBar } from '@capacitor/status-bar';
export { Toast } from '@capacitor/toast';
export { VoiceRecorder } from 'capacitor-voice-recorder';

/**
 * Every call to the shell is asynchronous, even where the answer is a single field; `Done` stands
 * for calls that have nothing to return.
 */
type Answer<Fields> = Promise<Fields>;
type Done = Promise<void>;

/** `Events` maps an event's name to what its listeners receive. */
interface Listening<Events> {
  addListener<Name extends keyof Events & string>(
    eventName: Name,
    callback: (event: Events[Name]) => void,
  ): Promise<PluginListenerHandle>;
}

/** A plugin holds its events back until the client says that it listens. */
interface HoldingBack {
  notifyReadyForMessages(): Done;
}

/**
 * The one registration here that brings a browser fallback. Its options and answers are the JSON
 * forms of the WebAuthn types, in which binary fields are base64url text.
 */
export const WebAuthn = registerPlugin<{
  startRegistration(options: PublicKeyCredentialCreationOptionsJSON): Answer<RegistrationResponseJSON>;
  startAuthentication(options: PublicKeyCredentialRequestOptionsJSON): Answer<AuthenticationResponseJSON>;
}>('WebAuthn', { web: () => import('./web-authn') });

/**
 * Add both listeners before calling `notifyReadyForMessages`, or events held back until then find
 * nobody.
 */
export const CorvantelAnalytics = registerPlugin<
  Listening<{ analyticsTrackActivity: NativeActivity; analyticsTrackSimpleEvent: NativeSimpleEvent }> &
    HoldingBack
>('CorvantelAnalytics');

/** An activity on a screen that the shell draws itself. */
export interface NativeActivity {
  /**
   * Any string may arrive, so the receiver checks it against the events that it knows.
   */
  eventName: string;
  trackingData?: Record<string, unknown>;
}

/**
 * Only `name` is certain; the other fields depend on the event.
 */
export type NativeSimpleEvent = { name: string } & Record<string, unknown>;

/**
 * A link that arrives before the client listens waits in the plugin until
 * `notifyReadyForMessages`.
 */
export const CorvantelDeepLink = registerPlugin<Listening<{ appUrlOpen: { url: string } }> & HoldingBack>(
  'CorvantelDeepLink',
);

/**
 * All three options are required, so a caller has to decide about the viewer and the download each
 * time.
 */
export const CorvantelDocumentViewer = registerPlugin<{
  launch(options: { url: string; useInAppPdfViewer: boolean; pdfDownloadEnabled: boolean }): Done;
}>('CorvantelDocumentViewer');

export interface NativeFileRequest {
  requestedFileType: 'IMAGE' | 'VIDEO' | 'OTHER';
  limit: number;
  source?: string;
  promptLabelHeader?: string;
  promptLabelPick?: string;
  promptLabelRecord?: string;
  promptLabelCancel?: string;
}

/**
 * Every field may be missing; check for a path before using a file.
 */
export interface NativeFile {
  webPath?: string;
  path?: string;
  mimeType?: string;
  name?: string;
}

export const CorvantelFilePicker = registerPlugin<{
  pickFiles(request: NativeFileRequest): Answer<{ files: NativeFile[] }>;
}>('CorvantelFilePicker');

/**
 * The literal `type` has to be given with each image, although it has one possible value.
 */
export interface GalleryImage {
  type: 'image';
  url: string;
  title?: string;
  width?: number;
  height?: number;
}

export const CorvantelImageGallery = registerPlugin<{
  openGallery(options: {
    images: GalleryImage[];
    displayIndex?: number;
    title?: string;
    showBackButton?: boolean;
    downloadEnabled?: boolean;
    shareEnabled?: boolean;
  }): Done;
}>('CorvantelImageGallery');

/**
 * Values are text, so structured data has to be turned into JSON before it is stored and parsed
 * after it is read.
 */
export interface StoreEntry {
  key: string;
  value: string;
  encrypt?: boolean;
  /** Keeps copies of the images and documents that the value refers to. */
  handleAssets?: boolean;
  /** Replaces copies that are already there. */
  overwriteFiles?: boolean;
  /** In milliseconds since the epoch. */
  expiresAt?: number;
}

/**
 * `getItem` may resolve without a value, so callers handle that apart from a rejected call.
 * `removeItem` takes `handleAssets` as `setItem` does; the offline store sets it for page
 * contents, which were stored with it.
 */
export const CorvantelKVStore = registerPlugin<{
  getItem(options: { key: string }): Answer<{ value?: string }>;
  hasKey(options: { key: string }): Answer<{ hasKey: boolean; updatedAt?: string }>;
  setItem(entry: StoreEntry): Done;
  removeItem(options: { key: string; handleAssets?: boolean }): Done;
}>('CorvantelKVStore');

/**
 * The options are a bare object, so the compiler does not check their fields.
 */
export const CorvantelMail = registerPlugin<{ composeMail(options: object): Done }>('CorvantelMail');

/**
 * Both fields are optional, so a push may come without a link to follow.
 */
export interface PushMessage {
  notificationID?: string;
  link?: string;
}

/**
 * Channels are joined and left one per call, so moving a device from two channels to another takes
 * three calls. `subscribedChannels` may answer without a list, which callers have to treat as a
 * case of its own. Pushes are held back like links until the client reports that it listens.
 */
export const CorvantelParse = registerPlugin<
  Listening<{ messagePushed: PushMessage }> &
    HoldingBack & {
      registerForNotifications(): Done;
      setBadgeNumber(options: { number: number }): Done;
      subscribe(options: { channel: string }): Done;
      unsubscribe(options: { channel: string }): Done;
      subscribedChannels(): Answer<{ channels?: string[] }>;
      getPushStatus(): Answer<{ status: unknown[] }>;
    }
>('CorvantelParse');

export const CorvantelPasscode = registerPlugin<{
  deviceHasPasscode(): Answer<{ hasPasscode: boolean }>;
  openPasscodeSettings(): Done;
}>('CorvantelPasscode');

/**
 * The length here is text in seconds, whereas `PodcastStatus` counts in milliseconds: an episode
 * of 90 seconds is '90' here and 90000 as a duration there.
 */
export interface PodcastOptions {
  url: string;
  title?: string;
  subtitle?: string;
  image?: string;
  displayUI?: boolean;
  /** Seconds, written out. */
  length?: string;
  analyticsContentType?: string;
  analyticsScope?: string;
}

/**
 * State, position and duration may be missing, so a status does not always tell how far the
 * playback has come.
 */
export interface PodcastStatus {
  source: string;
  state?: 'playing' | 'paused' | 'stopped';
  /** Whole milliseconds, as is the duration. */
  position?: number;
  duration?: number;
}

/**
 * The three events carry the same `PodcastStatus` that `getStatus` returns, so one handler can
 * serve them all.
 */
export const CorvantelPodcast = registerPlugin<
  Listening<
    Record<'podcastPlaybackStarted' | 'podcastPlaybackPaused' | 'podcastPlaybackUpdated', PodcastStatus>
  > & {
    play(options: PodcastOptions): Done;
    pause(): Done;
    stop(): Done;
    setPosition(options: { position: number }): Done;
    updatePosition(options: object): Done;
    getStatus(): Answer<PodcastStatus>;
  }
>('CorvantelPodcast');

export type UserInterfaceIdiom = 'phone' | 'tablet' | 'desktop';

/**
 * Each of the well-known options may be missing, so a caller cannot count on having the values of
 * either platform. `openTelephoneUrl` reports its outcome in `completed`, which is separate from a
 * rejected call.
 */
export const CorvantelSystem = registerPlugin<{
  getStatusBarInfo(): Answer<{ height: number }>;
  updateStatusBarColor(): Done;
  setScreenshotsEnabled(options: { enable: boolean }): Done;
  logout(): Done;
  allowAnyOrientation(): Done;
  forcePortrait(): Done;
  disableScrolling(): Done;
  openTelephoneUrl(options: { url: string }): Answer<{ completed: boolean }>;
  getUserInterfaceIdiom(): Answer<{ idiom: UserInterfaceIdiom }>;
  getWellKnownConfigOptions(): Answer<{
    androidPackageName?: string;
    androidSigningKeySignature?: string;
    iosAppIdentifier?: string;
  }>;
}>('CorvantelSystem');

/**
 * Listeners receive the events of all tabs, and `tabId` is what `NativeTab` filters them by. The
 * result may be absent.
 */
export interface TabEvent<Result = unknown> {
  tabId: string;
  result?: Result;
}

/**
 * The keys are the names of the events and the values their results. `NativeTab` derives its own
 * listener types from this, but a new event reaches callers only if its `LISTENABLE` names it too.
 */
export interface TabEvents {
  closed: { userCancelled: boolean; url?: string };
  loadStarted: unknown;
  loadFinished: unknown;
  loadError: unknown;
  message: { data: unknown };
  buttonPressed: unknown;
}

/**
 * The mapped type wraps each result of `TabEvents` in a `TabEvent`, so a listener for `closed`
 * finds `userCancelled` under `result`, beside the `tabId`. The options of `open` are a bare
 * object; their shape is settled in `NativeTab.open`, which also fills in the defaults.
 */
export const CorvantelTabs = registerPlugin<
  Listening<{ [Name in keyof TabEvents]: TabEvent<TabEvents[Name]> }> & {
    open(options: object): Answer<{ tabId: string }>;
    openLoginTab(options: { url: string }): Answer<{ tabId: string }>;
    close(tab: { tabId: string }): Done;
    openUrl(tab: { tabId: string; url: string }): Done;
    setTitle(tab: { tabId: string; title: string }): Done;
    setRightButton(tab: { tabId: string; title?: string; icon?: string }): Done;
    sendReply(tab: { tabId: string; tabReply: unknown }): Done;
  }
>('CorvantelTabs');

/** Registered for the shell's sake; the client calls none of its operations. */
export const CorvantelWarbler = registerPlugin('CorvantelWarbler');
