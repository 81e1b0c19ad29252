/*
 * Puts the sign-in page on the screen and takes it away again, as one shared object, and leaves
 * the steps of signing in to flow. show() chooses between dialog, page and overlay, getWidget()
 * builds the element once, and dispose() returns the object to its empty state for the next
 * showing. The widget field tells whether the page stands, and the options hold until disposal.
 * The forms inside come from a list of drawn views shared with flow, so disposal has to empty that
 * list as well.
 */
import { api } from '@/api/legacy/client';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { reach, register } from '@/core/registry';
import { uiState } from '@/core/ui/state';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { _setAfterSigninURL } from '@/navigation/rules/afterSignin';
import type { NavigablePage, OverlayOptions } from '@/navigation/types';
import { resetTemporarySessionInfo } from '../session/apply';
import { hasOnboardingConfig } from '../session/onboarding';
import { getSessionInfo } from '../session/record';
import type { SessionInfo } from '../session/types';
import { restoreCredentials } from './credentials';
import * as flow from './flow';
import { focusFirstField, SigninContent } from './SigninContent';
import { getDirectView, startSSO } from './sso';
import { takeUrlAction } from './urlActions';
import { drawnViews, drawViews, getAllViews, keptValues, redrawViews, type SigninView } from './views';
import './signin.css';

export interface SigninOptions {
  asDialog?: boolean;
  asPage?: boolean;
  /** The person has to go through with it. */
  preventHide?: boolean;
  onCloseCallback?: () => void;
}

interface PageHeader {
  getWidget(): HTMLElement;
  dispose(): void;
}

const DIALOG_FADE = 300;
const FULLSCREEN = 'fullscreen-login';

/** The one page on which people sign in: a page of its own, an overlay or a dialog over the public area. */
class Signin implements NavigablePage {
  readonly id = 'signin';
  widget: HTMLElement | null = null;
  content: HTMLElement | null = null;
  dialog: Dialog | null = null;
  options: SigninOptions = {};
  #header?: PageHeader;

  get title(): string {
    return i18n.get('new-signin.title');
  }

  get hasHeader(): boolean {
    return Boolean(this.#header);
  }

  async show(options: SigninOptions = {}): Promise<void> {
    // Once the widget exists a further call changes nothing, so the options of the first showing
    // stay in force.
    if (this.widget) return;
    rememberOpenPage();
    // Has to come before the check below, because #isDialog reads the stored options and not the
    // argument.
    this.options = options;
    if (this.#isDialog) {
      this.#showDialog();
      return;
    }
    if (!App.isMobile) document.documentElement.classList.add(FULLSCREEN);
    // A desktop in the public area has already left through the dialog, so without asPage a phone
    // there gets an overlay and everything outside the public area a page. An explicit false is
    // respected, as ?? replaces only null and undefined.
    const isPage = options.asPage ?? !App.isPublic;
    const isNativeCompletion = App.isNative && api.isInputRequiredException(getSessionInfo());
    // getWidget() looks at the header only while it builds the element, so the header must be
    // ready before the page is shown.
    if (!isPage || isNativeCompletion) await this.#createHeader();
    if (isPage) await reach('NavigationMgr').showPage(this);
    else reach('NavigationMgr').showOverlay(this);
  }

  getWidget(): HTMLElement {
    if (this.widget) return this.widget;
    restoreCredentials();
    // A forced completion can be taken only once and goes before everything else. Otherwise views
    // that are already drawn stay, as when flow draws one and then calls show(); only an empty
    // list is filled.
    const missing = flow.takeForcedCompletion();
    if (missing) drawViews([missing]);
    else if (drawnViews.get().views.length === 0) void flow.drawAllViews();

    const isDialog = this.#isDialog;
    const classes = `page signin ${this.#header ? 'slide-bottom' : 'no-header'}`;
    this.widget = DomUtil.createEl('div', isDialog ? null : classes);
    if (this.#header) this.widget.append(this.#header.getWidget());
    this.content = isDialog
      ? this.widget
      : DomUtil.createEl('div', 'page-content scrolling', null, null, this.widget);
    void renderInto(this.content, <SigninContent page={this} />);
    return this.widget;
  }

  setFocus(): void {
    focusFirstField(this.widget);
  }

  dispose(): void {
    // Needs the reference to the content, so it runs before the fields are cleared.
    safeUnmount(this.content);
    document.documentElement.classList.remove(FULLSCREEN);
    this.widget?.remove();
    resetTemporarySessionInfo();
    this.removeHeader();
    this.widget = null;
    this.content = null;
    this.dialog = null;
    this.options = {};
    keptValues.clear();
    // A view left in the list would keep getWidget() from drawing the full choice at the next
    // showing.
    drawViews([]);
  }

  /**
   * The group chooser calls this while the page stays up, and dispose() calls it again later; with
   * the field cleared, the second call finds no header to remove.
   */
  removeHeader(): void {
    this.#header?.getWidget().remove();
    this.#header?.dispose();
    this.#header = undefined;
    this.widget?.classList.add('no-header');
  }

  /** Closes the page over the running app. */
  close(): void {
    if (this.dialog) this.dialog._positive();
    else this.#hide();
  }

  /** The device's Back, which comes without options, leads past no form that has to be completed. */
  _onClose(event?: Event | null, options?: OverlayOptions): void {
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    if (options || !this.options.preventHide) this.#hide(options);
  }

  #hide(options?: OverlayOptions): void {
    // Read before hiding, because dispose() replaces the options and the callback would be gone
    // with them.
    const { onCloseCallback } = this.options;
    reach('NavigationMgr').hideOverlay(this, options);
    onCloseCallback?.();
  }

  /** Does what the address of the page, or a link into the native app, asks for. */
  async handleURLAction(parameters: Record<string, string>): Promise<void> {
    if (!parameters?.action) return;
    // The address may hold a password, and so may the record that the history keeps of it.
    reach('we.history').amend(location.pathname, {});
    // takeUrlAction() looks its views up in the onboarding configuration, so that has to be
    // fetched first.
    if (!hasOnboardingConfig()) await flow.findViews();
    const view = takeUrlAction(parameters);
    if (!view) return;
    if (parameters.action === 'restart-SSO') {
      this.submitWithoutShow(null, view, true);
      return;
    }
    if (!this.widget) void this.show();
    else if (App.isMobile && reach('NavigationMgr').getPage() !== this) {
      reach('NavigationMgr').hideAllOverlays(this);
    }
    // An embedded view needs only a redraw to show the values just kept for it. Another view is
    // drawn alone, with all views as its way back, unless it brings previousViews of its own,
    // which win by coming last.
    if (view.display === 'embedded') redrawViews();
    else drawViews([{ previousViews: getAllViews(), ...view }]);
  }

  canSubmitWithoutShow(): boolean {
    return Boolean(getDirectView());
  }

  submitWithoutShow(
    event: Event | null,
    view: SigninView | undefined = getDirectView(),
    restart = false,
  ): void {
    if (!view) return;
    // show() is not called on this path, so the address to return to is noted here, before the
    // provider's flow starts.
    rememberOpenPage();
    startSSO(view, event, restart);
  }

  showGroupChooser(session: SessionInfo): Promise<void> {
    return flow.showGroupChooser(this, session);
  }

  _afterSignin(viewData?: flow.ViewData, reply?: SessionInfo): Promise<void> {
    return flow.afterSignin(this, viewData, reply);
  }

  /**
   * asPage has no say here: on a desktop in the public area even { asPage: true } ends in a
   * dialog, while on a phone { asDialog: true } does not.
   */
  get #isDialog(): boolean {
    return !App.isMobile && Boolean(this.options.asDialog || App.isPublic);
  }

  #showDialog(): void {
    const { preventHide, onCloseCallback } = this.options;
    this.dialog ??= new Dialog(
      {
        type: 'alert',
        content: this.getWidget(),
        cssClass: 'signin',
        okButton: false,
        nativeUI: false,
        preventHide,
      },
      () => {
        const isInstant = this.dialog?.options.noAnimations;
        this.dialog = null;
        // The element outlives the dialog by 300 ms so that the content is still there during the
        // fade. Until then widget is set and show() returns at once; onCloseCallback runs before
        // the disposal.
        setTimeout(() => this.dispose(), isInstant ? 0 : DIALOG_FADE);
        onCloseCallback?.();
      },
    );
    // Neither Escape nor Back leads past a form that has to be completed.
    if (preventHide) this.dialog.cancel = () => {};
  }

  async #createHeader(): Promise<void> {
    const { Header } = await load('legacyHeader');
    // The page may have been asked for twice in the meantime.
    if (this.#header) return;
    // Decided at the click, since the drawn views can change under the same header: with a
    // completion form on show, closing means signing out.
    const close = (event?: Event) =>
      drawnViews.get().views.some(({ id }) => id === 'InputRequiredException')
        ? void flow.cancelProfileCompletion()
        : this._onClose(event);
    const button = { type: App.isAndroid ? '' : 'custom', text: i18n.get('close'), action: close };
    this.#header = new Header({
      title: { text: this.title },
      buttons: [this.options.preventHide ? null : button],
      asOverlay: true,
    });
  }
}

/** Visitors go on with what they read. Those on the start page may have been led there from what only members see. */
function rememberOpenPage(): void {
  const url = reach('NavigationMgr').getPage()?.url;
  // If one of these applies, an address that was set earlier stays as it is.
  if (!App.isPublic || uiState.embedMode || typeof url !== 'string' || url === App.homeLink) return;
  _setAfterSigninURL(url);
}

/**
 * Gives the registry key its type; the string has to match the one passed to register().
 */
declare module '@/core/registry' {
  interface Registered {
    'corvantel.ui.signin': Signin;
  }
}

/**
 * The functions of flow get this one instance as their page, so its state is common to all
 * callers.
 */
export const SigninPage: Signin = register('corvantel.ui.signin', new Signin());
export default SigninPage;

export const isInAppOverlayOrPopup = () => flow.isInAppOverlayOrPopup(SigninPage);
