import type { ReactNode } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { closeButton, sidebarButton } from '@/frame/header/headerButtons';
import type { HeaderEntry } from '@/frame/header/headerOptions';
import { PageObject } from '@/frame/PageObject';
import type { LoadablePage, NavigationData } from '@/navigation/types';
import { chatOptOutCheck } from './chatOptOutCheck';
import { SettingsMenu } from './SettingsMenu';
import '../linkList.css';

/** Leads to the user's settings and to what there is to know about the client. */
class SettingsPage extends PageObject {
  title: string;
  override overlayOpenMode = 'slide-bottom';
  afterClose = chatOptOutCheck;

  constructor() {
    const id = AuthMgr.getUser() ? 'settings' : 'about';
    super(id, 'settings-main user-settings link-lists');
    this.title = i18n.get(`${id}.title`);
  }

  render(): ReactNode {
    return <SettingsMenu />;
  }

  protected override opensAsOverlay({ forceOverlay, asPage }: NavigationData): boolean {
    return App.isAndroid || forceOverlay === true || (App.isIOS && !asPage);
  }

  protected override headerButtons(): Array<HeaderEntry | null> {
    const close = (event: Event) => this._onClose(event);
    if (App.isIOS) return [null, this.isOverlay ? closeButton(close) : sidebarButton()];
    if (this.isOverlay) return [{ text: i18n.get('back'), action: close }];
    return [null, App.isMobile ? sidebarButton() : null];
  }
}

let page: SettingsPage | undefined;

/** One object for the whole client, whose name follows from the session that first asks for it. */
export const getUserSettingsPage = (): LoadablePage => (page ??= new SettingsPage());
