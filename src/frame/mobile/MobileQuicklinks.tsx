/*
 * Builds a React bar of links in a container of its own at the end of the app's wrapper element.
 * The outer component decides whether the bar shows and which records it holds; the inner one
 * keeps the key of the active link, taken from the current page and updated by navigations and
 * closed overlays. That key is the last part of a link's address, compared with the ids of the
 * page. Clicks go through the routing that the menu uses too.
 */
import { useQuery } from '@tanstack/react-query';
import { type MouseEvent, useEffect, useState, useSyncExternalStore } from 'react';
import { isKivMobileMenu, menuFeatureKeys } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { renderInto } from '@/core/react/render';
import { useOnNavigate } from '@/core/react/useOnNavigate';
import { calmScroll } from '@/core/ui/scroll';
import { uiState } from '@/core/ui/state';
import { AppProviders } from '@/design/shared/AppProviders';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { routeMenuClick } from '../menu/clicks';
import { QuicklinkAnchor } from '../quicklinks/QuicklinkAnchor';
import {
  getQuicklinkTitle,
  isActiveQuicklink,
  type QuicklinkRecord,
  quicklinksQuery,
} from '../quicklinks/quicklinks';
import { countUnread, createMenuQuicklink, followUnread } from './menuEntry';
import { measureToolbar, useToolbarVisibility } from './toolbarVisibility';
import './bottomBar.css';

const MOST_CELLS = 5;

/** Puts the newer bar of the native app below the pages, once for each page load. */
export async function mountMobileQuicklinks(): Promise<void> {
  const container = document.createElement('div');
  container.id = 'mobile-quicklinks';
  uiState.wrapperEl.append(container);
  await renderInto(
    container,
    <AppProviders>
      <MobileQuicklinksBar />
    </AppProviders>,
  );
}

export function MobileQuicklinksBar() {
  const hasMenu = isKivMobileMenu();
  const platform = App.isMobile ? 'mobile' : 'desktop';
  // The menu link takes one of the five cells, so with it only four quick links are asked for.
  const { data } = useQuery(quicklinksQuery({ platform, limit: hasMenu ? MOST_CELLS - 1 : MOST_CELLS }));
  const { visibility } = useToolbarVisibility();
  // The way to the menu counts what is unread there.
  useSyncExternalStore(followUnread, countUnread);
  // React needs the same hooks in the same order on each render, so this return has to stay below
  // them.
  if (!visibility) return null;
  const quicklinks = data?.data ?? [];
  return <MobileQuicklinkList quicklinks={hasMenu ? [...quicklinks, createMenuQuicklink()] : quicklinks} />;
}

function MobileQuicklinkList({ quicklinks }: { quicklinks: QuicklinkRecord[] }) {
  const findKey = (page: NavigablePage | null) => quicklinks.map(keyOf).find((key) => leadsTo(page, key));
  // The links may still be on their way.
  const [activeKey, setActiveKey] = useState(
    () => findKey(NavigationMgr.getPage()) ?? NavigationMgr.getPage()?.menuItemID,
  );
  useOnNavigate(({ page }) => setActiveKey(findKey(page)));
  // What lies beneath an overlay is shown again without a navigation.
  useEffect(() => NavigationMgr.on('onOverlayClosed', () => setActiveKey(findKey(NavigationMgr.getPage()))));

  const open = (event: MouseEvent<HTMLElement>) => {
    // Read before the click is routed, since routing may change the current page. The page's `url`
    // may be one address or a list, which `flat` evens out.
    const isShown = [NavigationMgr.getPage()?.url]
      .flat()
      .includes(event.currentTarget.getAttribute('href') ?? '');
    routeMenuClick(event, { forceOverlay: false, from: menuFeatureKeys.QUICKLINKS_ORIGIN });
    if (isShown) document.querySelector('.page-content')?.scrollTo({ top: 0, behavior: calmScroll() });
  };
  return (
    <ul ref={measureToolbar} className="bottom-bar">
      {quicklinks.map((quicklink) => (
        <li key={quicklink.id}>
          <QuicklinkAnchor
            quicklink={quicklink}
            isActive={isActiveQuicklink(activeKey, quicklink)}
            activeClassName="active-link"
            badgeTop={-6}
            onClick={open}
          >
            <span className="quicklink-title" dir="auto">
              {getQuicklinkTitle(quicklink)}
            </span>
          </QuicklinkAnchor>
        </li>
      ))}
    </ul>
  );
}

/** What its address ends with: the id of a menu item, or that of a page. */
const keyOf = ({ link }: QuicklinkRecord): string | undefined => link?.split('/').at(-1);

/**
 * A link without an address has no key. Without the first check, undefined would equal the missing
 * id of a page, and the search in `findKey` would stop there, ahead of a later link that does
 * match.
 */
const leadsTo = (page: NavigablePage | null, key?: string): boolean =>
  Boolean(key) && (key === page?.id || key === page?.menuItemID);
