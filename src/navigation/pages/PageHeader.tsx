import { lazy, Suspense } from 'react';
import { load } from '@/core/on-demand';

export interface PageHeaderProps {
  title?: string;
  /** Null keeps the back button away. */
  onBack?: (() => void) | null;
  /** Shows neither the menu nor the sidebar button. */
  isOfflinePage?: boolean;
  withLogo?: boolean;
  'data-testid'?: string;
}

const FrameHeader = lazy(async () => ({ default: (await load('pageHeader')).PageHeader }));

/** The title bar, which comes with the app frame. */
export function PageHeader(props: PageHeaderProps) {
  return (
    <Suspense fallback={null}>
      <FrameHeader {...props} />
    </Suspense>
  );
}
