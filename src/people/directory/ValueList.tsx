/*
 * Lists the values of one profile field, page by page, for ticking. DirectoryFilterOptions derives
 * a filter from the rest of the selection and supplies the rows; DirectoryFilterDropdown holds the
 * search text, loads the pages and picks the frame, which is a FilterModal on phones and a
 * floating Dropdown elsewhere. Ticks go up through onToggle and clearing through onChange, and the
 * new selection comes back down as props.
 */
import { autoUpdate, offset, shift, useDismiss, useFloating, useInteractions } from '@floating-ui/react';
import { infiniteQueryOptions, useInfiniteQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { UsersApi } from '@/api/service/users';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { EndOfList } from '@/design/shared/EndOfList';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { BlankSlate } from './BlankSlate';
import { ClearAllButton } from './ClearAllButton';
import { FilterModal } from './FilterModal';
import { OptionRow } from './OptionRow';
import { SearchField } from './SearchField';
import { buildFilterExpression, type DirectoryFilter } from './selection';

const PAGE_LENGTH = 30;
/**
 * Both the distance from the toggle and the least distance from the edge of the view.
 */
const GAP = 8;

interface ValuePage {
  /** Null for those who have entered nothing, or in place of an empty list. */
  results: Array<string | null> | null;
  /** Where the next page begins. */
  after_key?: string;
}

/** The values that a profile field has among those people who pass a filter. */
const fieldValuesQuery = (slug: string, query: string, filter: string) =>
  infiniteQueryOptions({
    queryKey: ['directory', 'values', slug, query, filter],
    // The signal lets a request be cancelled once its result is no longer wanted, for example when
    // the search text has moved on.
    queryFn: async ({ pageParam: after, signal }) => {
      const parameters = { after, filter, limit: PAGE_LENGTH, query };
      const reply = await new UsersApi().getProfileFieldValues<ValuePage>(slug, parameters, signal);
      // `['IT', null, ' ']` becomes `['IT', ' ']`: nulls go, while blank texts stay and are shown
      // as having no data. A missing list becomes an empty one, so the pages can be joined without
      // checks.
      return { ...reply, results: reply.results?.filter((value) => value !== null) ?? [] };
    },
    initialPageParam: undefined as string | undefined,
    // The end is told by a missing key, not by a short page, since dropping nulls can leave fewer
    // than 30 values in the middle of the list.
    getNextPageParam: ({ after_key }) => after_key,
  });

interface ListProps {
  slug: string;
  title: string;
  people: { total: number };
  /** The control that opened the list, and closes it itself. */
  toggle: HTMLElement | null;
  onClose: () => void;
  /** Closes the panel around it as well. */
  onConfirm: () => void;
}

interface DirectoryFilterOptionsProps extends ListProps {
  groups?: string[];
  selection: DirectoryFilter;
  onChange: (selection: DirectoryFilter) => void;
  onToggle: (slug: string, value: string) => void;
}

/** The values of the open field. */
export function DirectoryFilterOptions(props: DirectoryFilterOptionsProps) {
  const { groups, selection, onChange, onToggle, ...list } = props;
  const { slug, title } = list;
  const texts = useTexts();
  const [status, setStatus] = useState('');
  const selected = selection[slug] ?? [];
  const clear = () => {
    // With nothing ticked there is no new selection to hand up and nothing to announce.
    if (selected.length === 0) return;
    onChange({ ...selection, [slug]: [] });
    // Read out by the live region below, as the clearing is otherwise only visible.
    setStatus(texts.get('network.filter.clear-all'));
  };
  return (
    <>
      <Options>
        <legend className="sr-only">{`${title} ${texts.get('network.filter.options')}`}</legend>
        <DirectoryFilterDropdown {...list} filter={valuesFilter(selection, slug, groups)} onClear={clear}>
          {(value) => (
            <OptionRow
              key={value}
              title={value.trim() || texts.get('network.no-data')}
              checked={selected.includes(value)}
              onChange={() => onToggle(slug, value)}
            />
          )}
        </DirectoryFilterDropdown>
      </Options>
      <div id="filter-status" className="sr-only" aria-live="polite">
        {status}
      </div>
    </>
  );
}

/** Whom a field's values are taken from: all who pass the other fields. */
function valuesFilter(selection: DirectoryFilter, slug: string, groups: string[] = []): string {
  // The field's own values are left out, or ticking Berlin would reduce the list of cities to
  // Berlin. With `{ department: ['Sales'], city: ['Berlin'] }` and city open, the filter holds
  // `profile.department` and the groups.
  const others = Object.entries(selection).filter(([key]) => key !== slug);
  return buildFilterExpression({
    ...Object.fromEntries(others.map(([key, values]) => [`profile.${key}`, values])),
    groups,
  });
}

interface DirectoryFilterDropdownProps extends ListProps {
  filter: string;
  onClear: () => void;
  /**
   * The element needs a key, because the function is passed straight to a map over the values.
   */
  children: (value: string) => ReactNode;
}

/** A list of values that can be searched and goes on as one scrolls: below its toggle, or in a window of its own. */
function DirectoryFilterDropdown(props: DirectoryFilterDropdownProps) {
  const { slug, title, people, filter, toggle, onClear, onClose, onConfirm, children } = props;
  const [text, setText] = useState('');
  // Text and filter are part of the query's key, so a change of either starts a list of its own
  // from the first page.
  const query = useInfiniteQuery(fieldValuesQuery(slug, text, filter));
  const { data, isFetching, isError, isFetchNextPageError, hasNextPage, refetch } = query;
  // flatMap makes a new array, so the sorting below, which works in place, leaves the cached pages
  // as they are. Searched values keep the order of the reply while there is one page; from the
  // second on, all are sorted by name.
  const values = data?.pages.flatMap(({ results }) => results) ?? [];
  // What was searched for comes in the order in which it fits.
  if (!text || data?.pages.length !== 1) values.sort((a, b) => a.localeCompare(b));

  const items = (
    <Items>
      {values.map(children)}
      {isError && !isFetchNextPageError && <FeedErrorDetail onReloadClick={() => refetch()} />}
      {!isFetching && !isError && values.length === 0 && <BlankSlate />}
      {isFetching && !hasNextPage && <LoaderComponent asRelative />}
      <EndOfList query={query} />
    </Items>
  );
  if (App.isMobile) {
    // Going back returns to the list of fields, while the button at the end closes the panel as
    // well and shows the people.
    return (
      <FilterModal {...{ title, onClose, onConfirm }} total={people.total} onClearAll={onClear}>
        <Field>
          <SearchField value={text} onChange={setText} />
        </Field>
        {items}
      </FilterModal>
    );
  }
  return (
    <Dropdown toggle={toggle} onClose={onClose}>
      <Field>
        <SearchField value={text} subject={title} onChange={setText} />
        <ClearAllButton onPress={onClear} />
      </Field>
      {items}
    </Dropdown>
  );
}

interface DropdownProps extends Pick<ListProps, 'toggle' | 'onClose'> {
  children: ReactNode;
}

/** Stands below its toggle until something else is pressed. */
function Dropdown({ toggle, onClose, children }: DropdownProps) {
  // Open for as long as it is mounted: closing means that the parent stops rendering it. The
  // position is kept up to date while the page scrolls or changes its size.
  const { refs, context, floatingStyles } = useFloating({
    open: true,
    onOpenChange(_isOpen, _event, reason) {
      // Escape would otherwise leave the focus on an element that vanishes. After a press
      // elsewhere the focus isn't pulled back.
      if (reason === 'escape-key') toggle?.focus();
      onClose();
    },
    placement: 'bottom-start',
    elements: { reference: toggle },
    middleware: [offset(GAP), shift({ padding: GAP })],
    whileElementsMounted: autoUpdate,
  });
  // A press on the reference doesn't count as one outside, so the toggle closes the list with its
  // own click; otherwise the press would close it and the click open it again.
  const { getFloatingProps } = useInteractions([useDismiss(context)]);
  return (
    <Box ref={refs.setFloating} style={floatingStyles} {...getFloatingProps()}>
      {children}
    </Box>
  );
}

const Options = styled.fieldset`
  margin: 0;
  padding: 0;
  border: 0;
`;

/**
 * The fixed height gives Items a limit to scroll within, below the search field.
 */
const Box = styled.div`
  z-index: 3;
  display: flex;
  flex-direction: column;
  width: 400px;
  height: 300px;
  border-radius: 8px;
  background: var(--app-ground);
  box-shadow: var(--app-shadow);
`;

const Field = styled.div`
  display: flex;
  gap: 16px;
  align-items: center;
  padding: 12px 16px;

  & > form {
    flex: 1;
  }
`;

/**
 * Reaching the end of the values doesn't scroll the page behind, and the zero minimum height lets
 * this part shrink and scroll.
 */
const Items = styled.div`
  position: relative;
  flex: 1;
  min-height: 0;
  padding: 0 16px 8px;
  overflow: hidden auto;
  overscroll-behavior: contain;
`;
