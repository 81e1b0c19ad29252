/*
 * Plays the browser sign-in against a fake window, from the press to the refresh of the views, and
 * checks that a failed request closes the window.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import { IntegrationsApi } from '@/api/service/integrations';
import { openIntegrationLogin } from './openIntegrationLogin';

afterEach(() => vi.restoreAllMocks());

function play(answer: Promise<string>) {
  const assign = vi.fn();
  // Looks like a window still at `about:blank`, whose origin is the string `null`, so it does not
  // count as back in the client until a test changes it.
  const provider = { closed: false, location: { assign, origin: 'null', pathname: 'blank' }, close: vi.fn() };
  const open = vi.spyOn(window, 'open').mockReturnValue(provider as unknown as Window);
  vi.spyOn(IntegrationsApi.prototype, 'createLoginUrl').mockReturnValue(answer);
  const refresh = vi.spyOn(appQueryClient, 'invalidateQueries').mockResolvedValue();
  const signIn = openIntegrationLogin('serviceNow', '');
  // Some browsers forget the press as soon as a reply has been awaited.
  expect(open).toHaveBeenCalledOnce();
  // The promise is handed out unawaited, so a test can await its success or expect its failure.
  return { provider, assign, refresh, signIn };
}

test.each([
  ['comes back to the client', { location: { origin: location.origin, pathname: '/settings' } }],
  ['is closed by hand', { closed: true }],
])('the views look again when the window of the provider %s', async (_how, end) => {
  const { provider, assign, refresh, signIn } = play(Promise.resolve('https://provider.example'));
  await signIn;
  expect(assign).toHaveBeenCalledWith('https://provider.example');
  // The sign-in already refreshes the views once at its start; without this, that call would
  // satisfy the check below.
  refresh.mockClear();
  Object.assign(provider, end);
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledWith({ queryKey: ['integrations'] }));
  expect(provider.close).toHaveBeenCalled();
});

test('without an address no window stays', async () => {
  const { provider, signIn } = play(Promise.reject(new Error('503')));
  await expect(signIn).rejects.toThrow('503');
  expect(provider.close).toHaveBeenCalled();
});
