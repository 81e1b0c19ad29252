import { wait } from './util/common';

const ATTEMPTS = 3;

/** Sends a question again, after 100 and then 200 ms, where no answer came: on a poor line single ones get lost. */
export async function askAgain<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await ask();
    } catch (error) {
      if (attempt === ATTEMPTS || (error as Error | null)?.name === 'AbortError') throw error;
      await wait(2 ** (attempt - 1) * 100);
    }
  }
}

/** Fetches a file or reads from the platform. */
export const fetchWithRetry = (input: string | Request, options?: RequestInit): Promise<Response> =>
  askAgain(() => fetch(input, options));
