import type { KeyboardEvent } from 'react';
import { isInterfaceRtl } from '@/core/i18n';

/** Moves the focus through the items of a menu whose items stand beside each other, round and round. */
export function moveInMenu(event: KeyboardEvent<HTMLElement>): void {
  const step = stepOf(event.key);
  if (!step) return;
  const items = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="menuitem"]')];
  const position = items.indexOf(document.activeElement as HTMLElement);
  event.preventDefault();
  items.at((position + step) % items.length)?.focus();
}

function stepOf(key: string): number {
  const ahead = isInterfaceRtl() ? 'ArrowLeft' : 'ArrowRight';
  if (key === ahead || key === 'ArrowDown') return 1;
  return key.startsWith('Arrow') ? -1 : 0;
}
