import { i18n } from '@/core/i18n';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { HeaderButton } from './headerOptions';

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
