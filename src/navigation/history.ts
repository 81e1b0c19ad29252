export type HistoryAction = 'push' | 'replace' | 'pop';

/** The state kept with an entry: the navigation's data and the scroll position of the page that was left. */
export type HistoryState = Record<string, unknown>;

export interface HistoryLocation {
  pathname: string;
  search: string;
  hash: string;
  /** Names the entry for as long as the page lives. */
  key: string;
  /** How many entries lie beneath it. */
  index: number;
  state?: HistoryState;
}

export type HistoryListener = (location: HistoryLocation, action: HistoryAction) => void;

export interface AppHistory {
  readonly location: HistoryLocation;
  /** During a step that the browser has shown by itself, such as under a finger that swipes. */
  readonly isStepShown?: boolean;
  push(path: string, state?: HistoryState): void;
  replace(path: string, state?: HistoryState): void;
  /** Writes into the state of the current entry; no listener hears of it and the address stays as it is. */
  remember(fields: HistoryState): void;
  go(steps: number): void;
  /** Every push, every replace and every move through the history reaches the listener. */
  listen(listener: HistoryListener): () => void;
}

/** The browser's history. Paths stay as they are written: nothing here decodes them. */
export function createBrowserHistory(): AppHistory {
  const { listen, notify } = createListeners();
  // Navigation data may hold functions and elements, which the browser cannot store with an entry.
  const states = new Map<string, HistoryState | undefined>();

  function read(): HistoryLocation {
    const { pathname, search, hash } = window.location;
    const entry = window.history.state as Partial<Pick<HistoryLocation, 'key' | 'index' | 'state'>> | null;
    const { key = 'start', index = 0 } = entry ?? {};
    return { pathname, search, hash, key, index, state: states.get(key) ?? entry?.state };
  }

  const write = (method: 'pushState' | 'replaceState', key: string, state?: HistoryState, path?: string) => {
    const index = read().index + (method === 'pushState' ? 1 : 0);
    states.set(key, state);
    window.history[method]({ key, index, state: plain(state) }, '', path);
  };

  let isStepShown = false;
  window.addEventListener('popstate', ({ hasUAVisualTransition }) => {
    isStepShown = hasUAVisualTransition;
    notify(read, 'pop');
    isStepShown = false;
    // From now on for a reload, which finds the page where it was.
    setTimeout(() => setScrollRestoration('auto'));
  });

  return {
    get location() {
      return read();
    },
    get isStepShown() {
      return isStepShown;
    },
    push(path, state) {
      // Pages come back to their place by themselves. The browser would move the one that is still shown.
      setScrollRestoration('manual');
      write('pushState', createKey(), state, rooted(path));
      setScrollRestoration('auto');
      notify(read, 'push');
    },
    replace(path, state) {
      states.delete(read().key);
      write('replaceState', createKey(), state, rooted(path));
      notify(read, 'replace');
    },
    remember(fields) {
      const { key, state } = read();
      write('replaceState', key, { ...state, ...fields });
    },
    go: (steps) => window.history.go(steps),
    listen,
  };
}

/** A history of its own for a page on a phone, where the browser's address does not follow the pages. */
export function createMemoryHistory(path: string): AppHistory {
  const { listen, notify } = createListeners();
  const entries = [parse(path, 0)];
  let index = 0;
  const current = () => entries[index] as HistoryLocation;

  return {
    get location() {
      return current();
    },
    push(next, state) {
      entries.splice(++index, entries.length, parse(next, index, state));
      notify(current, 'push');
    },
    replace(next, state) {
      entries[index] = parse(next, index, state);
      notify(current, 'replace');
    },
    remember(fields) {
      entries[index] = { ...current(), state: { ...current().state, ...fields } };
    },
    go(steps) {
      const target = Math.min(Math.max(index + steps, 0), entries.length - 1);
      if (target === index) return;
      index = target;
      notify(current, 'pop');
    },
    listen,
  };
}

/** The one history of the client's page. */
export const browserHistory = createBrowserHistory();

function createListeners() {
  const listeners = new Set<HistoryListener>();
  return {
    listen(listener: HistoryListener): () => void {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    /** One listener may write another address before the next one hears of it. */
    notify(read: () => HistoryLocation, action: HistoryAction): void {
      for (const listener of [...listeners]) listener(read(), action);
    },
  };
}

function setScrollRestoration(mode: ScrollRestoration): void {
  window.history.scrollRestoration = mode;
}

function createKey(): string {
  return crypto.getRandomValues(new Uint32Array(2)).join('-');
}

function parse(path: string, index: number, state?: HistoryState): HistoryLocation {
  const { pathname, search, hash } = new URL(rooted(path), 'https://app.invalid');
  return { pathname, search, hash, key: createKey(), index, state };
}

/** "//host/path" would name another host. */
function rooted(path: string): string {
  return `/${path.replace(/^\/+/, '')}`;
}

function plain(state?: HistoryState): HistoryState | undefined {
  if (!state) return undefined;
  return Object.fromEntries(Object.entries(state).filter(([, value]) => isCloneable(value)));
}

function isCloneable(value: unknown): boolean {
  try {
    structuredClone(value);
    return true;
  } catch {
    return false;
  }
}
