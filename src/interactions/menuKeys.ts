import type { KeyboardEvent } from 'react';
import { moveAlong, readingKey } from '@/core/ui/arrowKeys';

const SIDEWAYS: Record<string, string> = { ArrowUp: 'ArrowLeft', ArrowDown: 'ArrowRight' };

/** Moves the focus through the items of a menu whose items stand beside each other. Up and down lead there, too. */
export const moveInMenu = (event: KeyboardEvent<HTMLElement>): void =>
  moveAlong(event, '[role="menuitem"]', SIDEWAYS[event.key] ?? readingKey(event));
