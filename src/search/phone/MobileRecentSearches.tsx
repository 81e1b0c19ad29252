/*
 * Lists the recent searches under a heading, with a button that deletes them all. Tapping an entry
 * only reports its query to the caller, which decides what to do with it.
 */
import { useTexts } from '@/core/adapters';
import type { useSearchHistory } from '../history';
import { RecentSearchesList } from '../parts/RecentSearchesList';

interface MobileRecentSearchesProps {
  /**
   * Passed in by the caller, so that the list shown, the deletions and the caller's own saving go
   * through one and the same history.
   */
  history: ReturnType<typeof useSearchHistory>;
  onQueryClick: (query: string) => void;
}

export function MobileRecentSearches({ history, onQueryClick }: MobileRecentSearchesProps) {
  const texts = useTexts();
  return (
    <section className="search-phone-recent">
      <header>
        <h2>{texts.get('search.history.title')}</h2>
        <button type="button" onClick={() => history.deleteAll()}>
          {texts.get('search.last-searches.delete-all')}
        </button>
      </header>
      <RecentSearchesList results={history.results} onClick={onQueryClick} onDelete={history.deleteQuery} />
    </section>
  );
}
