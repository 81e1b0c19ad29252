/*
 * Puts the results page together: providers for definitions and search state, the header, the side
 * panel with sections and filters, and the results. ResultsPage decides between a redirect notice
 * and the normal two columns, and Results picks what fills the main column from the query and the
 * loading status. The actual searches run further down, in the sections of SearchSectionList.
 */
import { useEffect } from 'react';
import { menuFeatureKeys } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isInterfaceRtl } from '@/core/i18n';
import { cx } from '@/design/system';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { SearchDefinitionsProvider, useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { searchText } from '../definitions/texts';
import { RedirectNotice } from '../parts/RedirectNotice';
import { SearchFailure } from '../parts/SearchFailure';
import { NoQuery, SearchNoResults } from '../parts/SearchNoResults';
import { redirectAddress } from '../redirect';
import { ALL_SECTIONS } from '../state/address';
import { SearchStateProvider, useSearchState } from '../state/SearchStateProvider';
import { PhoneResultsField } from './PhoneResultsField';
import { SearchFilterPanel } from './SearchFilterPanel';
import { SearchSectionList } from './SearchSectionList';
import { SearchResultsSkeleton } from './Skeletons';
import './results.css';

/** Everything that was found for a text, in the sections that the tenant has set up. */
export function SearchResultsPage() {
  // ResultsPage is a component of its own because it reads both contexts, and these exist only
  // below their providers.
  return (
    <SearchDefinitionsProvider>
      <SearchStateProvider>
        <ResultsPage />
      </SearchStateProvider>
    </SearchDefinitionsProvider>
  );
}

function ResultsPage() {
  const texts = useTexts();
  const { query } = useSearchState();
  const { localizations, settings } = useSearchDefinitions();
  // Without a query no redirect is looked up. When there is one, the side panel is left out and
  // the notice takes the place of the results, so no section starts a search.
  const redirect = query && redirectAddress(settings, query);
  const { identify } = usePageContext();
  // Names the page to its context after rendering, and again only if identify itself changes.
  useEffect(() => identify({ properties: { id: 'search' } }), [identify]);
  const scrollsInside = AuthMgr.hasFlag(menuFeatureKeys.MEGA_MENU_FLAG);
  // The phone field copies the query into its own state only on mounting. Its key makes it mount
  // anew for each query; without it the field would keep the old text after a new search.
  return (
    <>
      <PageHeader title={searchText(localizations, 'title')} />
      <PageContent className="search-page">
        <h1 className="a11y-description">
          {texts.get('search.results-for')} <mark>{query}</mark>
        </h1>
        {App.isMobile && <PhoneResultsField key={query} />}
        <div
          className={cx('search-columns', scrollsInside && 'scrolls-inside')}
          dir={isInterfaceRtl() ? 'rtl' : 'ltr'}
          data-testid="search-container"
        >
          {!redirect && (
            <div className="search-side">
              <SearchFilterPanel />
            </div>
          )}
          <div className="search-main">{redirect ? <RedirectNotice address={redirect} /> : <Results />}</div>
        </div>
      </PageContent>
    </>
  );
}

/** The results, or why there are none. */
function Results() {
  const { status, retry } = useSearchDefinitions();
  const { query, section, sum } = useSearchState();
  // Comes before the status checks, so that a page without a query says so even while the
  // definitions load or after they failed.
  if (!query) return <NoQuery />;
  if (status === 'pending') return <SearchResultsSkeleton />;
  if (status === 'error') return <SearchFailure onRetry={retry} />;
  // The list is rendered even when the sum is 0, since its sections run the searches and report
  // their totals. Removing it would also unmount the sections that keep the sum up to date.
  return (
    <>
      {section === ALL_SECTIONS && sum?.value === 0 && <SearchNoResults query={query} />}
      <SearchSectionList />
    </>
  );
}
