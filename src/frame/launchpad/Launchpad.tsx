/*
 * Loads the user's apps and shows them as a flyout below a header icon or as a page that is always
 * open. `Launchpad` settles loading, failure and the empty list; once there are apps,
 * `AppLauncher` holds the search text, the sort mode and the open state. Each of its renders
 * derives the visible list from these and hands it, with the callbacks, to the content that is
 * loaded on demand. Search and mode live outside the flyout's content, so they outlast its
 * closing.
 */
import { useQuery } from '@tanstack/react-query';
import { type MouseEvent, useEffect, useState } from 'react';
import styled, { css } from 'styled-components';
import { isInterfaceRtl } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { AnalyticsMgr } from '@/core/tracking';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { useHistoryBackClose, useLatest } from '@/design/shared/hooks';
import { colors } from '@/design/shared/theme/colors';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { HeaderDropdownId, useHeaderKeyboardNavigation } from '../header/useHeaderKeyboardNavigation';
import { openApp } from '../menu/clicks';
import { appsQuery, type LaunchpadApp, listApps, type SortMode } from './apps';
import { LaunchpadHeaderIcon } from './LaunchpadHeaderIcon';

/** The header of every page has the icon; the rest is for those who open it. */
const LaunchpadApps = onDemand(
  async () => (await import('./LaunchpadApps')).LaunchpadApps,
  () => <LoaderComponent />,
);

interface LaunchpadProps {
  /** "desktop": a flyout below an icon of the header. "mobile": always open, on a page of its own. */
  visibility: 'desktop' | 'mobile';
}

/** The user's apps. Without any there is no launchpad, not even its icon. */
export function Launchpad({ visibility }: LaunchpadProps) {
  // `data` is undefined until a load succeeds; a reload that fails later keeps the old list.
  const { data: apps, refetch, isFetching } = useQuery(appsQuery);
  const isPage = visibility === 'mobile';
  // `isFetching` turns true again during a reload, so the loader takes the place of the error
  // meanwhile.
  if (isPage && !apps) {
    return isFetching ? <LoaderComponent /> : <FeedErrorDetail onReloadClick={() => refetch()} />;
  }
  // In the header a list that is still loading or has failed ends here too, without a message.
  if (!apps?.length) return null;
  return <AppLauncher apps={apps} isPage={isPage} refresh={refetch} />;
}

interface AppLauncherProps {
  apps: LaunchpadApp[];
  isPage: boolean;
  refresh: () => unknown;
}

/**
 * If a reload brings an empty list, this unmounts, and search and mode start afresh afterwards.
 */
function AppLauncher({ apps, isPage, refresh }: AppLauncherProps) {
  const [mode, setMode] = useState<SortMode>('mostUsed');
  const [search, setSearch] = useState('');
  const { ref, isComponentVisible, setIsComponentVisible } = useHeaderKeyboardNavigation({
    initialIsVisible: isPage,
    eventName: 'mousedown',
    // A page has no icon that could open it again, so it must not close.
    shouldClose: () => !isPage,
  });
  useHistoryBackClose(isComponentVisible && !isPage, () => setIsComponentVisible(false));
  const latestApps = useLatest(apps);

  // Opening also reloads the list. With `apps` itself as a dependency, new data would run this
  // again and count one opening twice.
  useEffect(() => {
    if (!isComponentVisible) return;
    const launchpadAppCount = latestApps.current.length;
    AnalyticsMgr.trackActivity('OpenLaunchpad', { type: 'launchpad', launchpadAppCount });
  }, [isComponentVisible, latestApps]);

  const toggle = () => {
    // The reload is not awaited: the flyout opens at once with the list at hand.
    if (!isComponentVisible) refresh();
    setIsComponentVisible(!isComponentVisible);
  };
  // `listApps` filters into a new array before it sorts, so the cached list keeps its order. An
  // empty search matches every app.
  const shown = listApps(apps, mode, search);
  // The count is that of the tiles on view: with 12 apps and a search that leaves 3, a click
  // reports 3, while the opening reported 12.
  const open = (event: MouseEvent, app: LaunchpadApp) => {
    if (!isPage) setIsComponentVisible(false);
    openApp(event, app);
    AnalyticsMgr.trackActivity('ClickLaunchpadApp', {
      type: 'launchpad',
      launchpadAppTitle: app.label,
      launchpadAppId: app.id,
      launchpadAppCount: shown.length,
    });
  };

  // The key handler reads `data-menu-item-id` from the element behind `ref`, so both belong on the
  // same element.
  return (
    <StyledLaunchpad
      ref={ref}
      data-menu-item-id={HeaderDropdownId.Launchpad}
      dir={isInterfaceRtl() ? 'rtl' : 'ltr'}
      $isPage={isPage}
    >
      {!isPage && <LaunchpadHeaderIcon isOpen={isComponentVisible} onToggle={toggle} />}
      {isComponentVisible && (
        <StyledLaunchpadFlyout className="launchpad-flyout" data-testid="launchpad-flyout" $isPage={isPage}>
          <LaunchpadApps
            {...{ mode, search, isPage }}
            apps={shown}
            onSearch={setSearch}
            onSort={setMode}
            onOpen={open}
          />
        </StyledLaunchpadFlyout>
      )}
    </StyledLaunchpad>
  );
}

/**
 * The `$` keeps the prop out of the DOM.
 */
interface Place {
  $isPage: boolean;
}

const StyledLaunchpad = styled.div<Place>`
  position: relative;
  height: ${({ $isPage }) => ($isPage ? '100%' : 'auto')};
`;

/** Hangs below its icon, or fills the page. */
const StyledLaunchpadFlyout = styled.div<Place>`
  color: ${colors.textPrimary};

  ${({ $isPage }) =>
    !$isPage &&
    css`
      position: absolute;
      top: calc(100% + 5px);
      inset-inline-end: -8px;
      z-index: 1;
      display: flex;
      flex-direction: column;
      width: 380px;
      /* The list scrolls, not the flyout. */
      max-height: calc(100vh - 72px);
      border-radius: 12px;
      background: ${colors.backgroundPrimary};
      box-shadow: var(--app-shadow);

      .kiv-app-header & {
        top: calc(100% + 12px);
        width: 448px;
        max-height: min(80vh, 640px);
      }

      /* The last tiles fade out, as a sign that there is more. */
      .app-header:not(.kiv-app-header) &::after {
        position: absolute;
        inset: auto 0 0;
        height: 32px;
        border-radius: 0 0 12px 12px;
        background: linear-gradient(transparent, ${colors.backgroundPrimary});
        content: '';
        pointer-events: none;
      }
    `}
`;
