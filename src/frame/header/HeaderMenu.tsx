import { type ComponentType, useEffect } from 'react';
import {
  isFloatingNavigation,
  isKivDesktopMenu,
  isLaunchpadAvailable,
  isNotificationCenterAvailable,
} from '@/auth/frameChecks';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { AppStorage } from '@/core/storage';
import { useScrollDirection } from '@/design/shared/hooks';
import { useTeamsAppKind } from '@/integrations/embedding/useTeamsAppKind';
import { isDesktopQuicklinksV2 } from '../menu/links';

/** The right end of the desktop's header. */
export function HeaderMenu({ loggedIn }: { loggedIn: boolean }) {
  const hasOwnSearch = !isKivDesktopMenu();
  if (!loggedIn && !App.isPublic) return null;
  return (
    <>
      {isFloatingNavigation() && <HideOnScroll />}
      {hasOwnSearch && <HeaderSearch />}
      {loggedIn ? <HeaderItems /> : hasLanguageToggle() && <LanguageToggle />}
    </>
  );
}

/** The search of the desktop's header. */
export const HeaderSearch = onDemand(async () => (await load('headerSearch')).HeaderSearchSlot);

const hasLanguageToggle = () => FlagMgr.has('LANGUAGE_TOGGLE_CA');
const LanguageToggle = onDemand(async () => (await import('./LanguageToggle')).LanguageToggle);

/** Each shows as soon as its own code has arrived. */
interface HeaderItem {
  Component: ComponentType;
  isShown?: (surroundings: { isInTeams: boolean }) => boolean;
}

const HEADER_ITEMS: HeaderItem[] = [
  {
    Component: onDemand(async () => (await import('../quicklinks/DesktopQuicklinks')).DesktopQuicklinks),
    isShown: isDesktopQuicklinksV2,
  },
  {
    Component: onDemand(
      async () => (await import('../quicklinks/LegacyDesktopQuicklinks')).LegacyDesktopQuicklinks,
    ),
    isShown: () => !isDesktopQuicklinksV2(),
  },
  {
    Component: onDemand(async () => (await import('../launchpad/HeaderEntry')).LaunchpadHeaderEntry),
    isShown: isLaunchpadAvailable,
  },
  {
    Component: onDemand(async () => (await load('notificationBell')).NotificationCenterDropdown),
    isShown: isNotificationCenterAvailable,
  },
  { Component: LanguageToggle, isShown: hasLanguageToggle },
  { Component: onDemand(async () => (await import('./UserSettingsDropdown')).UserSettingsDropdown) },
  {
    Component: onDemand(async () => (await import('./TeamsHistoryButtons')).TeamsHistoryButtons),
    isShown: ({ isInTeams }) => isInTeams,
  },
];

const MENU_WIDTH = 'header-menu-width';
/** By then all parts have come, but for the quick links on a slow line. */
const MENU_DELAY = 5000;

function HeaderItems() {
  const isInTeams = useTeamsAppKind().type !== null;
  // They take as much room as the last time, so that the search beside them stays where it is while they come. In
  // a narrower window search and title keep theirs.
  useEffect(() => {
    const menu = document.getElementById('menu');
    if (!menu) return;
    menu.style.minWidth = `min(100% - 412px, ${AppStorage.getItem(MENU_WIDTH)}px)`;
    const end = setInterval(() => {
      if (!menu.querySelector('.quick-links[aria-busy="false"]')) return;
      clearInterval(end);
      menu.style.minWidth = '';
      AppStorage.setItem(MENU_WIDTH, menu.offsetWidth);
    }, MENU_DELAY);
    return () => clearInterval(end);
  }, []);
  return HEADER_ITEMS.map(
    ({ Component, isShown }, position) =>
      // biome-ignore lint/suspicious/noArrayIndexKey: a fixed table
      (!isShown || isShown({ isInTeams })) && <Component key={position} />,
  );
}

/** The header makes room while the user reads on, and comes back with the first scroll up. */
function HideOnScroll() {
  const isHidden = useScrollDirection() === 'down';
  useEffect(() => {
    const header = document.getElementById('header');
    header?.classList.add('transition-transform', 'duration-300');
    header?.classList.toggle('translate-y-[-100%]', isHidden);
  }, [isHidden]);
  return null;
}
