/*
 * Decides what stands below the search bar, going by the shared query that the bar sets. Without a
 * query it is an invitation, with a redirect address a notice, and otherwise the sections. Results
 * then waits for the definitions before it renders a list for each section, along with the spoken
 * count and the messages for failure or nothing found.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { inOrder } from '../definitions/inOrder';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { useSearchHistory } from '../history';
import { RedirectNotice } from '../parts/RedirectNotice';
import { ResultCount } from '../parts/ResultCount';
import { SearchFailure } from '../parts/SearchFailure';
import { NoQuery, SearchNoResults } from '../parts/SearchNoResults';
import { SectionsFailure } from '../parts/SectionsFailure';
import { redirectAddress } from '../redirect';
import { ALL_SECTIONS } from '../state/address';
import { totalOf } from '../state/totals';
import { MobileSectionResults } from './MobileSectionResults';
import { useMobileSearchState } from './mobileSearchState';
import { SectionResultsPlaceholder } from './SectionResultsPlaceholder';

/** Below the bar: the results of all sections, or why there are none. */
export function MobileResultsPane() {
  const { query } = useMobileSearchState();
  const { settings } = useSearchDefinitions();
  // Stays empty for an empty query, so that exactly one of the three cases below applies.
  const redirect = query && redirectAddress(settings, query);
  return (
    <div className="mobile-result-page">
      {!query && <Invitation />}
      {redirect && <RedirectNotice address={redirect} />}
      {query && !redirect && <Results />}
    </div>
  );
}

/** Recent searches stand in its place. */
function Invitation() {
  const { results } = useSearchHistory({ enabled: AuthMgr.hasUser() });
  // Uses the same history condition as the search bar, which shows the recent searches as soon as
  // there is one. The two thus never stand there together.
  return results.length === 0 && <NoQuery align="center" />;
}

function Results() {
  const { sections, status, retry } = useSearchDefinitions();
  const state = useMobileSearchState();
  // The message about nothing found needs a sum that is known and 0. While the sum is undefined,
  // or the text is still changing, it is held back, so it does not flash up between two words.
  const { query, isTyping, activeSection, results, sum } = state;
  if (status === 'pending') return <SectionResultsPlaceholder />;
  if (status === 'error') return <SearchFailure onRetry={retry} />;
  return (
    <>
      <ResultCount total={totalOf(state, activeSection)} />
      {activeSection === ALL_SECTIONS && <SectionsFailure results={results} />}
      {inOrder(sections).map((section) => (
        <MobileSectionResults key={section.id} section={section} />
      ))}
      {!isTyping && sum?.value === 0 && <SearchNoResults align="center" query={query} />}
    </>
  );
}
