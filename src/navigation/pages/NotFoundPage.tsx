import { useEffect } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Button, ConnectionOffIcon } from '@/design/system';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import { FeedErrorDetail } from './FeedErrorDetail';
import { openOfflinePages } from './OfflineSwitchBanner';
import { PageContent } from './PageContent';
import { usePageContext } from './PageContext';
import { PageHeader } from './PageHeader';
import { useNetworkStatus } from './useNetworkStatus';

interface Props {
  /** Tries again what could not be loaded. */
  refresh?: () => void;
}

/** Stands for addresses that lead nowhere and for content that cannot be loaded. */
export function NotFoundPage({ refresh }: Props) {
  const { setClassName } = usePageContext();
  const { isOfflineMode } = useNetworkStatus();
  const texts = useTexts();
  useEffect(() => setClassName(['notFound']), [setClassName]);
  return (
    <>
      <PageHeader title={texts.get('notfound.title')} />
      <PageContent>
        {isOfflineMode && isOfflinePagesEnabled() ? (
          <OfflineNotFoundContent />
        ) : (
          <FeedErrorDetail errorMessage={texts.get('notfound.content')} onReloadClick={refresh} />
        )}
      </PageContent>
    </>
  );
}

function OfflineNotFoundContent() {
  const texts = useTexts();
  const action = texts.get('offline.not-found-page.action');
  return (
    <Column>
      <ConnectionOffIcon width={64} height={64} data-testid="not-found-offline-connection-icon" />
      <h2>{texts.get('offline.not-found-page.title')}</h2>
      <p>{texts.get('offline.not-found-page.body')}</p>
      <Button type="button" aria-label={action} onClick={openOfflinePages}>
        {action}
      </Button>
    </Column>
  );
}

const Column = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  padding: 48px 24px;
  text-align: center;

  button {
    max-width: 300px;
  }
`;
