/*
 * Draws the outline of a section while its results load: a heading, four hits and a button. Screen
 * readers skip it, so whoever shows it has to say that something is loading, as
 * MobileSectionResults does with its label.
 */
import { Bar } from '../parts/Bar';

/**
 * Widths of the text lines in each row. They serve as React keys too, so no two may be equal.
 */
const LINES = [220, 140, 260, 180];

export const SectionResultsPlaceholder = () => (
  <div className="placeholder" data-testid="section-results-skeleton" aria-hidden="true">
    <div className="row" data-testid="skeleton-header">
      <Bar width={96} height={24} />
      <Bar width={24} height={24} />
    </div>
    {[1, 2, 3, 4].map((position) => (
      <div key={position} className="row" data-testid="skeleton-result">
        <Bar width={60} height={60} />
        <div className="lines">
          {LINES.map((width) => (
            <Bar key={width} width={width} height={12} />
          ))}
        </div>
      </div>
    ))}
    <div className="row centered" data-testid="skeleton-button">
      <Bar width={120} height={18} />
      <Bar width={40} height={40} isRound />
    </div>
  </div>
);
