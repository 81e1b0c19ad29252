/*
 * Renders the sets of one search as sections of hits, with a button to the full results below
 * them. The sets arrive with content first but appear with people first, so positions are counted
 * as on the screen and not as in the array. A set without hits gets no section, and when all are
 * empty not even the button is rendered.
 */
import type { MouseEvent } from 'react';
import { useTexts } from '@/core/adapters';
import { SearchEntryItem } from '../entries/SearchEntryItem';
import { SearchMoreButton } from '../entries/SearchMoreButton';
import { getResultTotal, hasResults, isResultEmpty, type ResultSet } from '../suggestions';

interface SuggestionListProps {
  /** Of the content, then perhaps of people. */
  results: ResultSet[];
  term: string;
  close: () => void;
  showMore: (event: MouseEvent) => void;
}

/** What matches, people first, and the way to the rest. */
export function SuggestionList({ results, term, close, showMore }: SuggestionListProps) {
  const texts = useTexts();
  // Depends on the order of the requests; `people` is undefined when only content was asked for.
  const [content, people] = results;
  if (results.every(isResultEmpty)) return null;
  // `before` is the number of hits above the section: with two people, the first content hit has
  // `categoryIndex` 0 and `totalIndex` 2.
  const section = (title: string, set: ResultSet, before: number) => {
    const total = getResultTotal(set);
    return (
      <section>
        <header>
          <h2>{title}</h2>
          <span>{texts.get(total === 1 ? 'search.result.single' : 'search.result', total)}</span>
        </header>
        {set.entries.map((entry, position) => (
          <SearchEntryItem
            key={entry.id}
            result={entry}
            layout="flyout"
            closeFlyout={close}
            categoryIndex={position}
            totalIndex={before + position}
            source="MainSearchFlyout"
            searchTerm={term}
            sortType={set.request?.sort?.[0]?.type ?? ''}
          />
        ))}
      </section>
    );
  };
  return (
    <>
      <div className="suggestions">
        {people && hasResults(people) && section(texts.get('search.users-section'), people, 0)}
        {content &&
          hasResults(content) &&
          section(texts.get('search.top-results'), content, people?.entries.length ?? 0)}
      </div>
      <SearchMoreButton
        type="button"
        layout="flyout"
        text={texts.get('search.more-results')}
        onClick={showMore}
      />
    </>
  );
}
