/*
 * Renders the pill that opens the filter sheet, with a badge for the number of chosen values, and
 * the sheet itself beside it. The choices come from useOpenFilters; only whether the sheet is open
 * is kept here.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { Badge, FilterIcon } from '@/design/system';
import { FilterPill } from './FilterPill';
import { MobileFilterSheet } from './MobileFilterSheet';
import { useOpenFilters } from './useOpenFilters';

/** Shows while there is something to choose, or something chosen to take back. */
export function MobileFilterButton() {
  const texts = useTexts();
  const { total, offered } = useOpenFilters();
  const [isOpen, setIsOpen] = useState(false);
  // An open sheet keeps the button mounted: otherwise, clearing the last value while nothing is
  // offered would remove the sheet under the user's finger.
  if (total === 0 && !isOpen && offered.length === 0) return null;
  return (
    <>
      <FilterPill
        isActive={total > 0}
        icon={<FilterIcon />}
        aria-expanded={isOpen}
        aria-label={texts.get('search.filters.a11y.open')}
        onClick={() => setIsOpen(true)}
      >
        {total > 0 && (
          <Badge variant="primary" value={total} a11yDescription={texts.get('search.filters.a11y.count')} />
        )}
      </FilterPill>
      <MobileFilterSheet isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}
