import { App } from '@/core/app';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { register } from '@/core/registry';
import { uiState } from '@/core/ui/state';
import { DomUtil } from '@/core/util/dom';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { cx } from '@/design/system';
import { Header } from '@/frame/header/Header';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, NavigationData, OverlayOptions } from '@/navigation/types';
import { notificationSettingsMgr } from './notificationSettingsMgr';
import { SettingsSections } from './SettingsSections';
import { findSections, type Section } from './sections';

/** Where the user says which notifications are wanted, and how they shall come. */
class NotificationSettings implements LoadablePage {
  readonly id = 'settings-notifications';
  isOverlay = false;
  widget?: HTMLElement;
  header?: HTMLElement;
  headerRef?: Header;
  content?: HTMLElement;
  scroller?: HTMLElement;

  get title(): string {
    return i18n.get('settings.notifications.title');
  }

  async show({ forceOverlay }: NavigationData = {}): Promise<void> {
    // What is open stays what it is.
    if (!this.widget) this.isOverlay = App.isMobile || forceOverlay === true;
    await NavigationMgr.show(this);
  }

  getWidget(): HTMLElement {
    this.widget ??= this.#build();
    return this.widget;
  }

  getSections(): Section[] {
    return findSections(notificationSettingsMgr.settings);
  }

  _onClose(event?: Event | null, options?: OverlayOptions): void {
    if (!App.isMobile) return;
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    NavigationMgr.hideOverlay(this, options);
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
      `page settings user-settings ${this.id}`,
      isInterfaceRtl() && 'interface-direction-rtl',
      App.isMobile && (App.isIOS ? 'slide-right' : 'slide-bottom'),
    );
    const widget = DomUtil.createEl('div', classes);
    this.widget = widget;
    this.content = DomUtil.createEl('div', 'page-content scrolling', null, null, widget);
    this.scroller = DomUtil.createEl('div', 'scroller link-lists', null, null, this.content);
    if (!uiState.clientEmbedMode) this.#addHeader(widget);
    void this.#fill(this.scroller);
    return widget;
  }

  #addHeader(widget: HTMLElement): void {
    this.headerRef = new Header({
      title: { text: this.title },
      buttons: [{ action: (event) => this._onClose(event) }],
      withLogo: !App.isMobile,
      asOverlay: App.isMobile,
    });
    this.header = this.headerRef.getWidget();
    if (App.isMobile) widget.prepend(this.header);
    else NavigationMgr.updatePageHeader(this);
  }

  async #fill(scroller: HTMLElement): Promise<void> {
    await renderInto(scroller, <LoaderComponent />);
    await notificationSettingsMgr.getNotificationSettings();
    // The page may have been closed meanwhile.
    if (scroller === this.scroller)
      await renderInto(scroller, <SettingsSections sections={this.getSections()} />);
  }
}

declare module '@/core/registry' {
  interface Registered {
    'we.ui.settings.notifications': NotificationSettings;
  }
}

export const NotificationSettingsPage = register('we.ui.settings.notifications', new NotificationSettings());
