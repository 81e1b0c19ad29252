/*
 * Renders the bar above a tab's results and passes choices up. The filters and the sort order
 * belong to the parent and come back as props; only whether the filter box is open is kept here.
 * Tabs that can be filtered get a button that opens the box, the others a line with their number.
 * The sorting dropdown appears beside either of them and reports an order only when it differs
 * from the current one.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { initializeDateLocales } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { actInPlace } from '@/core/ui/keepPlace';
import { Badge, Button, FilterIcon, GhostButton, SingleSelect } from '@/design/system';
import { trackSearchActivity } from '../tracking';
import type { Filters } from './address';
import { countFilters } from './filters';
import type { ResultKey, ResultTab } from './kinds';
import type { SortOrder } from './resultSets';
import type { SearchResultSets } from './useSearchResults';

/** Its calendar speaks the reader's language. */
const FilterBox = onDemand(async () => {
  // The locales are awaited first, so the box cannot render before they are ready.
  await initializeDateLocales();
  return (await import('./FilterBox')).FilterBox;
});

const RELEVANCE: SortOrder = { type: 'relevance', asc: false };
const RECENT: SortOrder = { type: 'recent', asc: false };
const BY_NAME: SortOrder = { type: 'alphabetical', asc: true };

/**
 * The first order of each kind is the one shown while nothing has been chosen. A kind that is
 * missing here gets no dropdown.
 */
const SORT_OPTIONS: Partial<Record<ResultKey, SortOrder[]>> = {
  installations: [RELEVANCE, RECENT],
  posts: [RELEVANCE, RECENT],
  users: [RELEVANCE, BY_NAME],
  apps: [RELEVANCE, BY_NAME],
  files: [RELEVANCE, BY_NAME, { type: 'creation', asc: false }],
};

const SORT_LABELS: Record<string, string> = {
  alphabetical: 'searchResult.sorting.alphabetically',
  recent: 'searchResult.sorting.most-recent',
  creation: 'searchResult.sorting.most-recent-upload',
  relevance: 'searchResult.sorting.relevance',
};

const FILTERED: ResultKey[] = ['posts', 'files'];

interface TabToolbarProps {
  search: SearchResultSets;
  tab: ResultTab;
  /** What the results of the tab can be narrowed by. */
  filterKeys: string[];
  filters: Filters;
  onFilter: (filters: Filters) => void;
  sorting?: SortOrder;
  onSort: (order: SortOrder) => void;
}

/** Above the results of a tab: their number or filters, and their order. */
export function TabToolbar(props: TabToolbarProps) {
  const { search, tab, filterKeys, filters, onFilter } = props;
  const texts = useTexts();
  const [isOpen, setIsOpen] = useState(false);
  const set = search.data[tab.key];
  // These are the entries loaded so far, not all hits: with 20 loaded of a total of 57 the text
  // gets both numbers, and without a total just the 20. Sorting is offered from two entries on.
  const shown = set?.entries.length ?? 0;
  const count = countFilters(filters);
  // Both conditions are needed: posts without filter keys show their number, and so does a kind
  // outside the list even if it has keys.
  const isFiltered = FILTERED.includes(tab.key) && filterKeys.length > 0;
  return (
    <>
      <div className="toolbar">
        {isFiltered ? (
          <span>
            <Button
              type="button"
              variant="secondary"
              icon={<FilterIcon />}
              aria-expanded={isOpen}
              onClick={() => setIsOpen(!isOpen)}
            >
              {texts.get('searchResult.filtering.label')}
              {count > 0 && <Badge variant="primary" value={count} />}
            </Button>
            {count > 0 && (
              <GhostButton type="button" variant="secondary" onClick={() => actInPlace(() => onFilter({}))}>
                {texts.get('searchResult.filtering.clear')}
              </GhostButton>
            )}
          </span>
        ) : (
          <span className="count">
            {set?.total
              ? texts.get('search.result.showing', shown, set.total)
              : texts.get('search.result.showing.only-total', shown)}
          </span>
        )}
        {shown > 1 && <SortingDropdown {...props} />}
      </div>
      {isFiltered && isOpen && (
        <FilterBox keys={filterKeys} set={set} filters={filters} onFilter={onFilter} />
      )}
    </>
  );
}

/**
 * The id ties the visible label to the dropdown. It is fixed, so only one such dropdown may be on
 * the page at a time.
 */
const LABEL_ID = 'older-search-sorting';

function SortingDropdown({ search, tab, sorting, onSort }: TabToolbarProps) {
  const texts = useTexts();
  const orders = SORT_OPTIONS[tab.key];
  if (!orders) return null;
  const options = orders.map((order) => ({ ...order, id: order.type }));
  // An order that this kind does not offer falls back to the first option.
  const chosen = options.find(({ type }) => type === sorting?.type) ?? options[0];
  const choose = ({ type, asc }: SortOrder) => {
    trackSearchActivity('SearchSortingApplied', {
      source: 'MainSearchResultsPage',
      searchTerm: search.query,
      sortType: type,
      searchTabType: tab.type,
    });
    // Choosing the current order again is tracked but starts no new sorting. Only the type and
    // direction are passed on, without the id that was added for the dropdown.
    if (type !== chosen?.type) onSort({ type, asc });
  };
  return (
    <span className="sorting">
      <span id={LABEL_ID}>{texts.get('searchResult.sorting.label')}:</span>
      <SingleSelect
        options={options}
        value={chosen}
        onChange={choose}
        optionLabel={({ type }) => texts.get(SORT_LABELS[type] ?? type)}
        ariaLabelledBy={LABEL_ID}
      />
    </span>
  );
}
