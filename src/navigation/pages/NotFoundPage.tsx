import { useEffect } from 'react';
import { isOutage } from '@/api/errors';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { parseInternalLink } from '@/core/ui/links';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import { FeedErrorDetail } from './FeedErrorDetail';
import { PageContent } from './PageContent';
import { usePageContext } from './PageContext';
import { PageHeader } from './PageHeader';
import { usePageRouter } from './PageHostRouter';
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
  const { path } = usePageRouter();
  const title = isOutage(error)
    ? (findMenuTitle(path, AuthMgr.getMenu()) ?? texts.get('app.title'))
    : texts.get('notfound.title');
  useEffect(() => identify({ classes: ['notFound'] }), [identify]);
  return (
    <>
      <PageHeader title={title} />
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

/** The menu knows what a page is called that has not come. */
function findMenuTitle(path: string, nodes: MenuNode[]): string | undefined {
  for (const { target, config, children } of nodes) {
    const link = parseInternalLink(null, target?.url, true);
    const isHere = link && `${path}/`.startsWith(`${link}/`);
    const title = isHere
      ? i18n.getContent(config?.localization)?.title
      : findMenuTitle(path, children?.data ?? []);
    if (title) return title;
  }
  return undefined;
}
