/*
 * Builds the side panel from the search definitions: fixed entries first, then the sections
 * without an integration, then the connected ones under a heading of their own. A click passes the
 * section's id to the shared active section, and the entry whose id matches it shows as open.
 * Below an open section come its filters, whose options are taken from the latest results of that
 * section and whose chosen values come from the search state.
 */
import { Fragment } from 'react';
import { FlagMgr } from '@/core/flags';
import { sortByOrderId } from '@/core/util/lists';
import { AiIcon, GridIcon } from '@/design/system';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { localizedText, searchText } from '../definitions/texts';
import { Bar } from '../parts/Bar';
import { ALL_SECTIONS, hasSemanticSearch, SEMANTIC_SECTION } from '../state/address';
import { useActiveSearchSection, useSearchState } from '../state/SearchStateProvider';
import { FilterGroup } from './FilterGroup';
import { SearchCategoryButton } from './SearchCategoryButton';

/** Beside the results: the sections to choose from, and the filters of the open one. */
export function SearchFilterPanel() {
  const { sections, localizations, status } = useSearchDefinitions();
  const { activeSectionId, setActiveSectionId } = useActiveSearchSection();
  const internal = sortByOrderId(sections.filter(({ integration }) => !integration));
  const connected = sortByOrderId(sections.filter(({ integration }) => integration));

  // Draws the entry of a section and, while it is open, its filters. A connected section shows
  // filters only with the M365_SEARCH_FILTERS flag. The key sits on the fragment because that is
  // the outermost element of each mapped entry.
  const entry = (section: SearchSection) => (
    <Fragment key={section.id}>
      <SearchCategoryButton
        id={section.id}
        icon={section.icon ?? section.iconUrl}
        isActive={activeSectionId === section.id}
        isAuthenticated={section.isAuthenticated}
        isIntegration={Boolean(section.integration)}
        onClick={() => setActiveSectionId(section.id)}
      >
        {section.displayTitle}
      </SearchCategoryButton>
      {activeSectionId === section.id && (!section.integration || FlagMgr.has('M365_SEARCH_FILTERS')) && (
        <SectionFilters section={section} />
      )}
    </Fragment>
  );
  // After a failed load this returns false, which renders nothing. The failure and its retry
  // button appear in the results column instead.
  if (status !== 'success') return status === 'pending' && <PanelSkeleton />;
  // The AI entry counts under ALL_SECTIONS but opens SEMANTIC_SECTION. It therefore shows the same
  // count and spinner as the entry for all results, while only one of the two can be active.
  return (
    <div className="search__filters">
      <h2>{searchText(localizations, 'searchBy')}</h2>
      {hasSemanticSearch() && (
        <SearchCategoryButton
          id={ALL_SECTIONS}
          icon={<AiIcon />}
          className="ai"
          isActive={activeSectionId === SEMANTIC_SECTION}
          isAuthenticated
          onClick={() => setActiveSectionId(SEMANTIC_SECTION)}
        >
          AI Search
        </SearchCategoryButton>
      )}
      <SearchCategoryButton
        id={ALL_SECTIONS}
        icon={<GridIcon />}
        isActive={activeSectionId === ALL_SECTIONS}
        isAuthenticated
        onClick={() => setActiveSectionId(ALL_SECTIONS)}
      >
        {searchText(localizations, 'allResults')}
      </SearchCategoryButton>
      {internal.map(entry)}
      {connected.length > 0 && (
        <>
          <hr />
          <h2>{searchText(localizations, 'integrations')}</h2>
          {connected.map(entry)}
        </>
      )}
    </div>
  );
}

/**
 * Imitates the loaded panel, with a heading, five entries, a rule and three more entries, so that
 * the layout shifts less when the definitions arrive.
 */
const PanelSkeleton = () => (
  <div className="search__filters loading" aria-hidden="true">
    <Bar width={80} height={20} />
    <Bar width={216} height={32} />
    {[1, 2, 3, 4, 5].map((position) => (
      <EntrySkeleton key={position} />
    ))}
    <hr />
    <Bar width={120} height={20} />
    {[1, 2, 3].map((position) => (
      <EntrySkeleton key={position} />
    ))}
  </div>
);

const EntrySkeleton = () => (
  <div className="search-skeleton-row">
    <Bar width={110} height={16} />
    <Bar width={16} height={16} />
  </div>
);

/**
 * Keeps the order of the section's availableFilters. Titles come from the shared filter
 * definitions, options from the results of this section.
 */
function SectionFilters({ section }: { section: SearchSection }) {
  const { filters: definitions } = useSearchDefinitions();
  const { results, filters } = useSearchState();
  const suggestions = results[section.id]?.filterSuggestions;
  return section.availableFilters.map((key) => {
    // Before the first results arrive there are no suggestions, and the list is empty.
    const options = suggestions?.[key] ?? [];
    // Only a non-empty array counts as chosen here. With no suggestions, a filter set to one value
    // still shows its group, while an empty array or a value that is no array does not.
    const chosen = filters[key];
    // What leaves nothing to suggest has to be undone somewhere.
    const isNeeded = options.length > 0 || (Array.isArray(chosen) && chosen.length > 0);
    return (
      isNeeded && (
        <FilterGroup
          key={key}
          filterId={key}
          title={localizedText(definitions[key]?.title)}
          options={options}
        />
      )
    );
  });
}
