/**
 * Builds each sort option by joining a field to a direction, such as `sizeDesc`, and pairs the two
 * directions of a field in a group. The lists for files and for collections share two groups and
 * differ in the third.
 */
export type SortOption =
  `${'name' | 'dateModified' | 'size' | 'referenceCount' | 'fileCount'}${'Asc' | 'Desc'}`;

export const DEFAULT_SORT: SortOption = 'dateModifiedDesc';

export interface SortGroup {
  /** Names its text. */
  name: 'alphabetical' | 'updated' | 'size' | 'usage' | 'files';
  /**
   * Both directions of one field, in no fixed order: `updated` puts the descending one first,
   * `size` the ascending one. Look for the ending, not the position.
   */
  options: [SortOption, SortOption];
}

const ALPHABETICAL: SortGroup = { name: 'alphabetical', options: ['nameDesc', 'nameAsc'] };
const UPDATED: SortGroup = { name: 'updated', options: ['dateModifiedDesc', 'dateModifiedAsc'] };

export const FILES_SORT_GROUPS: SortGroup[] = [
  ALPHABETICAL,
  UPDATED,
  { name: 'size', options: ['sizeAsc', 'sizeDesc'] },
];
export const USAGE_SORT_GROUP: SortGroup = {
  name: 'usage',
  options: ['referenceCountAsc', 'referenceCountDesc'],
};
export const COLLECTIONS_SORT_GROUPS: SortGroup[] = [
  ALPHABETICAL,
  UPDATED,
  { name: 'files', options: ['fileCountAsc', 'fileCountDesc'] },
];

/** What choosing a group means: its descending order. */
export const defaultOptionOf = ({ options }: SortGroup): SortOption =>
  options.find((option) => option.endsWith('Desc')) ?? options[0];
