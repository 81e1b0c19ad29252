/*
 * Checks the user calls and two integration calls against a faked `fetch`: which replies reach the
 * session, which address counts as primary, and how ids are written into paths. `answerWith` sets
 * the reply, and the tests then look at the session's `updateUser` mock, the returned value or the
 * last request.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { answerWith, json, session } from '../test-surroundings';
import { IntegrationsApi } from './integrations';
import { IntegrationsAdminApi } from './integrations-admin';
import { UsersApi } from './users';

const updateUser = vi.fn();
Object.assign(session, { getUserId: () => 'ada', updateUser });
const users = new UsersApi();

beforeEach(() => {
  vi.restoreAllMocks();
});

test('a change of one’s own record reaches the session', async () => {
  answerWith(json({ id: 'x' }));
  // 'me' and 'ada' name the user of this session and 'bob' does not, so the loop adds two calls
  // and the primary address below the third.
  for (const id of ['me', 'ada', 'bob']) expect(await users.updateUser(id, {})).toBeUndefined();
  await users.updateUserPrimaryEmail('ada@halvern.example');
  expect(updateUser).toHaveBeenCalledTimes(3);
});

test.each([
  [{ emails: [{ value: 'a', primary: true }, { value: 'b', primary: true }, { value: 'c' }] }, 'b'],
  [{}, undefined],
])('of %o the primary address is %s', async (user, expected) => {
  answerWith(json(user));
  expect((await users.getPrimaryEmail())?.value).toBe(expected);
});

test('ids stay inside their segment, and administration speaks version 2', async () => {
  const fetched = answerWith(json(null));
  const last = () => {
    const [url, init] = fetched.mock.lastCall ?? [];
    return { url: String(url).replace(location.origin, ''), headers: new Headers(init?.headers) };
  };
  // The id goes into the path and into `target`. A raw slash or question mark would change which
  // endpoint is called.
  await new IntegrationsApi().createLoginUrl('a/../b?c', 'https://app.example/x y');
  expect(last().url).toBe(
    '/api/integrations/auth/a%2F..%2Fb%3Fc/authorizeUrl?returnUrl=https%3A%2F%2Fapp.example%2Fx+y&target=a%2F..%2Fb%3Fc',
  );
  await new IntegrationsAdminApi().removeFeature('i', 'search');
  expect(last().url).toBe('/api/branch/integrations/i/features/search');
  expect(last().headers.get('Accept-Version')).toBe('2.0');
});
