import { register } from '@/core/registry';
import { wait } from '@/core/util/common';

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
  push(path: string, state?: HistoryState): void;
  replace(path: string, state?: HistoryState): void;
  /** Hears of every push and every replace, and of the steps that people make. */
  listen(listener: HistoryListener): () => void;
}

export interface MemoryHistory extends AppHistory {
  go(steps: number): void;
}

/** Writes and steps at once: for whoever has their turn. */
export interface Pen {
  push(path: string, state?: HistoryState): void;
  replace(path: string, state?: HistoryState): void;
  /** Writes into the state of the current entry; no listener hears of it and the address stays as it is. */
  remember(fields: HistoryState): void;
  /** Writes the current entry anew, such as its address. No listener hears of it. */
  amend(path: string, state?: HistoryState): void;
  /** Answers whether the browser has arrived there. Nobody else hears of it. */
  go(steps: number): Promise<boolean>;
}

/**
 * The browser's history, which nobody else writes. It takes a moment for a step, and would undo what is written in that
 * time: whoever comes then waits in a line.
 */
export interface BrowserHistory extends AppHistory, Pen {
  /** During a step that the browser has shown by itself, such as under a finger that swipes. */
  readonly isStepShown: boolean;
  /** Whether a step back leads beneath the entry written last: a frame in the page, or the host around it, may have added theirs. */
  readonly isLast: boolean;
  /** For several changes that belong together, or one that depends on where the history then stands. */
  inTurn(task: (pen: Pen) => unknown): void;
  /** As if somebody had pressed the browser's own buttons. */
  press(steps: number): void;
  /** Leaves the page, once. A step would call the browser back: it waits until somebody turns out to have stayed. */
  leave(page: (pen: Pen) => void): void;
}

/** A step that has not come after so long (ms), twice, does not come. A busy page gets to its timers first. */
const PATIENCE = 1000;
/** Browsers keep no more entries than that: the number then tells nothing of frames in the page. */
const MOST_ENTRIES = 50;

/** Paths stay as they are written: nothing here decodes them. */
export function createBrowserHistory(): BrowserHistory {
  const { listen, notify } = createListeners();
  // Navigation data may hold functions and elements, which the browser cannot store with an entry.
  const states = new Map<string, HistoryState | undefined>();
  const line: Array<() => unknown> = [];
  let isBusy = false;
  let isStepShown = false;
  let length = window.history.length;
  /** The step that somebody waits for. */
  let step: { index: number; end: (isThere: boolean) => void } | undefined;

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

  const isLast = () => length === window.history.length && (length < MOST_ENTRIES || window.length === 0);

  window.addEventListener('popstate', ({ hasUAVisualTransition }) => {
    length = window.history.length;
    const isAwaited = step?.index === read().index;
    step?.end(isAwaited);
    // Somebody may have gone further meanwhile.
    if (!isAwaited) {
      isStepShown = hasUAVisualTransition;
      notify(read, 'pop');
      isStepShown = false;
    }
    // From now on for a reload, which finds the page where it was.
    setTimeout(() => setScrollRestoration('auto'));
  });

  /** Leads to one of the page's own entries, whatever frames have added. Answers whether there is a way. */
  const jump = (steps: number): boolean => {
    const { navigation } = window as Partial<Window>;
    if (navigation) {
      const target = navigation.entries()[(navigation.currentEntry?.index ?? 0) + steps];
      if (!target) return false;
      const { committed, finished } = navigation.traverseTo(target.key);
      for (const end of [committed, finished]) end?.catch(() => {});
      return true;
    }
    let distance = steps;
    if (!isLast()) {
      if (steps > 0 || window.history.length >= MOST_ENTRIES) return false;
      // Older browsers tell only where a new entry stands.
      window.history.pushState(window.history.state, '');
      distance += length - window.history.length;
      if (distance >= 0) return false;
    }
    window.history.go(distance);
    return true;
  };

  const pen: Pen = {
    push(path, state) {
      // Pages come back to their place by themselves. The browser would move the one that is still shown.
      setScrollRestoration('manual');
      write('pushState', createKey(), state, rooted(path));
      setScrollRestoration('auto');
      length = window.history.length;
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
    amend(path, state = read().state) {
      write('replaceState', read().key, state, rooted(path));
    },
    async go(steps) {
      const index = read().index + steps;
      // Beneath the first entry lies another site.
      if (steps === 0 || index < 0) return steps === 0;
      const isThere = await new Promise<boolean>((end) => {
        step = { index, end };
        if (!jump(steps)) end(false);
        void wait(PATIENCE)
          .then(() => wait(PATIENCE))
          .then(() => end(false));
      });
      step = undefined;
      return isThere;
    },
  };

  function goOn(): void {
    while (!isBusy) {
      const task = line.shift();
      if (!task) return;
      const running = task();
      if (!(running instanceof Promise)) continue;
      isBusy = true;
      void running.catch(reportError).then(() => {
        isBusy = false;
        goOn();
      });
    }
  }

  const inTurn = (task: (pen: Pen) => unknown) => {
    line.push(() => task(pen));
    goOn();
  };

  return {
    get location() {
      return read();
    },
    get isStepShown() {
      return isStepShown;
    },
    get isLast() {
      return isLast();
    },
    listen,
    inTurn,
    push: (path, state) => inTurn(() => pen.push(path, state)),
    replace: (path, state) => inTurn(() => pen.replace(path, state)),
    remember: (fields) => inTurn(() => pen.remember(fields)),
    amend: (path, state) => inTurn(() => pen.amend(path, state)),
    go: (steps) => new Promise((end) => inTurn(() => pen.go(steps).then(end))),
    press: (steps) => inTurn(() => window.history.go(steps)),
    leave(page) {
      const untilSomebodyStays = () =>
        new Promise((stay) => {
          for (const type of ['pointerdown', 'keydown', 'pageshow'])
            window.addEventListener(type, stay, { capture: true, once: true });
          page(pen);
        });
      // A menu closes with the press that leads away, and takes its entry along.
      setTimeout(() => inTurn(untilSomebodyStays));
    },
  };
}

/** A history of its own for a page on a phone, where the browser's address does not follow the pages. */
export function createMemoryHistory(path: string): MemoryHistory {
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
    go(steps) {
      const target = Math.min(Math.max(index + steps, 0), entries.length - 1);
      if (target === index) return;
      index = target;
      notify(current, 'pop');
    },
    listen,
  };
}

declare module '@/core/registry' {
  interface Registered {
    'we.history': BrowserHistory;
  }
}

/** The one history of the client's page. */
export const browserHistory = register('we.history', createBrowserHistory());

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
