const KEY = 'interrupted_search';

/** Who signs in to a connected system leaves the app, and comes back to a search that has just been opened. */
export function keepSearch(text: string): void {
  try {
    sessionStorage.setItem(KEY, text);
  } catch {
    // Some browsers keep nothing.
  }
}

/** The text that the search goes on with, once. */
export function resumeSearch(): string {
  try {
    const text = sessionStorage.getItem(KEY) ?? '';
    sessionStorage.removeItem(KEY);
    return text;
  } catch {
    return '';
  }
}
