import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { formatDate } from '@/core/text/dates';
import { decodeHTML } from '@/core/util/html';
import { DetailStyledMeta, StyledPost } from '../detail/detailParts';
import { StyledFeedHeadline } from '../feed/postParts';
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { RichText } from '../richtext/RichText';
import type { JourneyPostRecord } from './JourneyPostView';
import {
  isToggleAtTop,
  JourneyStepTranslationToggle,
  keepWindowInPlace,
  useJourneyStepTranslation,
} from './translation';

export function JourneyPostDetail({ post }: { post: JourneyPostRecord }) {
  const { id, title, content, isPreview, receivedAt } = post;
  const texts = useJourneyStepTranslation({ initialTitle: decodeHTML(title), initialContent: content });
  const toggle = (
    <JourneyStepTranslationToggle
      stepId={id}
      isTranslated={texts.isTranslated}
      onTranslatedContent={(translation) =>
        keepWindowInPlace(() => texts.handleTranslatedContent(translation))
      }
      onOriginalContent={() => keepWindowInPlace(texts.handleOriginalContent)}
    />
  );
  const isAtTop = isToggleAtTop();
  const date = formatDate((!isPreview && receivedAt) || new Date(), {
    dateTimeSeparator: i18n.get('post.meta.date.at'),
  });
  return (
    <FullscreenPreviewWrapper>
      <StyledPost className="journey-post-detail" tabIndex={0}>
        <HeaderRow>
          {texts.displayTitle && (
            <StyledFeedHeadline className="journey-post-headline">
              <span dir="auto">{texts.displayTitle}</span>
            </StyledFeedHeadline>
          )}
          {isAtTop && toggle}
        </HeaderRow>
        <RichText content={texts.displayContent} classes="news-detail-post-content" dir="auto" />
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
