/*
 * Chooses the header buttons for readers from the kind of page, the platform and the flags. Home
 * pages can get the audio player and a search button, other pages the download button. The result
 * is a list in fixed order that may be empty. Player and download button are fetched through
 * onDemand, so their code is asked for apart from this module.
 */
import type { ReactNode } from 'react';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { openMobileSearch } from '@/frame/mobile/openMobileSearch';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import type { OfflineDownloadButtonProps } from '@/pages/offline/OfflineDownloadButton';

const MobileAudioPlayer = onDemand<{ portalKey: string }>(
  async () => (await load('mobileAudioPlayer')).MobileAudioPlayer,
);
const OfflineDownloadButton = onDemand<OfflineDownloadButtonProps>(
  async () => (await import('@/pages/offline/OfflineDownloadButton')).OfflineDownloadButton,
);

interface Page {
  isHome: boolean;
  /** What the device keeps for reading without a connection. */
  summary: OfflineDownloadButtonProps;
  portalKey: string;
}

/** What readers find in the header of a page, behind the buttons of editors. */
export function getHeaderActions({ isHome, summary, portalKey }: Page): ReactNode[] {
  // Home pages and downloads exclude each other, so the list holds two buttons at most: radio and
  // search.
  const hasRadio = App.isNative && isHome && FlagMgr.has('RADIO');
  const hasSearch = App.isMobile && isHome && FlagMgr.has('SEARCH_ICON_HEADER_MOBILE');
  // Of an empty page there is nothing to keep.
  const hasDownload = !isHome && summary.pageContent !== '' && isOfflinePagesEnabled();
  // A button that doesn't apply adds no entry, not even null, so the length of the list is the
  // number of buttons. The keys are needed because React gets them as an array.
  return [
    ...(hasRadio ? [<MobileAudioPlayer key="radio" portalKey={portalKey} />] : []),
    ...(hasSearch ? [<HeaderSearchButton key="search" />] : []),
    ...(hasDownload ? [<OfflineDownloadButton key="download" {...summary} />] : []),
  ];
}

function HeaderSearchButton() {
  return (
    <FlavorButton
      role="search"
      className="header-button statistics-link"
      char="S"
      label="Search"
      onClick={openMobileSearch}
    />
  );
}
