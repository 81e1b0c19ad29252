import type { ReactNode } from 'react';
import { isContentRtl } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { NothingHere } from '@/navigation/pages/NothingHere';
import { PageContent } from '@/navigation/pages/PageContent';
import { FullscreenPreviewWrapper } from '@/news/media/FullscreenPreviewWrapper';
import { TrackingContext } from '@/news/TrackingContext';
import { getShownText, isContentDocument, type PageInstallation, type PageRecord } from './records';
import { OnPageSearchBar } from './search/OnPageSearchBar';
import { useOnPageSearch } from './search/useOnPageSearch';
import { useAddressAnchor } from './useAddressAnchor';

/** What both kinds of pages are drawn from. */
export interface PageRendererProps {
  installation: PageInstallation;
  page: PageRecord;
  refresh: () => Promise<void>;
}

interface PageBodyProps extends PageRendererProps {
  /** Draws the text, and calls `onShown` each time it stands there with its widgets. */
  children: (onShown: () => void) => ReactNode;
}

/** What editors leave where nothing was written. */
const BLANK = /^(?:<\/?(?:p|br)\b[^>]*>|&nbsp;|\s)*$/;

/** The frame around the text of a page: what searches, refreshes and enlarges there. */
export function PageBody({ installation, page, refresh, children }: PageBodyProps) {
  const search = useOnPageSearch();
  const { searchTerm, showPageSearch, textVersion, endSearch, pageRootRef, setPageRoot } = search;
  const showAnchor = useAddressAnchor();
  const onShown = () => {
    search.afterContentRender();
    showAnchor();
  };
  const { contents } = isContentDocument(page) ? page : installation;
  const isRtl = isContentRtl(contents);
  const origin = { utm_medium: PostReferrerSource.LINK, utm_campaign: `staticPage_${installation.id}` };
  return (
    <>
      {showPageSearch && (
        <OnPageSearchBar
          key={textVersion}
          searchTerm={searchTerm}
          pageRootRef={pageRootRef}
          onClose={endSearch}
        />
      )}
      <PageContent
        className={isRtl ? 'content-direction-rtl' : undefined}
        // A text keeps its own direction in an interface of the other one.
        dir={isRtl ? 'rtl' : 'ltr'}
        setScrollerRef={setPageRoot}
        tabletHasStaticPadding
        onPullToRefresh={async () => {
          endSearch();
          await refresh();
        }}
      >
        <TrackingContext value={origin}>
          <FullscreenPreviewWrapper>{children(onShown)}</FullscreenPreviewWrapper>
          {BLANK.test(getShownText(contents)) && <NothingHere />}
        </TrackingContext>
      </PageContent>
    </>
  );
}
