import { useEffect, useState } from 'react';
import type { SectionRequests } from './kinds';
import { createResultSets, NOTHING_FOUND } from './resultSets';

export type SearchResultSets = ReturnType<typeof useSearchResults>;

/** What the older pages have found. A new page starts with nothing. */
export function useSearchResults(createRequests: () => SectionRequests) {
  const [state, setState] = useState(NOTHING_FOUND);
  const [sets] = useState(() => createResultSets(createRequests(), setState));
  useEffect(() => sets.end, [sets]);
  return { ...state, ...sets };
}
