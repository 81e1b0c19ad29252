import { longer, newConnection } from './on-demand';
import { wait } from './util/common';

const ATTEMPTS = 3;
const FIRST_PAUSE = 1000;
const AT_ONCE = 3;
const PATIENCE = 20_000;

type Answer = Pick<Response, 'status'>;
type Question<Reply extends Answer = Answer> = () => Promise<Reply>;

/** Sends a question again, after 100 and then 200 ms, where no answer came: on a poor line single ones get lost. */
export async function askAgain<Reply extends Answer>(address: string, ask: Question<Reply>): Promise<Reply> {
  for (let attempt = 1; ; attempt++) {
    try {
      const answer = await ask();
      if (isDown(answer)) void awaitLine(address, ask);
      return answer;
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
  askAgain(typeof input === 'string' ? input : input.url, () => fetch(input, options));

/** Somebody answers in place of the server. */
const isDown = ({ status }: Answer) => status > 501 && status < 505;

/** The newest first. Those that are being asked are not among them. */
let unanswered: Array<[address: string, ask: Question]> = [];
let watch: AbortController | undefined;

/**
 * Browsers tell of a new connection only where the device had none. When answers get lost all the same, questions are
 * asked until one is answered, and then everybody hears of it as they would from the browser.
 */
async function awaitLine(address: string, ask: Question): Promise<void> {
  if (!navigator.onLine || unanswered.some(([known]) => known === address)) return;
  unanswered.unshift([address, ask]);
  watch?.abort();
  watch = new AbortController();
  const { signal } = watch;
  window.addEventListener('online', endWatch, { signal });
  for (let pause = FIRST_PAUSE; ; pause = longer(pause)) {
    await newConnection(pause, signal);
    if (signal.aborted) return;
    for (const question of unanswered.splice(0, AT_ONCE)) void tryLine(question);
  }
}

/** Some may be refused for ever, some stay without any answer: others take their turn. */
async function tryLine(question: (typeof unanswered)[number]): Promise<void> {
  const giveBack = () => {
    if (watch && !unanswered.includes(question)) unanswered.push(question);
  };
  const timer = setTimeout(giveBack, PATIENCE);
  const answer = await question[1]().catch(() => null);
  clearTimeout(timer);
  if (watch && answer && !isDown(answer)) window.dispatchEvent(new Event('online'));
  else giveBack();
}

function endWatch(): void {
  watch?.abort();
  watch = undefined;
  unanswered = [];
}
