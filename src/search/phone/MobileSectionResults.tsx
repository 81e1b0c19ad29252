/*
 * Shows the hits of one search section on a phone: a short preview while all sections are on
 * display, the full list while this one is open. The shared search state supplies the query, the
 * sorting and the open section, and the section's own filters join them in the request. The list
 * is handed to useReport with the shared report function, while the count on display is read from
 * the shared results. A chain of early returns then picks a sign-in card, a placeholder, a
 * failure, an empty notice or the rows, and the order of these checks matters.
 */
import { useTexts } from '@/core/adapters';
import { LongList } from '@/design/shared/LongList';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { formatPlaceholders, searchText } from '../definitions/texts';
import { ExpandSectionButton } from '../parts/ExpandSectionButton';
import { IntegrationSignInCard } from '../parts/IntegrationSignInCard';
import { MoreResultsButton } from '../parts/MoreResultsButton';
import { PersonResultCard } from '../parts/PersonResultCard';
import { SearchFailure } from '../parts/SearchFailure';
import { SearchNoResults } from '../parts/SearchNoResults';
import { loadedResults, useSectionResults } from '../parts/useSectionResults';
import type { PersonRecord, ResultRecord } from '../records';
import { ALL_SECTIONS } from '../state/address';
import { hasFound, useReport } from '../state/totals';
import { MobileResultRow } from './MobileResultRow';
import { useMobileSearchState } from './mobileSearchState';
import { SectionResultsPlaceholder } from './SectionResultsPlaceholder';
import { useSectionFilters } from './sectionFilters';

/** So many show beside the results of other sections. */
const PREVIEW_COUNT = 3;
/**
 * Tells LongList the height of a row, the same for person cards and other hits.
 */
const ROW_HEIGHT = 88;

/** The results of one section: a few beside the others, or all of them while it is open. */
export function MobileSectionResults({ section }: { section: SearchSection }) {
  const texts = useTexts();
  const { id, displayTitle, displayType, isAuthenticated, integration } = section;
  const { query, activeSection, setActiveSection, sorting, results, sum, report } = useMobileSearchState();
  const definitions = useSearchDefinitions();
  const { filters } = useSectionFilters(id);
  const list = useSectionResults(section, query, { sorting: sorting[id], filters });
  const { data, isError } = list;
  // Stays above the first return, as React needs the same hooks on each render. A section that
  // draws nothing therefore still goes through its query and its report.
  useReport(section, list, report);

  const isActive = activeSection === id;
  // While another section is open this one gives up its place. Past this line either this section
  // is open or all of them are on display.
  if (!isActive && activeSection !== ALL_SECTIONS) return null;
  // Without a sign-in there is nothing to list. The card appears just in the open section; in the
  // overview of all sections the result is false, which React draws as nothing.
  if (!isAuthenticated) return isActive && <SignIn section={section} query={query} />;
  // Has to come before the check for an empty list, which would take results that are still on
  // their way for none.
  if (list.isLoading) {
    return (
      // biome-ignore lint/a11y/useAriaPropsSupportedByRole: tells what is on its way
      <div aria-live="polite" aria-label={texts.get('search.section.loading', displayTitle)}>
        <SectionResultsPlaceholder />
      </div>
    );
  }
  const loaded = loadedResults(list);
  // A section may have no entry in the shared results yet. The total then counts as 0, and
  // displayText and hasMore stay undefined.
  const { value: total = 0, displayText, hasMore } = results[id]?.total ?? {};
  // Data from an earlier answer outweighs the error: if a later request fails, the rows that are
  // already there stay in place.
  if (isActive && isError && !data) return <SearchFailure onRetry={list.refetch} />;
  // Beside what others have found, it would pass for a section that has nothing.
  if (isError && !data && hasFound(results)) {
    return (
      <section aria-label={texts.get('search.header.result', displayTitle)}>
        <header>
          <h2>{displayTitle}</h2>
        </header>
        <SearchFailure onRetry={list.refetch} />
      </section>
    );
  }
  // A preview without hits draws nothing at all. A failed preview ends here too as long as no
  // section has found anything.
  if (loaded.length === 0) {
    // Data must have arrived, or a failed request would pass for an empty answer. With a sum of
    // exactly 0 this section stays silent as well; a sum that is still undefined does not hold the
    // notice back.
    const isEmpty = isActive && data && sum?.value !== 0;
    return isEmpty && <SearchNoResults align="center" query={query} />;
  }

  // With 10 results loaded of 12 in total, the preview shows 3 rows and the button below announces
  // 12 - 3 = 9 more. The button needs more than 3 loaded rows, whatever the total says.
  const shown = isActive ? loaded : loaded.slice(0, PREVIEW_COUNT);
  const expandText = searchText(definitions.localizations, integration ? 'showAllResults' : 'showAll');
  return (
    <section aria-label={texts.get('search.header.result', displayTitle)}>
      {!isActive && (
        <header>
          <h2>{displayTitle}</h2>
          <h3 aria-label={texts.get('search.header.result.aria-label', displayText)}>{displayText}</h3>
        </header>
      )}
      <LongList entries={shown} rowHeight={ROW_HEIGHT}>
        {(result) =>
          displayType === 'people' ? (
            <PersonResultCard person={result as PersonRecord} size="mobile" />
          ) : (
            <MobileResultRow result={result as ResultRecord} section={section} />
          )
        }
      </LongList>
      {!isActive && loaded.length > PREVIEW_COUNT && (
        <ExpandSectionButton
          expandText={formatPlaceholders(expandText, displayTitle)}
          moreResultsCount={total - PREVIEW_COUNT}
          hasMore={hasMore}
          onExpand={() => setActiveSection(id)}
        />
      )}
      {isActive && list.hasNextPage && (
        <MoreResultsButton list={list} label={texts.get('search.load-more.aria-label', displayTitle)} />
      )}
    </section>
  );
}

/**
 * Offers the sign-in for an open section whose system the reader is not connected to. The picture
 * of the integration goes before the section's own icon, and that before its iconUrl.
 */
function SignIn({ section, query }: { section: SearchSection; query: string }) {
  const { integrations } = useSearchDefinitions();
  const { displayTitle, icon, iconUrl, metaTypes, integration: system } = section;
  // An integration fits if its target is among the section's metaTypes or equals the section's own
  // integration. The first fit in the list wins.
  const integration = integrations.find(({ target }) => metaTypes.includes(target) || target === system);
  // Without a fitting integration the open section stays blank.
  if (!integration) return null;
  return (
    <IntegrationSignInCard
      displayTitle={displayTitle}
      icon={integration.imageUrl ?? icon ?? iconUrl}
      integration={integration}
      query={query}
      isMobile
    />
  );
}
