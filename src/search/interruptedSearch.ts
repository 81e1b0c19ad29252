import { useEffect, useState } from 'react';
import { AppStorage, StorageKey } from '@/core/storage';

/** Both generations of the phones' search call their field so. */
export const FIELD_ID = 'app-search-input';

const KEY = 'interrupted_search';

/**
 * The text that a search begins with. It goes on with the former one when the page was loaded anew, as phones do by
 * themselves, or was left to sign in to a connected system.
 */
export function useInterruptedSearch(): string {
  const [text] = useState(resume);
  useEffect(() => {
    window.addEventListener('pagehide', store);
    return () => window.removeEventListener('pagehide', store);
  }, []);
  return text;
}

/** Once. */
function resume(): string {
  try {
    const text = sessionStorage.getItem(KEY) ?? '';
    sessionStorage.removeItem(KEY);
    return text;
  } catch {
    return '';
  }
}

function store(): void {
  const field = document.getElementById(FIELD_ID) as HTMLInputElement | null;
  // Nobody else meets it after a sign-out.
  if (!field || !AppStorage.getItem(StorageKey.UserId)) return;
  try {
    sessionStorage.setItem(KEY, field.value);
  } catch {
    // Some browsers keep nothing.
  }
}
