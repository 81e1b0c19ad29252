/*
 * Provides the bridge for the native shell and sets it as the current one as soon as the module
 * loads. Most operations are fields made by `ask`, which loads the plugins at the time of the
 * call, passes the arguments on and returns the whole answer or one field of it. Events, the
 * runtime and the iOS keyboard live in modules that are imported when first needed. The instance
 * holds the last known network status, and a resize mode that may have to wait for the keyboard.
 */
import type { PluginListenerHandle } from '@capacitor/core';
import type { KeyboardResize } from '@capacitor/keyboard';
import { App } from '@/core/app';
import { debounce } from '@/core/util/common';
import { decodeHTML } from '@/core/util/html';
import { setBridge } from './bridge';
import type { GalleryImage, UserInterfaceIdiom } from './plugins';
import { setRuntimeAdapter } from './runtime';
import {
  type BridgeEvents,
  type GalleryOptions,
  type ImageRecord,
  NETWORK_BURST,
  type NetworkStatus,
  WebBridge,
} from './web-bridge';

type Plugins = typeof import('./plugins');

/** Browsers never need the plugins, so that the first call loads them. */
const loadPlugins = () => import('./plugins');

/** The operations of `WebBridge`, answered by the plugins of the native shell. */
export class NativeBridge extends WebBridge {
  override readonly isNativeShell = true;
  /**
   * Stands in until `initConnectionStateDetection` has read the real status.
   */
  override networkStatus: NetworkStatus = { connected: true, connectionType: 'wifi' };
  /**
   * Decides whether `setKeyboardResizeMode` applies a mode at once or stores it.
   */
  isKeyboardVisible = false;
  /**
   * Holds one mode only: a later request made while the keyboard is shown replaces the earlier
   * one.
   */
  storedKeyboardResizeMode?: string;

  override getDeviceInfo = ask('Device', 'getInfo');
  /**
   * The `catch` covers loading the plugins as well as the call itself, so a shell that cannot
   * answer counts as a phone and callers need no error handling.
   */
  override getUserInterfaceIdiom = () =>
    ask('CorvantelSystem', 'getUserInterfaceIdiom', 'idiom')().catch((): UserInterfaceIdiom => 'phone');
  override hideSplashScreen = ask('SplashScreen', 'hide');

  /**
   * Starts the colour update without waiting, so the promise resolves before the plugin has
   * answered. The field is read when the method runs, which is why it can be declared further
   * down.
   */
  override setStatusBarStyle = async () => {
    void this.updateStatusBarColor();
  };
  override updateStatusBarColor = ask('CorvantelSystem', 'updateStatusBarColor');
  /**
   * The name of the operation depends on the argument, so `ask` runs anew at each call and not
   * once when the bridge is made.
   */
  override setStatusBarVisible = (visible: boolean) => ask('StatusBar', visible ? 'show' : 'hide')();

  override deviceHasPasscode = ask('CorvantelPasscode', 'deviceHasPasscode', 'hasPasscode');
  override openPasscodeSettings = ask('CorvantelPasscode', 'openPasscodeSettings');
  override setScreenshotsEnabled = ask('CorvantelSystem', 'setScreenshotsEnabled');
  override logout = ask('CorvantelSystem', 'logout');
  override composeMail = ask('CorvantelMail', 'composeMail');
  override allowAnyOrientation = ask('CorvantelSystem', 'allowAnyOrientation');
  override forcePortrait = ask('CorvantelSystem', 'forcePortrait');
  override disableScrolling = ask('CorvantelSystem', 'disableScrolling');

  /**
   * The plugin takes one object where the bridge takes separate arguments. Wrappers like this one
   * pack them; fields that hold a bare `ask` pass their arguments through unchanged.
   */
  override setState = (key: string, value: string) => ask('Preferences', 'set')({ key, value });
  override getState = (key: string) => ask('Preferences', 'get', 'value')({ key });

  override registerForNotifications = ask('CorvantelParse', 'registerForNotifications');
  override setBadgeNumber = (number: number) => ask('CorvantelParse', 'setBadgeNumber')({ number });
  override getSubscribedChannels = ask('CorvantelParse', 'subscribedChannels', 'channels');
  override subscribe = (channel: string) => ask('CorvantelParse', 'subscribe')({ channel });
  override unsubscribe = (channel: string) => ask('CorvantelParse', 'unsubscribe')({ channel });
  override getPushStatus = ask('CorvantelParse', 'getPushStatus', 'status');

  override playPodcast = ask('CorvantelPodcast', 'play');
  override pausePodcast = ask('CorvantelPodcast', 'pause');
  override stopPodcast = ask('CorvantelPodcast', 'stop');
  override setPosition = ask('CorvantelPodcast', 'setPosition');
  override updatePosition = ask('CorvantelPodcast', 'updatePosition');
  override getPodcastStatus = ask('CorvantelPodcast', 'getStatus');

  override getItem = ask('CorvantelKVStore', 'getItem');
  override hasKey = ask('CorvantelKVStore', 'hasKey');
  override setItem = ask('CorvantelKVStore', 'setItem');
  override removeItem = ask('CorvantelKVStore', 'removeItem');

  override canOpenUrl = (url: string) => ask('AppLauncher', 'canOpenUrl', 'value')({ url });
  override openUrl = (url: string) => ask('AppLauncher', 'openUrl', 'completed')({ url });
  override openTelephoneUrl = (url: string) =>
    ask('CorvantelSystem', 'openTelephoneUrl', 'completed')({ url });

  /**
   * Resolves to a handle that removes the listener, or to undefined for `statusTapped` and for
   * names that `native-events` has no source for.
   */
  override addListener = async <Name extends keyof BridgeEvents>(
    eventName: Name,
    callback: (...values: BridgeEvents[Name]) => unknown,
  ): Promise<PluginListenerHandle | undefined> => {
    // The tap arrives as a DOM event on the window, so the callback receives that `Event` object.
    if (eventName === 'statusTapped') {
      window.addEventListener('statusTap', callback as EventListener);
      return undefined;
    }
    // `native-events` imports the plugins statically. Importing it here, on demand, keeps them
    // from loading together with the bridge.
    const { listen } = await import('./native-events');
    return listen(eventName, callback);
  };

  override initConnectionStateDetection = async (): Promise<void> => {
    const { Network } = await loadPlugins();
    // The listener below reports changes only, so the state at the start has to be read
    // separately.
    this.networkStatus = await Network.getStatus();
    // Connections can flip several times within a moment. The debounce holds such a burst back, at
    // the price that `networkStatus` lags a little behind the device.
    const follow = debounce((status: NetworkStatus) => {
      this.networkStatus = status;
    }, NETWORK_BURST);
    await Network.addListener('networkStatusChange', follow);
  };

  /** The system draws the page under the status bar everywhere but on iOS, where the safe area covers it. */
  override setStatusBarTransparent = async (): Promise<void> => {
    if (App.isIOS) return;
    const height = await ask('CorvantelSystem', 'getStatusBarInfo', 'height')();
    // A missing height or 0 leaves the properties as the style sheets have them, instead of
    // forcing them to `0px`.
    if (!height) return;
    // A height of 24 sets both properties to `24px` on the root element, from where the whole page
    // inherits them.
    for (const name of ['--safe-area-inset-top', '--custom-safe-area-inset-top']) {
      document.documentElement.style.setProperty(name, `${height}px`);
    }
  };

  override openGallery = async (
    images: ImageRecord[],
    index?: number,
    { title, showBackButton, downloadEnabled, shareEnabled }: GalleryOptions = {},
  ): Promise<void> => {
    // A single image opens at 0 whatever index was given. With several, the index goes through as
    // it is, undefined included.
    await ask(
      'CorvantelImageGallery',
      'openGallery',
    )({
      images: images.map(toGalleryImage),
      displayIndex: images.length === 1 ? 0 : index,
      title: withoutMarkup(title),
      showBackButton,
      downloadEnabled,
      shareEnabled,
    });
  };

  /**
   * The adapter is set on either system before the early return. Only iOS goes on to the keyboard
   * listeners, which receive this bridge and with it the two keyboard fields.
   */
  override initializeRuntime = async (): Promise<void> => {
    const { NativeRuntime } = await import('./native-runtime');
    setRuntimeAdapter(new NativeRuntime());
    if (!App.isIOS) return;
    const { addKeyboardListenersForIos } = await import('./ios-keyboard');
    await addKeyboardListenersForIos(this);
  };

  /** While the keyboard is shown the mode waits until it has hidden. */
  override setKeyboardResizeMode = async (mode: string): Promise<void> => {
    // Returns without calling the plugin, so a resolved promise does not mean that the mode is
    // already in force.
    if (this.isKeyboardVisible) {
      this.storedKeyboardResizeMode = mode;
      return;
    }
    await ask('Keyboard', 'setResizeMode')({ mode: mode as KeyboardResize });
  };
}

// Importing the module is enough to switch the bridge. The field initialisers run here and call
// `ask`, which works because function declarations are hoisted; `loadPlugins` is a constant and
// has to stay above the first call of an operation.
setBridge(new NativeBridge());

/** What an operation of a plugin takes and answers. */
type Operation<
  Plugin extends keyof Plugins,
  Name extends keyof Plugins[Plugin],
> = Plugins[Plugin][Name] extends (...values: infer Values) => Promise<infer Answer>
  ? { values: Values; answer: Answer }
  : never;

/** Makes an operation of the bridge that calls one of a plugin, and answers its result or one field of it. */
function ask<Plugin extends keyof Plugins, Name extends keyof Plugins[Plugin]>(
  plugin: Plugin,
  name: Name,
): (...values: Operation<Plugin, Name>['values']) => Promise<Operation<Plugin, Name>['answer']>;
/**
 * With a field name the result narrows to the type of that field: `ask('Preferences', 'get',
 * 'value')` resolves to the value and not to the object around it.
 */
function ask<
  Plugin extends keyof Plugins,
  Name extends keyof Plugins[Plugin],
  Field extends keyof Operation<Plugin, Name>['answer'],
>(
  plugin: Plugin,
  name: Name,
  field: Field,
): (...values: Operation<Plugin, Name>['values']) => Promise<Operation<Plugin, Name>['answer'][Field]>;
/**
 * Sees plain strings only. The overloads above are what ties plugin, operation and field to each
 * other, so a wrong name fails at compile time.
 */
function ask(plugin: string, name: string, field?: string) {
  type AnyPlugins = Record<string, Record<string, (...values: unknown[]) => Promise<unknown>>>;
  return async (...values: unknown[]) => {
    // Awaited at every call, but the module loader keeps the module, so only the first call pays
    // for loading it.
    const plugins = (await loadPlugins()) as unknown as AnyPlugins;
    // Called as a member of its plugin, so `this` stays bound. If the plugin or the operation is
    // absent the answer is undefined; reading a field of that rejects, while a call without a
    // field resolves to undefined.
    const answer = await plugins[plugin]?.[name]?.(...values);
    return field ? (answer as Record<string, unknown>)[field] : answer;
  };
}

function toGalleryImage({ src, title, w, h }: ImageRecord): GalleryImage {
  return { type: 'image', url: src, title: withoutMarkup(title), width: w, height: h };
}

/** The native gallery shows titles as plain text. */
function withoutMarkup(title?: string): string | undefined {
  // The order matters. Tags that part pieces of text become blanks first, so that words do not run
  // together; then the other tags vanish without a trace. Entities are decoded last, so escaped
  // angle brackets in the text are not mistaken for a tag. An undefined or empty title is returned
  // as it is.
  return title && decodeHTML(title.replace(/<\/?p>|<ul>|<\/li>/g, ' ').replace(/<[^>]*(>|$)/g, ''));
}
