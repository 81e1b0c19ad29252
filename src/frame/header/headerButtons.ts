import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { HeaderButton, HeaderEntry } from './headerOptions';

/** How overlays close on iOS. */
export function closeButton(action: (event: Event) => unknown): HeaderButton {
  const text = i18n.get('close');
  return { type: 'close-button left', position: 'left', text, label: text, action };
}

/** How pages on iOS lead to the menus. */
export const sidebarButton = (): HeaderButton => ({
  type: 'menu-button right we-icon',
  text: 'm',
  label: i18n.get('sidebar.title'),
  action: (event) => void NavigationMgr.openSidebar(event),
});

/** What stands on phones in the header of a page with nothing beneath it. */
export function rootPageButtons(): Array<HeaderEntry | null> {
  const sidebar = sidebarButton();
  if (!App.isAndroid) return App.isPublic && !App.isIOS ? [null] : [null, sidebar];
  const { label, action } = sidebar;
  return [{ label, action }, App.isPublic ? aboutButton() : menuButton()];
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
