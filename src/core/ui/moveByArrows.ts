import type { KeyboardEvent as ReactKeyboardEvent } from 'react';

/** The upper and lower arrow lead to the entries of a list in turn, also from what stands in front of or between them. */
export function moveByArrows(event: KeyboardEvent | ReactKeyboardEvent, entries: string): void {
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  if (!step) return;
  event.preventDefault();
  const list = [...(event.currentTarget as Element).querySelectorAll<HTMLElement>(entries)];
  const isBehind = (entry: Element) => entry.compareDocumentPosition(event.target as Node) & 2;
  list[list.findLastIndex((entry) => !isBehind(entry)) + step]?.focus();
}
