/*
 * Draws the quick links that the query delivers and highlights the one that fits the page on the
 * screen. The list is fetched again at the query's interval and after each change of the menu. The
 * active key starts with the current page's menu item and follows navigation, while a click can
 * set it to the link's own id.
 */
import { useQuery } from '@tanstack/react-query';
import { type MouseEvent, useEffect, useState } from 'react';
import { useOnNavigate } from '@/core/react/useOnNavigate';
import { parseInternalLink } from '@/core/ui/links';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { routeMenuClick } from '../menu/clicks';
import { MenuStore } from '../menu/MenuStore';
import { QuicklinkAnchor } from './QuicklinkAnchor';
import { isActiveQuicklink, type QuicklinkRecord, quicklinksQuery } from './quicklinks';
import { StyledDesktopQuicklinks } from './StyledDesktopQuicklinks';

const query = quicklinksQuery({ platform: 'desktop' });

/** The tenant's quick links as a row of icons in the desktop header. */
export function DesktopQuicklinks() {
  const { data, isPending, refetch } = useQuery(query);
  const [activeKey, setActiveKey] = useState(NavigationMgr.getPage()?.menuItemID);
  useEffect(() => MenuStore.on('menuChanged', () => void refetch()), [refetch]);
  useOnNavigate(({ page }) => setActiveKey(page.menuItemID));

  const open = (event: MouseEvent, { id, link }: QuicklinkRecord) => {
    // Highlights an internal link before its page has come. Navigation then replaces the id with
    // the page's menu item id, which still matches if the link contains it.
    if (parseInternalLink(null, link, true)) setActiveKey(id);
    routeMenuClick(event);
  };
  return (
    <StyledDesktopQuicklinks aria-busy={isPending}>
      {data?.data?.map((quicklink) => (
        <QuicklinkAnchor
          key={quicklink.id}
          quicklink={quicklink}
          isActive={isActiveQuicklink(activeKey, quicklink)}
          activeClassName="active-item"
          onClick={(event) => open(event, quicklink)}
        />
      ))}
    </StyledDesktopQuicklinks>
  );
}
