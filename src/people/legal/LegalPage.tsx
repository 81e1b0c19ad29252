/*
 * Shows the one document whose slug is in the route. It reads the same cached query as the list of
 * documents and picks its record from it, so coming from that list can show the text without
 * waiting. Loading, a missing document and the text itself are told apart in that order, and the
 * reading direction follows the document's localization.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { i18n, isContentRtl } from '@/core/i18n';
import { plainText } from '@/core/util/html';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { FullscreenPreviewWrapper, RichText } from '@/news/richtext';
import { legalConfigQuery } from './legalConfigQuery';

/** One legal document of the tenant. */
export function LegalPage() {
  const { id } = useRouteParameters<'id'>();
  const texts = useTexts();
  const { identify } = usePageContext();
  const { data, isLoading, error, refetch } = useQuery({
    ...legalConfigQuery,
    // The route parameter is called id but is compared with the slug: "imprint" finds the record
    // with that slug, whatever its id.
    select: ({ items }) => items?.find(({ slug }) => slug === id),
  });
  const isRtl = isContentRtl(data?.localization);
  // Stands before the early returns because hooks must run in the same order on every render. It
  // runs again when the direction becomes known with the data.
  useEffect(() => {
    identify({ classes: ['legalPage', isRtl && 'content-direction-rtl'], properties: { id: 'legalPage' } });
  }, [identify, isRtl]);

  if (isLoading) return <PageLoading />;
  // Covers both a failed request and a slug that no record has; error is set only in the first
  // case. Data from an earlier load stays on show if a later reload fails.
  if (!data) return <NotFoundPage refresh={refetch} error={error} />;
  const { title, content = '' } = i18n.getContent(data.localization) ?? {};
  return (
    <>
      <PageHeader title={plainText(title) || texts.get('legal.title')} />
      <LegalPageContent data-testid="legalPage" onPullToRefresh={refetch}>
        <FullscreenPreviewWrapper>
          <RichText content={content} dir={isRtl ? 'rtl' : 'ltr'} />
        </FullscreenPreviewWrapper>
      </LegalPageContent>
    </>
  );
}

/**
 * Styles the element with the class scroller inside the page content, not the outer element.
 */
const LegalPageContent = styled(PageContent)`
  .scroller {
    box-sizing: border-box;
    max-width: 640px;
    margin: 0 auto;
    padding: 24px 16px;
    font-size: 16px;
    line-height: 1.6;
  }
`;
