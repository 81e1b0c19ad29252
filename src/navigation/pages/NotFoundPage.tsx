import { useEffect } from 'react';
import { isOutage } from '@/api/errors';
import { useTexts } from '@/core/adapters';
import { onDemand } from '@/core/react/onDemand';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import { FeedErrorDetail } from './FeedErrorDetail';
import { PageContent } from './PageContent';
import { usePageContext } from './PageContext';
import { PageHeader } from './PageHeader';
import { useNetworkStatus } from './useNetworkStatus';

/** For native apps, whose code lies on the device. */
const OfflineNotFoundContent = onDemand(
  async () => (await import('./OfflineNotFoundContent')).OfflineNotFoundContent,
);

interface Props {
  /** Tries again what could not be loaded. */
  refresh?: () => unknown;
  /** Why it could not be loaded. */
  error?: unknown;
}

/** Stands for addresses that lead nowhere and for content that cannot be loaded. */
export function NotFoundPage({ refresh, error }: Props) {
  const { identify } = usePageContext();
  const { isOfflineMode } = useNetworkStatus();
  const texts = useTexts();
  useEffect(() => identify({ classes: ['notFound'] }), [identify]);
  return (
    <>
      <PageHeader title={texts.get(isOutage(error) ? 'app.title' : 'notfound.title')} />
      <PageContent>
        {isOfflineMode && isOfflinePagesEnabled() ? (
          <OfflineNotFoundContent />
        ) : (
          <FeedErrorDetail
            errorMessage={isOutage(error) ? undefined : texts.get('notfound.content')}
            onReloadClick={refresh}
          />
        )}
      </PageContent>
    </>
  );
}
