import { AppQueryProvider } from '@/api/query/client';
import { isKivMobileMenu } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { i18n, initializeDateLocales } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import type { PullToRefreshControl } from '@/design/legacy/PullToRefreshControl';
import { cx } from '@/design/system';
import { Header } from '@/frame/header/Header';
import type { HeaderEntry } from '@/frame/header/headerOptions';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, NavigationData, OverlayOptions } from '@/navigation/types';
import { closeButton, sidebarButton } from '@/people/headerButtons';
import { notificationsMgr } from '../notificationsMgr';
import { trackInboxViewed } from '../trackNotifications';
import { NotificationInbox } from './NotificationInbox';

/** The inbox on phones and tablets. The desktop has it below the bell. */
class NotificationsPageObject implements LoadablePage {
  readonly id = 'notifications';
  isOverlay = false;
  widget?: HTMLElement;
  header?: HTMLElement;
  headerRef?: Header;
  content?: HTMLElement;
  pullToRefresh?: PullToRefreshControl | null;

  get title(): string {
    return i18n.get('notifications.title');
  }

  async show({ asPage }: NavigationData): Promise<void> {
    if (!App.isMobile) return;
    // What is open stays what it is.
    if (!this.widget) this.isOverlay = !asPage;
    void trackInboxViewed('Mobile Notification Center');
    await NavigationMgr.show(this);
  }

  /** Whoever listens to the screen on iOS begins with the way out. */
  get elementToFocus(): HTMLElement | null | undefined {
    return App.isIOS ? this.header?.querySelector('button') : null;
  }

  getWidget(): HTMLElement {
    this.widget ??= this.#build();
    return this.widget;
  }

  readonly refreshOnPull = async (): Promise<void> => {
    await notificationsMgr.loadNew();
    this.pullToRefresh?.afterLoad();
  };

  _onClose(_event?: Event | null, options?: OverlayOptions): void {
    if (this.isOverlay) NavigationMgr.hideOverlay(this, options);
  }

  dispose(): void {
    this.headerRef?.dispose();
    safeUnmount(this.content);
    this.widget?.remove();
    for (const part of ['widget', 'header', 'headerRef', 'content'] as const) this[part] = undefined;
  }

  #build(): HTMLElement {
    const classes = cx(
      `page ${this.id}`,
      this.isOverlay && 'slide-bottom',
      isKivMobileMenu() && 'in-menu-page',
    );
    const widget = DomUtil.createEl('div', classes);
    this.headerRef = new Header({
      title: { text: this.title },
      buttons: this.#headerButtons(),
      withLogo: !this.isOverlay,
      asOverlay: this.isOverlay,
    });
    this.header = this.headerRef.getWidget();
    const content = DomUtil.createEl('div', 'page-content scrolling no-bottom-padding');
    this.content = content;
    widget.append(this.header, content);
    void this.#showInbox(content);
    return widget;
  }

  async #showInbox(content: HTMLElement): Promise<void> {
    await initializeDateLocales();
    if (content !== this.content) return;
    const { isMobile, isNative } = App;
    await renderInto(
      content,
      <AppQueryProvider>
        <NotificationInbox
          scrollEl={content}
          refresh={this.refreshOnPull}
          isMobile={isMobile}
          native={isNative}
        />
      </AppQueryProvider>,
    );
  }

  /** Null keeps the back button away. */
  #headerButtons(): Array<HeaderEntry | null> {
    const close = (event: Event) => this._onClose(event);
    if (this.isOverlay) return App.isIOS ? [null, closeButton(close)] : [{ action: close }];
    // The newer menu is a page of its own, with a button below.
    if (isKivMobileMenu()) return [null];
    const { label, action } = sidebarButton();
    return App.isAndroid ? [{ text: label, label, action }] : [null, sidebarButton()];
  }
}

/** One object for the whole client. */
export const NotificationsPage = new NotificationsPageObject();
