import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { DesignThemeProvider } from '@/design/system';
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
import { DirectoryFilterPanel, type OfferedField } from './FilterPanel';
import { type DirectoryField, directoryFieldsQuery, offeredFields, ownValues, titleOf } from './fields';
import { PeopleList } from './PeopleList';
import { SearchField } from './SearchField';
import {
  buildFilterExpression,
  countSelected,
  type DirectoryFilter,
  readAddress,
  toggleValue,
  writeAddress,
} from './selection';
import { usePeople } from './usePeople';
import { DirectoryFilterOptions } from './ValueList';
import './directory.css';

const SOURCE = 'DirectorySearchInput';
const DIRECTORY = '/content/network/';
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
  const [start] = useState(() => readAddress(search));
  const [term, setTerm] = useState(start.term);
  const [selection, setSelection] = useState(start.selection);
  const [isPanelOpen, setPanelOpen] = useState(false);
  const [openSlug, setOpenSlug] = useState<string>();
  const people = usePeople(installation.id, term, selection);
  const { data: fields = NO_FIELDS, isLoading: isLoadingFields } = useQuery(directoryFieldsQuery);
  const primaryFields = useMemo(() => fields.filter(({ primary }) => primary), [fields]);
  const own = ownValues(fields);
  const heading = useRef<HTMLHeadingElement>(null);

  useEffect(() => void FocusMgr.attemptFocus(heading.current), []);
  useEffect(() => showInAddress(writeAddress({ term, selection })), [term, selection]);
  const isUntouched = Object.keys(start.selection).length === 0 && Object.keys(selection).length === 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a proposal, made once
  useEffect(() => {
    if (isUntouched && own.length > 0) {
      setSelection(Object.fromEntries(own.map(({ field, value }) => [field.slug, [value]])));
    }
  }, [fields]);

  const count = countSelected(selection);
  const offered = offeredFields(fields, people.suggestions);
  const showTitle = texts.get('network.show', people.total);
  const select = (slug: string, values: string[]) =>
    setSelection((current) => ({ ...current, [slug]: values }));
  // Empty lists are a choice as well: nobody is narrowed down to their own division again.
  const clearAll = () =>
    setSelection((current) => Object.fromEntries(Object.keys(current).map((slug) => [slug, []])));
  const closePanel = () => {
    setOpenSlug(undefined);
    setPanelOpen(false);
  };
  const toggle = (slug: string, value: string) => {
    setSelection((current) => toggleValue(current, slug, value));
    const filtersApplied = { [slug]: selection[slug]?.length ?? 0 };
    trackSearchActivity('SearchFilterApplied', { source: SOURCE, searchTerm: term, filtersApplied });
  };
  const switches = own.map(({ field, value }) => {
    const values = selection[field.slug];
    const status = values?.length === 1 && values[0] === value;
    return {
      title: `${texts.get('network.my')} ${titleOf(field)}`,
      status,
      onToggle: () => select(field.slug, status ? [] : [value]),
    };
  });

  const renderValues = ({ slug, title }: OfferedField, control: HTMLElement | null) =>
    openSlug === slug && (
      <DirectoryFilterOptions
        {...{ slug, title, showTitle }}
        filter={valuesFilter(selection, slug, installation.visibleGroupIds)}
        selected={selection[slug] ?? []}
        toggle={control}
        onToggle={(value) => toggle(slug, value)}
        onClear={() => select(slug, [])}
        onClose={() => setOpenSlug(undefined)}
        onConfirm={closePanel}
      />
    );

  return (
    <DesignThemeProvider>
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
                  setTerm(text);
                  trackSearchActivity('SearchBarTyped', { source: SOURCE, searchTerm: text });
                }}
              />
            </SearchWrapper>
            {offered.length > 0 && (
              <FilterButton
                count={count}
                isOpen={isPanelOpen}
                onPress={() => {
                  setOpenSlug(undefined);
                  setPanelOpen(!isPanelOpen);
                }}
              />
            )}
          </SearchBar>
          <DirectoryFilterPanel
            isVisible={isPanelOpen}
            isLoading={isLoadingFields}
            fields={offered.map((field) => ({ slug: field.slug, title: titleOf(field) }))}
            onClearAll={count > 0 ? clearAll : undefined}
            onRemove={(slug, value) => select(slug, selection[slug]?.filter((each) => each !== value) ?? [])}
            onOpen={setOpenSlug}
            onClose={closePanel}
            {...{ switches, selection, openSlug, showTitle, renderValues }}
          />
          <ShowingBar>
            {App.isMobile && !isPanelOpen && <ClearAllButton disabled={count === 0} onPress={clearAll} />}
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
    </DesignThemeProvider>
  );
}

interface FilterButtonProps {
  count: number;
  isOpen: boolean;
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

/** Whom a field's values are taken from: all who pass the other fields. */
function valuesFilter(selection: DirectoryFilter, slug: string, groups: string[] = []): string {
  const others = Object.entries(selection).filter(([key]) => key !== slug);
  return buildFilterExpression({
    ...Object.fromEntries(others.map(([key, values]) => [`profile.${key}`, values])),
    groups,
  });
}

/** No navigation follows: the page shows it already. */
function showInAddress(search: string): void {
  if (App.isMobile || !location.pathname.startsWith(DIRECTORY) || location.search === search) return;
  history.replaceState(history.state, '', location.pathname + search);
}
