/*
 * Draws a horizontal bar chart of the leading traffic sources of a post, with help and a tooltip
 * for each row. TopSources fixes one percentage scale from the first group and hands it to the
 * rows along with the total, so that their lengths can be compared. Each Source turns visits into
 * lengths on that scale, while Shares writes the same visits as text, once for the tooltip and
 * once for screen readers. The platform choice comes from the caller and no state is held here.
 * The caller must not pass a total of zero, as every share is divided by it.
 */
import { type CSSProperties, useId } from 'react';
import { useTexts } from '@/core/adapters';
import { isInterfaceRtl } from '@/core/i18n';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { Tooltip } from '@/design/system';
import { percentOf } from './figures';
import { HelpFlyoutButton } from './HelpFlyoutButton';
import { sourceTexts } from './sourceTexts';
import type { TrafficPlatform, TrafficSourceGroup, TrafficSources } from './trafficSources';

/**
 * With 'all' nothing is filtered; a platform name leaves only the visits of that platform in view.
 */
export type SelectedPlatform = TrafficPlatform | 'all';

/**
 * Sources beyond this number are left out of the chart but still count in the total, so the rows
 * shown need not add up to 100 percent.
 */
const MOST = 5;
/**
 * Percentage points between two lines of the scale.
 */
const TICK = 25;
/**
 * The order in which the parts of a stick are drawn; the literal types let each entry index a
 * group directly.
 */
const STICKS = ['mobile', 'desktop'] as const;

interface TopSourcesProps {
  traffic: TrafficSources;
  selected: SelectedPlatform;
}

/** Where most visits come from: a stick for each source, on one scale. */
export function TopSources({ traffic, selected }: TopSourcesProps) {
  const texts = useTexts();
  const titleId = useId();
  // Relies on the groups arriving with the most visited first; otherwise a later stick could run
  // past the end of the scale.
  const largest = percentOf(traffic.groups[0]?.totalVisits ?? 0, traffic.total);
  // Rounded up to the next whole tick: a largest share of 40 gives ceil(40 / 25) = 2 and a scale
  // of 50. The platform choice plays no part, so the axis stays put when somebody switches.
  const scale = TICK * Math.ceil(largest / TICK);
  // One more than the number of steps, because zero has a line too: a scale of 50 gives 0, 25 and
  // 50.
  const ticks = Array.from({ length: scale / TICK + 1 }, (_, index) => index * TICK);
  return (
    <figure className="top-sources" data-testid="post-statistics-multichannel" aria-labelledby={titleId}>
      <figcaption id={titleId}>{texts.get('MultiChannelBarChart.title')}</figcaption>
      <div className="top-sources__graph">
        <div className="top-sources__scale" aria-hidden="true">
          {ticks.map((tick) => (
            <span
              key={tick}
              style={{ insetInlineStart: `${percentOf(tick, scale)}%` }}
              data-testid={`post-statistics-multichannel-background-lines-${tick}`}
            >
              {texts.get('editor.toolbar.post-statistics.percent', tick)}
            </span>
          ))}
        </div>
        <ul aria-label={texts.get('MultiChannelBarChart.label')}>
          {traffic.groups.slice(0, MOST).map((group) => (
            <Source key={group.name} group={group} total={traffic.total} scale={scale} selected={selected} />
          ))}
        </ul>
      </div>
    </figure>
  );
}

interface SourceProps {
  group: TrafficSourceGroup;
  total: number;
  scale: number;
  selected: SelectedPlatform;
}

function Source({ group, total, scale, selected }: SourceProps) {
  const { name } = group;
  const { label, help, helpLabel } = sourceTexts(useTexts(), name);
  // Ids of the stick, its legend and its label all grow from the group name, so a name may occur
  // only once among the groups.
  const id = `post-statistics-multichannel-stick-${name}`;
  // The same element goes into the tooltip and into the hidden label, so what is seen and what is
  // read aloud cannot drift apart.
  const shares = <Shares group={group} total={total} selected={selected} />;
  return (
    <li>
      <div className="top-sources__name" data-testid="post-statistics-multichannel-medium-name">
        <span id={`${id}-legend`}>{label}</span>
        <HelpFlyoutButton
          label={helpLabel}
          text={help}
          data-testid="post-statistics-multichannel-medium-name-tooltip-button"
        />
      </div>
      <Tooltip
        placement={isInterfaceRtl() ? 'top-end' : 'top-start'}
        className="top-sources__tooltip"
        content={
          <>
            <b>{label}</b>
            {shares}
          </>
        }
      >
        <div
          id={id}
          data-testid={id}
          className="top-sources__stick"
          role="img"
          aria-labelledby={`${id}-legend ${id}-label`}
        >
          <span id={`${id}-label`} className="a11y-description">
            {shares}
          </span>
          {STICKS.map((platform) => {
            const isShown = selected === 'all' || selected === platform;
            // First the share of all visits, then its length on the scale: 30 of 100 visits on a
            // scale of 50 fill 60 percent of the row. A platform not selected keeps its element
            // with a width of 0. Visits from unknown clients are in neither part, so both together
            // may be shorter than the total share.
            const width = isShown ? percentOf(percentOf(group[platform], total), scale) : 0;
            return (
              <span
                key={platform}
                className={`traffic-platform--${platform}`}
                style={{ '--share': `${width}%` } as CSSProperties}
                data-testid={`${id}-${platform}`}
              />
            );
          })}
        </div>
      </Tooltip>
    </li>
  );
}

/**
 * Numbers are shares of all visits and need no scale.
 */
type SharesProps = Omit<SourceProps, 'scale'>;

/** The same in numbers. */
function Shares({ group, total, selected }: SharesProps) {
  const texts = useTexts();
  // Measured against the visits of the whole post, not of this source, and rounded to the nearest
  // whole: 1 of 3 reads 33.
  const share = (visits: number) =>
    texts.get('editor.toolbar.post-statistics.percent', Math.round(percentOf(visits, total)));
  const platform = (name: TrafficPlatform) =>
    texts.get(`editor.toolbar.post-statistics.traffic.visits.${name}`);
  // With one platform chosen, its name is written out next to the icon; in the full view below,
  // the icons carry the names as labels instead.
  if (selected !== 'all') {
    return (
      <span className="top-sources__shares">
        <IconGlyph name={selected} /> {platform(selected)} {share(group[selected])}
      </span>
    );
  }
  return (
    <>
      <span className="top-sources__shares">
        {texts.get('editor.toolbar.statistics.views')} {share(group.totalVisits)}
      </span>
      <span className="top-sources__shares">
        <IconGlyph name="mobile" label={platform('mobile')} /> {share(group.mobile)}{' '}
        <IconGlyph name="desktop" label={platform('desktop')} /> {share(group.desktop)}
      </span>
    </>
  );
}
