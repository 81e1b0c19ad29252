import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';

const roots = new WeakMap<Element, Root>();

/**
 * Renders a component tree into an element, again and again into the same root. Resolves when the tree stands
 * in the element, so that callers may measure or show it.
 */
export async function renderInto(element: Element, tree: ReactNode): Promise<void> {
  const root = roots.get(element) ?? createRoot(element);
  roots.set(element, root);
  // A caller may itself be in the middle of a rendering, where nothing can be flushed.
  await Promise.resolve();
  if (roots.get(element) === root) flushSync(() => root.render(tree));
}

/** Ends the tree rendered into an element; answers whether there was one. */
export function safeUnmount(element?: Element | null): boolean {
  const root = element && roots.get(element);
  if (!root) return false;
  roots.delete(element);
  // React refuses to end a tree while it renders another one.
  queueMicrotask(() => root.unmount());
  return true;
}
