/*
 * Shows the introduction from the same query as the navigator, under a header of its own. While
 * the query is pending a loader stands in for the page.
 */
import { i18n } from '@/core/i18n';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { PageHeader } from '@/frame/header/PageHeader';
import { useJourneyNavigator } from './journeys';
import { StyledJourneyNavigatorContentPageMobile } from './layout';
import { NavigatorContent } from './NavigatorContent';

/** What introduces the journeys, as a page of its own on phones. */
export function JourneyNavigatorContentPage() {
  const { data: navigator, isPending } = useJourneyNavigator();
  if (isPending) return <LoaderComponent />;
  const { title = '', content } = i18n.getContent(navigator?.localization) ?? {};
  // False also when the query ended without data. The header then stays untitled and the content
  // is null, as opposed to the empty string for a published page without text.
  const isPublished = navigator?.published === true;
  return (
    <>
      <PageHeader title={isPublished ? title : ''} data-testid="journey-page-header" />
      <div className="page-content scrolling no-bottom-padding">
        <NavigatorContent
          title={title}
          content={isPublished ? (content ?? '') : null}
          Place={StyledJourneyNavigatorContentPageMobile}
        />
      </div>
    </>
  );
}
