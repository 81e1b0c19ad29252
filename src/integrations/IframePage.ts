/*
 * Turns an address into a page with a header, a sandboxed frame and a loader that hides once the
 * frame has loaded. Before building anything, `show` sorts out two cases: a missing or unsuitable
 * address leads home, and the native iOS app opens a tab of its own. Otherwise the widget is built
 * first and then handed to NavigationMgr. Closing and disposal both tell the caller, and the
 * stored options make sure that only the first of them does.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { blur } from '@/core/ui/forms';
import { getAbsoluteURL, isWebAddress } from '@/core/ui/links';
import { _isPDFUrl, _openUrlInNativeTab, type LinkOptions } from '@/core/ui/open-link';
import { DomUtil } from '@/core/util/dom';
import { Loader } from '@/design/legacy/Loader';
import { Header } from '@/frame/header/Header';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, NavigationData, OverlayOptions } from '@/navigation/types';
import './iframe-page.css';

const REDIRECT_DELAY = 10;

/** The outside page works as in a tab of its own, but cannot take the place of the client. */
const SANDBOX = [
  'allow-same-origin',
  'allow-scripts',
  'allow-forms',
  'allow-modals',
  'allow-downloads',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
  'allow-storage-access-by-user-activation',
].join(' ');

/** Shows an outside address inside the client; one object for each showing. */
export class IframePage implements LoadablePage {
  readonly id = 'iframe';
  readonly isOverlay = App.isMobile;
  title = '';
  widget?: HTMLElement;
  header?: HTMLElement;
  #header?: Header;
  #options: LinkOptions = {};

  async show({ url, options }: NavigationData): Promise<void> {
    if (!url || !isWebAddress(url)) {
      setTimeout(() => NavigationMgr.redirect(App.homeLink), REDIRECT_DELAY);
      return;
    }
    // The spread also turns missing options into an empty object, so later reads need no check.
    this.#options = { ...options };
    if (App.isNative && App.isIOS) {
      await _openUrlInNativeTab(url, this.#options, false, false);
      return;
    }
    // An empty title falls back to the host name too. The address is made absolute first because
    // `new URL` throws on a relative one.
    this.title = this.#options.title || new URL(getAbsoluteURL(url)).hostname;
    this.#build(url);
    await NavigationMgr.show(this);
  }

  _onClose(event?: Event | null, options?: OverlayOptions): void {
    // Without a widget the page was never built or is already disposed of, so a second close does
    // nothing.
    if (!this.widget) return;
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    if (App.isMobile) blur();
    this.#tellCaller();
    NavigationMgr.hideOverlay(this, options);
  }

  dispose(): void {
    // On the desktop the page closes when another one comes.
    this.#tellCaller();
    this.widget?.remove();
    this.widget = undefined;
    this.#header?.dispose();
    this.header = undefined;
  }

  /**
   * Empties the options before the call, so neither a later `dispose` nor a callback that closes
   * the page again can run it twice.
   */
  #tellCaller(): void {
    const { callback } = this.#options;
    this.#options = {};
    if (typeof callback === 'function') callback();
  }

  #build(url: string): void {
    const text = i18n.get('close');
    const type = App.isAndroid ? '' : 'left custom';
    this.#header = new Header({
      title: { text: this.title },
      buttons: [{ type, text, label: text, action: (event) => this._onClose(event) }],
      withLogo: !App.isMobile,
      asOverlay: App.isMobile,
    });
    this.header = this.#header.getWidget();
    this.widget = DomUtil.createEl('div', `page ${this.#options.animation ?? 'slide-bottom'} iframe`);
    // Only the overlay carries its header inside the widget; elsewhere it is merely offered in the
    // `header` field.
    if (App.isMobile) this.widget.append(this.header);
    const content = DomUtil.createEl('div', 'page-content', null, null, this.widget);
    const scroller = DomUtil.createEl('div', 'scroller', null, null, content);
    const loader = new Loader({ parent: content });
    const frame = DomUtil.createEl('iframe', null, null, { title: this.title });
    // Browsers show no PDF file inside a sandbox.
    if (!_isPDFUrl(getAbsoluteURL(url))) frame.setAttribute('sandbox', SANDBOX);
    frame.addEventListener('load', () => loader.hide());
    // Comes after the sandbox and the listener: a sandbox applies only to what is loaded after it
    // is set.
    frame.src = url;
    scroller.append(frame);
  }
}
