import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { scrollToPageTop } from '@/core/ui/scroll';
import { ALL_SECTIONS } from '../state/address';
import { NO_TOTALS, type SearchTotals, useSectionTotals } from '../state/totals';
import type { SortingOption } from '../types';
import { useSectionFilters } from './sectionFilters';

/** What the parts of the phones' search share. It ends with the page. */
interface MobileSearchState extends SearchTotals {
  /** The id of a section, or "all" for some of each. */
  activeSection: string;
  setActiveSection: (id: string) => void;
  query: string;
  setQuery: (query: string) => void;
  /** Another text stands in the field, and waits for a pause. */
  isTyping: boolean;
  setIsTyping: (isTyping: boolean) => void;
  /** By section. */
  sorting: Record<string, SortingOption | undefined>;
  setSorting: (sorting: Record<string, SortingOption | undefined>) => void;
}

const State = createContext<MobileSearchState>({
  ...NO_TOTALS,
  activeSection: ALL_SECTIONS,
  setActiveSection: () => {},
  query: '',
  setQuery: () => {},
  isTyping: false,
  setIsTyping: () => {},
  sorting: {},
  setSorting: () => {},
});

export const useMobileSearchState = (): MobileSearchState => useContext(State);

export function MobileSearchStateProvider({ children }: { children: ReactNode }) {
  const [activeSection, setActiveSection] = useState(ALL_SECTIONS);
  const [query, setQuery] = useState('');
  const [isTyping, setIsTyping] = useState(false);
  const [sorting, setSorting] = useState<MobileSearchState['sorting']>({});
  const totals = useSectionTotals(query);
  const { chosen } = useSectionFilters(activeSection);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other results begin with the first of them
  useEffect(() => void scrollToPageTop(), [activeSection, query, sorting, chosen]);
  const state = useMemo(
    () => ({
      ...totals,
      ...{ activeSection, setActiveSection, query, setQuery, isTyping, setIsTyping, sorting, setSorting },
    }),
    [totals, activeSection, query, isTyping, sorting],
  );
  return <State value={state}>{children}</State>;
}
