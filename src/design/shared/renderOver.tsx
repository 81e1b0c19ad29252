import type { ReactNode } from 'react';
import { renderInto, safeUnmount } from '@/core/react/render';
import { AppProviders } from './AppProviders';

/** Draws something over the page, in an element of its own with the given attributes; answers what ends both. */
export function renderOver(
  draw: (end: () => void) => ReactNode,
  attributes: Record<string, string> = {},
): () => void {
  const host = document.createElement('div');
  for (const [name, value] of Object.entries(attributes)) host.setAttribute(name, value);
  document.body.append(host);
  const end = () => {
    safeUnmount(host);
    host.remove();
  };
  void renderInto(host, <AppProviders>{draw(end)}</AppProviders>);
  return end;
}
