import { useEffect } from 'react';
import { App } from '@/core/app';
import type { PageConfig } from './types';

type Setting = 'showPageBackground' | 'wideMode';
type Configured = { config?: PageConfig | null } | null | undefined;

interface Sources {
  installation?: Configured;
  menuItem?: Configured;
  overrides?: PageConfig | null;
}

/** What editors set on the page itself goes before its installation, and that before its menu item. */
export function resolvePageDisplaySetting(key: Setting, sources: Sources, fallback: boolean): boolean {
  const { installation, menuItem, overrides } = sources;
  return overrides?.[key] ?? installation?.config?.[key] ?? menuItem?.config?.[key] ?? fallback;
}

/** On the desktop the document carries the classes; on phones each page carries its own. */
export function applyPageDisplayClasses(showPageBackground = true, wideMode = false): void {
  if (App.isMobile) return;
  const { classList } = document.documentElement;
  classList.toggle('without-page-background', showPageBackground === false);
  classList.toggle('wide-mode', wideMode === true);
}

/** Answers the classes that a page puts on its own element. */
export function usePageDisplaySettings(
  installation?: Configured,
  menuItem?: Configured,
  overrides?: PageConfig | null,
): string[] {
  const sources = { installation, menuItem, overrides };
  const showPageBackground = resolvePageDisplaySetting('showPageBackground', sources, true);
  const wideMode = resolvePageDisplaySetting('wideMode', sources, false);
  useEffect(() => applyPageDisplayClasses(showPageBackground, wideMode), [showPageBackground, wideMode]);
  if (!App.isMobile) return [];
  return [!showPageBackground && 'without-page-background', wideMode && 'wide-mode'].filter(
    (name) => name !== false,
  );
}
