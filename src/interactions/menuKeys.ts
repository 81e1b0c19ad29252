import type { KeyboardEvent } from 'react';
import { isInterfaceRtl } from '@/core/i18n';

/** Moves the focus through the items of a menu whose items stand beside each other, round and round. */
export function moveInMenu(event: KeyboardEvent<HTMLElement>): void {
  const step = stepOf(event.key);
  const edge = { Home: 0, End: -1 }[event.key];
  if (!step && edge === undefined) return;
  const items = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="menuitem"]')];
  const position = items.indexOf(document.activeElement as HTMLElement);
  event.preventDefault();
  items.at(edge ?? (position + step) % items.length)?.focus();
}

function stepOf(key: string): number {
  const ahead = isInterfaceRtl() ? 'ArrowLeft' : 'ArrowRight';
  if (key === ahead || key === 'ArrowDown') return 1;
  return key.startsWith('Arrow') ? -1 : 0;
}
