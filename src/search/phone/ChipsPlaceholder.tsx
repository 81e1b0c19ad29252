/*
 * Draws four bars where the section chips will stand, hidden from assistive technology.
 */
import { Bar } from '../parts/Bar';

export const ChipsPlaceholder = () => (
  <div className="chips" data-testid="section-tabs-skeleton" aria-hidden="true">
    {[1, 2, 3, 4].map((position) => (
      <Bar key={position} width={96} height={44} />
    ))}
  </div>
);
