/*
 * Draws the search field and the controls that narrow and sort the ticket list. The filter and
 * sorting state comes from the parent and goes unchanged to both the bar and the mobile menu, so
 * the two show the same selection. Only the search text and the open states live here. Bar and
 * menu open independently of each other, each by its own button.
 */
import { useEffect, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { useDebounce, useLatest } from '@/design/shared/hooks';
import {
  Button,
  ChevronDownIcon,
  ChevronUpIcon,
  Filter,
  FilterIcon,
  SearchInput,
  SingleSelect,
  SortIcon,
} from '@/design/system';
import { CountBadge } from '../parts';
import { MobileFilterMenu } from './MobileFilterMenu';
import type { TableFiltering, TableSorting } from './useTicketFilters';

/**
 * Handed to useDebounce as the wait before typed text counts as settled.
 */
const SEARCH_PAUSE = 300;

export interface NarrowingProps {
  filtering: TableFiltering;
  sorting: TableSorting;
}

/** The search, and what opens the filters: a bar below, or a sheet where there is no room for one. */
export function Filters(props: NarrowingProps & { onSearchChange: (text: string) => void }) {
  const { filtering, sorting, onSearchChange } = props;
  const texts = useTexts();
  const [isBarOpen, setIsBarOpen] = useState(false);
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const label = texts.get('widgets.service-now.filters');
  // Counts chosen options, not columns: two states and one priority make 3. It feeds the badge and
  // marks the narrow button as active.
  const count = filtering.selectedFilters.length;
  return (
    <>
      <div className="service-now__search">
        <TicketSearch onSearchChange={onSearchChange} />
        <Button
          type="button"
          variant="secondary"
          className="service-now__toggle service-now__wide"
          aria-expanded={isBarOpen}
          icon={isBarOpen ? <ChevronUpIcon /> : <ChevronDownIcon />}
          iconPosition="trailing"
          onClick={() => setIsBarOpen(!isBarOpen)}
        >
          {label}
        </Button>
        <button
          type="button"
          className="service-now__menu-toggle service-now__narrow"
          aria-label={label}
          aria-haspopup="dialog"
          data-active={count > 0}
          onClick={() => setIsMenuOpen(true)}
        >
          <FilterIcon />
          <CountBadge count={count} />
        </button>
      </div>
      {isBarOpen && <FilterBar filtering={filtering} sorting={sorting} />}
      <MobileFilterMenu
        isOpen={isMenuOpen}
        onClose={() => setIsMenuOpen(false)}
        filtering={filtering}
        sorting={sorting}
      />
    </>
  );
}

/** What is typed counts after a pause, what is cleared at once. */
function TicketSearch({ onSearchChange }: { onSearchChange: (text: string) => void }) {
  const texts = useTexts();
  // Follows each keystroke so that the field stays responsive, while the parent hears only of the
  // settled text.
  const [text, setText] = useState('');
  const settled = useDebounce(text, SEARCH_PAUSE);
  // Holds the newest callback, so a parent that passes a new function on each render does not set
  // off the effect again.
  const apply = useLatest(onSearchChange);
  // Also runs after the first render and then reports the empty text. Typing "vpn" without a pause
  // leads to one report of "vpn", not three.
  useEffect(() => apply.current(settled), [settled, apply]);
  const label = texts.get('widgets.service-now.search-placeholder');
  return (
    <SearchInput
      className="service-now__search-field"
      width="100%"
      height="auto"
      placeholder={label}
      aria-label={label}
      cancelButtonTitle={texts.get('widgets.service-now.filter.clear')}
      value={text}
      onChange={({ target }) => setText(target.value)}
      onClear={() => {
        setText('');
        // Goes past the debounce, which would hold the old search for the length of the pause.
        // Once the settled text has caught up, the effect reports the empty text a second time, so
        // the callback has to bear repeats.
        onSearchChange('');
      }}
    />
  );
}

/** Sorting and filters side by side. Each takes effect at once. */
function FilterBar({ filtering, sorting }: NarrowingProps) {
  const texts = useTexts();
  return (
    <div className="service-now__bar service-now__wide">
      <div>
        <SingleSelect
          options={sorting.options}
          value={sorting.currentSelected}
          optionLabel={({ text }) => texts.get(text)}
          placeholder={texts.get('widgets.service-now.single-select.placeholder')}
          icon={<SortIcon />}
          onChange={sorting.select}
        />
      </div>
      {filtering.filters.map(({ column, label, options }) => (
        <Filter
          key={column}
          triggerLabel={label}
          options={options}
          placement="bottom-start"
          searchInputPlaceholder={texts.get('widgets.service-now.search-placeholder')}
          emptyResultText={texts.get('widgets.service-now.filter.no-results')}
          clearButtonText={texts.get('widgets.service-now.filter.clear')}
          applyButtonText={texts.get('widgets.service-now.apply')}
          badgeA11yDescription={texts.get('widgets.service-now.filter.description')}
          onApply={(chosen) => filtering.setFilter(column, chosen)}
        />
      ))}
    </div>
  );
}
