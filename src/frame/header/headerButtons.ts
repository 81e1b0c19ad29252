import { isKivMobileMenu } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { HeaderButton, HeaderEntry } from './headerOptions';

/** How overlays close on iOS. */
export function closeButton(action: (event: Event) => unknown): HeaderButton {
  const text = i18n.get('close');
  return { type: 'close-button left', position: 'left', text, label: text, action };
}

/** How pages on iOS lead to the menus. The newer menu is a page of its own, with a button below. */
export function sidebarButton(): HeaderButton | null {
  if (isKivMobileMenu()) return null;
  return {
    type: 'menu-button right we-icon',
    text: 'm',
    label: i18n.get('sidebar.title'),
    action: (event) => void NavigationMgr.openSidebar(event),
  };
}

/** On Android the first button does. */
export function firstSidebarButton(): HeaderButton | null {
  const button = sidebarButton();
  return button && { label: button.label, action: button.action, opensMenu: true };
}

/** What stands on phones in the header of a page with nothing beneath it. */
export function rootPageButtons(): Array<HeaderEntry | null> {
  if (!App.isAndroid) return App.isPublic && !App.isIOS ? [null] : [null, sidebarButton()];
  const sidebar = firstSidebarButton();
  return [sidebar, App.isPublic ? aboutButton() : sidebar && menuButton()];
}

const menuButton = (): HeaderButton => ({
  type: 'menu-button right we-icon',
  text: 'd',
  label: i18n.get('menu.title'),
  action: () => void NavigationMgr.openMenu(),
});

const aboutButton = (): HeaderButton => ({
  type: 'public-info-button right we-icon',
  text: 'i',
  label: i18n.get('menu.about'),
  action: () => NavigationMgr.goTo('/about'),
});
