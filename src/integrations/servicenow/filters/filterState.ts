import type { FilterOption } from '@/design/system';
import type { FilterChoice } from '../encodedQuery';
import type { SysChoice } from '../tableClient';

export type TicketFilterOption = FilterOption & FilterChoice;

/** The choices of one field, such as its states. */
export interface TicketFilter {
  column: string;
  label: string;
  options: TicketFilterOption[];
}

/** A field that the table itself says nothing about has the choices of the table that it extends. */
export function createFilters(
  own: SysChoice[],
  inherited: SysChoice[],
  labels: Record<string, string>,
): TicketFilter[] {
  const defined = new Set(own.map(({ element }) => element));
  const choices = [...inherited.filter(({ element }) => !defined.has(element)), ...own];
  return [...new Set(choices.map(({ element }) => element))].map((column) => ({
    column,
    label: labels[column] ?? '',
    options: choices.filter(({ element }) => element === column).map(toOption),
  }));
}

function toOption({ name, element, value, label }: SysChoice): TicketFilterOption {
  const id = [name, element, value].join('+');
  const custom = { type: 'numerical_inclusion', column: element, value };
  return { id, key: id, label, selected: false, custom };
}

export const selectedOptions = (filters: TicketFilter[]): TicketFilterOption[] =>
  filters.flatMap(({ options }) => options.filter(({ selected }) => selected));

/** One column gets other options; the others stay the same arrays, which the controls rely on. */
export const withOptions = (
  filters: TicketFilter[],
  column: string,
  options: TicketFilterOption[],
): TicketFilter[] => filters.map((filter) => (filter.column === column ? { ...filter, options } : filter));

export const withoutSelection = (filters: TicketFilter[]): TicketFilter[] =>
  filters.map((filter) => ({
    ...filter,
    options: filter.options.map((option) => ({ ...option, selected: false })),
  }));
