import { getI18nAdapter } from '@/core/adapters';
import { we } from '@/core/device';
import { reach } from '@/core/registry';
import { isOnTop } from '@/core/ui/layers';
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
    // A film that fills the screen.
    [document.fullscreenElement, () => document.exitFullscreen()],
    [viewer, () => viewer?.close()],
    [dialog && !isCovered(dialog), () => dialog?.cancel?.()],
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

interface OpenDialog {
  widget?: HTMLElement;
  cancel?(): unknown;
}

/** The open legacy dialogs stand under growing numbers. */
function topMostDialog(): OpenDialog | undefined {
  return Object.values((we._dialogs ?? {}) as Record<string, OpenDialog>).at(-1);
}

/** The question about the terms leads to documents, which open above it. */
const isCovered = ({ widget }: OpenDialog): boolean => widget !== undefined && !isOnTop(widget);

function openMenu(): SearchableView | undefined {
  const { nav } = (we.ui ?? {}) as { nav?: { menu?: SearchableView } };
  return nav?.menu?.widget?.classList.contains('open') ? nav.menu : undefined;
}
