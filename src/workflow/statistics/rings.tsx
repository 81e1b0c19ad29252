/*
 * Shows two ring charts with their figures: how many people confirmed a post, and how many were
 * reached. Both set a count against the number of people with access to the channel and leave the
 * percentage to Ring. AcknowledgementRing takes its count from the post itself, ReachRing from the
 * post stats. Each hides itself when its figure does not apply, and Ring draws nothing while the
 * number of people is unknown or zero.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { useAccessorCount } from '@/news/data/installations';
import { newsApi } from '@/news/data/NewsApi';
import type { PostRecord } from '@/news/model/records';
import { DonutChart } from './DonutChart';
import { isActive, percentReached } from './figures';
import { usePostStats } from './queries';
import { FigureLine, StatisticsSection } from './StatisticsSection';

interface AcknowledgementRingProps {
  post: UseQueryResult<PostRecord>;
  postId: string;
}

/** How many have confirmed that they have read the post, of those who can see it. */
export function AcknowledgementRing({ post, postId }: AcknowledgementRingProps) {
  const texts = useTexts();
  // Defaults cover the time before the post is loaded.
  const { channelID = '', acknowledgements } = post.data ?? {};
  const isOn = isActive(post.data, 'acknowledging');
  // Asked for only when acknowledging is active and the channel is known.
  const accessors = useAccessorCount(channelID, isOn && channelID !== '');
  if (!isOn) return null;
  const acknowledged = acknowledgements?.total ?? 0;
  // Without a channel the accessor query never runs, so the section is not given it to watch. The
  // count of confirmations is still shown then, just without a ring.
  return (
    <StatisticsSection
      queries={channelID ? [post, accessors] : [post]}
      className="post-statistics-acknowledge-chart-block"
      data-testid="post-statistics-acknowledge-chart-block"
    >
      <Ring
        value={acknowledged}
        total={accessors.data}
        colour="#1D8713"
        score="DonutAcknowledgement.score"
        attribute="data-acknowledge-chart-value"
      />
      <div className="post-statistics-lines">
        <FigureLine
          label={texts.get('DonutAcknowledgement.actual')}
          figure={acknowledged}
          data-actual-acknowledge-value={acknowledged}
        />
        {!App.isMobile && (
          <a
            className="post-statistics-acknowledgement-download-link"
            data-testid="post-statistics-acknowledgement-download-link"
            href={newsApi.getAcknowledgementsCSVLink(postId)}
          >
            <IconGlyph name="download" /> {texts.get('editor.toolbar.acknowledgement.export.download-csv')}
          </a>
        )}
      </div>
    </StatisticsSection>
  );
}

/** How many have seen the post, of those who can. */
export function ReachRing({ channelId, postId }: { channelId: string; postId: string }) {
  const texts = useTexts();
  const accessors = useAccessorCount(channelId);
  const stats = usePostStats(postId);
  const visitors = stats.data?.registeredVisitors;
  // False once the channel is known to have nobody, or the stats have arrived without a number of
  // visitors. Data that is still missing counts as true, so the section stays for loading and
  // failed queries. Zero visitors is a number and gives a ring at 0 percent.
  const isCounted = accessors.data !== 0 && (!stats.data || typeof visitors === 'number');
  // Waits until both queries are at rest, so the block does not vanish in the middle of a refresh
  // that may bring figures.
  if (!isCounted && !accessors.isFetching && !stats.isFetching) return null;
  return (
    <StatisticsSection
      queries={[accessors, stats]}
      className="post-statistics-donut-chart-block"
      data-testid="post-statistics-donut-chart-block"
    >
      <Ring
        value={visitors ?? 0}
        total={accessors.data}
        colour="#006CFF"
        score="DonutReach.tooltip.score"
        attribute="data-visitors-donut-chart-value"
      />
      <div className="post-statistics-lines">
        <FigureLine
          label={texts.get('DonutReach.tooltip.actual')}
          figure={visitors ?? 0}
          data-visitors-actual-visitors-value={visitors}
        />
        <FigureLine
          label={texts.get('DonutReach.tooltip.potential')}
          figure={accessors.data ?? 0}
          data-visitors-potential-visitors-value={accessors.data}
        />
      </div>
    </StatisticsSection>
  );
}

interface RingProps {
  value: number;
  /**
   * Undefined until the accessor count is loaded.
   */
  total?: number;
  colour: string;
  /** The text that tells the percentage to those who do not see the ring. */
  score: string;
  /** Scripts of the company read the percentage there. */
  attribute: string;
}

/** Nothing without anybody to reach. */
function Ring({ value, total, colour, score, attribute }: RingProps) {
  const texts = useTexts();
  // Covers both undefined and 0, and so keeps the division below from having 0 as its divisor.
  if (!total) return null;
  // Rounded up and not capped: 3 of 7 give 43, 12 of 10 give 120. The chart receives the raw value
  // and total instead.
  const percentage = percentReached(value, total);
  // The attribute gets this formatted text, not the bare number.
  const text = texts.get('editor.toolbar.post-statistics.percent', percentage);
  return (
    <div className="post-statistics-chart" {...{ [attribute]: text }}>
      <DonutChart value={value} total={total} colour={colour} />
      <span role="img" aria-label={texts.get(score, percentage)}>
        {text}
      </span>
    </div>
  );
}
