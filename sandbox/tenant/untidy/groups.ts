import type { GroupRow } from '../groups';
import { both, TITLES, TWELVE_HUNDRED_LETTERS } from './words';

/** Two hundred groups, hardly one with a picture. */
export const GROUPS: GroupRow[] = Array.from({ length: 200 }, (_, index) => ({
  title: both(TITLES[index % TITLES.length] ?? ''),
  about: index % 2 ? both(TWELVE_HUNDRED_LETTERS) : undefined,
  icon: index % 3 ? undefined : 'h',
  link: index % 4 ? undefined : '/content/page/none',
}));
