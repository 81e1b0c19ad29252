/*
 * Shows the total visits of a post, a bar that divides them between phones and desktops, and the
 * leading sources below. TrafficChart owns the platform choice: PlatformBar reports a press
 * through onSelect, and the resulting selection flows down to both the bar and TopSources, so they
 * show the same filter. The visits come from useTrafficSources. A total of zero leads to a plain
 * notice, which also keeps TopSources from dividing by zero.
 */
import { type CSSProperties, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { Announcement } from '@/design/shared/Announcement';
import { cx } from '@/design/system';
import { formatFigure } from './figures';
import { trackStatistics, useTrafficSources } from './queries';
import { FigureLine, StatisticsSection } from './StatisticsSection';
import { type SelectedPlatform, TopSources } from './TopSources';
import './traffic.css';
import type { TrafficPlatform, TrafficSources } from './trafficSources';

/** Phones stand first here. */
const PLATFORMS = ['mobile', 'desktop'] as const;
/**
 * Keyed by platform, so that select can look up the event to track without a case for each.
 */
const EVENTS = {
  mobile: 'PostStatisticsPlatformClickMobile',
  desktop: 'PostStatisticsPlatformClickDesktop',
} as const;

/** All visits, and with what people came. */
export function TrafficChart({ postId }: { postId: string }) {
  const texts = useTexts();
  const { query, traffic } = useTrafficSources(postId);
  const [chosen, setChosen] = useState<SelectedPlatform>('all');
  // A platform without visits gets neither a part of the bar nor a legend entry.
  const present = PLATFORMS.filter((platform) => traffic.platforms[platform].percentage > 0);
  // A refresh may have taken the chosen one away.
  const selected = present.length > 1 ? chosen : 'all';
  // Pressing the selected platform again returns to the full view. Only choosing a platform is
  // tracked, not clearing the choice.
  const select = (platform: TrafficPlatform) => {
    if (selected === platform) {
      setChosen('all');
      return;
    }
    setChosen(platform);
    trackStatistics(EVENTS[platform], postId);
  };
  const label = texts.get('editor.toolbar.post-statistics.traffic.visits.total');
  return (
    <StatisticsSection queries={[query]} className="post-statistics-traffic">
      {traffic.total === 0 ? (
        <>
          <div className="traffic-bar traffic-bar--empty" />
          <small>{texts.get('editor.toolbar.post-statistics.traffic.nodata')}</small>
        </>
      ) : (
        <>
          <FigureLine
            label={label}
            figure={traffic.total}
            data-testid="post-statistics-traffic-chart-total-visits"
          />
          <Announcement>{`${label} ${formatFigure(traffic.total)}`}</Announcement>
          <PlatformBar traffic={traffic} present={present} selected={selected} onSelect={select} />
          <TopSources traffic={traffic} selected={selected} />
        </>
      )}
    </StatisticsSection>
  );
}

interface PlatformBarProps {
  traffic: TrafficSources;
  /** Those that anybody has come with. */
  present: TrafficPlatform[];
  selected: SelectedPlatform;
  onSelect: (platform: TrafficPlatform) => void;
}

/** One bar of two parts. Each can be looked at alone, by pressing it or its name. */
function PlatformBar({ traffic, present, selected, onSelect }: PlatformBarProps) {
  const texts = useTexts();
  // With a single platform there is nothing to choose between: this yields false, and spreading
  // false adds no props, so the button stays without a handler or pressed state. Otherwise the bar
  // part and its legend entry get the same props, and while one platform is selected the other
  // leaves the tab order.
  const buttonFor = (platform: TrafficPlatform) =>
    present.length > 1 && {
      'aria-pressed': platform === selected,
      onClick: () => onSelect(platform),
      tabIndex: selected === 'all' || selected === platform ? 0 : -1,
    };
  // Shared by bar and legend, so both parts of a platform are marked as hidden together.
  const look = (platform: TrafficPlatform) =>
    cx(
      `traffic-platform--${platform}`,
      selected !== 'all' && selected !== platform && 'traffic-platform--hidden',
    );
  // The legend entry carries this id and the bar part, which has no text of its own, is named by
  // it.
  const legendId = (platform: TrafficPlatform) => `post-statistics-traffic-chart-percentage-${platform}`;
  return (
    <>
      <div className="traffic-bar">
        {present.map((platform) => {
          const { percentage } = traffic.platforms[platform];
          // With shares of 33 and 67, choosing the first makes the widths 100 and 0. The data
          // attribute below keeps the real 33, whatever the width.
          const width = selected === 'all' ? percentage : selected === platform ? 100 : 0;
          return (
            <button
              key={platform}
              type="button"
              aria-labelledby={legendId(platform)}
              className={cx('traffic-bar__part', look(platform))}
              style={{ '--share': `${width}%` } as CSSProperties}
              data-traffic-chart-bar-percentage={percentage}
              data-testid={`post-statistics-traffic-chart-bar-${platform}`}
              {...buttonFor(platform)}
            />
          );
        })}
      </div>
      <div className="traffic-legend">
        {present.map((platform) => (
          <button
            key={platform}
            type="button"
            id={legendId(platform)}
            className={cx('traffic-legend__entry', look(platform))}
            {...buttonFor(platform)}
          >
            {texts.get(`editor.toolbar.post-statistics.traffic.visits.${platform}`)}{' '}
            {texts.get('editor.toolbar.post-statistics.percent', traffic.platforms[platform].percentage)}
          </button>
        ))}
      </div>
    </>
  );
}
