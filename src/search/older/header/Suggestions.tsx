/*
 * Searches for a text and shows a short list of hits, or one of several endings when there are
 * none. The requests go out together and come back as one list of sets, whose totals decide what
 * is rendered. A failure offers a retry, an empty result offers the connected systems if there are
 * some, and a plain notice remains for the rest. While a new text is being searched for, the hits
 * of the previous one stay visible beside the loader.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type { MouseEvent } from 'react';
import type { Integration } from '@/api/service/integrations';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { Announcement } from '@/design/shared/Announcement';
import { SearchFailure } from '../../parts/SearchFailure';
import { searchApi } from '../../SearchApi';
import { type SearchRequest, SearchType } from '../../types';
import { SearchEntryItem } from '../entries/SearchEntryItem';
import { SearchMoreButton } from '../entries/SearchMoreButton';
import { SearchNotFound } from '../entries/SearchNotFound';
import type { ResultSet } from '../resultSets';
import { IntegrationsFallback } from './IntegrationsFallback';

/**
 * The limit holds for each request, so with people included up to ten hits can show.
 */
const SHOWN = 5;

/** The content, then perhaps people. */
function createRequests(): SearchRequest[] {
  const files = FlagMgr.has('FILES_IN_SEARCH_RESULTS') ? [SearchType.files] : [];
  const content = { types: [SearchType.content, SearchType.launchpadApp, ...files], limit: SHOWN };
  const people = { types: [SearchType.user], limit: SHOWN };
  // The order matters: SuggestionList takes the sets apart by position, content first and people
  // second, although it shows people on top.
  return FlagMgr.has('USERS_IN_SEARCH_RESULTS') ? [content, people] : [content];
}

interface SuggestionsProps {
  term: string;
  /** Where else to look when nothing is found. */
  systems: Integration[];
  close: () => void;
  /**
   * Called without a system it leads to all results, with one to those of that system.
   */
  showMore: (event: MouseEvent, system?: string) => void;
}

/** People and content that match a text, or where else to look. The last hits stay until the next have come. */
export function Suggestions({ term, systems, close, showMore }: SuggestionsProps) {
  const texts = useTexts();
  const { data, isPlaceholderData, refetch } = useQuery({
    queryKey: ['search', 'suggestions', term],
    // Passing the signal on lets the query cancel a search whose text is no longer wanted. The
    // text is also part of the key, so a late answer cannot land under another text.
    queryFn: ({ signal }) => searchApi.searchMulti(term, createRequests(), signal),
    placeholderData: keepPreviousData,
    // A search that failed is among the answers: whoever types the same text once more wants to try again.
    gcTime: 0,
  });
  // Placeholder data belongs to the previous text. After pum is extended to pump, data still holds
  // the hits for pum, and this keeps them from counting as the answer.
  const isLoading = !data || isPlaceholderData;
  // A set without a total counts as zero, so totals of 4 and none give 4.
  const total = data?.reduce((sum, set) => sum + (set.total ?? 0), 0) ?? 0;
  const hasNothing = !isLoading && total === 0;
  // An error matters only if there is nothing to show: when people fail but content has hits, the
  // hits appear and no failure is reported.
  const hasFailed = hasNothing && data.some((set) => 'error' in set);
  const count =
    total === 0 ? 'search.not-found-title' : total === 1 ? 'search.result.single' : 'search.result';
  // The three endings exclude one another through hasFailed and the number of systems. The
  // announcement stays empty during loading and on failure, so no count of old hits is read out as
  // the new result.
  return (
    <>
      {data && total > 0 && <SuggestionList results={data} term={term} close={close} showMore={showMore} />}
      <Announcement>{isLoading || hasFailed ? '' : texts.get(count, total)}</Announcement>
      {isLoading && <LoaderComponent asRelative />}
      {hasFailed && <SearchFailure onRetry={refetch} />}
      {hasNothing && !hasFailed && systems.length > 0 && (
        <IntegrationsFallback systems={systems} open={showMore} />
      )}
      {hasNothing && !hasFailed && systems.length === 0 && <SearchNotFound term={term} />}
    </>
  );
}

interface SuggestionListProps extends Omit<SuggestionsProps, 'systems'> {
  results: ResultSet[];
}

/** What matches, people first, and the way to the rest. */
function SuggestionList({ results, term, close, showMore }: SuggestionListProps) {
  const texts = useTexts();
  // Without the request for people the second set is undefined, and its section comes out as
  // false, which React does not render.
  const [content, people] = results;
  // The third argument is the number of hits above the section. With 3 people shown, the first
  // content hit has categoryIndex 0 and totalIndex 3; without a set of people the default of 0
  // applies.
  const section = (title: string, set: ResultSet | undefined, before = 0) =>
    Boolean(set?.total) && (
      <section>
        <header>
          <h2>{title}</h2>
          <span>{texts.get(set?.total === 1 ? 'search.result.single' : 'search.result', set?.total)}</span>
        </header>
        {set?.entries.map((entry, position) => (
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
  return (
    <>
      <div className="suggestions">
        {section(texts.get('search.users-section'), people)}
        {section(texts.get('search.top-results'), content, people?.entries.length)}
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
