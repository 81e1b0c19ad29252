import styled from 'styled-components';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';

export interface PageHeaderProps {
  title?: string;
  /** Null keeps the back button away. */
  onBack?: (() => void) | null;
  /** Shows neither the menu nor the sidebar button. */
  isOfflinePage?: boolean;
  withLogo?: boolean;
  'data-testid'?: string;
}

/** The title bar, which comes with the app frame. The page stands without it when its code cannot be loaded. */
export const PageHeader = onDemand<PageHeaderProps>(
  async () => (await load('pageHeader')).PageHeader,
  // On phones the page begins below it.
  () => (App.isMobile ? <HeaderPlace /> : null),
);

const HeaderPlace = styled.div`
  flex: none;
  height: calc(44px + var(--custom-safe-area-inset-top, 0px));
  background: var(--kx-background-header-appintranet, var(--app-primary));
`;
