import { type QueryClient, skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import type { FilterOption } from '../types';

interface SectionFilterState {
  /** The ids of the chosen values, by the key of their filter. */
  filters: Record<string, string[]>;
  /** What was chosen keeps its title when the results no longer suggest it. */
  displayTitles: Record<string, string>;
}

const NOTHING_CHOSEN: SectionFilterState = { filters: {}, displayTitles: {} };

/** What is chosen in a section. It outlives the page for as long as the results do. */
export function useSectionFilters(sectionId: string) {
  const cache = useQueryClient();
  const queryKey = ['filters', sectionId];
  const { data = NOTHING_CHOSEN } = useQuery<SectionFilterState>({
    queryKey,
    queryFn: skipToken,
    initialData: NOTHING_CHOSEN,
  });
  const { filters, displayTitles } = data;
  const getFilterValues = (key: string): string[] => filters[key] ?? [];
  return {
    activeFilters: filters,
    displayTitles,
    total: Object.values(filters).flat().length,
    getFilterValues,
    appendValue(key: string, { id, title }: FilterOption): void {
      cache.setQueryData<SectionFilterState>(queryKey, {
        filters: { ...filters, [key]: [...new Set([...getFilterValues(key), id])] },
        displayTitles: { ...displayTitles, [id]: title },
      });
    },
    removeValue(key: string, { id }: FilterOption): void {
      const { [key]: values = [], ...others } = filters;
      const rest = values.filter((value) => value !== id);
      const { [id]: _title, ...titles } = displayTitles;
      cache.setQueryData<SectionFilterState>(queryKey, {
        filters: rest.length > 0 ? { ...filters, [key]: rest } : others,
        displayTitles: titles,
      });
    },
    clearAll(): void {
      cache.setQueryData<SectionFilterState>(queryKey, NOTHING_CHOSEN);
    },
  };
}

export const countSectionFilters = (cache: QueryClient, sectionId: string): number =>
  Object.values(cache.getQueryData<SectionFilterState>(['filters', sectionId])?.filters ?? {}).flat().length;
