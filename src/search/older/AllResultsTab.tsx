/*
 * Lays out the tab that joins people and top results on the results page. It decides first between
 * a failure, nothing found and results, then shows a short preview of the people above the hits.
 * The entries come from `search`, which also gives the retry; the way to all people is left to the
 * caller.
 */
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { SearchFailure } from '../parts/SearchFailure';
import { SearchMoreButton } from './entries/SearchMoreButton';
import { SearchNotFound } from './entries/SearchNotFound';
import { countHits, hasFailed, MoreOf, ResultEntries } from './ResultList';
import type { SearchResultSets } from './useSearchResults';

/**
 * More people than this bring the button that leads to all of them.
 */
const MOST_PEOPLE = 4;
const ROW_LENGTH = 2;

/** The first people, then the best hits of all kinds. */
export function AllResultsTab({
  search,
  onShowPeople,
}: {
  search: SearchResultSets;
  onShowPeople: () => void;
}) {
  const texts = useTexts();
  const { data, query } = search;
  // Without the flag people count as not found, so they neither show nor keep the empty state
  // away.
  const people = FlagMgr.has('USERS_IN_SEARCH_RESULTS') ? (data.users?.entries ?? []) : [];
  const hits = data.topResults?.entries ?? [];
  // A failure has to be looked at before emptiness, or a search that broke down would read as one
  // without hits.
  if (people.length === 0 && hits.length === 0) {
    if (hasFailed(data.topResults)) return <SearchFailure onRetry={search.retry} />;
    return <SearchNotFound term={query} />;
  }
  // Three people make a row of two and a row of one. With one or two the second row is empty,
  // which is why its key falls back to an empty text.
  const preview = people.slice(0, MOST_PEOPLE);
  return (
    <>
      {people.length > 0 && (
        <Section
          title={texts.get('search.users-section')}
          shown={preview.length}
          total={countHits(data.users)}
        >
          {[preview.slice(0, ROW_LENGTH), preview.slice(ROW_LENGTH)].map((row) => (
            <div key={row[0]?.id ?? ''} className="people">
              <ResultEntries search={search} kind="users" layout="result-page" entries={row} />
            </div>
          ))}
          {people.length > MOST_PEOPLE && (
            <SearchMoreButton
              type="button"
              layout="result-page"
              char={'\uE804'}
              text={texts.get('search.result.view-all-users-results')}
              onClick={onShowPeople}
            />
          )}
        </Section>
      )}
      {hasFailed(data.topResults) && <SearchFailure onRetry={search.retry} />}
      {hits.length > 0 && (
        <Section
          title={texts.get('search.top-results')}
          shown={hits.length}
          total={countHits(data.topResults)}
        >
          <hr data-testid="thematic-break" />
          <ResultEntries search={search} kind="topResults" layout="result-page" before={people.length} />
          <MoreOf search={search} kind="topResults" layout="result-page" />
        </Section>
      )}
    </>
  );
}

interface SectionProps {
  title: string;
  /**
   * The entries at hand, while `total` is what the set counts; the heading names both.
   */
  shown: number;
  total: number;
  children: ReactNode;
}

/**
 * The region is named by the mere title, so the changing numbers stay out of its name.
 */
function Section({ title, shown, total, children }: SectionProps) {
  const texts = useTexts();
  return (
    <section aria-label={title}>
      <h2>
        {title} <span className="count">{texts.get('search.result.showing', shown, total)}</span>
      </h2>
      {children}
    </section>
  );
}
