import { Component, type ReactNode } from 'react';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { FeedErrorDetail } from './FeedErrorDetail';
import { PageContent } from './PageContent';

/** A page whose code fails, or cannot be loaded, says so; the rest of the client stays usable. */
export class PageErrorBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown): void {
    reportError(error);
  }

  override render(): ReactNode {
    if (!this.state.hasFailed) return this.props.children;
    return (
      <PageContent>
        <FeedErrorDetail errorMessage={i18n.get('page.error')} onReloadClick={() => App.reload()} />
      </PageContent>
    );
  }
}
