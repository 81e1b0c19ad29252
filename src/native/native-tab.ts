/*
 * Wraps one tab of the shell's browser in an object that sends commands to the tabs plugin and
 * passes the plugin's events on to callers. The static methods have the shell open a tab and build
 * the object around the id they get back; later commands carry that id, and events are filtered by
 * it. Two flags follow the end of a tab: `closed` stops further commands, while `#hasEnded` says
 * that the listeners have been removed. Registration is asynchronous, so handles are collected as
 * they arrive and given back after the shell reports the closing.
 */
import type { PluginListenerHandle } from '@capacitor/core';
import { CorvantelTabs, type TabEvents } from './plugins';

/** Red, green, blue and alpha, each from 0 to 255. */
export type TabColor = [red: number, green: number, blue: number, alpha: number];

export interface NativeTabTheme {
  opaqueTopBar: boolean;
  statusBarStyle: 'light' | 'dark' | 'default';
  bgColor: TabColor;
  fgColor: TabColor;
}

export interface BasicAuthConfig {
  enabled: boolean;
  title: string;
  usernameLabel: string;
  passwordLabel: string;
  loginButtonTitle: string;
  cancelButtonTitle: string;
}

/**
 * Title and icon go to the shell; the callback stays on the client and runs when the shell reports
 * a press.
 */
interface RightButton {
  title?: string;
  icon?: string;
  callback?: (tab: NativeTab) => void;
}

export interface NativeTabOptions {
  url: string;
  title?: string;
  /** A tab that reaches a matching address closes and reports it. */
  pattern?: string;
  basicAuthConfig?: BasicAuthConfig;
  closeButtonTitle?: string;
  /** Shows back and forward controls. */
  navigationToolbar?: boolean;
  theme?: NativeTabTheme;
  buttonRight?: RightButton;
  customUserAgent?: string;
  downloadEnabled?: boolean;
  shouldOpenUrlsInNewTab?: boolean;
}

/** What the page in a tab sends; `source` answers it, as the source of a window message would. */
interface TabMessage {
  data: unknown;
  source: { postMessage(reply: unknown): void };
}

/**
 * Presses of the button are left out because the constructor handles them, and messages gain a
 * `source` to answer through.
 */
type ListenableEvents = Omit<TabEvents, 'message' | 'buttonPressed'> & { message: TabMessage };

/**
 * Checked at run time by `addListener`; an event that is missing here is never delivered to
 * callers.
 */
const LISTENABLE = ['closed', 'loadStarted', 'loadFinished', 'loadError', 'message'];

/**
 * Options replace these one by one at the top level, so a theme that is given replaces the whole
 * default theme and is not merged with it.
 */
const DEFAULTS = {
  title: '',
  pattern: '',
  closeButtonTitle: 'Close',
  navigationToolbar: false,
  theme: {
    opaqueTopBar: true,
    statusBarStyle: 'light',
    bgColor: [0, 164, 253, 255],
    fgColor: [255, 255, 255, 255],
  } satisfies NativeTabTheme,
};

/** One tab of the native shell's own browser. */
export class NativeTab {
  closed = false;
  /**
   * Registrations to give back once the tab has closed.
   */
  #handles = new Set<PluginListenerHandle>();
  #onRightButton?: (tab: NativeTab) => void;
  /**
   * Tells a handle that arrives after the clean-up to remove itself.
   */
  #hasEnded = false;

  static async open({ buttonRight, ...options }: NativeTabOptions): Promise<NativeTab> {
    const { callback, ...button } = buttonRight ?? {};
    // An undefined value would overwrite its default when spread: `title: undefined` must still
    // end up as an empty string.
    const given = Object.entries(options).filter(([, value]) => value !== undefined);
    const { tabId } = await CorvantelTabs.open({
      ...DEFAULTS,
      ...Object.fromEntries(given),
      ...(buttonRight && { buttonRight: button }),
    });
    return new NativeTab(tabId, callback);
  }

  /** A tab of the device's system browser, which shares its sign-ins. */
  static async openLoginTab({ url, buttonRight }: NativeTabOptions): Promise<NativeTab> {
    // The address is all that crosses to the shell here; of the button, the callback alone is
    // used.
    const { tabId } = await CorvantelTabs.openLoginTab({ url });
    return new NativeTab(tabId, buttonRight?.callback);
  }

  constructor(
    readonly tabId: string,
    onRightButton?: RightButton['callback'],
  ) {
    this.#onRightButton = onRightButton;
    // The field is read at each press, so `setRightButton` can swap the callback without
    // registering another listener.
    this.#listen('buttonPressed', () => this.#onRightButton?.(this));
    this.#listen('closed', () => {
      this.closed = true;
      // The callers' own listeners for the closing hear it first.
      setTimeout(() => this.#removeListeners());
    });
  }

  get isClosed(): boolean {
    return this.closed;
  }

  async close(): Promise<void> {
    if (this.closed) return;
    // Set before the call, so that a second `close` during the wait returns at once. The listeners
    // stay until the shell's own `closed` event arrives.
    this.closed = true;
    await CorvantelTabs.close({ tabId: this.tabId });
  }

  async openUrl(url: string): Promise<void> {
    await CorvantelTabs.openUrl({ tabId: this.tabId, url });
  }

  async setTitle(title: string): Promise<void> {
    await CorvantelTabs.setTitle({ tabId: this.tabId, title });
  }

  /** Shows another address in the open tab. */
  async open({ url, title }: { url: string; title?: string }): Promise<void> {
    if (this.closed) return;
    await this.openUrl(url);
    // An empty or missing title leaves the present one standing.
    if (title) await this.setTitle(title);
  }

  async setRightButton({ title, icon, callback }: RightButton): Promise<void> {
    if (this.closed) return;
    // A change of title or icon alone keeps the earlier callback.
    if (callback) this.#onRightButton = callback;
    await CorvantelTabs.setRightButton({ tabId: this.tabId, title, icon });
  }

  async sendReply(data: unknown): Promise<void> {
    await CorvantelTabs.sendReply({ tabId: this.tabId, tabReply: data });
  }

  addListener<Name extends keyof ListenableEvents>(
    eventName: Name,
    callback: (result: ListenableEvents[Name]) => void,
  ): void {
    if (!LISTENABLE.includes(eventName)) return;
    const deliver = callback as (result: unknown) => void;
    this.#listen(eventName, (result) => {
      if (eventName !== 'message') return deliver(result);
      const { data } = result as TabEvents['message'];
      deliver({
        data,
        source: { postMessage: (reply) => void this.sendReply({ data: reply }) },
      } satisfies TabMessage);
    });
  }

  /** Every tab's events reach every listener. Handles arrive later, perhaps after the tab has closed. */
  async #listen(eventName: keyof TabEvents, callback: (result: unknown) => void): Promise<void> {
    // Other tabs' events arrive here too and are dropped by their id.
    const handle = await CorvantelTabs.addListener(eventName, ({ tabId, result }) => {
      if (tabId === this.tabId) callback(result);
    });
    // The tab may have ended while the registration was under way; the clean-up could not see this
    // handle then.
    if (this.#hasEnded) void handle.remove();
    else this.#handles.add(handle);
  }

  #removeListeners(): void {
    // Raised before the handles are cleared, so that none that arrives later is stored and
    // forgotten.
    this.#hasEnded = true;
    for (const handle of this.#handles) void handle.remove();
    this.#handles.clear();
  }
}
