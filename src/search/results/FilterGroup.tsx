/*
 * Draws one filter as a group that folds, with its chosen values first and the suggested ones
 * after them. The chosen ids belong to the shared search state; whether the group is open and the
 * titles of values once chosen are kept in AppStorage, and the number of values on show lasts only
 * as long as the component. Choosing a value stores its title, then its id, and tracks it; taking
 * it back touches the id alone.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { AppStorage } from '@/core/storage';
import { ChevronDownIcon, ChevronUpIcon, CloseIcon, GhostButton } from '@/design/system';
import { useSearchFilterValue, useSearchState } from '../state/SearchStateProvider';
import { trackSearchActivity } from '../tracking';
import type { FilterOption } from '../types';

interface FilterGroupProps {
  filterId: string;
  title: string;
  /** What occurs among the results. */
  options: FilterOption[];
}

/** So many more values show with each press. */
const STEP = 5;

/** The values of one filter: those that are chosen first. */
export function FilterGroup({ filterId, title, options }: FilterGroupProps) {
  const texts = useTexts();
  const { query } = useSearchState();
  const { value: chosen, appendValue, removeValue } = useSearchFilterValue(filterId);
  // Without a stored answer the group starts open if one of its values is chosen. Once the reader
  // has folded or unfolded it, that decides.
  const [isOpen, setIsOpen] = useStored(`${filterId}_isOpen`, chosen.length > 0);
  // Their titles stay known when the results no longer suggest them.
  const [known, setKnown] = useStored<FilterOption[]>(`${filterId}_selectedFilters`, []);
  const [shownCount, setShownCount] = useState(STEP);

  // The current results name a value first, then the stored titles. If neither knows the id, the
  // id itself is shown.
  const titleOf = (id: string) => [...options, ...known].find((option) => option.id === id)?.title ?? id;
  const others = options.filter(({ id }) => !chosen.includes(id));
  // The limit holds for the others alone: with 2 chosen and 12 others, 2 + 5 = 7 values show at
  // first. Chosen ones show even if the results no longer suggest them.
  const shown = [...chosen.map((id) => ({ id, title: titleOf(id) })), ...others.slice(0, shownCount)];
  // With 12 others the count goes 5, 10, 15. At 15 nothing is left, so the button offers to show
  // less and goes back to 5. With 5 others or fewer there is no button.
  const hasMore = shownCount < others.length;
  const choose = (option: FilterOption) => {
    // Drops an older entry with the same id first, so each id is stored once and with its latest
    // title.
    setKnown([...known.filter(({ id }) => id !== option.id), option]);
    appendValue(option.id);
    trackSearchActivity('SearchFilterApplied', {
      source: 'MainSearchResultsPage',
      searchTerm: query,
      sectionName: filterId,
      filtersApplied: { filter: filterId, count: known.length },
    });
  };
  return (
    <div className="search-filter-group">
      <button type="button" className="toggle" aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
        <span>{title}</span>
        {chosen.length > 0 && <span className="badge">{chosen.length}</span>}
        {isOpen ? <ChevronUpIcon /> : <ChevronDownIcon />}
      </button>
      {isOpen && (
        <ul>
          {/* In one list the focus stays on a value that moves. */}
          {shown.map((option) => {
            const isChosen = chosen.includes(option.id);
            return (
              <li key={option.id}>
                <button
                  type="button"
                  className="value"
                  aria-pressed={isChosen}
                  onClick={() => (isChosen ? removeValue(option.id) : choose(option))}
                >
                  <span>{option.title}</span>
                  {isChosen && <CloseIcon />}
                </button>
              </li>
            );
          })}
          {others.length > STEP && (
            <li>
              <GhostButton type="button" onClick={() => setShownCount(hasMore ? shownCount + STEP : STEP)}>
                {texts.get(hasMore ? 'search.filters.showMore' : 'search.filters.showLess')}
              </GhostButton>
            </li>
          )}
        </ul>
      )}
    </div>
  );
}

/** A state that outlives the page. */
function useStored<Value>(name: string, fallback: Value) {
  // The name holds the id of the filter, so the groups do not overwrite each other.
  const key = `filter_ui_state_${name}`;
  // Read once, when the component mounts. The fallback also steps in if the storage gives null or
  // undefined.
  const [value, setValue] = useState<Value>(() => AppStorage.getItem<Value>(key, fallback) ?? fallback);
  const store = (next: Value) => {
    // Wrapped in a function because React would call a value that is itself a function instead of
    // keeping it.
    setValue(() => next);
    AppStorage.setItem(key, next);
  };
  // As a fixed pair, so that value and setter keep their own types when taken apart.
  return [value, store] as const;
}
