/*
 * Draws one step of a journey as a numbered card with its texts, its date and a button for
 * translation. useTranslatedStep holds the texts and hands back the button; the component decides
 * where that button goes. An upcoming step takes a shorter path and shows a label and its title,
 * without date, text or button. The same flag reaches the styled parts as $upcoming and makes
 * their borders dashed or their colours quieter.
 */
import type { ReactNode } from 'react';
import styled, { css } from 'styled-components';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { formatDate } from '@/core/text/dates';
import { DotIcon, designTokens } from '@/design/system';
import { isTranslationOnTop } from '../feed/canTranslate';
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { RichText } from '../richtext/RichText';
import type { JourneyStepRecord } from './JourneysApi';
import { isNew } from './journeys';
import { useTranslatedStep } from './translation';

const INFO = 'journeys.navigator.journey.step-info';

interface JourneyStepItemProps {
  step: JourneyStepRecord;
  /** Counts from 1. */
  index: number;
  /** Only its title is known to the reader. */
  upcoming?: boolean;
}

/**
 * The step's id becomes the DOM id by which JourneySteps finds the card to scroll to. The button
 * stands in the header or below the text, never in both, as the two places test isAtTop the
 * opposite way. The right-to-left class also needs isTranslated, because isContentRtl tells of the
 * reader's content language, not of the original text.
 */
export function JourneyStepItem({ step, index, upcoming = false }: JourneyStepItemProps) {
  // On phones a new text is applied directly; elsewhere undefined lets the hook's default step in,
  // which restores window.scrollY after the change.
  const { toggle, ...texts } = useTranslatedStep(step, App.isMobile ? (change) => change() : undefined);
  // Phones have too little width for the button beside the title.
  const isAtTop = !App.isMobile && isTranslationOnTop();
  const Card = App.isMobile ? StyledMobileJourneyStepWrapper : StyledJourneyStepWrapper;
  return (
    <Card id={step.id} $upcoming={upcoming}>
      <StyledStepNumber $upcoming={upcoming}>{index}</StyledStepNumber>
      <Header>
        <JourneyStepHeader
          upcoming={upcoming}
          title={texts.displayTitle}
          dateDetail={upcoming ? null : describeDate(step)}
        />
        {isAtTop && !upcoming && toggle}
      </Header>
      {!upcoming && (
        <Body className={texts.isContentRtl && texts.isTranslated ? 'content-direction-rtl' : undefined}>
          <FullscreenPreviewWrapper>
            <RichText content={texts.displayContent} dir="auto" />
          </FullscreenPreviewWrapper>
          {!isAtTop && toggle}
        </Body>
      )}
    </Card>
  );
}

interface JourneyStepHeaderProps {
  upcoming: boolean;
  title: string;
  dateDetail: ReactNode;
}

function JourneyStepHeader({ upcoming, title, dateDetail }: JourneyStepHeaderProps) {
  return (
    <div>
      {upcoming && <Detail>{i18n.get(`${INFO}.next`)}</Detail>}
      <StyledJourneyStepTitle $upcoming={upcoming}>{title}</StyledJourneyStepTitle>
      {dateDetail && <Detail>{dateDetail}</Detail>}
    </div>
  );
}

/**
 * A step that is received but not read shows the mark and receivedAt; once readAt is set, that
 * date takes over and the mark goes. The empty fallback satisfies the type: steps not yet received
 * come in as upcoming, and for those this is not called.
 */
function describeDate(step: JourneyStepRecord) {
  const date = (isNew(step) ? step.receivedAt : step.readAt) ?? '';
  return (
    <>
      {isNew(step) && <NewMark />}
      {i18n.get(`${INFO}.${isNew(step) ? 'received-on' : 'read-on'}`)}
      {'\u00a0'}
      <time dateTime={date}>{formatDate(date, { dateTimeSeparator: i18n.get('post.meta.date.at') })}</time>
    </>
  );
}

interface Look {
  $upcoming: boolean;
}

const { color, radius, type } = designTokens;

/**
 * The zero in minmax lets the text column shrink below its widest content, so a long line or
 * picture does not stretch the card.
 */
const card = css<Look>`
  display: grid;
  grid-template-columns: auto minmax(0, 1fr);
  column-gap: 16px;
  scroll-margin-top: 16px;
  border: 1px ${({ $upcoming }) => ($upcoming ? 'dashed' : 'solid')}
    ${color.neutralBorderWeak};
  background: ${({ $upcoming }) =>
    $upcoming ? color.neutralBackgroundBase : color.neutralBackgroundSurface};
`;

/**
 * The line fills the 24px gap that JourneySteps leaves between cards: its top is 24px plus the 1px
 * border above the padding box. Its start of 31px is 16px of padding plus half of the 32px number,
 * less half of its own 2px. Change these sizes together.
 */
const StyledJourneyStepWrapper = styled.section<Look>`
  ${card}

  position: relative;
  padding: 24px 24px 24px 16px;
  padding-inline: 16px 24px;
  border-radius: ${radius[8]};

  /* The time line, from card to card. */
  &::before {
    position: absolute;
    top: -25px;
    inset-inline-start: 31px;
    width: 2px;
    height: 24px;
    background: ${color.neutralBorderWeak};
    content: '';
  }
`;

/**
 * These rules must follow the shared card styles, since they override its scroll margin and its
 * side borders.
 */
const StyledMobileJourneyStepWrapper = styled.section<Look>`
  ${card}

  scroll-margin-top: 8px;
  padding: 16px;
  border-inline-width: 0;
`;

const StyledStepNumber = styled.span<Look>`
  display: grid;
  place-items: center;
  box-sizing: border-box;
  width: 32px;
  height: 32px;
  border: 1px solid ${color.primaryBackgroundMedium};
  border-radius: 50%;
  background: ${color.primaryBackgroundWeak};
  color: ${color.primaryTextStrong};
  font: ${type.ui.titleSmall};

  .mobile & {
    width: 40px;
    height: 40px;
  }

  ${({ $upcoming }) =>
    $upcoming &&
    css`
      border: 1px dashed ${color.neutralBorderMedium};
      background: ${color.neutralBackgroundSurface};
      color: ${color.neutralTextMedium};
    `}
`;

const Header = styled.header`
  display: flex;
  gap: 16px;
  align-items: flex-start;
  justify-content: space-between;
`;

const StyledJourneyStepTitle = styled.h3<Look>`
  margin: 4px 0 0;
  color: ${({ $upcoming }) => ($upcoming ? color.neutralTextMedium : color.neutralTextStrong)};
  font: ${type.ui.titleLarge};
  overflow-wrap: anywhere;
`;

const Detail = styled.p`
  display: flex;
  align-items: center;
  margin: 4px 0 0;
  color: ${color.neutralTextMedium};
  font: ${type.ui.bodySmall};
`;

const NewMark = styled(DotIcon)`
  width: 8px;
  height: 8px;
  margin-inline-end: 6px;
  color: ${color.criticalIconVivid};
`;

/** Beside the number on the desktop, below it on phones. */
const Body = styled.div`
  grid-column: 2;
  margin-top: 16px;
  color: ${color.neutralTextStrong};
  font-size: 16px;

  .mobile & {
    grid-column: 1 / -1;
  }
`;
