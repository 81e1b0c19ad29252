/*
 * Chooses the form of the main menu, keeps its place free and mounts it. `chooseMenuBar` decides
 * both for `makeRoomForFrame`, which just sets classes on the root element, and for
 * `initializeNavigation`, which loads the menu, so that the space fits the bar. Making room needs
 * no loaded menu and can therefore come first; mounting a bar does it again. Without a bar the
 * sidebar is loaded where the platform has one.
 */
import type { ComponentType } from 'react';
import {
  isBreadcrumbsEnabled,
  isDesktopMenuAccessibility,
  isFloatingNavigation,
  isKivDesktopMenu,
  isKivMobileMenu,
} from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { renderInto } from '@/core/react/render';
import { uiState } from '@/core/ui/state';
import { AppThemeScope } from '@/design/shared/theme';
import type { Sidebar } from '@/navigation/frame';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';

interface MenuBar {
  /** Makes room for the bar. */
  className: string;
  /**
   * Importing on call keeps the code of a bar from loading until that bar is chosen.
   */
  fetchBar: () => Promise<ComponentType<{ initialActiveMenuItemId?: string }>>;
}

const FLOATING_BAR: MenuBar = {
  className: 'with-floating-menu',
  fetchBar: async () => (await import('../desktop/FloatingMenuBar')).FloatingMenuBar,
};
const MEGA_MENU: MenuBar = {
  className: 'with-mega-menu',
  fetchBar: async () => (await import('../desktop/MegaMenu')).MegaMenu,
};

/** Shows the menu in the form that the tenant has chosen. Answers the sidebar when it is that. */
export async function initializeNavigation(page: NavigablePage | null): Promise<Sidebar | undefined> {
  const bar = chooseMenuBar();
  if (bar) {
    await mountMenuBar(bar);
    return undefined;
  }
  // Phone browsers count as web and load the sidebar even with the newer mobile menu; elsewhere on
  // phones that menu rules it out.
  const hasSidebar = App.isWeb || (App.isMobile && !isKivMobileMenu());
  return hasSidebar ? loadClientSidebar(page) : undefined;
}

function chooseMenuBar(): MenuBar | undefined {
  // A phone's browser is a web platform, too, but has no room for a bar.
  if (!AuthMgr.hasUser() || !App.isWeb || App.isMobile) return undefined;
  // The floating bar wins when the flag for the mega menu is set as well.
  if (isFloatingNavigation()) return FLOATING_BAR;
  return FlagMgr.has('HORIZONTAL_MENU') ? MEGA_MENU : undefined;
}

/** The first page shows before the frame: it stands at its place when the place of header and menu is kept free. */
export function makeRoomForFrame(): void {
  const root = document.documentElement.classList;
  if (isBreadcrumbsEnabled()) root.add('with-breadcrumbs');
  // Embedded views get no room for a menu, at most the class for breadcrumbs.
  if (uiState.embedMode || uiState.clientEmbedMode) return;
  const bar = chooseMenuBar();
  if (bar) {
    root.add(bar.className, 'without-sidebar');
    if (isKivDesktopMenu()) root.add('kiv-header-activated');
  } else if (App.isWeb && !App.isMobile && (AuthMgr.hasUser() || App.isPublic)) root.add('with-sidebar');
}

export async function loadClientSidebar(page: NavigablePage | null): Promise<Sidebar | undefined> {
  const { ClientSidebar } = await load('clientSidebar');
  await ClientSidebar?.init(App.isMobile ? page : undefined);
  return ClientSidebar;
}

async function mountMenuBar({ fetchBar }: MenuBar): Promise<void> {
  // Repeating an earlier call changes nothing, as a class list holds a class once.
  makeRoomForFrame();
  if (isDesktopMenuAccessibility()) document.documentElement.classList.add('desktop-menu-accessibility');

  const Bar = await fetchBar();
  const container = isKivDesktopMenu() ? document.body : uiState.wrapperEl;
  const element = document.createElement('div');
  // `initDesktopHeader` puts the header next to the wrapper, not into it. The bar follows the
  // header when both belong directly in the body; otherwise it becomes the first child of its
  // container.
  const header = document.getElementById('header');
  if (header?.parentElement === container) header.after(element);
  else container.prepend(element);
  await renderInto(
    element,
    <AppThemeScope>
      <Bar initialActiveMenuItemId={NavigationMgr.page?.menuItemID ?? undefined} />
    </AppThemeScope>,
  );
}
