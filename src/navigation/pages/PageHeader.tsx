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
export const PageHeader = onDemand<PageHeaderProps>(async () => (await load('pageHeader')).PageHeader);
