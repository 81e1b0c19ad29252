import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { useMobileSearchState } from './mobileSearchState';
import { useSectionFilters } from './sectionFilters';

/** The filters of the open section: what its results suggest, and what is chosen. */
export function useOpenFilters() {
  const { sections } = useSearchDefinitions();
  const { activeSection, results } = useMobileSearchState();
  const suggestions = results[activeSection]?.filterSuggestions ?? {};
  const keys = sections.find(({ id }) => id === activeSection)?.availableFilters ?? [];
  return {
    ...useSectionFilters(activeSection),
    suggestions,
    /** The keys of those with something to choose. */
    offered: keys.filter((key) => suggestions[key]?.length),
  };
}
