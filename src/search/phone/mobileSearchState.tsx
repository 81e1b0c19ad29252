import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef, useState } from 'react';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { scrollPageTo } from '@/navigation/scrollWindowTo';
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
  /** Where the results of all sections were left for those of one. */
  const left = useRef<{ query: string; top: number }>(undefined);
  useHistoryBackClose(activeSection !== ALL_SECTIONS, () => setActiveSection(ALL_SECTIONS), 'screen');
  // biome-ignore lint/correctness/useExhaustiveDependencies: other results begin with the first of them
  useEffect(() => {
    // Without results it may still be another page that is on top.
    const page = query && NavigationMgr.getTopPage()?.widget;
    if (!page) return;
    const isBack = activeSection === ALL_SECTIONS && left.current?.query === query;
    scrollPageTo((isBack && left.current?.top) || 0, page);
    if (isBack) left.current = undefined;
  }, [activeSection, query, sorting, chosen]);
  const state = useMemo(() => {
    const openSection = (id: string) => {
      const scroller = NavigationMgr.getTopPage()?.widget?.querySelector('.scrolling');
      if (id !== ALL_SECTIONS) left.current = { query, top: scroller?.scrollTop ?? 0 };
      setActiveSection(id);
    };
    const setters = { setActiveSection: openSection, setQuery, setIsTyping, setSorting };
    return { ...totals, activeSection, query, isTyping, sorting, ...setters };
  }, [totals, activeSection, query, isTyping, sorting]);
  return <State value={state}>{children}</State>;
}
