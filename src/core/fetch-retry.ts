import { longer, newConnection } from './on-demand';
import { timeSince, wait } from './util/common';

const ATTEMPTS = 3;

/** `signal` ends a try that is only to tell whether there is an answer. */
type Question<Answer = unknown> = (signal?: AbortSignal) => Promise<Answer>;

/** Sends a question again, after 100 and then 200 ms, where no answer came: on a poor line single ones get lost. */
export async function askAgain<Answer>(address: string, ask: Question<Answer>): Promise<Answer> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await ask();
    } catch (error) {
      if ((error as Error | null)?.name === 'AbortError') throw error;
      if (attempt === ATTEMPTS) {
        void awaitLine(address, ask);
        throw error;
      }
      await wait(2 ** (attempt - 1) * 100);
    }
  }
}

/** Fetches a file or reads from the platform. */
export const fetchWithRetry = (input: string | Request, options?: RequestInit): Promise<Response> =>
  askAgain(typeof input === 'string' ? input : input.url, (signal) =>
    // What the page itself has asked for may hang, and the browser would have this wait for it.
    fetch(input, signal ? { ...options, signal, cache: 'no-store' } : options),
  );

const FIRST_REST = 1000;
const LONGEST_REST = 120_000;
const PATIENCE = 10_000;
const AT_ONCE = 3;

/** The newest first. */
let unanswered: Array<[address: string, ask: Question]> = [];
let watch = new AbortController();
/** Before the line is tried: everybody who missed something asks after each success, which a weak server has to bear. */
let rest = FIRST_REST;
let lastSuccess = 0;

/**
 * Browsers tell of a new connection only where the device had none. When answers get lost all the same, questions are
 * asked until one is answered, and then everybody hears of it as they would from the browser.
 */
async function awaitLine(address: string, ask: Question): Promise<void> {
  if (!navigator.onLine || unanswered.some(([known]) => known === address)) return;
  unanswered.unshift([address, ask]);
  watch.abort();
  watch = new AbortController();
  const { signal } = watch;
  window.addEventListener('online', endWatch, { signal });
  if (timeSince(lastSuccess) > 2 * rest + LONGEST_REST / 2) rest = FIRST_REST;
  for (let pause = rest; ; pause = longer(pause)) {
    await newConnection(pause, signal);
    if (signal.aborted) return;
    // In turn, as some may be refused for ever.
    const asked = unanswered.splice(0, AT_ONCE);
    unanswered.push(...asked);
    const isBack = await isAnswered(asked.map(([, question]) => question));
    if (signal.aborted) return;
    if (!isBack) continue;
    rest = Math.min(2 * rest, LONGEST_REST);
    lastSuccess = Date.now();
    window.dispatchEvent(new Event('online'));
    return;
  }
}

/** Whether one of them is. The others give their connections back. */
async function isAnswered(questions: Question[]): Promise<boolean> {
  const end = new AbortController();
  const timer = setTimeout(() => end.abort(), PATIENCE);
  const answer = Promise.any(questions.map((ask) => ask(end.signal)));
  const isBack = await answer.then(
    () => true,
    () => false,
  );
  clearTimeout(timer);
  end.abort();
  return isBack;
}

function endWatch(): void {
  watch.abort();
  unanswered = [];
}
