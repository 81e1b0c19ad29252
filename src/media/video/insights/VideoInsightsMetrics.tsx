/*
 * Shows three figures on a film as cards: all plays, unique plays, and how long it is watched. The
 * caller supplies the wording through `describe`, which is asked once per card on each render, so
 * this code holds no text keys. The play time is worked out here from the film's length and a
 * percentage.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { Card, designTokens, Flyout, IconGhostButton, InfoIcon } from '@/design/system';
import { formatDurationPadded } from '../../formats';

/**
 * The modal builds its text keys from these names, so renaming one means renaming its texts as
 * well.
 */
type Figure = 'total-plays' | 'unique-plays' | 'play-time';

interface VideoInsightsMetricsProps {
  totalPlays: number;
  uniquePlays: number;
  /** Of the film, in all; the other figure tells how much of it is watched. */
  durationInSeconds: number;
  /**
   * On a scale of 100, not a fraction: it is divided by 100 for the time and printed as it is
   * before the percent sign.
   */
  playTimeInPercent: number;
  /** How a figure is called, and what it means. */
  describe: (figure: Figure) => { text: string; infoText: string };
}

export function VideoInsightsMetrics(props: VideoInsightsMetricsProps) {
  const { totalPlays, uniquePlays, durationInSeconds, playTimeInPercent, describe } = props;
  // A film of 200 seconds watched at 25 percent gives 50 seconds.
  const playTime = formatDurationPadded((durationInSeconds * playTimeInPercent) / 100);
  return (
    <Metrics data-testid="video-insights">
      <InsightsMetricCard {...describe('total-plays')} infoTextPlacement="top-start">
        {totalPlays}
      </InsightsMetricCard>
      <InsightsMetricCard {...describe('unique-plays')} infoTextPlacement="top">
        {uniquePlays}
      </InsightsMetricCard>
      <InsightsMetricCard {...describe('play-time')} infoTextPlacement="top-end">
        {playTime} ({playTimeInPercent}%)
      </InsightsMetricCard>
    </Metrics>
  );
}

interface InsightsMetricCardProps {
  text: string;
  infoText: string;
  /** On which side of its button the explanation has room. */
  infoTextPlacement: 'top-start' | 'top' | 'top-end';
  children: ReactNode;
}

/** One figure, and what it means. */
function InsightsMetricCard({ text, infoText, infoTextPlacement, children }: InsightsMetricCardProps) {
  // The explanation opens on a click, and the same text is the title of the button.
  return (
    <Metric>
      <Label>
        {text}
        <Flyout content={infoText} placement={infoTextPlacement} onClicking className="ds-tooltip">
          <IconGhostButton type="button" variant="secondary" icon={<InfoIcon />} title={infoText} />
        </Flyout>
      </Label>
      <Value>{children}</Value>
    </Metric>
  );
}

const Metrics = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 24px;

  @media (max-width: 640px) {
    gap: 12px;
  }
`;

/**
 * Cards start from 160 pixels and share what is left; those that no longer fit move to the next
 * line.
 */
const Metric = styled(Card)`
  flex: 1 1 160px;
  padding: 16px;
`;

const Label = styled.div`
  display: flex;
  gap: 4px;
  align-items: center;
  margin-block-end: 8px;
  color: ${designTokens.color.neutralTextMedium};
  font-size: 14px;
`;

const Value = styled.div`
  font-weight: 600;
  font-size: 20px;
  line-height: 28px;
`;
