import { App } from '../app';
import { uiState } from './state';

/**
 * Whoever holds a key down while pressing a link wants a new tab or window. The browser opens it, if none of the
 * client's own handlers hears of the press.
 */
export function leaveNewTabsToBrowser(): void {
  if (App.isMobile || uiState.embedMode) return;
  window.addEventListener('click', leaveToBrowser, true);
  window.addEventListener('keydown', (event) => event.key === 'Enter' && leaveToBrowser(event), true);
}

function leaveToBrowser(event: MouseEvent | KeyboardEvent): void {
  if (!(event.ctrlKey || event.metaKey || event.shiftKey)) return;
  // Buttons may stand inside of links.
  const pressed = (event.target as Element).closest('a[href], button, input, [contenteditable]');
  const isWebLink = pressed instanceof HTMLAnchorElement && /^https?:/.test(pressed.protocol);
  if (!isWebLink || pressed.getAttribute('href')?.startsWith('#')) return;
  // What leads elsewhere and has a target opens beside the client anyway.
  if (!pressed.target || pressed.origin === location.origin) event.stopPropagation();
}
