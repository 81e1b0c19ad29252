/*
 * Draws grey placeholders in the shape of the results, so that the page keeps its layout while
 * they load. The card skeletons reuse the class names of the real cards and thus take on their
 * spacing; changes to that markup should be followed here.
 */
import { Bar } from '../parts/Bar';

/**
 * Widths repeat, so the bars are keyed by their line and not by their width.
 */
const CARD_BARS = [176, 222, 176, 647, 647];

export const ResultCardsSkeleton = () =>
  [1, 2, 3].map((position) => (
    <div key={position} className="search-result-card">
      <Bar width={64} height={64} />
      <div className="text">
        {CARD_BARS.map((width, line) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a fixed drawing
          <Bar key={line} width={width} height={16} />
        ))}
      </div>
    </div>
  ));

/** Stands for a section, and for the list of them, while it loads. */
export const SearchResultsSkeleton = () => (
  <div className="search-skeleton" aria-hidden="true">
    <div className="search-skeleton-row">
      <Bar width={114} height={24} />
      <Bar width={80} height={18} />
    </div>
    <ResultCardsSkeleton />
    <div className="search-skeleton-row centered">
      <Bar width={100} height={18} />
      <Bar width={40} height={40} isRound />
      <Bar width={18} height={18} isRound />
    </div>
  </div>
);

/**
 * Each width is also the React key of its bar, so the values have to differ from each other.
 */
const PERSON_BARS = [182, 222, 120];

export const PeopleCardsSkeleton = () => (
  <div className="search-grid" aria-hidden="true">
    {[1, 2, 3, 4].map((position) => (
      <div key={position} className="search-person-card">
        <Bar width={64} height={64} isRound />
        <div className="text">
          {PERSON_BARS.map((width) => (
            <Bar key={width} width={width} height={16} />
          ))}
        </div>
      </div>
    ))}
  </div>
);
