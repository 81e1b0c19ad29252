const KEY = 'interrupted_search';

let interrupted = '';

/** Who signs in to a connected system may leave the app for it, and comes back to a search that has just been opened. */
export function keepSearch(text: string): void {
  interrupted = text;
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
  try {
    sessionStorage.setItem(KEY, interrupted);
  } catch {
    // Some browsers keep nothing.
  }
}
