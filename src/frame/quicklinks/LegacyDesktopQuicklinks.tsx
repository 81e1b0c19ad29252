/*
 * Draws the menu items that QuicklinksStore holds and highlights the one whose id is that of the
 * current page's menu item. The store owns the list; this component keeps a copy in its state and
 * renews it after the first load and on each event.
 */
import { useEffect, useState } from 'react';
import { useOnNavigate } from '@/core/react/useOnNavigate';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { NavigationItem } from '../desktop/NavigationItem';
import { routeMenuClick } from '../menu/clicks';
import type { MenuItem } from '../menu/MenuItem';
import { QuicklinksStore } from './QuicklinksStore';
import { StyledDesktopQuicklinks } from './StyledDesktopQuicklinks';

/** Quick links that are entries of the menu, as a row of icons in the desktop header. */
export function LegacyDesktopQuicklinks() {
  const [items, setItems] = useState<MenuItem[]>();
  const [activeId, setActiveId] = useState(NavigationMgr.getPage()?.menuItemID);
  useOnNavigate(({ page }) => setActiveId(page.menuItemID));

  useEffect(() => {
    const show = () => setItems(QuicklinksStore.getQuicklinks() ?? []);
    // Failure also ends in `show`: without a list it sets an empty one, which ends the busy state.
    // The store's first request emits no event, so its promise is needed besides the subscription.
    QuicklinksStore.fetchQuicklinks().then(show, show);
    return QuicklinksStore.on('quicklinksChanged', show);
  }, []);

  return (
    <StyledDesktopQuicklinks aria-busy={!items}>
      {items?.map((item) => (
        <NavigationItem
          key={item.id}
          item={item}
          className={item.id === activeId ? 'active-item' : undefined}
          leftIcon={item.icon}
          renderLabel={false}
          maxWidth={42}
          marksAsRead
          onClick={routeMenuClick}
        />
      ))}
    </StyledDesktopQuicklinks>
  );
}
