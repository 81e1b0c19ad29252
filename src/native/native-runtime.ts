/*
 * Answers the app's runtime requests through the plugins: files, sheets, dialogs, sharing, tabs,
 * documents and the keyboard. File requests go to `requestNativeFiles`, which may come back to
 * `showActions` of the registered adapter to ask what to pick; their failures end in `withNotice`.
 * For tabs, `tabTheme` and `basicAuthConfig` supply defaults that `openTab` lays beneath the
 * caller's options. The only state is the set of tabs, which `openTab` fills and closing empties.
 */
import { getGrowlAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { getAppTheme } from '@/core/theme/app-theme';
import { defaultOnError } from '@/core/ui/forms';
import { getColorLum, getNativeRGBA, readHex } from '@/core/util/colours';
import type { FileHandle } from './files';
import { requestNativeFiles } from './native-files';
import { type BasicAuthConfig, NativeTab, type NativeTabTheme, type TabColor } from './native-tab';
import {
  ActionSheet,
  ActionSheetButtonStyle,
  CorvantelDocumentViewer,
  CorvantelSystem,
  Dialog,
  Keyboard,
  Share,
  Toast,
  VoiceRecorder,
} from './plugins';
import {
  type ActionSheetRequest,
  type ConfirmOptions,
  type FileRequest,
  type KeyboardEventName,
  type RuntimeAdapter,
  sendRequest,
  type TabOptions,
} from './runtime';

const MOST_FILES = 10;
/**
 * The foreground for a text colour that `readHex` cannot read; the last number is the opacity.
 */
const WHITE: TabColor = [255, 255, 255, 255];
/** Above this luminance a bar needs dark signs. */
const LIGHT = 160;
const KEYBOARD_EVENTS = ['keyboardWillShow', 'keyboardDidShow', 'keyboardWillHide', 'keyboardDidHide'];

/** The runtime inside the native shell: requests stay those of the web view, what the user sees is the device's. */
export class NativeRuntime implements RuntimeAdapter {
  /**
   * Holds the tabs of `openTab` that are still open. Login tabs stay out, so that closing all tabs
   * does not break off a login.
   */
  #tabs = new Set<NativeTab>();

  fetch = sendRequest;

  async requestFiles(request: FileRequest, callback: (files: FileHandle[]) => unknown): Promise<void> {
    await withNotice(async () => {
      const files = await requestNativeFiles(request, MOST_FILES);
      // An empty list is truthy, so a caller hears of a cancelled photo or document pick with
      // `[]`, while null means no call. The callback is awaited inside `withNotice`, so its errors
      // are reported too.
      if (files) await callback(files);
    });
  }

  async requestFile(request: FileRequest, callback: (file: FileHandle) => unknown): Promise<void> {
    await withNotice(async () => {
      const file = await requestNativeFile(request);
      if (file) await callback(file);
    });
  }

  async showActions<Result>({ title, actions }: ActionSheetRequest<Result>): Promise<Result | null> {
    const cancel = { title: i18n.get('cancel'), style: ActionSheetButtonStyle.Cancel };
    const options = [...actions.map((action) => ({ title: action.title })), cancel];
    const { index } = await ActionSheet.showActions({ title, options });
    // Cancel is the last option and has no action behind its index. With two actions it is number
    // 2, `actions[2]` is undefined and the result is null.
    const chosen = actions[index];
    return chosen ? chosen.action() : null;
  }

  isShareAvailable(): boolean {
    return true;
  }

  share({ url, title, text }: ShareData): Promise<unknown> {
    return Share.share({ url, title, text });
  }

  async saveFile(url: string): Promise<void> {
    try {
      // A relative address is resolved against the base URL of the system; an absolute one keeps
      // its own host.
      await this.share({ url: new URL(url, App.system.baseURL).href });
    } catch (error) {
      // Closing the share sheet without a choice ends the call normally. The message is compared
      // exactly, and other errors go on to the caller.
      if ((error as Error).message !== 'Share canceled') throw error;
    }
  }

  toast(text: string): Promise<void> {
    return Toast.show({ text });
  }

  alert(options: { title?: string; message: string }): Promise<void> {
    return Dialog.alert(options);
  }

  async confirm(options: ConfirmOptions): Promise<boolean> {
    const { title, message, confirmButtonTitle, cancelButtonTitle } = options;
    const { value } = await Dialog.confirm({
      title,
      message,
      okButtonTitle: confirmButtonTitle,
      cancelButtonTitle,
    });
    return value;
  }

  /** A tab in the tenant's colours. What the caller gives wins. */
  async openTab(options: TabOptions): Promise<NativeTab> {
    // These two are taken out because they are translated below and do not reach the tab under
    // their own names.
    const { basicAuthDisabled, navbarEnabled, ...own } = options;
    // `own` is spread last, so each key of the caller replaces the default as a whole: a `theme`
    // with nothing but `statusBarStyle` drops the default colours. A key that is present but
    // undefined also replaces its default.
    const tab = await NativeTab.open({
      closeButtonTitle: i18n.get('close'),
      theme: await tabTheme(),
      basicAuthConfig: basicAuthDisabled ? undefined : basicAuthConfig(options.title),
      navigationToolbar: navbarEnabled ?? false,
      downloadEnabled: FlagMgr.has('NATIVE_INTERNAL_FILE_DOWNLOAD'),
      shouldOpenUrlsInNewTab: FlagMgr.has('NATIVE_ALLOW_NEW_TABS'),
      ...own,
    });
    this.#tabs.add(tab);
    // Also covers tabs that the user closes, so the set does not hold on to them.
    tab.addListener('closed', () => this.#tabs.delete(tab));
    return tab;
  }

  openLoginTab(options: TabOptions): Promise<NativeTab> {
    return NativeTab.openLoginTab(options);
  }

  async closeAllTabs(): Promise<void> {
    // One tab closes after the other. The `closed` listener may delete entries while the loop
    // runs, which a `Set` permits without skipping the rest. If a tab fails to close, the loop
    // ends there and the remaining ones stay in the set.
    for (const tab of this.#tabs) await tab.close();
    this.#tabs.clear();
  }

  async openDocument(url: string, useInAppPdfViewer: boolean): Promise<void> {
    // On other systems the call resolves without doing anything.
    if (!App.isAndroid) return;
    const pdfDownloadEnabled = FlagMgr.has('NATIVE_INTERNAL_FILE_DOWNLOAD');
    // A failed launch becomes a message to the user, so callers do not learn of it from the
    // promise.
    try {
      await CorvantelDocumentViewer.launch({ url, useInAppPdfViewer, pdfDownloadEnabled });
    } catch {
      getGrowlAdapter().show(i18n.get('custom-icon-picker.error.generic'));
    }
  }

  addListener(eventName: KeyboardEventName, callback: (event: { keyboardHeight?: number }) => void): void {
    // Checked at run time as well as by type: other names are ignored and never reach the plugin.
    if (!KEYBOARD_EVENTS.includes(eventName)) return;
    // The cast only picks one overload for the compiler; the plugin gets the actual name. The
    // handle is dropped, so callers have no means here to remove the listener.
    void Keyboard.addListener(eventName as 'keyboardWillShow', callback);
  }

  getVoiceRecorder(): typeof VoiceRecorder {
    return VoiceRecorder;
  }

  updateStatusBarColor(): Promise<void> {
    return CorvantelSystem.updateStatusBarColor();
  }
}

/** One file from the device's own picker, or null when the user picks none. */
export async function requestNativeFile(request: FileRequest): Promise<FileHandle | null> {
  const files = await requestNativeFiles(request, 1);
  // Joins the two ways of picking nothing, null and an empty list, into null.
  return files?.[0] ?? null;
}

/**
 * Hands failures to `defaultOnError` instead of rejecting, so callers of `requestFile` and
 * `requestFiles` cannot tell a failure from a cancelled pick by the promise.
 */
async function withNotice(pick: () => Promise<void>): Promise<void> {
  try {
    await pick();
  } catch (error) {
    defaultOnError(error);
  }
}

export async function tabTheme(): Promise<NativeTabTheme> {
  const { getCurrentAppTheme } = await load('currentTheme');
  const { textColor, colors } = getCurrentAppTheme();
  const navigation = getAppTheme()?.components?.navigation;
  // Each colour falls back on its own: a navigation theme that sets only the background still
  // takes the tenant's text colour.
  const foreground = navigation?.textColor ?? textColor;
  const background = navigation?.backgroundColor ?? colors.clientPrimary;
  // The style names the signs and not the bar: a white background gives `dark`, and a luminance of
  // exactly 160 still gives `light`.
  return {
    opaqueTopBar: true,
    statusBarStyle: getColorLum(background) > LIGHT ? 'dark' : 'light',
    bgColor: getNativeRGBA(background),
    fgColor: readHex(foreground) ? getNativeRGBA(foreground) : WHITE,
  };
}

/**
 * An empty title falls back to the general one as well, because `||` is used and not `??`.
 */
function basicAuthConfig(title?: string): BasicAuthConfig {
  return {
    enabled: true,
    title: title || i18n.get('sso.button.title', ['SSO']),
    usernameLabel: i18n.get('sso.button.basicAuth.username'),
    passwordLabel: i18n.get('sso.button.basicAuth.password'),
    loginButtonTitle: i18n.get('sso.button.basicAuth.submit'),
    cancelButtonTitle: i18n.get('cancel'),
  };
}
