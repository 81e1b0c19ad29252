import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { Badge, FilterIcon } from '@/design/system';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { FilterPill } from './FilterPill';
import { MobileFilterSheet } from './MobileFilterSheet';
import { useMobileSearchState } from './mobileSearchState';
import { useSectionFilters } from './sectionFilters';

/** Shows while there is something to choose, or something chosen to take back. */
export function MobileFilterButton() {
  const texts = useTexts();
  const { sections } = useSearchDefinitions();
  const { activeSection, results } = useMobileSearchState().state;
  const { total } = useSectionFilters(activeSection);
  const [isOpen, setIsOpen] = useState(false);

  const suggestions = results[activeSection]?.filterSuggestions;
  const keys = sections.find(({ id }) => id === activeSection)?.availableFilters ?? [];
  if (total === 0 && !isOpen && !keys.some((key) => suggestions?.[key]?.length)) return null;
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
