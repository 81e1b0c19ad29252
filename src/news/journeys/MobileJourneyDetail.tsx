import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { DesignThemeProvider } from '@/design/system';
import { PageHeader } from '@/frame/header/PageHeader';
import { useJourneyAddress } from './addresses';
import { JourneyEmptyState } from './JourneyEmptyState';
import { JourneySteps } from './JourneySteps';
import { useJourneysOverview } from './journeys';
import { mobileGround } from './layout';

/** One journey as a page of its own. */
export function MobileJourneyDetail() {
  const { journeyId, stepId } = useJourneyAddress();
  const { data: overview, refetch } = useJourneysOverview();
  const journey = overview?.journeys.find((each) => each.journeyId === journeyId);
  const key = 'journeys.navigator.error.journey-not-available';
  return (
    <>
      <PageHeader title={journey?.title} data-testid="journey-page-header" />
      <div className="page-content scrolling no-bottom-padding">
        <DesignThemeProvider>
          {journey ? (
            <StyledMobileJourneyDetailWrapper className="mobile-journey-detail-wrapper">
              <JourneySteps journey={journey} refetchJourneys={refetch} stepToScrollTo={stepId} />
            </StyledMobileJourneyDetailWrapper>
          ) : (
            <JourneyEmptyState
              title={i18n.get(`${key}.title`)}
              description={i18n.get(`${key}.description`)}
            />
          )}
        </DesignThemeProvider>
      </div>
    </>
  );
}

const StyledMobileJourneyDetailWrapper = styled.div`
  min-height: 100%;
  ${mobileGround}
`;
