import { useEffect, useState } from 'react';
import { AppStorage, StorageKey } from '@/core/storage';
import { useLatest } from '@/design/shared/hooks';

/** Both generations of the phones' search call their field so. */
export const FIELD_ID = 'app-search-input';

/** Former versions kept the mere text under another name. */
const KEY = 'interrupted_search_state';

interface Search {
  text: string;
  /** The kind of results that is open. */
  section?: string;
}

/**
 * What a search begins with. It goes on with the former one when the page was loaded anew, as phones do by themselves,
 * or was left to sign in to a connected system.
 */
export function useInterruptedSearch(section?: string): Search {
  const [search] = useState(resume);
  const open = useLatest(section);
  useEffect(() => {
    const keep = () => store(open.current);
    window.addEventListener('pagehide', keep);
    return () => window.removeEventListener('pagehide', keep);
  }, [open]);
  return search;
}

/** Once. */
function resume(): Search {
  try {
    const search = sessionStorage.getItem(KEY);
    sessionStorage.removeItem(KEY);
    if (search) return JSON.parse(search) as Search;
  } catch {
    // It begins anew.
  }
  return { text: '' };
}

function store(section?: string): void {
  const field = document.getElementById(FIELD_ID) as HTMLInputElement | null;
  // Nobody else meets it after a sign-out.
  if (!field || !AppStorage.getItem(StorageKey.UserId)) return;
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ text: field.value, section } satisfies Search));
  } catch {
    // Some browsers keep nothing.
  }
}
