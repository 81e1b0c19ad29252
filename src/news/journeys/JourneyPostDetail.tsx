/*
 * Lays out one step of a journey: headline, rich text and a footer with the date of receipt. Title
 * and text come from the translation hook, together with the control that switches them, so the
 * three stay in agreement. That control appears in one place, either beside the headline or in the
 * footer.
 */
import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { formatDate } from '@/core/text/dates';
import { DetailStyledMeta, StyledPost } from '../detail/detailParts';
import { isTranslationOnTop } from '../feed/canTranslate';
import { StyledFeedHeadline } from '../feed/postParts';
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { RichText } from '../richtext/RichText';
import type { JourneyPostRecord } from './JourneyPostView';
import { useTranslatedStep } from './translation';

export function JourneyPostDetail({ post }: { post: JourneyPostRecord }) {
  const { isPreview, receivedAt } = post;
  const { displayTitle, displayContent, toggle } = useTranslatedStep(post);
  // Both places test this one value, so the control can't show twice or get lost.
  const isAtTop = isTranslationOnTop();
  // A preview shows the current time even if the record has a date. So does a record without a
  // date, since formatDate would otherwise have nothing to format.
  const date = formatDate((!isPreview && receivedAt) || new Date(), {
    dateTimeSeparator: i18n.get('post.meta.date.at'),
  });
  return (
    <FullscreenPreviewWrapper>
      <StyledPost className="journey-post-detail" tabIndex={0}>
        <HeaderRow>
          {displayTitle && (
            <StyledFeedHeadline className="journey-post-headline">
              <span dir="auto">{displayTitle}</span>
            </StyledFeedHeadline>
          )}
          {isAtTop && toggle}
        </HeaderRow>
        <RichText content={displayContent} classes="news-detail-post-content" dir="auto" />
        <footer>
          {!isAtTop && toggle}
          <DetailStyledMeta className="journey-post-meta">
            <p>
              {i18n.get('journeys.post.meta.received')} <time dateTime={receivedAt}>{date}</time>
            </p>
          </DetailStyledMeta>
        </footer>
      </StyledPost>
    </FullscreenPreviewWrapper>
  );
}

/**
 * Aligned to the top, so the control stays level with the first line of a headline that wraps.
 */
const HeaderRow = styled.header`
  display: flex;
  gap: 16px;
  align-items: flex-start;
  justify-content: space-between;
  margin-bottom: 15px;

  .journey-post-headline {
    font-size: 25px;
    line-height: 1.2;
  }
`;
