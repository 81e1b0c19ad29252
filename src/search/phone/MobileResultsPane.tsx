import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { inOrder } from '../definitions/inOrder';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { useSearchHistory } from '../history';
import { redirectAddress } from '../redirect';
import { RedirectNotice } from '../results/RedirectNotice';
import { ResultCount } from '../results/ResultCount';
import { SearchFailure } from '../results/SearchFailure';
import { SearchNoResults } from '../results/SearchNoResults';
import { SectionsFailure } from '../results/SectionsFailure';
import { ALL_SECTIONS } from '../state/address';
import { MobileSectionResults } from './MobileSectionResults';
import { useMobileSearchState } from './mobileSearchState';
import { SectionResultsPlaceholder } from './SectionResultsPlaceholder';

/** Below the bar: the results of all sections, or why there are none. */
export function MobileResultsPane() {
  const { query } = useMobileSearchState().state;
  const { settings } = useSearchDefinitions();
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
  const texts = useTexts();
  const { results } = useSearchHistory({ enabled: AuthMgr.hasUser() });
  if (results.length > 0) return null;
  const body = (
    <>
      <h2>{texts.get('searchResult.no-query.title')}</h2>
      <p>{texts.get('searchResult.no-query.subtitle')}</p>
    </>
  );
  return <SearchNoResults align="center" body={body} />;
}

function Results() {
  const { sections, status, retry } = useSearchDefinitions();
  const { query, isTyping, activeSection, results } = useMobileSearchState().state;
  if (status === 'pending') return <SectionResultsPlaceholder />;
  if (status === 'error') return <SearchFailure onRetry={retry} />;
  return (
    <>
      <ResultCount results={results} sectionId={activeSection} />
      {activeSection === ALL_SECTIONS && <SectionsFailure results={results} />}
      {inOrder(sections).map((section) => (
        <MobileSectionResults key={section.id} section={section} />
      ))}
      {!isTyping && results[ALL_SECTIONS]?.total?.value === 0 && (
        <SearchNoResults align="center" query={query} />
      )}
    </>
  );
}
