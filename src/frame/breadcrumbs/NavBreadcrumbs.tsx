import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import styled from 'styled-components';
import { useOnNavigate } from '@/core/react/useOnNavigate';
import { uiState } from '@/core/ui/state';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { BreadcrumbsList } from './BreadcrumbsList';
import {
  BREADCRUMBS_ID,
  breadcrumbsQuery,
  getBreadcrumbTarget,
  type PageAnchor,
  withHome,
} from './breadcrumbs';

/** Shows where the current page belongs. */
export function NavBreadcrumbs({ initialPage }: { initialPage: NavigablePage | null }) {
  const [page, setPage] = useState(() => anchorOf(initialPage));
  // At once: the page below stands at its place from the first.
  useOnNavigate((event) => flushSync(() => setPage(anchorOf(event.page))));
  useEffect(() => NavigationMgr.on('onPagePostChanged', (changed) => setPage(anchorOf(changed))), []);

  const { data = [] } = useQuery(breadcrumbsQuery(getBreadcrumbTarget(page)));
  const trail = withHome(data);
  if (trail.length === 0) return null;
  return (
    <NavContainer ref={markWrapper} id={BREADCRUMBS_ID} aria-label="Breadcrumb">
      <BreadcrumbsList breadcrumbs={trail} isNewsPost={Boolean(page?.post)} />
    </NavContainer>
  );
}

/** Style sheets tell by it that they need not keep the place free. */
function markWrapper(): () => void {
  const { classList } = uiState.wrapperEl;
  classList.add('has-breadcrumbs');
  return () => classList.remove('has-breadcrumbs');
}

/** A copy: the page object stays the same while what it shows changes. */
function anchorOf(page?: NavigablePage | null): PageAnchor | null {
  if (!page) return null;
  const { id, menuItemID, installationID, channelID, post } = page;
  return { id, menuItemID, installationID, channelID, post };
}

/** The text is in line with the page below it. */
const NavContainer = styled.nav`
  margin-inline: calc(var(--header-gutter) - 4px);
  padding-block: 20px 30px;

  .breadcrumbs-list {
    max-width: calc(var(--column-width) + 8px);
    margin-inline: auto;
  }
`;
