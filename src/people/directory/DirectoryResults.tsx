/*
 * Shows a directory's people and owns the state behind the list: the search text and the values
 * chosen per profile field. Both start from the address, go to usePeople to find the matching
 * people, and are written back to the address when they change. The panel, the chips and the clear
 * button receive the selection with a setter, so a change from one of them shows in the others.
 * The profile fields come from a separate query, and once they arrive the user's own values may be
 * proposed as the first filter.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { browserHistory } from '@/navigation/history';
import { trackSearchActivity } from '@/search/tracking';
import { BadgeNumber } from './BadgeNumber';
import { ClearAllButton } from './ClearAllButton';
import {
  FilterIcon,
  FilterIconWrapper,
  FilterText,
  FilterWrapper,
  SearchBar,
  SearchWrapper,
  ShowingBar,
} from './DirectoryStyles';
import { DirectoryFilterPanel, SelectedValues } from './FilterPanel';
import { type DirectoryField, directoryFieldsQuery, offeredFields, ownValues } from './fields';
import { PeopleList } from './PeopleList';
import { SearchField } from './SearchField';
import { countSelected, readAddress, toggleValue, withoutValues, writeAddress } from './selection';
import { usePeople } from './usePeople';
import './directory.css';

const SOURCE = 'DirectorySearchInput';
const DIRECTORY = '/content/network/';
/**
 * One shared array stands in while the fields load, so the memo and the effect that depend on it
 * don't see a new array at each render.
 */
const NO_FIELDS: DirectoryField[] = [];

interface DirectoryResultsProps {
  installation: { id: string; visibleGroupIds?: string[] };
  title: string;
  /** The query of the address, which may name a search. */
  search?: string;
}

/** The people of a directory, found by a text and by the values of their profiles. */
export function DirectoryResults({ installation, title, search = location.search }: DirectoryResultsProps) {
  const texts = useTexts();
  // Read once, on mount: a later change of the prop resets neither the text nor the selection.
  // DirectoryResultsPage sets a key per installation, so another one starts afresh.
  const [start] = useState(() => readAddress(search));
  const [term, setTerm] = useState(start.term);
  const [selection, setSelection] = useState(start.selection);
  const [isPanelOpen, setPanelOpen] = useState(false);
  const people = usePeople(installation.id, term, selection);
  const { data: fields = NO_FIELDS } = useQuery(directoryFieldsQuery);
  const primaryFields = useMemo(() => fields.filter(({ primary }) => primary), [fields]);
  const own = ownValues(fields);
  const heading = useRef<HTMLHeadingElement>(null);

  // The void keeps the effect from returning a value, which React would take for a cleanup
  // function.
  useEffect(() => void FocusMgr.attemptFocus(heading.current), []);
  useEffect(() => showInAddress(writeAddress({ term, selection })), [term, selection]);
  // Slugs are counted, not values, so a field emptied to `{ city: [] }` still counts as touched.
  // The start is checked too: whoever arrives with filters in the address gets no proposal, even
  // after removing them.
  const isUntouched = Object.keys(start.selection).length === 0 && Object.keys(selection).length === 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a proposal, made once
  useEffect(() => {
    if (isUntouched && own.length > 0) {
      // An own value of Sales in the field department gives `{ department: ['Sales'] }`, the same
      // shape that the switches and the value lists write.
      setSelection(Object.fromEntries(own.map(({ field, value }) => [field.slug, [value]])));
    }
  }, [fields]);

  const count = countSelected(selection);
  const toggle = (slug: string, value: string) => {
    setSelection(toggleValue(selection, slug, value));
    const filtersApplied = { [slug]: selection[slug]?.length ?? 0 };
    trackSearchActivity('SearchFilterApplied', { source: SOURCE, searchTerm: term, filtersApplied });
  };

  return (
    <div className="page-content scrolling">
      <h1 ref={heading} className="directory-title" tabIndex={-1} aria-label={title}>
        {title}
      </h1>
      <div className="scroller network-scroller">
        <SearchBar>
          <SearchWrapper>
            <SearchField
              value={term}
              onChange={(text) => {
                // The tracking below takes the text from the argument, because term keeps its old
                // value until the next render.
                setTerm(text);
                trackSearchActivity('SearchBarTyped', { source: SOURCE, searchTerm: text });
              }}
            />
          </SearchWrapper>
          {offeredFields(fields, people.suggestions).length > 0 && (
            <FilterButton count={count} isOpen={isPanelOpen} onPress={() => setPanelOpen(!isPanelOpen)} />
          )}
        </SearchBar>
        {isPanelOpen && (
          <DirectoryFilterPanel
            people={people}
            groups={installation.visibleGroupIds}
            selection={selection}
            onChange={setSelection}
            onToggle={toggle}
            onClose={() => setPanelOpen(false)}
          />
        )}
        {App.isMobile && <SelectedValues selection={selection} onChange={setSelection} />}
        <ShowingBar>
          {App.isMobile && !isPanelOpen && (
            <ClearAllButton disabled={count === 0} onPress={() => setSelection(withoutValues(selection))} />
          )}
          <output aria-live="polite">
            {people.overallTotal === undefined
              ? '\u00a0'
              : texts.get('pagination.showing', people.total, people.overallTotal)}
          </output>
        </ShowingBar>
        <PeopleList
          people={people}
          primaryFields={primaryFields}
          onOpen={() =>
            trackSearchActivity('OpenSearchResultsPage', {
              source: 'DirectoryResultsPage',
              searchTerm: term,
            })
          }
        />
      </div>
    </div>
  );
}

interface FilterButtonProps {
  count: number;
  isOpen: boolean;
  /**
   * Called from the wrapper alone: a click on the icon bubbles up to it, and a second handler on
   * the icon would toggle the panel twice.
   */
  onPress: () => void;
}

/** A press anywhere on it counts; the keyboard finds the icon. */
function FilterButton({ count, isOpen, onPress }: FilterButtonProps) {
  const title = useTexts().get('network.filters');
  return (
    <FilterWrapper onClick={onPress}>
      <FilterIconWrapper>
        <BadgeNumber amount={count}>
          <FilterIcon type="button" char="A" label={`${title} ${count}`} aria-expanded={isOpen} />
        </BadgeNumber>
      </FilterIconWrapper>
      <FilterText>{title}</FilterText>
    </FilterWrapper>
  );
}

/** No navigation follows: the page shows it already. */
function showInAddress(search: string): void {
  // Phones keep their address, and so does a list shown outside the directory's path. An equal
  // query stops here as well, so mounting with an address that already says the same changes
  // nothing.
  if (App.isMobile || !location.pathname.startsWith(DIRECTORY) || location.search === search) return;
  browserHistory.amend(location.pathname + search);
}
