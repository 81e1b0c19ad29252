import { SearchFailure } from '../parts/SearchFailure';
import type { SearchEntry } from '../types';
import type { EntryLayout } from './entries/EntryThumbnail';
import { SearchEntryItem } from './entries/SearchEntryItem';
import { ResultsOrNotFound } from './entries/SearchNotFound';
import type { ResultKey } from './kinds';
import type { ResultSet } from './resultSets';
import { SearchLoadMore } from './SearchLoadMore';
import type { SearchResultSets } from './useSearchResults';

export type PageLayout = Exclude<EntryLayout, 'flyout'>;

interface ResultListProps {
  search: SearchResultSets;
  kind: ResultKey;
  layout: PageLayout;
}

/** Everything that has been found of one kind, or why there is nothing. */
export function ResultList({ search, kind, layout }: ResultListProps) {
  const { data, query } = search;
  const set = data[kind];
  if (hasFailed(set)) return <SearchFailure onRetry={search.retry} />;
  return (
    <ResultsOrNotFound query={query} entries={set?.entries ?? []}>
      <ResultEntries search={search} kind={kind} layout={layout} />
      <MoreOf search={search} kind={kind} layout={layout} />
    </ResultsOrNotFound>
  );
}

export const hasFailed = (set?: ResultSet): boolean => set !== undefined && 'error' in set;

/** Of hits that the platform has not counted, those that are here. */
export const countHits = (set?: ResultSet): number => set?.total ?? set?.entries.length ?? 0;

interface ResultEntriesProps extends ResultListProps {
  /** Those to show, when they are not all. */
  entries?: SearchEntry[];
  /** How many results of other kinds stand before them. */
  before?: number;
}

export function ResultEntries({ search, kind, layout, entries, before = 0 }: ResultEntriesProps) {
  const set = search.data[kind];
  const shown = entries ?? set?.entries ?? [];
  return shown.map((entry, position) => (
    <SearchEntryItem
      key={entry.id}
      result={entry}
      layout={layout}
      categoryIndex={position}
      totalIndex={before + position}
      source="MainSearchResultsPage"
      searchTerm={search.query}
      sortType={set?.request?.sort?.[0]?.type ?? ''}
    />
  ));
}

/** The way to the next page, as long as there is one. */
export function MoreOf({ search, kind, layout }: ResultListProps) {
  const loadMore = search.showMore(kind);
  if (!loadMore || !search.data[kind]?.cursor) return null;
  return <SearchLoadMore key={search.answers} loadMoreData={loadMore} layout={layout} />;
}
