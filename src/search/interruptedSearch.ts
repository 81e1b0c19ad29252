/** Both generations of the phones' search call their field so. */
export const FIELD_ID = 'app-search-input';

const KEY = 'interrupted_search';

/** Who signs in to a connected system may leave the app for it, and comes back to a search that has just been opened. */
export function keepSearch(): void {
  window.addEventListener('pagehide', store);
}

/** The text that the search goes on with, once. */
export function resumeSearch(): string {
  window.removeEventListener('pagehide', store);
  try {
    const text = sessionStorage.getItem(KEY) ?? '';
    sessionStorage.removeItem(KEY);
    return text;
  } catch {
    return '';
  }
}

function store(): void {
  // Where the sign-in had a window of its own, the search may have been closed since, or hold another text.
  const field = document.getElementById(FIELD_ID) as HTMLInputElement | null;
  if (!field) return;
  try {
    sessionStorage.setItem(KEY, field.value);
  } catch {
    // Some browsers keep nothing.
  }
}
