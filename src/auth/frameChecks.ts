import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { uiState } from '@/core/ui/state';
import { AuthMgr } from './session/AuthMgr';

/** Names that several parts of the menus share. */
export const menuFeatureKeys = {
  MEGA_MENU_FLAG: 'intranet_mega_menu',
  MEGA_MENU_ELEMENT_ID: 'mega-menu',
  FOLDER_CLICKABILITY_FLAG: 'intranet_mega_menu_folder_clickability',
  MOBILE_MENU_PAGE_ID: 'mobile-menu-page',
  /** The `from` of navigations that a quick link started. */
  QUICKLINKS_ORIGIN: 'quicklinks',
} as const;

/**
 * Testers switch a reskinned part on for one page load by naming it in the address. Later addresses of the same
 * load no longer name it.
 */
const isAskedFor = (parameter: string) =>
  parameter in App.urlParameters || new URLSearchParams(location.search).has(parameter);

export const isKivGlobalReskin = (): boolean => FlagMgr.has('KIV_GLOBAL_RESKIN') || isAskedFor('kiv');
export const isKivTypography = (): boolean => FlagMgr.has('KIV_TYPOGRAPHY') || isAskedFor('kivtypo');
export const isKivDesktopMenu = (): boolean => FlagMgr.has('KIV_DESKTOP_MENU') || isAskedFor('kivmenu');
export const isFloatingNavigation = (): boolean =>
  FlagMgr.has('INTRANET_FLOATING_NAVIGATION') || isAskedFor('kivfloating');
export const isDesktopMenuAccessibility = (): boolean => FlagMgr.has('DESKTOP_MENU_ACCESSIBILITY');

export function isKivMobileMenu(): boolean {
  if (!FlagMgr.has('KIV_MOBILE_MENU')) return false;
  // The bar alone leads to this menu: phones that get none keep the sidebar.
  if (App.isMobile && !hasBottomBar()) return false;
  return !FlagMgr.has('KIV_MOBILE_MENU_FOR_EDITORS') || AuthMgr.hasRight('ACCESS_ADMIN_MENU');
}

export const isLaunchpadAvailable = (): boolean => AuthMgr.hasFlag('launchpad') && !AuthMgr.isTemporaryUser();

export const isNotificationCenterAvailable = (): boolean =>
  !AuthMgr.isTemporaryUser() && FlagMgr.has('NOTIFICATION_CENTER');

/** Whether this person, or this visitor of the public area, gets a bar at the bottom of the phone. */
export const isToolbarAllowed = (): boolean =>
  (Boolean(AuthMgr.getUser()) && FlagMgr.has('PREVIEW_CLIENT_TOOLBAR')) ||
  (App.isPublic && FlagMgr.has('PREVIEW_CLIENT_TOOLBAR_PUBLIC'));

/** Where quick links have taken the place of the older bar, phone browsers have none. */
export const hasBottomBar = (): boolean =>
  FlagMgr.has('MOBILE_QUICKLINKS_V2') ? isToolbarEnabled() : isToolbarAllowed();

/** The quick links stand in such a bar in the native app alone. */
export const isToolbarEnabled = (): boolean => !App.isWeb && isToolbarAllowed();

/** Hosts that frame a single dialog or site page show no way through the menu. */
export const isBreadcrumbsEnabled = (): boolean =>
  !App.isMobile && FlagMgr.has('BREADCRUMBS') && !/^(sharepoint|servicenow-dialog)/.test(uiState.embedMode);
