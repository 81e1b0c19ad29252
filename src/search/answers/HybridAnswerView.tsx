/*
 * Fetches the AI answer for the current search text and shows it, with grey bars in its place
 * until it is there. The text comes from the shared search state and is part of the query key, so
 * a changed text is a query of its own. The reply goes to a results component that is loaded on
 * demand, and a short version of it goes to an announcement for screen readers.
 */
import { useQuery } from '@tanstack/react-query';
import { AppApiClient } from '@/api/typed/client';
import { useTexts } from '@/core/adapters';
import { onDemand } from '@/core/react/onDemand';
import { Announcement } from '@/design/shared/Announcement';
import { Bar } from '../parts/Bar';
import { SearchFailure } from '../parts/SearchFailure';
import { useSearchState } from '../state/SearchStateProvider';
import type { SearchEntry } from '../types';
import './hybrid.css';

/** Kind, title and description are plain text; the rest shows as far as the platform sends it. */
export interface HybridSearchEntry
  extends Partial<Pick<SearchEntry, 'id' | 'link' | 'image' | 'authorId' | 'updatedAt' | 'breadcrumbs'>> {
  type: string;
  title: string;
  description?: string;
}

/**
 * Both parts are optional, and the whole reply may be null, so readers have to cope with an answer
 * without entries, entries without an answer, and neither.
 */
export interface HybridSearchReply {
  rag?: { summary?: string };
  entries?: HybridSearchEntry[];
}

/**
 * The same placeholders stand in while the code loads and while the data loads, so the user sees
 * no change between the two. Placeholders is a function declaration and therefore hoisted; as a
 * const it could not be used up here.
 */
const HybridResults = onDemand(async () => (await import('./HybridResults')).HybridResults, Placeholders);

/** What the AI search answers, in place of the sections. */
export function HybridAnswerView() {
  const texts = useTexts();
  const { query } = useSearchState();
  const { data, isError, refetch } = useQuery({
    queryKey: ['search', 'hybrid', query],
    // The signal lets the query library abort a request whose result nobody waits for any longer,
    // such as after the text has changed.
    queryFn: ({ signal }) => AppApiClient.search.hybrid<HybridSearchReply | null>({ query }, signal),
  });
  // Undefined means that no reply has come yet, null that an empty one has. Null therefore becomes
  // {} and ends in the "nothing found" view, not in placeholders.
  return (
    <div className="search__results hybrid">
      <Announcement>
        {data ? data.rag?.summary?.trim() || texts.get('search.answers.none', query) : ''}
      </Announcement>
      {isError && <SearchFailure onRetry={refetch} />}
      {data === undefined ? <Placeholders /> : <HybridResults query={query} reply={data ?? {}} />}
    </div>
  );
}

/**
 * Widths in pixels. They double as React keys, so a width may occur only once in each list.
 */
const SUMMARY_LINES = [560, 480, 420];
const ROW_LINES = [240, 180, 220, 420, 360];

function Placeholders() {
  const texts = useTexts();
  return (
    <>
      <div
        className="hybrid-summary loading"
        role="status"
        aria-label={texts.get('search.answers.summary.loading')}
        data-testid="ai-summary-skeleton"
      >
        <div className="heading">
          <Bar width={24} height={24} />
          <Bar width={120} height={18} />
        </div>
        {SUMMARY_LINES.map((width) => (
          <Bar key={width} width={width} height={14} />
        ))}
        <Bar width={130} height={12} />
      </div>
      <div
        className="hybrid-rows"
        role="status"
        aria-label={texts.get('search.answers.results.loading')}
        data-testid="top-results-skeleton"
      >
        <div className="heading">
          <Bar width={110} height={20} />
          <Bar width={40} height={20} />
        </div>
        {[1, 2, 3].map((position) => (
          <div key={position} className="hybrid-row">
            <Bar width={48} height={48} />
            <div className="text">
              {ROW_LINES.map((width) => (
                <Bar key={width} width={width} height={12} />
              ))}
            </div>
            <Bar width={110} height={110} />
          </div>
        ))}
      </div>
    </>
  );
}
