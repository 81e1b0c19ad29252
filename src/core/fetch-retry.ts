import { newConnection } from './on-demand';
import { wait } from './util/common';

const ATTEMPTS = 3;

/** Sends a question again, after 100 and then 200 ms, where no answer came: on a poor line single ones get lost. */
export async function askAgain<Answer extends Pick<Response, 'status'>>(
  ask: () => Promise<Answer>,
): Promise<Answer> {
  for (let attempt = 1; ; attempt++) {
    try {
      const answer = await ask();
      if (isDown(answer)) void awaitLine(ask);
      return answer;
    } catch (error) {
      if ((error as Error | null)?.name === 'AbortError') throw error;
      if (attempt === ATTEMPTS) {
        void awaitLine(ask);
        throw error;
      }
      await wait(2 ** (attempt - 1) * 100);
    }
  }
}

/** Fetches a file or reads from the platform. */
export const fetchWithRetry = (input: string | Request, options?: RequestInit): Promise<Response> =>
  askAgain(() => fetch(input, options));

/** Somebody answers in place of the server. */
const isDown = ({ status }: Pick<Response, 'status'>) => status > 501 && status < 505;

const FIRST_PAUSE = 1000;
const LONGEST_PAUSE = 30_000;
const MOST_QUESTIONS = 9;

type Question = () => Promise<Pick<Response, 'status'>>;
let unanswered: Question[] = [];

/**
 * Browsers tell of a new connection only where the device had none. When answers get lost all the same, one question is
 * asked until it is answered, and then everybody hears of it as they would from the browser.
 */
async function awaitLine(ask: Question): Promise<void> {
  if (!navigator.onLine) return;
  const isAwaited = unanswered.length > 0;
  unanswered = [ask, ...unanswered].slice(0, MOST_QUESTIONS);
  if (isAwaited) return;
  const forget = () => {
    unanswered = [];
  };
  window.addEventListener('online', forget, { once: true });
  for (let pause = FIRST_PAUSE; ; pause = Math.min(pause * 2, LONGEST_PAUSE)) {
    await newConnection(pause);
    // In turn, as one of them may never be answered.
    const next = unanswered.pop();
    if (!next) return;
    unanswered.unshift(next);
    const isAnswered = await next().then(
      (answer) => !isDown(answer),
      () => false,
    );
    if (isAnswered) window.dispatchEvent(new Event('online'));
  }
}
