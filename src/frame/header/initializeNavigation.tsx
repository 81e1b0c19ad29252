import type { ComponentType } from 'react';
import {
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

type MenuBar = ComponentType<{ initialActiveMenuItemId?: string }>;

/** Shows the menu in the form that the tenant has chosen. Answers the sidebar when it is that. */
export async function initializeNavigation(page: NavigablePage | null): Promise<Sidebar | undefined> {
  // A phone's browser is a web platform, too, but has no room for a bar.
  const hasMenuBar = AuthMgr.hasUser() && App.isWeb && !App.isMobile;
  if (hasMenuBar && isFloatingNavigation()) {
    await mountMenuBar(
      'with-floating-menu',
      async () => (await import('../desktop/FloatingMenuBar')).FloatingMenuBar,
    );
    return undefined;
  }
  if (hasMenuBar && FlagMgr.has('HORIZONTAL_MENU')) {
    await mountMenuBar('with-mega-menu', async () => (await import('../desktop/MegaMenu')).MegaMenu);
    return undefined;
  }
  const hasSidebar = App.isWeb || (App.isMobile && !isKivMobileMenu());
  return hasSidebar ? loadClientSidebar(page) : undefined;
}

export async function loadClientSidebar(page: NavigablePage | null): Promise<Sidebar | undefined> {
  const { ClientSidebar } = await load('clientSidebar');
  await ClientSidebar?.init(App.isMobile ? page : undefined);
  return ClientSidebar;
}

async function mountMenuBar(className: string, loadBar: () => Promise<MenuBar>): Promise<void> {
  const root = document.documentElement.classList;
  const isReskinned = isKivDesktopMenu();
  root.add(className, 'without-sidebar');
  if (isReskinned) root.add('kiv-header-activated');
  if (isDesktopMenuAccessibility()) root.add('desktop-menu-accessibility');

  const Bar = await loadBar();
  const container = isReskinned ? document.body : uiState.wrapperEl;
  const element = document.createElement('div');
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
