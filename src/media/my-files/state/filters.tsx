/*
 * Holds the search text, the chosen categories and the sort orders in one context that the
 * library's parts read and change. The state lives in the provider, so it lasts as long as that
 * stays mounted, and each provider has its own. The host's restriction only passes through, and
 * effectiveCategories joins it with the person's choice.
 */
import { createContext, type ReactNode, useMemo, useState } from 'react';
import { DEFAULT_SORT, type SortOption } from '../data/sorting';
import { useRequiredContext } from './required';

interface FilterSearchSort {
  /** The kinds of files that the host can use. */
  restrictedFileTypes: readonly string[];
  /**
   * Empty means that nothing is chosen, and effectiveCategories then falls back to the
   * restriction.
   */
  filtersSelected: readonly string[];
  setFiltersSelected: (categories: readonly string[]) => void;
  search: string;
  setSearch: (text: string) => void;
  /**
   * Files and collections are sorted apart: changing one order leaves the other.
   */
  filesSortBy: SortOption;
  setFilesSortBy: (option: SortOption) => void;
  collectionsSortBy: SortOption;
  setCollectionsSortBy: (option: SortOption) => void;
}

const FilterSearchSortContext = createContext<FilterSearchSort | undefined>(undefined);

export const useFilterSearchSortContext = (): FilterSearchSort =>
  useRequiredContext(
    FilterSearchSortContext,
    'useFilterSearchSortContext must be used within FilterSearchSortContextProvider',
  );

interface FilterSearchSortContextProviderProps {
  /**
   * Should be the same array from one render to the next, since a new one renews the context value
   * and redraws its readers.
   */
  restrictedFileTypes: readonly string[];
  children: ReactNode;
}

/** What the lists are narrowed to, and their order. */
export function FilterSearchSortContextProvider(props: FilterSearchSortContextProviderProps) {
  const { restrictedFileTypes, children } = props;
  const [filtersSelected, setFiltersSelected] = useState<readonly string[]>([]);
  const [search, setSearch] = useState('');
  const [filesSortBy, setFilesSortBy] = useState<SortOption>(DEFAULT_SORT);
  const [collectionsSortBy, setCollectionsSortBy] = useState<SortOption>(DEFAULT_SORT);
  // The setters are missing from the dependencies because React keeps them the same for the life
  // of the component.
  const value = useMemo(
    () => ({
      restrictedFileTypes,
      filtersSelected,
      setFiltersSelected,
      search,
      setSearch,
      filesSortBy,
      setFilesSortBy,
      collectionsSortBy,
      setCollectionsSortBy,
    }),
    [restrictedFileTypes, filtersSelected, search, filesSortBy, collectionsSortBy],
  );
  return <FilterSearchSortContext value={value}>{children}</FilterSearchSortContext>;
}

/** The restriction of the host holds as long as the person has chosen nothing. */
export const effectiveCategories = ({
  filtersSelected,
  restrictedFileTypes,
}: Pick<FilterSearchSort, 'filtersSelected' | 'restrictedFileTypes'>): readonly string[] =>
  filtersSelected.length > 0 ? filtersSelected : restrictedFileTypes;
