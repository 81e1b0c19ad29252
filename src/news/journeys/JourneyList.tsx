/*
 * Lists journeys as rows of buttons, optionally led by a row for the introducing page. The list
 * keeps no selection of its own: the caller passes the current id and learns of a click through
 * the callback, so a row turns active when new props arrive. Under a journey's title stands one
 * status line, worked out from its step counts. Styles differ between desktop and phones through a
 * class on an ancestor.
 */
import { useEffect, useRef } from 'react';
import styled, { css } from 'styled-components';
import { App } from '@/core/app';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { calmScroll } from '@/core/ui/scroll';
import { decodeHTML } from '@/core/util/html';
import {
  CheckCircleAltIcon,
  ChevronLeftIcon,
  ChevronRightIcon,
  cx,
  DotIcon,
  designTokens,
} from '@/design/system';
import type { JourneyRecord } from './JourneysApi';
import { countSteps, isCompleted } from './journeys';

interface JourneyListProps {
  journeys: JourneyRecord[];
  /** Of the page that introduces the journeys; its row comes first. */
  title: string;
  showNavigatorTitle: boolean;
  /**
   * Undefined marks the introducing page as the current one, so its row is active if it is shown.
   */
  journeyId?: string;
  /** Without an id for the row of that page. */
  onClick: (journeyId?: string) => void;
}

export function JourneyList({ journeys, title, showNavigatorTitle, journeyId, onClick }: JourneyListProps) {
  const list = useRef<HTMLDivElement>(null);
  // Runs once after mounting, so a later change of journey doesn't move the list. The scroll waits
  // for the next frame, and "nearest" leaves a row that is already in view where it is. Without an
  // active row nothing happens.
  useEffect(() => {
    const active = list.current?.querySelector('.active-item');
    requestAnimationFrame(() => active?.scrollIntoView({ behavior: calmScroll(), block: 'nearest' }));
  }, []);

  return (
    <StyledJourneyListWrapper ref={list}>
      {showNavigatorTitle && (
        <>
          <Row
            type="button"
            data-testid="journey-list-title"
            className={cx(!journeyId && 'active-item')}
            aria-current={!journeyId}
            onClick={() => onClick()}
          >
            <RowTitle>{decodeHTML(title)}</RowTitle>
            <Chevron />
          </Row>
          {!App.isMobile && <Line />}
        </>
      )}
      <StyledJourneyList>
        {journeys.map((journey) => (
          <JourneyListItem
            key={journey.journeyId}
            journey={journey}
            isActive={journey.journeyId === journeyId}
            onClick={onClick}
          />
        ))}
      </StyledJourneyList>
    </StyledJourneyListWrapper>
  );
}

interface JourneyListItemProps {
  journey: JourneyRecord;
  isActive: boolean;
  onClick: (journeyId: string) => void;
}

/**
 * The row hands its own id to the callback, whereas the title row calls the same callback with
 * none.
 */
function JourneyListItem({ journey, isActive, onClick }: JourneyListItemProps) {
  const { journeyId, title } = journey;
  return (
    <li>
      <Row
        type="button"
        data-testid={journeyId}
        className={cx(isActive && 'active-item')}
        aria-current={isActive}
        onClick={() => onClick(journeyId)}
      >
        <span>
          <RowTitle>{decodeHTML(title)}</RowTitle>
          <StepInfo>{describeSteps(journey)}</StepInfo>
        </span>
        <Chevron />
      </Row>
    </li>
  );
}

const INFO = 'journeys.navigator.journey.step-info';

/**
 * The order decides: new steps win over completion, and completion over progress. With 5 steps, 2
 * read and none fresh in a journey not completed, the text gets [2, 5]; with 1 fresh it gets 1 and
 * the mark for new steps instead.
 */
function describeSteps(journey: JourneyRecord) {
  const { all, read, fresh } = countSteps(journey);
  if (fresh > 0) {
    return (
      <>
        <NewMark />
        {i18n.get(`${INFO}.new-step`, fresh)}
      </>
    );
  }
  if (isCompleted(journey)) {
    return (
      <>
        <CompletedMark />
        {i18n.get(`${INFO}.completed`)}
      </>
    );
  }
  return i18n.get(`${INFO}.ongoing`, [read, all]);
}

/** On phones a row opens a page above this one. */
function Chevron() {
  if (!App.isMobile) return null;
  // The arrow follows the direction of the interface, pointing left where it reads from right to
  // left.
  const Icon = isInterfaceRtl() ? ChevronLeftIcon : ChevronRightIcon;
  return <StyledChevron as={Icon} aria-hidden="true" />;
}

/**
 * Read while the module loads, so it has to precede the styled templates; the components above
 * touch those styles only when they render.
 */
const { color, radius, type } = designTokens;

/**
 * On the desktop it takes 30% of the row and stays in view while the page scrolls, until one of
 * the media queries returns it to the normal flow.
 */
const StyledJourneyListWrapper = styled.div`
  box-sizing: border-box;
  width: 100%;

  .desktop & {
    position: sticky;
    top: 176px;
    flex: 0 0 30%;
    width: 30%;
    padding: 8px;
    border: 1px solid ${color.neutralBorderWeak};
    border-radius: ${radius[8]};
    background: ${color.neutralBackgroundSurface};

    /* In a low or narrow window nothing would remain of what stands beside it. */
    @media (max-height: 500px), (max-width: 639px) {
      position: static;
    }

    @media (max-width: 639px) {
      box-sizing: border-box;
      width: auto;
      margin-block-end: 16px;
    }
  }
`;

/**
 * On the desktop the rows scroll by themselves. A window 800px high allows them 550px; one 400px
 * high still allows 250px, because the larger value counts. The introducing row stands outside
 * this list and doesn't scroll with it.
 */
const StyledJourneyList = styled.ul`
  margin: 0;
  padding: 0;
  list-style: none;

  .desktop & {
    max-height: max(250px, 100vh - 250px);
    overflow-y: auto;
  }
`;

/**
 * The function puts off reading RowTitle until the styles are worked out. RowTitle is a constant
 * declared further down, so naming it directly would throw while the module loads.
 */
const activeRow = css`
  background: ${color.primaryBackgroundWeak};

  .desktop & ${() => RowTitle} {
    color: ${color.primaryTextStrong};
    font: ${type.ui.titleLarge};
  }
`;

/**
 * The active rule comes last so that its background also holds against the hover and phone rules
 * above it.
 */
const Row = styled.button`
  display: flex;
  gap: 12px;
  align-items: center;
  justify-content: space-between;
  box-sizing: border-box;
  width: 100%;
  min-height: 56px;
  padding: 12px 16px;
  border: 0;
  border-radius: ${radius[6]};
  background: none;
  color: ${color.neutralTextStrong};
  text-align: start;
  cursor: pointer;

  > span {
    min-width: 0;
  }

  &:hover {
    background: ${color.neutralBackgroundBase};
  }

  /* The list around it scrolls, and would cut it off. */
  &:focus-visible {
    outline-offset: -2px;
  }

  .mobile & {
    border-bottom: 1px solid ${color.neutralBorderWeak};
    border-radius: 0;
    background: ${color.neutralBackgroundSurface};
  }

  &.active-item,
  .mobile &.active-item {
    ${activeRow}
  }
`;

/**
 * Titles are cut after two lines; the clamp needs the box display, the vertical orientation and
 * the hidden overflow together.
 */
const RowTitle = styled.span`
  display: -webkit-box;
  overflow: hidden;
  font: ${type.ui.titleMiddle};
  overflow-wrap: anywhere;
  -webkit-box-orient: vertical;
  -webkit-line-clamp: 2;
`;

const StepInfo = styled.span`
  display: flex;
  gap: 6px;
  align-items: center;
  margin-top: 4px;
  color: ${color.neutralTextMedium};
  font: ${type.ui.bodySmall};
`;

const Line = styled.hr`
  margin: 8px 0;
  border: 0;
  border-top: 1px solid ${color.neutralBorderWeak};
`;

const NewMark = styled(DotIcon)`
  width: 8px;
  height: 8px;
  color: ${color.criticalIconVivid};
`;

const CompletedMark = styled(CheckCircleAltIcon)`
  width: 16px;
  height: 16px;
  color: ${color.successIconVivid};
`;

/**
 * The svg is just a base: the icon given through "as" is rendered in its place with these styles.
 * It may not shrink, so a long title can't squeeze it.
 */
const StyledChevron = styled.svg`
  flex-shrink: 0;
  width: 12px;
  height: 12px;
  color: ${color.neutralIconMedium};
`;
