import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isOffline } from '@/core/connection';
import { Logger } from '@/core/logger';
import { type AppTheme, getOfflineTheme } from '@/core/theme/app-theme';
import type { ThemedBranch } from '@/core/ui/theme';
import { useDebounce } from '@/design/shared/hooks';
import { AppThemeScope, appThemeStore } from '@/design/shared/theme';
import { Button, ConnectionOffIcon, EmptyState, PageIcon } from '@/design/system';
import { getHeaderImage, getHeaderImageFileName } from '@/native/header-image';
import { getOfflineItem, getOfflinePages, type OfflinePageEntry } from '@/native/offline-store';
import { BottomActionBanner } from './BottomActionBanner';
import { PageContent } from './PageContent';
import { PageHeader } from './PageHeader';
import { RichContent } from './RichContent';
import { followConnection } from './useNetworkStatus';

const REOPEN_DELAY = 1000;

/** The pages that the user saved for reading without a connection. */
export function OfflineOverviewPage() {
  const [pages, setPages] = useState<OfflinePageEntry[]>([]);
  const [selected, setSelected] = useState<OfflinePageEntry | null>(null);

  useEffect(() => {
    getOfflinePages().then(setPages, Logger.error);
    void showStoredLogo();
    return onBackButton(() => setSelected(null));
  }, []);

  return (
    <AppThemeScope>
      {selected ? (
        <PageHeader isOfflinePage withLogo={false} title={selected.title} onBack={() => setSelected(null)} />
      ) : (
        <PageHeader isOfflinePage withLogo title="" />
      )}
      <Content $padding={selected ? (selected.showPageBackground === false ? '0' : '15px 16px') : '24px 0'}>
        {selected ? (
          <OfflinePageContent pageId={selected.id} />
        ) : (
          <OfflinePagesList pages={pages} onSelect={setSelected} />
        )}
      </Content>
      <ConnectionStatusBanner />
    </AppThemeScope>
  );
}

interface ListProps {
  pages: OfflinePageEntry[];
  onSelect: (page: OfflinePageEntry) => void;
}

function OfflinePagesList({ pages, onSelect }: ListProps) {
  const texts = useTexts();
  if (pages.length === 0) {
    return (
      <EmptyState
        title={texts.get('offline.empty.title')}
        body={texts.get('offline.empty.body')}
        icon={<OfflineEmptyIllustration />}
      />
    );
  }
  return (
    <>
      <Heading>{texts.get('offline.overview.page.title')}</Heading>
      <List>
        {pages.map((page) => (
          <li key={page.id}>
            <Button
              type="button"
              variant="secondary"
              icon={<PageIcon />}
              aria-label={page.title}
              onClick={() => onSelect(page)}
            >
              {page.title}
            </Button>
          </li>
        ))}
      </List>
    </>
  );
}

function OfflinePageContent({ pageId }: { pageId: string }) {
  const [content, setContent] = useState<string>();
  useEffect(() => {
    let isCurrent = true;
    void getOfflineItem(pageId).then((stored) => isCurrent && setContent(stored));
    return () => {
      isCurrent = false;
    };
  }, [pageId]);
  return <div aria-live="polite">{content && <RichContent content={content} />}</div>;
}

function ConnectionStatusBanner() {
  const [isConnected, setConnected] = useState(false);
  const [isVisible, setVisible] = useState(true);
  const isShown = useDebounce(isVisible, isVisible ? REOPEN_DELAY : 0);
  const texts = useTexts();

  useEffect(() => {
    let isFirst = true;
    return followConnection((connected) => {
      setConnected(connected);
      if (!isFirst) setVisible(true);
      isFirst = false;
    });
  }, []);

  if (!isVisible || !isShown) return null;
  const common = {
    ariaRole: 'presentation',
    ariaLive: 'assertive',
    withSafeArea: true,
    handleClose: () => setVisible(false),
  } as const;
  if (!isConnected) {
    const icon = <ConnectionOffIcon width={24} height={24} data-testid="switch-banner-connection-icon" />;
    return <BottomActionBanner {...common} icon={icon} body={texts.get('offline.banner-offline.body')} />;
  }
  return (
    <BottomActionBanner
      {...common}
      body={texts.get('offline.banner-online.body')}
      actionTitle={texts.get('offline.banner-online.action')}
      action={() => App.reload()}
    />
  );
}

function OfflineEmptyIllustration() {
  return (
    <svg aria-hidden="true" width="126" height="126" viewBox="0 0 126 126" fill="none">
      <rect x="46" y="14" width="58" height="78" rx="8" fill="#e4e7ec" transform="rotate(8 75 53)" />
      <rect x="20" y="30" width="62" height="82" rx="8" fill="#fff" stroke="#98a2b3" strokeWidth="2" />
      <path d="M32 48h38M32 60h38M32 72h24" stroke="#98a2b3" strokeWidth="4" strokeLinecap="round" />
    </svg>
  );
}

/**
 * Without a connection the tenant's logo comes from the device. So may its address, since no session and no
 * theme have been loaded.
 */
async function showStoredLogo(): Promise<void> {
  if (!(await isOffline())) return;
  const stored = await getOfflineTheme<AppTheme & ThemedBranch>();
  const address = appThemeStore.get().logoURL || stored?.logo?.icon?.url || stored?.image?.icon?.url;
  const logoURL = address && (await getHeaderImage(getHeaderImageFileName(address)));
  if (logoURL) appThemeStore.set({ ...appThemeStore.get(), logoURL });
}

function onBackButton(callback: () => void): () => void {
  const listener = import('@/native/plugins').then((plugins) =>
    plugins.App.addListener('backButton', callback),
  );
  return () => void listener.then((handle) => handle.remove());
}

const Content = styled(PageContent)<{ $padding: string }>`
  background: ${({ theme }) => theme.colors.backgroundSecondary};

  .scroller {
    padding: ${({ $padding }) => $padding};
  }
`;

const Heading = styled.h2`
  margin: 16px;
`;

const List = styled.ul`
  display: grid;
  gap: 8px;
  margin: 0;
  padding: 0 16px;
  list-style: none;
`;
