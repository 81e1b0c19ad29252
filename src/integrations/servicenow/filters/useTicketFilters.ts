/*
 * Holds the state behind the filter and sorting controls. The choices for state and priority are
 * queried for the ticket table and for the table it extends, and merged into filters once both
 * answers are there. From then on the local state is what counts, and the controls change it
 * through the returned functions. Sorting is a separate piece of state over a fixed list.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { sysChoicesQuery } from '../queries';
import type { Sorting, TicketTable } from '../tableClient';
import {
  createFilters,
  selectedOptions,
  type TicketFilter,
  type TicketFilterOption,
  withOptions,
  withoutSelection,
} from './filterState';

const COLUMNS = ['state', 'priority'];
const EXTENDED_TABLE = 'task';
/**
 * Recognised by identity as "not filled yet", so it must remain one shared array.
 */
const NO_FILTERS: TicketFilter[] = [];

/** What a list can be narrowed by, and what of it is chosen. Without the choices of the instance nothing is. */
export function useTableFiltering(table: TicketTable) {
  const texts = useTexts();
  const own = useQuery(sysChoicesQuery(table, COLUMNS));
  const inherited = useQuery(sysChoicesQuery(EXTENDED_TABLE, COLUMNS));
  const [filters, setFilters] = useState(NO_FILTERS);
  // Setting state while rendering makes React render again at once. The identity check ends this
  // after one round and keeps later refetches from overwriting the user's selection.
  if (filters === NO_FILTERS && own.data && inherited.data) {
    const offered = createFilters(own.data, inherited.data, {
      state: texts.get('widgets.service-now.filters.state'),
      priority: texts.get('widgets.service-now.filters.priority'),
    });
    // An empty result leaves the marker in place, so choices that arrive later can still fill the
    // filters.
    if (offered.length > 0) setFilters(offered);
  }
  return {
    filters,
    selectedFilters: selectedOptions(filters),
    // Builds on the current state, so several calls in one event do not undo each other.
    setFilter: (column: string, options: TicketFilterOption[]) =>
      setFilters((current) => withOptions(current, column, options)),
    resetFilter: () => setFilters(withoutSelection),
  };
}

export type TableFiltering = ReturnType<typeof useTableFiltering>;

export interface SortingOption extends Sorting {
  id: string;
  text: string;
}

/** The first holds at the start. */
const SORTINGS: SortingOption[] = [
  sorting('sys_updated_on', 'desc', 'updated-newest'),
  sorting('sys_updated_on', 'asc', 'updated-oldest'),
  sorting('sys_created_on', 'desc', 'date-newest'),
  sorting('sys_created_on', 'asc', 'date-oldest'),
  sorting('priority', 'asc', 'priority-highest'),
  sorting('priority', 'desc', 'priority-lowest'),
];

/**
 * A hoisted declaration, which is why the list above can call it. The priority, asc pair gives the
 * id "priority-asc".
 */
function sorting(column: string, order: Sorting['order'], text: string): SortingOption {
  return { id: `${column}-${order}`, column, order, text: `widgets.service-now.sorting.${text}` };
}

/**
 * Pass select an object from options: the mobile menu finds the checked order by identity.
 */
export function useTableSorting() {
  const [currentSelected, select] = useState(SORTINGS[0] as SortingOption);
  return { options: SORTINGS, currentSelected, select };
}

export type TableSorting = ReturnType<typeof useTableSorting>;
