import type { OnDemand } from '@/startup/on-demand';

let modules: OnDemand | undefined;

/** Start-up (and the unit tests' setup) hands over the table of modules that lower floors load when needed. */
export function provideOnDemand(table: OnDemand): void {
  modules = table;
}

/**
 * Loads code of a floor above at the moment of use: `const { MenuStore } = await load('menuStore')`. A plain
 * `import()` there would close a circle of imports.
 */
export function load<Name extends keyof OnDemand>(name: Name): ReturnType<OnDemand[Name]> {
  if (!modules) throw new Error('The table of modules loaded on demand has not been provided.');
  return fetchTwice<unknown>(modules[name]) as ReturnType<OnDemand[Name]>;
}

const SECOND_TRY = 1000;

/** For code that somebody waits for, and the like: it may come with a second try, before they hear of a failure. */
export async function fetchTwice<Code>(
  fetchCode: () => PromiseLike<Code>,
  mayCome: (error: unknown) => boolean = isMissingCode,
): Promise<Code> {
  try {
    return await fetchCode();
  } catch (error) {
    if (!mayCome(error)) throw error;
    await newConnection(SECOND_TRY);
    return fetchCode();
  }
}

/** Code could not be fetched; each browser says so in its own words. */
export function isMissingCode(error: unknown): boolean {
  const message = error instanceof Error ? error.message : '';
  return /^Loading chunk|^Unable to preload|dynamically imported module|^Importing a module script failed/.test(
    message,
  );
}

/** People wait for the answer before they read that there is no connection. */
export const LONGEST_WAIT = 5000;

/** One for all who miss the same file. */
const questions = new Map<string | undefined, Promise<boolean>>();

/**
 * Some browsers never fetch code again that they once could not get, such as without a connection: the file is there,
 * and importing it fails all the same for as long as the page lives.
 */
export async function isGivenUp(error: unknown): Promise<boolean> {
  const { message } = (error ?? {}) as Partial<Error>;
  const file = /https?:\S+\.js/.exec(message ?? '')?.[0];
  // Safari does not say which file it is, and may be one of them.
  if (!file && !message?.startsWith('Importing')) return false;
  const answer = questions.get(file) ?? isThereInVain(file).finally(() => questions.delete(file));
  questions.set(file, answer);
  return answer;
}

async function isThereInVain(file?: string): Promise<boolean> {
  try {
    const options = { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(LONGEST_WAIT) } as const;
    const reply = await fetch(file ?? import.meta.url, options);
    if (!reply.ok) return false;
  } catch {
    return false;
  }
  if (!file) return true;
  return import(/* @vite-ignore */ file).then(
    () => false,
    () => true,
  );
}

/** Whether a page whose code is missing is on its way with a new version of the client; `place` leads to it. */
export const isRenewing = (error: unknown, place?: string): Promise<boolean> =>
  load('newVersion').then(
    ({ openInNewVersion }) => openInNewVersion(error, place),
    () => false,
  );

const FIRST_PAUSE = 2000;
const LONGEST_PAUSE = 30_000;
const HOUR = 3_600_000;

/**
 * For code without which a page can be read, and for what the start needs: it is fetched again until it comes, at once
 * when there is a new connection or the tab is looked at again, and else after pauses that grow, in a tab that nobody
 * sees up to an hour.
 */
export async function fetchUntilThere<Code>(
  fetchCode: () => Promise<Code>,
  signal?: AbortSignal,
): Promise<Code> {
  for (let pause = FIRST_PAUSE; !signal?.aborted; pause = longer(pause)) {
    const isFirst = pause === FIRST_PAUSE;
    const wasOnline = navigator.onLine;
    try {
      const code = await fetchCode();
      if (!isFirst) void load('startFailure').then(({ hideStartFailure }) => hideStartFailure());
      return code;
    } catch (error) {
      if (isFirst) reportError(error);
      // Where nothing shows yet, or this page will hardly ever get it, people read of it.
      else void load('startFailure').then(({ showStartDelay }) => showStartDelay(error));
    }
    // The connection may have come back while this was still asking.
    if (wasOnline || !navigator.onLine) await newConnection(pause, signal);
  }
  return new Promise(() => {});
}

/** The pause after one that was in vain. */
export const longer = (pause: number): number =>
  document.hidden ? pause * 2 : Math.min(pause * 2, LONGEST_PAUSE);

/** Or the end of the pause, or of the whole wait, or somebody who comes back to the tab. */
export const newConnection = (pause: number, signal?: AbortSignal): Promise<void> =>
  new Promise((goOn) => {
    const listening = new AbortController();
    const end = () => {
      clearTimeout(timer);
      listening.abort();
      goOn();
    };
    const timer = setTimeout(end, untilNextTry(Math.min(pause, HOUR)));
    window.addEventListener('online', end, listening);
    document.addEventListener('visibilitychange', () => document.hidden || end(), listening);
    signal?.addEventListener('abort', end, listening);
  });

const clockStart = Math.random() * HOUR;

/**
 * By a clock that each page has for itself. Whatever misses the same file asks for it in the same moment, which is one
 * request; and a server that was down for all is not asked by all at once.
 */
function untilNextTry(pause: number): number {
  const [least, step] = [pause * 0.75, pause / 2];
  return least + step - ((clockStart + performance.now() + least) % step);
}
