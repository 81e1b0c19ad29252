/*
 * Runs the search of one section, reports its state to the shared results and decides whether and
 * how much of it shows. Beside other sections it shows a few results and a button for the rest;
 * when open it shows everything loaded, with sorting, date filter and further pages. The heading
 * and the list are drawn by SearchSectionHeading and SectionResults, which get the same list
 * object and total. The component stays mounted while another section is open, and then renders
 * nothing.
 */
import { useEffect, useRef, useState } from 'react';
import { FlagMgr } from '@/core/flags';
import { applyFilterParsers, findDateFilter } from '../definitions/filters';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { formatPlaceholders, searchText } from '../definitions/texts';
import { ExpandSectionButton } from '../parts/ExpandSectionButton';
import { MoreResultsButton } from '../parts/MoreResultsButton';
import { loadedResults, useSectionResults } from '../parts/useSectionResults';
import { ALL_SECTIONS } from '../state/address';
import { useActiveSearchSection, useSearchState } from '../state/SearchStateProvider';
import { hasFound, useReport } from '../state/totals';
import { DateRangeFilter } from './DateRangeFilter';
import { SearchSectionHeading } from './SearchSectionHeading';
import { SectionResults } from './SectionResults';
import { SearchResultsSkeleton } from './Skeletons';
import { SortingSelect } from './SortingSelect';
import type { SectionKind } from './sectionKinds';

interface SearchResultSectionProps {
  section: SearchSection;
  kind: SectionKind;
}

/** The results of one kind: a few beside those of the other kinds, or all of them while the section is open. */
export function SearchResultSection({ section, kind }: SearchResultSectionProps) {
  const { id, isAuthenticated, sortingOptions = [] } = section;
  const { query, results, filters, report } = useSearchState();
  const definitions = useSearchDefinitions();
  const { activeSectionId, setActiveSectionId } = useActiveSearchSection();
  const isActive = activeSectionId === id;
  // Starts with the first option, or undefined where the section has none. The choice lasts while
  // the component is mounted, so it survives opening another section and coming back.
  const [sorting, setSorting] = useState(sortingOptions[0]);
  // The filters apply to the open section only. Every other one searches with an empty set, so its
  // count and first results are not narrowed by a filter that belongs elsewhere.
  const list = useSectionResults(section, query, {
    sorting,
    filters: applyFilterParsers(isActive ? filters : {}, definitions.filters),
  });
  const { data, isError } = list;
  const element = useFocusOnOpening(isActive);

  // Has to stand above the early returns: hooks must run in the same order on each render, and a
  // section that shows nothing still has to report what it found.
  useReport(section, list, report);

  if (!isActive && activeSectionId !== ALL_SECTIONS) return null;
  // The open section passes this line, because it keeps its heading and lets SectionResults draw
  // the skeleton of its own kind.
  if (!isActive && list.isLoading) return <SearchResultsSkeleton />;
  const loaded = loadedResults(list);
  // Beside what others have found, a section that failed would pass for one that has nothing.
  const isMissing = isError && !data && hasFound(results);
  // Beside the others an empty section disappears without a message. The open one goes on, so that
  // it can say that nothing was found.
  if (!isActive && loaded.length === 0 && !isMissing) return null;

  const total = results[id]?.total;
  const { initialVisibleCount } = kind;
  // With an initial count of 3 and 8 results loaded, 3 are shown. If the total is 25, the button
  // below offers 22 more.
  const isCut = !isActive && loaded.length > initialVisibleCount;
  // Holds false without the flag, otherwise whatever filter findDateFilter returns; the control is
  // drawn only for a truthy value.
  const dateFilter = FlagMgr.has('SEARCH_RESULTS_V2_DATE_FILTERING') && findDateFilter(section);
  const expandText = searchText(
    definitions.localizations,
    section.integration ? 'showAllResults' : 'showAll',
  );
  return (
    <section ref={element} className="search-section" aria-labelledby={`${id}-title`}>
      <SearchSectionHeading
        section={section}
        total={total}
        shownCount={isCut ? initialVisibleCount : undefined}
      >
        {isActive && isAuthenticated && (
          <div className="controls">
            {dateFilter && <DateRangeFilter filterId={dateFilter} />}
            {sortingOptions.length > 0 && (
              <SortingSelect value={sorting} onChange={setSorting} sortingOptions={sortingOptions} />
            )}
          </div>
        )}
      </SearchSectionHeading>
      <SectionResults
        section={section}
        kind={kind}
        list={list}
        results={isCut ? loaded.slice(0, initialVisibleCount) : loaded}
      />
      {isCut && (
        <ExpandSectionButton
          expandText={formatPlaceholders(expandText, section.displayTitle)}
          moreResultsCount={(total?.value ?? 0) - initialVisibleCount}
          hasMore={total?.hasMore}
          onExpand={() => setActiveSectionId(id)}
          showCaret
        />
      )}
      {isActive && list.hasNextPage && <MoreResultsButton list={list} />}
    </section>
  );
}

/** Opening a section leads the keyboard to its first result. */
function useFocusOnOpening(isActive: boolean) {
  const element = useRef<HTMLElement>(null);
  const wasActive = useRef(isActive);
  useEffect(() => {
    if (isActive && !wasActive.current) {
      // Without scrolling, because SearchSectionList takes care of the position when the section
      // changes. If no result link has been rendered yet, the focus stays where it is.
      element.current?.querySelector<HTMLElement>('article a')?.focus({ preventScroll: true });
    }
    // Updated on closing as well, so that opening the section a second time moves the focus again.
    wasActive.current = isActive;
  }, [isActive]);
  return element;
}
