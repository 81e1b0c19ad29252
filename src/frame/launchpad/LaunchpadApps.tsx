import type { Placement } from '@floating-ui/react';
import type { MouseEvent } from 'react';
import styled, { css } from 'styled-components';
import { isKivDesktopMenu } from '@/auth/frameChecks';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme/colors';
import { AppTile } from './AppTile';
import type { LaunchpadApp, SortMode } from './apps';
import { SortSwitch } from './SortSwitch';

interface LaunchpadAppsProps {
  /** Those that match the search, in their order. */
  apps: LaunchpadApp[];
  /** They fill a page instead of a flyout. */
  isPage: boolean;
  search: string;
  onSearch: (text: string) => void;
  mode: SortMode;
  onSort: (mode: SortMode) => void;
  onOpen: (event: MouseEvent, app: LaunchpadApp) => void;
}

/** What the open launchpad shows. */
export function LaunchpadApps({ apps, isPage, onOpen, ...topBar }: LaunchpadAppsProps) {
  return (
    <>
      <TopBar {...topBar} />
      <AppList {...{ apps, isPage, onOpen }} />
    </>
  );
}

type TopBarProps = Pick<LaunchpadAppsProps, 'search' | 'onSearch' | 'mode' | 'onSort'>;

function TopBar({ search, onSearch, mode, onSort }: TopBarProps) {
  const texts = useTexts();
  return (
    <StyledTopBar className="launchpad-topbar">
      <StyledSearch
        className="launchpad-search"
        data-testid="launchpad-search"
        placeholder={texts.get('launchpad.search.placeholder')}
        initialValue={search}
        enableDebounce
        onQuery={onSearch}
        onClear={() => onSearch('')}
      />
      <SortSwitch mode={mode} onChange={onSort} />
    </StyledTopBar>
  );
}

type AppListProps = Pick<LaunchpadAppsProps, 'apps' | 'isPage' | 'onOpen'>;

function AppList({ apps, isPage, onOpen }: AppListProps) {
  const isReskinned = isKivDesktopMenu() && !App.isMobile;
  if (apps.length === 0 && isReskinned) return <SearchEmptyState />;
  const tipOf = (position: number) => {
    if (isReskinned) return 'bottom';
    return isPage ? undefined : tooltipPlacement(position, apps.length);
  };
  return (
    <StyledAppList $isPage={isPage}>
      {apps.map((app, position) => (
        <AppTile key={app.id} app={app} tooltip={tipOf(position)} onOpen={(event) => onOpen(event, app)} />
      ))}
    </StyledAppList>
  );
}

/** How many apps stand in a row of the flyout. On a page there are as many as fit. */
const COLUMNS = 3;
const RESKINNED_COLUMNS = 4;

/** Below the tile, in the last row above it, and never wider than the flyout. */
export function tooltipPlacement(position: number, count: number): Placement {
  const isInLastRow = count > COLUMNS && count - position <= (count % COLUMNS || COLUMNS);
  const side = isInLastRow ? 'top' : 'bottom';
  return ([`${side}-start`, side, `${side}-end`] as const)[position % COLUMNS] ?? side;
}

function SearchEmptyState() {
  const texts = useTexts();
  return (
    <StyledEmptyState>
      <IconGlyph name="search" data-testid="launchpad-empty-icon" />
      <p role="status" data-testid="launchpad-empty-state">
        {texts.get('launchpad.search.empty.state')}
      </p>
    </StyledEmptyState>
  );
}

const StyledTopBar = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
  padding: 16px 16px 8px;

  .launchpad-search {
    flex: 1;
    min-width: 0;
  }
`;

const StyledAppList = styled.ul<{ $isPage: boolean }>`
  display: grid;
  grid-template-columns: ${({ $isPage }) =>
    $isPage ? 'repeat(auto-fill, minmax(max(104px, 12%), 1fr))' : `repeat(${COLUMNS}, 1fr)`};
  gap: 8px 0;
  margin: 0;
  padding: 8px 16px 32px;
  list-style: none;

  ${({ $isPage }) =>
    !$isPage &&
    css`
      max-height: 543px;
      overflow-y: auto;
      overscroll-behavior: contain;

      .kiv-app-header & {
        grid-template-columns: repeat(${RESKINNED_COLUMNS}, 1fr);
        max-height: 560px;
      }
    `}
`;

const StyledEmptyState = styled.div`
  padding: 48px 24px 64px;
  color: ${colors.textTertiary};
  text-align: center;

  .we-icon {
    font-size: 48px;
  }

  p {
    margin: 16px 0 0;
  }
`;
