import { i18n } from '@/core/i18n';
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { RichText } from '../richtext/RichText';
import { JourneyEmptyState } from './JourneyEmptyState';
import { StyledJourneyNavigatorContentPage, StyledJourneyNavigatorContentWithSidebar } from './layout';

interface NavigatorContentProps {
  title: string;
  /** Null until the branch has published it. */
  content: string | null;
  /** Stands beside the list of journeys. */
  isPanel?: boolean;
}

/** What introduces the journeys. */
export function NavigatorContent({ title, content, isPanel }: NavigatorContentProps) {
  const key = 'journeys.navigator.error.navigator-not-available';
  if (content === null) {
    return (
      <JourneyEmptyState
        noBackground
        title={i18n.get(`${key}.title`, title)}
        description={i18n.get(`${key}.description`)}
      />
    );
  }
  const text = (
    <FullscreenPreviewWrapper>
      <RichText content={content} />
    </FullscreenPreviewWrapper>
  );
  if (!isPanel) return <StyledJourneyNavigatorContentPage>{text}</StyledJourneyNavigatorContentPage>;
  return (
    <StyledJourneyNavigatorContentWithSidebar $noBorder={!content}>
      {text}
    </StyledJourneyNavigatorContentWithSidebar>
  );
}
