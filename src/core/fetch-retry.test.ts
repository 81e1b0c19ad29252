import { expect, test, vi } from 'vitest';
import { fetchWithRetry } from './fetch-retry';

const lose = async () => {
  throw new TypeError('Failed to fetch');
};

test.each([
  ['no answer came', lose],
  ['only a gateway answered', async () => new Response(null, { status: 503 })],
])('after %s, everybody hears when the line bears again, whatever else is refused', async (_what, fail) => {
  let answer: () => Promise<Response> = fail;
  vi.spyOn(window, 'fetch').mockImplementation((address) => (address === '/refused' ? lose() : answer()));
  const heard = vi.fn();
  window.addEventListener('online', heard);
  await Promise.allSettled(['/lost', '/refused'].map((address) => fetchWithRetry(address)));
  expect(heard).not.toHaveBeenCalled();
  answer = async () => new Response();
  await vi.waitFor(() => expect(heard).toHaveBeenCalledOnce(), 5000);
  window.removeEventListener('online', heard);
  vi.restoreAllMocks();
});
