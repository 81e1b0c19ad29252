import { useEffect } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { holdInView } from '@/core/ui/holdInView';
import { calmScroll } from '@/core/ui/scroll';
import { decodeHTML } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';
import { designTokens, JourneyIcon } from '@/design/system';
import { JourneyStepItem } from './JourneyStepItem';
import { type JourneyRecord, JourneysApi } from './JourneysApi';
import { hasUnreadMarker, isReceived } from './journeys';

interface JourneyStepsProps {
  journey: JourneyRecord;
  refetchJourneys: () => unknown;
  stepToScrollTo?: string;
}

const journeysApi = new JourneysApi();
const CARDS_SETTLED = 400;
const UNTIL_REFETCH = 5000;

/** A journey as a time line: the steps that have arrived, and the one that comes next. */
export function JourneySteps({ journey, refetchJourneys, stepToScrollTo }: JourneyStepsProps) {
  const { title, steps } = journey;
  const received = steps.filter(isReceived);
  const next = steps.find((step) => !isReceived(step));
  useStepInView(journey, stepToScrollTo);
  useReceipt(journey, refetchJourneys);

  const progress = i18n.get('journeys.navigator.journey.step-info.ongoing', [received.length, steps.length]);
  return (
    <StyledJourneyDetailWrapper className="journey-detail">
      <StyledJourneyTitleWrapper>
        <Badge aria-hidden="true">
          <JourneyIcon />
        </Badge>
        <div>
          <h2>{decodeHTML(title)}</h2>
          <p>{progress}</p>
        </div>
      </StyledJourneyTitleWrapper>
      {received.map((step, position) => (
        <JourneyStepItem key={step.id} step={step} index={position + 1} />
      ))}
      {next && <JourneyStepItem key={next.id} step={next} index={received.length + 1} upcoming />}
    </StyledJourneyDetailWrapper>
  );
}

/** Goes once to the step that the address names, or else to the first that is new. */
function useStepInView(journey: JourneyRecord, stepId?: string): void {
  const { journeyId, unreadMarker } = journey;
  const firstUnreadId = hasUnreadMarker(journey) ? unreadMarker?.firstUnreadId : undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the reader shall not be moved when the steps load again
  useEffect(() => {
    const id = stepId ?? firstUnreadId;
    if (!id) return;
    const end = new AbortController();
    // On phones the page is not there yet: it slides in, and then takes the focus, which ends all scrolling.
    const wait = stepId || App.isMobile ? CARDS_SETTLED : 0;
    const timer = setTimeout(() => {
      const step = document.getElementById(id);
      // The texts above it get their pictures only now.
      if (step) holdInView(step, { behavior: calmScroll(), block: 'start' }, end.signal);
    }, wait);
    return () => {
      clearTimeout(timer);
      end.abort();
    };
  }, [journeyId, stepId]);
}

/** Tells the platform that the new steps were seen, and a little later shows it in the list, too. */
function useReceipt(journey: JourneyRecord, refetchJourneys: () => unknown): void {
  useEffect(() => {
    if (!hasUnreadMarker(journey) || !journey.unreadMarker?.firstUnreadId) return;
    const receipt = new AbortController();
    const { signal } = receipt;
    let timer: ReturnType<typeof setTimeout>;
    journeysApi.markJourneyStepsAsRead(journey.journeyId, signal).then(
      () => {
        if (!signal.aborted) timer = setTimeout(refetchJourneys, UNTIL_REFETCH);
      },
      () => {
        if (!signal.aborted) showGrowl('Failed to fetch journeys', { type: 'error' });
      },
    );
    return () => {
      receipt.abort();
      clearTimeout(timer);
    };
  }, [journey, refetchJourneys]);
}

const { color, type } = designTokens;

const StyledJourneyDetailWrapper = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  gap: 24px;
  min-width: 0;

  .mobile & {
    gap: 12px;
  }
`;

const StyledJourneyTitleWrapper = styled.div`
  display: flex;
  gap: 16px;
  align-items: center;
  padding: 8px;

  .mobile & {
    padding: 16px;
    background: ${color.neutralBackgroundSurface};
  }

  h2 {
    margin: 0;
    color: ${color.neutralTextStrong};
    font: ${type.ui.display};
    overflow-wrap: anywhere;
  }

  p {
    margin: 2px 0 0;
    color: ${color.neutralTextMedium};
    font: ${type.ui.bodySmall};
  }
`;

const Badge = styled.span`
  display: grid;
  flex-shrink: 0;
  place-items: center;
  width: 48px;
  height: 48px;
  border-radius: 50%;
  background: ${color.primaryBackgroundVivid};
  color: ${color.primaryIconInverse};
  font-size: 24px;
`;
