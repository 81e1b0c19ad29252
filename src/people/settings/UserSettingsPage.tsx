import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { parseInternalLink } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import { DomUtil } from '@/core/util/dom';
import { cx } from '@/design/system';
import { Header } from '@/frame/header/Header';
import type { HeaderEntry } from '@/frame/header/headerOptions';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, NavigationData, OverlayOptions } from '@/navigation/types';
import { closeButton, sidebarButton } from '../headerButtons';
import { chatOptOutCheck } from './chatOptOutCheck';
import { SettingsMenu } from './SettingsMenu';
import '../linkList.css';

/** Leads to the user's settings and to what there is to know about the client. */
class SettingsPage implements LoadablePage {
  readonly id = AuthMgr.getUser() ? 'settings' : 'about';
  readonly title = i18n.get(`${this.id}.title`);
  isOverlay = false;
  widget?: HTMLElement;
  header?: HTMLElement;
  headerRef?: Header;
  content?: HTMLElement;
  scroller?: HTMLElement;
  afterClose?: () => void;

  async show({ asPage, forceOverlay }: NavigationData = {}): Promise<void> {
    // What is open stays what it is.
    if (!this.widget) this.isOverlay = App.isAndroid || forceOverlay === true || (App.isIOS && !asPage);
    await NavigationMgr.show(this);
  }

  getWidget(): HTMLElement {
    this.widget ??= this.#build();
    return this.widget;
  }

  updateHeader(): void {
    if (!this.header) return;
    if (App.isMobile) this.widget?.prepend(this.header);
    else NavigationMgr.updatePageHeader(this);
  }

  _onClose(_event?: Event | null, options?: OverlayOptions): void {
    if (this.isOverlay) NavigationMgr.hideOverlay(this, options);
  }

  dispose(): void {
    safeUnmount(this.scroller);
    this.widget?.remove();
    this.headerRef?.dispose();
    for (const part of ['widget', 'header', 'headerRef', 'content', 'scroller'] as const)
      this[part] = undefined;
  }

  #build(): HTMLElement {
    const classes = cx(
      `page ${this.id}`,
      isInterfaceRtl() && 'interface-direction-rtl',
      this.isOverlay && 'slide-bottom',
    );
    const widget = DomUtil.createEl('div', classes);
    this.widget = widget;
    widget.addEventListener('click', openEntry);
    this.content = DomUtil.createEl('div', 'page-content scrolling', null, null, widget);
    const lists = 'scroller settings-main user-settings link-lists';
    this.scroller = DomUtil.createEl('div', lists, null, null, this.content);
    this.headerRef = new Header({
      title: { text: this.title },
      buttons: this.#headerButtons(),
      withLogo: !this.isOverlay,
      asOverlay: this.isOverlay,
    });
    this.header = this.headerRef.getWidget();
    this.updateHeader();
    this.afterClose = this.isOverlay ? chatOptOutCheck : undefined;
    void renderMenu(this.scroller);
    return widget;
  }

  /** Null keeps the back button away. */
  #headerButtons(): Array<HeaderEntry | null> {
    const close = (event: Event) => this._onClose(event);
    if (App.isIOS) return [null, this.isOverlay ? closeButton(close) : sidebarButton()];
    return [this.isOverlay ? { text: i18n.get('back'), action: close } : null];
  }
}

/** Pages that are still to be built have no entry. */
async function renderMenu(parent: HTMLElement): Promise<void> {
  const { routedPages, pageObjects } = await load('pages');
  const hasPage = (name: string) => name in routedPages || name in pageObjects;
  await renderInto(parent, <SettingsMenu hasPage={hasPage} />);
}

function openEntry(event: Event): void {
  const link = DomUtil.closest(event.target, 'a[href]');
  if (!link || event.defaultPrevented) return;
  const path = parseInternalLink(link);
  if (!path) {
    openLink({ title: '', animation: 'slide-bottom', useDefault: !(App.isNative && App.isIOS) }, event);
    return;
  }
  event.preventDefault();
  NavigationMgr.goTo(path, { forceOverlay: App.isMobile && path.includes('/download') });
}

let page: SettingsPage | undefined;

/** One object for the whole client, whose name follows from the session that first asks for it. */
export const getUserSettingsPage = (): LoadablePage => (page ??= new SettingsPage());
