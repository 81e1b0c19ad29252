/*
 * Shows the notification inbox as a page or an overlay on mobile clients; elsewhere show() returns
 * before it opens anything. The page lends its content element to the list for scrolling, along
 * with the callback for a pull, which has the manager fetch what is new and then tells the pull
 * control. The list component comes on demand, once the date locales are there.
 */
import type { ReactNode } from 'react';
import { isKivMobileMenu } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { i18n, initializeDateLocales } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import type { PullToRefreshControl } from '@/design/legacy/PullToRefreshControl';
import { closeButton, firstSidebarButton, sidebarButton } from '@/frame/header/headerButtons';
import type { HeaderEntry } from '@/frame/header/headerOptions';
import { PageObject } from '@/frame/PageObject';
import type { NavigationData } from '@/navigation/types';
import { notificationsMgr } from '../notificationsMgr';
import { trackInboxViewed } from '../trackNotifications';
import { NotificationInbox } from './NotificationInbox';

/** The inbox on phones and tablets. The desktop has it below the bell. */
class InboxPage extends PageObject {
  override overlayOpenMode = 'slide-bottom';
  pullToRefresh?: PullToRefreshControl | null;

  constructor() {
    super('notifications');
  }

  get title(): string {
    return i18n.get('notifications.title');
  }

  override async show(data: NavigationData = {}): Promise<void> {
    if (!App.isMobile) return;
    void trackInboxViewed('Mobile Notification Center');
    await super.show(data);
  }

  override async initUI(): Promise<void> {
    // Started here but awaited last, so that the classes and the element to focus are set in the
    // same turn and not after whatever the base class still waits for.
    const drawn = super.initUI();
    this.widget?.classList.toggle('in-menu-page', isKivMobileMenu());
    this.content?.classList.add('no-bottom-padding');
    // Whoever listens to the screen on iOS begins with the way out.
    this.elementToFocus = App.isIOS ? this.header?.querySelector('button') : null;
    await drawn;
  }

  render(): ReactNode {
    return <Inbox scrollEl={this.content} refresh={this.refreshOnPull} />;
  }

  /**
   * An arrow function, because render() passes it on without its object. A failed request does not
   * reject loadNew(), which catches it, so the pull control hears of the end in that case too.
   */
  readonly refreshOnPull = async (): Promise<void> => {
    await notificationsMgr.loadNew();
    this.pullToRefresh?.afterLoad();
  };

  protected override opensAsOverlay({ asPage }: NavigationData): boolean {
    return !asPage;
  }

  protected override headerButtons(): Array<HeaderEntry | null> {
    if (this.isOverlay) {
      return App.isIOS ? [null, closeButton((event) => this._onClose(event))] : super.headerButtons();
    }
    return App.isAndroid ? [firstSidebarButton()] : [null, sidebarButton()];
  }
}

/** The entries say how long ago they were. */
const Inbox = onDemand(async () => {
  await initializeDateLocales();
  return NotificationInbox;
});

/** One object for the whole client. */
export const NotificationsPage = new InboxPage();
