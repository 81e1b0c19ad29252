import type { ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Card, designTokens, Flyout, IconGhostButton, InfoIcon } from '@/design/system';
import { formatDurationPadded } from '../../formats';

const TEXTS = 'video-insights';

interface VideoInsightsMetricsProps {
  totalPlays: number;
  uniquePlays: number;
  /** Of the film, in all; the other figure tells how much of it is watched. */
  durationInSeconds: number;
  playTimeInPercent: number;
}

export function VideoInsightsMetrics(props: VideoInsightsMetricsProps) {
  const { totalPlays, uniquePlays, durationInSeconds, playTimeInPercent } = props;
  const playTime = formatDurationPadded((durationInSeconds * playTimeInPercent) / 100);
  return (
    <Metrics>
      <InsightsMetricCard name="total-plays" placement="top-start">
        {totalPlays}
      </InsightsMetricCard>
      <InsightsMetricCard name="unique-plays" placement="top">
        {uniquePlays}
      </InsightsMetricCard>
      <InsightsMetricCard name="play-time" placement="top-end">
        {playTime} ({playTimeInPercent}%)
      </InsightsMetricCard>
    </Metrics>
  );
}

interface MetricProps {
  name: 'total-plays' | 'unique-plays' | 'play-time';
  /** On which side of its button the explanation has room. */
  placement: 'top-start' | 'top' | 'top-end';
  children: ReactNode;
}

/** One figure, and what it means. */
function InsightsMetricCard({ name, placement, children }: MetricProps) {
  const texts = useTexts();
  const explanation = texts.get(`${TEXTS}.metrics.${name}.label`);
  return (
    <Metric>
      <Label>
        {texts.get(`${TEXTS}.metrics.${name}`)}
        <Flyout content={explanation} placement={placement} onClicking className="ds-tooltip">
          <IconGhostButton type="button" variant="secondary" icon={<InfoIcon />} title={explanation} />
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
