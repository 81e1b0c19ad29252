/*
 * Checks that a 401 leads to one session discovery, and to none while nobody is signed in,
 * whichever client sent the request. The session and the discovery are mocks; the clients are
 * real.
 */
import { expect, test, vi } from 'vitest';
import { RestApiBase } from './service/rest-api-base';
import { answerWith, json, session } from './test-surroundings';
import { AppApiClient } from './typed/client';

/** Checks keep their distance. */
let minutes = 1;

test.each([
  ['the typed client', () => AppApiClient.request('/api/menu')],
  ['a service', () => new RestApiBase().get()],
  [
    'a service whose caller tells of failures',
    () => new RestApiBase().get({ disableDefaultErrorHandling: true }),
  ],
])('refusals of %s have the platform asked once whether the session still exists', async (_client, call) => {
  const discover = vi.fn();
  const getUser = vi.fn((): object | null => null);
  Object.assign(session, { getUser });
  Object.assign(window.we, { api: { discover } });
  // The time of the last check outlives a case. Each case moves the frozen clock on by 60 s,
  // beyond the 30 s between checks, while its own refusals share one instant.
  minutes += 1;
  vi.spyOn(Date, 'now').mockReturnValue(minutes * 60_000);
  answerWith(json({ type: 'NotLoggedInException' }, 401));
  await expect(call()).rejects.toBeDefined();
  expect(discover).not.toHaveBeenCalled();
  getUser.mockReturnValue({ id: 'u1' });
  await expect(call()).rejects.toBeDefined();
  await expect(call()).rejects.toBeDefined();
  expect(discover).toHaveBeenCalledOnce();
});
