/*
 * Loads the introducing page first and then the overview of journeys, and shows the list with
 * either a journey's steps or the introduction beside it. The address holds the selection: a click
 * changes the address, and the journey is looked up from it again. On phones the list stands alone
 * and a row opens an overlay.
 */
import { useEffect } from 'react';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { PageHeader } from '@/frame/header/PageHeader';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { usePageRouter } from '@/navigation/pages/PageHostRouter';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { NAVIGATOR_PATH, useJourneyAddress } from './addresses';
import { JourneyList } from './JourneyList';
import { JourneySteps } from './JourneySteps';
import {
  compareJourneys,
  isJourneyNavigatorEnabled,
  useJourneyNavigator,
  useJourneysOverview,
} from './journeys';
import {
  StyledJourneyNavigatorContentPage,
  StyledJourneyNavigatorContentWithSidebar,
  StyledJourneysNavigator,
} from './layout';
import { NavigatorContent } from './NavigatorContent';

/** The journeys of the reader, and what introduces them. */
export function JourneyNavigator() {
  const { data: navigator, isPending, error, refetch } = useJourneyNavigator();
  if (isPending) return <PageLoading />;
  // Asked once loading has ended, and before the missing data is judged, so a disabled navigator
  // gets the page without a retry.
  if (!isJourneyNavigatorEnabled()) return <NotFoundPage />;
  if (!navigator) return <NotFoundPage refresh={() => refetch()} error={error} />;
  // Without localized content the title falls back to an empty string. Content that is null counts
  // as unpublished below, even if the published flag is true.
  const { title = '', content } = i18n.getContent(navigator.localization) ?? {};
  return (
    <>
      <PageHeader title={title} data-testid="journey-page-header" />
      <div className="page-content scrolling no-bottom-padding">
        <JourneyNavigatorMain
          title={title}
          content={content ?? ''}
          isNavigatorPublished={navigator.published === true && content !== null}
        />
      </div>
    </>
  );
}

interface JourneyNavigatorMainProps {
  title: string;
  content: string;
  isNavigatorPublished: boolean;
}

function JourneyNavigatorMain({ title, content, isNavigatorPublished }: JourneyNavigatorMainProps) {
  const { push, replace } = usePageRouter();
  const { journeyId, stepId } = useJourneyAddress();
  const { data: overview, isPending, refetch } = useJourneysOverview();
  const journeys = overview?.journeys ?? [];
  // Undefined while the overview loads or when it is empty, which keeps the effect below from
  // redirecting.
  const firstId = journeys[0]?.journeyId;

  // With an introduction published, the bare address is a valid place and stays. Otherwise the
  // reader is moved on to a journey once one is known. The effect stands above the early returns
  // because hooks must run in the same order on each render.
  useEffect(() => {
    // In place of this address, which would lead here again.
    if (!journeyId && !isNavigatorPublished && firstId) replace(`${NAVIGATOR_PATH}/${firstId}`);
  }, [journeyId, isNavigatorPublished, firstId, replace]);

  if (isPending) return <LoaderComponent />;
  const introduction = { title, content: isNavigatorPublished ? content : null };
  if (journeys.length === 0) {
    return <NavigatorContent {...introduction} Place={StyledJourneyNavigatorContentPage} />;
  }
  // For the id "a1" a phone opens detail-view/a1 as an overlay and the desktop pushes the address
  // ending in /a1. Without an id they go to "content" and to the bare address.
  const open = (id?: string) => {
    if (App.isMobile) {
      const page = id ? `detail-view/${id}` : 'content';
      NavigationMgr.goTo(`${NAVIGATOR_PATH}/${page}`, { forceOverlay: true });
    } else push(id ? `${NAVIGATOR_PATH}/${id}` : NAVIGATOR_PATH);
  };
  // An id that matches no journey leaves this undefined, and the desktop then shows the
  // introduction. The key on the steps gives another journey a fresh component, so no local state
  // carries over.
  const selected = journeys.find((journey) => journey.journeyId === journeyId);
  return (
    <StyledJourneysNavigator>
      <JourneyList
        journeys={[...journeys].sort(compareJourneys)}
        journeyId={journeyId}
        title={title}
        showNavigatorTitle={isNavigatorPublished}
        onClick={open}
      />
      {!App.isMobile && selected && (
        <JourneySteps
          key={selected.journeyId}
          journey={selected}
          refetchJourneys={refetch}
          stepToScrollTo={stepId}
        />
      )}
      {!App.isMobile && !selected && (
        <NavigatorContent {...introduction} Place={StyledJourneyNavigatorContentWithSidebar} />
      )}
    </StyledJourneysNavigator>
  );
}
