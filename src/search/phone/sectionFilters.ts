import { type QueryClient, skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import type { FilterOption } from '../types';

/**
 * The chosen values, by the key of their filter. They keep their titles when the results no longer suggest them. A
 * filter without any is left out.
 */
type ChosenFilters = Record<string, FilterOption[]>;

const NOTHING_CHOSEN: ChosenFilters = {};

const keyOf = (sectionId: string) => ['search-filters', sectionId];
const count = (chosen: ChosenFilters): number => Object.values(chosen).flat().length;

/** What is chosen in a section. It outlives the page for as long as the results do. */
export function useSectionFilters(sectionId: string) {
  const cache = useQueryClient();
  const { data: chosen = NOTHING_CHOSEN } = useQuery<ChosenFilters>({
    queryKey: keyOf(sectionId),
    queryFn: skipToken,
    initialData: NOTHING_CHOSEN,
  });
  const choose = (next: ChosenFilters) => cache.setQueryData<ChosenFilters>(keyOf(sectionId), next);
  return {
    chosen,
    total: count(chosen),
    /** As a request carries them. */
    filters: Object.fromEntries(
      Object.entries(chosen).map(([key, values]) => [key, values.map(({ id }) => id)]),
    ),
    /** Adds a value, or takes it back. */
    toggle(key: string, option: FilterOption): void {
      const { [key]: values = [], ...others } = chosen;
      const rest = values.filter(({ id }) => id !== option.id);
      const next = rest.length < values.length ? rest : [...values, option];
      choose(next.length > 0 ? { ...chosen, [key]: next } : others);
    },
    clearAll: () => choose(NOTHING_CHOSEN),
  };
}

export const countSectionFilters = (cache: QueryClient, sectionId: string): number =>
  count(cache.getQueryData<ChosenFilters>(keyOf(sectionId)) ?? NOTHING_CHOSEN);
