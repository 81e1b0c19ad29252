import type { OnDemand } from '@/startup/on-demand';

let modules: OnDemand | undefined;

/** Start-up (and the unit tests' setup) hands over the table of modules that lower floors load when needed. */
export function provideOnDemand(table: OnDemand): void {
  modules = table;
}

/**
 * Loads code of a floor above at the moment of use: `const { showGrowl } = await load('growl')`. A plain
 * `import()` there would close a circle of imports.
 */
export function load<Name extends keyof OnDemand>(name: Name): ReturnType<OnDemand[Name]> {
  if (!modules) throw new Error('The table of modules loaded on demand has not been provided.');
  return modules[name]() as ReturnType<OnDemand[Name]>;
}

/** Code could not be fetched; each browser says so in its own words. */
export function isMissingCode(error: unknown): boolean {
  const message = error instanceof Error ? error.message : '';
  return /^Loading chunk|^Unable to preload|dynamically imported module|^Importing a module script failed/.test(
    message,
  );
}

/** Whether a page whose code is missing is on its way with a new version of the client. */
export const isRenewing = (error: unknown): Promise<boolean> =>
  load('newVersion').then(
    ({ openInNewVersion }) => openInNewVersion(error),
    () => false,
  );

const FIRST_PAUSE = 2000;

/**
 * For code without which a page can be read: it is fetched again until it comes, at once when there is a new
 * connection and else after pauses that grow.
 */
export async function fetchUntilThere<Code>(
  fetchCode: () => Promise<Code>,
  signal?: AbortSignal,
): Promise<Code> {
  for (let pause = FIRST_PAUSE; !signal?.aborted; pause *= 2) {
    try {
      return await fetchCode();
    } catch (error) {
      if (pause === FIRST_PAUSE) reportError(error);
    }
    await newConnection(pause, signal);
  }
  return new Promise(() => {});
}

/** Or the end of the pause, or of the whole wait. */
const newConnection = (pause: number, signal?: AbortSignal): Promise<void> =>
  new Promise((goOn) => {
    const end = () => {
      clearTimeout(timer);
      window.removeEventListener('online', end);
      signal?.removeEventListener('abort', end);
      goOn();
    };
    const timer = setTimeout(end, pause);
    window.addEventListener('online', end);
    signal?.addEventListener('abort', end);
  });
