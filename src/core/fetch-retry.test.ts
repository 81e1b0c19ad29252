/*
 * Simulates a line that first loses each request and later answers one address, and checks that
 * `online` is dispatched exactly once.
 */
import { expect, test, vi } from 'vitest';
import { fetchWithRetry } from './fetch-retry';

const lose = async () => {
  throw new TypeError('Failed to fetch');
};

test('when the line bears again everybody hears of it once, whatever else is refused or hangs', async () => {
  let answer: () => Promise<Response> = lose;
  // Counts the hanging requests that have not been aborted; 0 at the end shows that they gave
  // their connections back.
  let hanging = 0;
  const hang = (signal?: AbortSignal | null) =>
    new Promise<Response>((_, fail) => {
      hanging++;
      signal?.addEventListener('abort', () => {
        hanging--;
        fail(signal.reason);
      });
    });
  vi.spyOn(window, 'fetch').mockImplementation((address, options) => {
    // While the line is down this address fails like the others, as `allSettled` below would
    // otherwise never settle.
    if (address === '/hanging' && answer !== lose) return hang(options?.signal);
    return address === '/lost' ? answer() : lose();
  });
  const heard = vi.fn();
  window.addEventListener('online', heard);
  await Promise.allSettled(['/lost', '/refused', '/hanging'].map((address) => fetchWithRetry(address)));
  expect(heard).not.toHaveBeenCalled();
  answer = async () => new Response();
  await vi.waitFor(() => expect(heard).toHaveBeenCalledOnce(), 5000);
  expect(hanging).toBe(0);
  window.removeEventListener('online', heard);
  vi.restoreAllMocks();
});
