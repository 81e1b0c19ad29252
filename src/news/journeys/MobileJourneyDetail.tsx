/*
 * Shows the journey named by the page's address, or else a loader, an error with a retry, or a
 * notice that the journey is missing. The address gives the ids, the shared overview query gives
 * the data, and JourneySteps draws the result.
 */
import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { PageHeader } from '@/frame/header/PageHeader';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { useJourneyAddress } from './addresses';
import { JourneyEmptyState } from './JourneyEmptyState';
import { JourneySteps } from './JourneySteps';
import { useJourneysOverview } from './journeys';
import { mobileGround } from './layout';

/** One journey as a page of its own. */
export function MobileJourneyDetail() {
  const { journeyId, stepId } = useJourneyAddress();
  // JourneySteps has refetch among its effect's dependencies, so it must stay the same function
  // between renders, as it does in TanStack Query; a new one each time would report the visit
  // again.
  const { data: overview, isFetching, refetch } = useJourneysOverview();
  // Undefined while nothing has loaded as well as when no id matches, so the notice below also
  // asks for overview.
  const journey = overview?.journeys.find((each) => each.journeyId === journeyId);
  return (
    <>
      <PageHeader title={journey?.title} data-testid="journey-page-header" />
      <div className="page-content scrolling no-bottom-padding">
        {journey && (
          <StyledMobileJourneyDetailWrapper className="mobile-journey-detail-wrapper">
            <JourneySteps journey={journey} refetchJourneys={refetch} stepToScrollTo={stepId} />
          </StyledMobileJourneyDetailWrapper>
        )}
        {overview && !journey && <MissingJourney />}
        {!overview && isFetching && <LoaderComponent />}
        {!overview && !isFetching && <FeedErrorDetail onReloadClick={() => refetch()} />}
      </div>
    </>
  );
}

const MISSING = 'journeys.navigator.error.journey-not-available';

const MissingJourney = () => (
  <JourneyEmptyState title={i18n.get(`${MISSING}.title`)} description={i18n.get(`${MISSING}.description`)} />
);

const StyledMobileJourneyDetailWrapper = styled.div`
  min-height: 100%;
  ${mobileGround}
`;
