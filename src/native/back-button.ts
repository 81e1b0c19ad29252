import { getI18nAdapter } from '@/core/adapters';
import { we } from '@/core/device';
import { reach } from '@/core/registry';
import { openPhotoViewer } from '@/core/ui/state';
import { getRuntimeAdapter } from './runtime';

interface SearchableView {
  widget?: HTMLElement | null;
  _isSearchOpen?(): boolean;
  _closeSearch?(): unknown;
  _onClose?(): unknown;
}

let allowCloseApp = false;

/** What the Back button of Android does: the first step that applies. The app quits only when pressed again. */
export function handleBackButton(exitApp: () => unknown): void {
  const viewer = openPhotoViewer();
  const dialog = topMostDialog();
  const navigation = reach('NavigationMgr');
  const view: SearchableView | null = openMenu() ?? navigation.getPage();
  const steps: Array<[applies: unknown, act: () => unknown]> = [
    [viewer, () => viewer?.close()],
    [dialog, () => dialog?.cancel?.()],
    [view?._closeSearch && view._isSearchOpen?.(), () => view?._closeSearch?.()],
    [view?._onClose && view !== navigation.page, () => view?._onClose?.()],
    [navigation.canOpenSidebar(), () => navigation.openSidebar()],
    [allowCloseApp, exitApp],
    [true, allowCloseOnNextPress],
  ];
  steps.find(([applies]) => applies)?.[1]();
}

/** Until the user does something else. */
function allowCloseOnNextPress(): void {
  void getRuntimeAdapter().toast(getI18nAdapter().get('native.quit'));
  allowCloseApp = true;
  const forbid = () => {
    allowCloseApp = false;
  };
  // Captured: what is clicked may keep the click to itself.
  document.documentElement.addEventListener('click', forbid, { once: true, capture: true });
}

/** The open legacy dialogs stand under growing numbers. */
function topMostDialog(): { cancel?(): unknown } | undefined {
  const dialogs = (we._dialogs ?? {}) as Record<string, { cancel?(): unknown }>;
  return Object.values(dialogs).at(-1);
}

function openMenu(): SearchableView | undefined {
  const { nav } = (we.ui ?? {}) as { nav?: { menu?: SearchableView } };
  return nav?.menu?.widget?.classList.contains('open') ? nav.menu : undefined;
}
