/*
 * Leads a person from a button to an identity provider and picks up the result. The provider's
 * address is built once, in the constructor. A click passes an optional confirmation of the terms
 * and then takes one of four ways: a native tab, a Teams popup, a browser popup, or leaving the
 * page. The native tab hands back a session or an error in its closing address, while the other
 * ways end in a fresh load of the page.
 */
import { getGrowlAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { reach, register } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { setBtnLoading } from '@/core/ui/buttons';
import { defaultOnError } from '@/core/ui/forms';
import { keepDocumentClasses } from '@/core/ui/initializeUi';
import { uiState } from '@/core/ui/state';
import { DomUtil } from '@/core/util/dom';
import { encodeHTML } from '@/core/util/html';
import { parseURLParams } from '@/core/util/url-parameters';
import type { NativeTab } from '@/native/native-tab';
import { readErrorParameter } from '../session/errorParameter';
import { openSigninTab } from './nativeTab';
import { getNativeSSOReturnURL, getReturnURL, getStartURL } from './returnAddress';

interface SSOProvider {
  name?: string;
  /** The address where the sign-in starts; without it `type` and `id` name the provider. */
  baseURL?: string;
  type?: string;
  id?: string;
  /**
   * Unless this is set, the native tab is opened with basic authentication disabled.
   */
  basicAuth?: boolean;
}

type CloseDialog = () => void;
/**
 * Goes on after the confirmation. `event` should be the click in the dialog, because the button
 * found from it shows the loading state; `closeDialog` is called only on the native way.
 */
export type StartFlow = (closeDialog?: CloseDialog, event?: Event) => void;

const POPUP_FEATURES = 'toolbar=no,menubar=no,resizable=yes,width=250,height=500';
const POPUP_CHECK_INTERVAL = 1000;
const POPUP_FINISHED = 'embeddedSSOFinished';

/** The button of one identity provider, and the way there and back. */
export class SSOForm {
  /**
   * Read once, so that the pattern which ends the tab and the cutting of its closing address use
   * the same value.
   */
  readonly nativeReturnURL = getNativeSSOReturnURL();
  readonly link: string;
  readonly showTermsConfirmation?: (startFlow: StartFlow) => void;
  widget: HTMLElement | null = null;
  /**
   * Set from the moment the tab has opened until its `closed` event.
   */
  nativeTab: NativeTab | null = null;

  constructor(
    readonly config: SSOProvider,
    showTermsConfirmation?: ((startFlow: StartFlow) => void) | null,
    readonly showAsLinkButton = false,
  ) {
    if (showTermsConfirmation && !FlagMgr.has('NO_PRE_SSO_LEGAL_CONFIRM')) {
      this.showTermsConfirmation = showTermsConfirmation;
    }
    // The return address inside the link reflects the UI state at this moment; later changes to
    // that state do not reach it.
    this.link = getProviderAddress(config);
  }

  get title(): string {
    return i18n.get('sso.button.title', this.config.name || 'SSO');
  }

  getWidget(): HTMLElement {
    // One element per form: later calls return the same one, so the click listener is added only
    // once.
    if (this.widget) return this.widget;
    this.widget = DomUtil.createEl('div', 'sso');
    const button = this.showAsLinkButton
      ? DomUtil.createEl('a', 'button clickable', null, { role: 'button', tabindex: 0 }, this.widget)
      : DomUtil.createEl('button', 'clickable', null, { type: 'button' }, this.widget);
    button.textContent = this.title;
    button.addEventListener('click', (event) => this.submit(event));
    return this.widget;
  }

  submit(event?: Event): void {
    this.#keepFormFromSubmitting(event);
    const start: StartFlow = (closeDialog, confirmation) => this.#start(closeDialog, confirmation);
    if (this.showTermsConfirmation) this.showTermsConfirmation(start);
    else start(undefined, event);
  }

  /** Shows the provider's first page again, in the tab that is still open. */
  restart(event?: Event): void {
    if (App.isNative && this.nativeTab) {
      this.nativeTab.open({ url: this.link, title: this.title }).catch(defaultOnError);
    } else {
      // Without an open tab this is a new sign-in, including the confirmation if there is one.
      this.submit(event);
    }
  }

  /** A popup opens only in the turn of the click: nothing may be awaited before it. */
  #start(closeDialog?: CloseDialog, event?: Event): void {
    // `submit` has handled its own event, but a confirmation brings another one.
    this.#keepFormFromSubmitting(event);
    const button = DomUtil.closest<HTMLButtonElement>(event?.target, 'button');
    if (button?.disabled) return;
    const text = closeDialog ? '' : encodeHTML(i18n.get('sso.button.loading', this.config.name || 'SSO'));
    setBtnLoading(button, true, text, true);
    keepDocumentClasses();

    // The order decides when several settings hold: the native app comes first, then the Teams
    // popup, then the browser.
    if (App.isNative) void this.#openNativeTab(button, closeDialog);
    else if (uiState.openSSOFlowInTeamsPopup) void this.#openTeamsPopup(button);
    else this.#openInBrowser(button);
  }

  #openInBrowser(button: HTMLButtonElement | null): void {
    // A blocked popup gives null, and the sign-in then goes on in this page.
    const popup = uiState.openSSOFlowInPopup && window.open(this.link, '_blank', POPUP_FEATURES);
    if (popup) {
      followPopup(popup);
      return;
    }
    skipSharePointDialog();
    // Whoever turns back at the provider finds the page as it was left.
    window.addEventListener('pageshow', () => setBtnLoading(button, false), { once: true });
    location.assign(this.link);
  }

  async #openTeamsPopup(button: HTMLButtonElement | null): Promise<void> {
    try {
      const { openTeamsPopup } = await import('./teams');
      await openTeamsPopup(this.link);
      // Reached only after a successful sign-in, and stored before the reload ends this page. The
      // button is released only on failure.
      AppStorage.setItem(StorageKey.CameFromTeams, true);
      location.reload();
    } catch (error) {
      defaultOnError(error);
      setBtnLoading(button, false);
    }
  }

  async #openNativeTab(button: HTMLButtonElement | null, closeDialog?: CloseDialog): Promise<void> {
    const opening = openSigninTab({
      url: this.link,
      title: this.title,
      pattern: `${this.nativeReturnURL}*`,
      basicAuthDisabled: !this.config.basicAuth,
    });
    // The tab is already being opened, so the dialog need not stay until that has finished.
    closeDialog?.();
    try {
      this.nativeTab = await opening;
    } catch (error) {
      setBtnLoading(button, false);
      defaultOnError(error);
      return;
    }
    this.nativeTab.addListener('closed', ({ userCancelled, url }) => {
      this.nativeTab = null;
      // Cuts off the return address and the question mark: `?sessionID=jwt` behind it leaves
      // `sessionID=jwt`. A tab closed by the person gives an empty query, which ends in the error
      // message.
      const query = userCancelled ? '' : (url ?? '').slice(this.nativeReturnURL.length + 1);
      setBtnLoading(button, false);
      void finishNativeSignin(parseURLParams(query));
    });
  }

  #keepFormFromSubmitting(event?: Event): void {
    // Outside a form the event is left alone.
    if (!DomUtil.closest(this.widget, 'form')) return;
    event?.preventDefault();
    event?.stopPropagation();
  }
}

register('we.ui.widget.SSOForm', SSOForm);

function getProviderAddress({ baseURL, type = '', id }: SSOProvider): string {
  // `baseURL` wins over `type` and `id`. If it is relative, it is resolved against the page's
  // origin.
  const url = new URL(baseURL || `${App.system.baseURL}/auth/${type.toLowerCase()}/${id}`, location.origin);
  const parameters = {
    deployedSlug: App.branchSlug ?? '',
    returnURL: getReturnURL(),
    clientVersion: App.version,
    osVersion: App.osVersion || undefined,
    platform: App.platform,
  };
  for (const [name, value] of Object.entries(parameters)) {
    // An empty `osVersion` is left out, whereas an empty `deployedSlug` is sent. A parameter of
    // the same name in `baseURL` is replaced.
    if (value !== undefined) url.searchParams.set(name, value);
  }
  return url.href;
}

/** The popup tells that it has finished, or is simply closed: either way the page starts anew, once. */
function followPopup(popup: Window): void {
  const finish = () => {
    // Timer and listener both go first, so that a message followed by the closing of the popup
    // starts the page only once.
    clearInterval(timer);
    window.removeEventListener('message', onMessage);
    const start = getStartURL();
    // Assigning an unchanged address that has a fragment would not load the page again.
    if (location.href === start) location.reload();
    else location.assign(start);
  };
  const onMessage = ({ origin, data }: MessageEvent) => {
    // Other windows can post messages here too, so both the origin and the exact text must match.
    if (origin !== location.origin || data !== POPUP_FINISHED) return;
    skipSharePointDialog();
    finish();
  };
  const timer = setInterval(() => popup.closed && finish(), POPUP_CHECK_INTERVAL);
  window.addEventListener('message', onMessage);
}

function skipSharePointDialog(): void {
  const key = StorageKey.SkipSharePointDialog;
  // The flag and the storage entry share one name.
  if (uiState.embedMode === 'sharepoint' && FlagMgr.has(key)) AppStorage.setItem(key, true);
}

async function finishNativeSignin({ sessionID, error }: Record<string, string>): Promise<void> {
  // Without a session the provider's own error is shown if it can be read, otherwise a general
  // one.
  if (!sessionID) {
    getGrowlAdapter().show(readErrorParameter(error) ?? { type: 'SSOAuthenticationFailedException' });
    return;
  }
  try {
    await reach('we.api').authenticateWithSsoJwt(sessionID);
    // Stored only once the session has been exchanged, and before the reload. A failed exchange
    // leaves the page as it is and shows the error.
    AppStorage.setItem(StorageKey.SsoFinished, true);
    App.reload();
  } catch (failure) {
    defaultOnError(failure);
  }
}
