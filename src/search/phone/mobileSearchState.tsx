import {
  createContext,
  type Dispatch,
  type ReactNode,
  useContext,
  useEffect,
  useMemo,
  useReducer,
} from 'react';
import { scrollToPageTop } from '@/core/ui/scroll';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { ALL_SECTIONS } from '../state/address';
import { reduceSectionTotals, type SearchResults, type SectionResultsData } from '../state/totals';
import type { SortingOption } from '../types';
import { useSectionFilters } from './sectionFilters';

/** What the parts of the phones' search share. It ends with the page. */
interface MobileSearchState {
  /** The id of a section, or "all" for some of each. */
  activeSection: string;
  query: string;
  /** Another text stands in the field, and waits for a pause. */
  isTyping: boolean;
  /** What the sections have found so far. */
  results: SearchResults;
  /** By section. */
  activeSorting: Record<string, SortingOption | undefined>;
}

type MobileSearchAction =
  | { type: 'QUERY'; payload: string }
  | { type: 'TYPING'; payload: boolean }
  | { type: 'ACTIVE_SECTION'; payload: string }
  /** Without data: the section failed. */
  | { type: 'RESULTS'; payload: { sectionId: string; query: string; data?: SectionResultsData } }
  | { type: 'SORTING'; payload: SortingOption };

const START: MobileSearchState = {
  activeSection: ALL_SECTIONS,
  query: '',
  isTyping: false,
  results: {},
  activeSorting: {},
};

interface SharedState {
  state: MobileSearchState;
  dispatch: Dispatch<MobileSearchAction>;
}

const State = createContext<SharedState>({ state: START, dispatch: () => {} });

export const useMobileSearchState = (): SharedState => useContext(State);

export function MobileSearchStateProvider({ children }: { children: ReactNode }) {
  const { sections } = useSearchDefinitions();
  const [state, dispatch] = useReducer(
    (before: MobileSearchState, action: MobileSearchAction) => reduce(before, action, sections),
    START,
  );
  const { activeSection, query, activeSorting } = state;
  const { activeFilters } = useSectionFilters(activeSection);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other results begin with the first of them
  useEffect(() => void scrollToPageTop(), [activeSection, query, activeSorting, activeFilters]);
  const shared = useMemo(() => ({ state, dispatch }), [state]);
  return <State value={shared}>{children}</State>;
}

function reduce(
  state: MobileSearchState,
  { type, payload }: MobileSearchAction,
  sections: SearchSection[],
): MobileSearchState {
  switch (type) {
    case 'QUERY':
      return { ...state, query: payload, results: {} };
    case 'TYPING':
      return { ...state, isTyping: payload };
    case 'ACTIVE_SECTION':
      return { ...state, activeSection: payload };
    case 'SORTING':
      return { ...state, activeSorting: { ...state.activeSorting, [state.activeSection]: payload } };
    case 'RESULTS':
      // The totals of another text say nothing about this one.
      if (sections.length === 0 || payload.query !== state.query) return state;
      return { ...state, results: reduceSectionTotals(state.results, payload, sections) };
  }
}
