import { sortByOrderId } from '@/core/util/lists';
import type { SearchSection } from './sections';

/** The platform's own sections first, then those of connected systems. */
export const inOrder = (sections: SearchSection[]): SearchSection[] => [
  ...sortByOrderId(sections.filter(({ integration }) => !integration)),
  ...sortByOrderId(sections.filter(({ integration }) => integration)),
];
