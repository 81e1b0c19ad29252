/*
 * Tests which session the app starts with for members, visitors, returning single sign-ons and
 * embedding hosts. Each test queues the platform's answers in order, runs `findSession` and then
 * checks the result together with the state it leaves on `App`, such as `isPublic` or the error
 * that halts the content.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { uiState } from '@/core/ui/state';
import { findSession } from './session';

type Discovery = ReturnType<typeof api.discover>;

beforeEach(() => {
  vi.spyOn(App, 'hasPublicArea', 'get').mockReturnValue(false);
});

afterEach(() => {
  vi.restoreAllMocks();
  // `findSession` writes to these shared objects, so a value left behind would steer the next
  // test.
  Object.assign(App, { isPublic: false, haltLoadErrorOrUpdate: null });
  uiState.embedMode = '';
  App.urlParameters = {};
});

/** Each answer serves one discovery; a failure has the form `{ fails: error }`. */
function platformAnswers(...answers: Array<object | null>) {
  const discover = vi.spyOn(api, 'discover');
  for (const answer of answers) {
    const result = new Deferred();
    if (answer && 'fails' in answer) result.reject(answer.fails);
    else result.resolve(answer);
    // The answers are used up in the order given, one per call, and are settled before anybody
    // asks.
    discover.mockReturnValueOnce(result as unknown as Discovery);
  }
  return discover;
}

const member = { user: { id: 'me' } };
const visitor = { token: { menuNodes: { data: [{ id: 'about' }] } } };

test('a signed-in person starts with the session of the platform', async () => {
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  const discover = platformAnswers(member);
  expect(await findSession()).toBe(member);
  expect(discover.mock.calls[0]?.[0]).toEqual({ cachePrefix: 'check_login_has_user' });
});

// `{}` has no user and requires no input, so it counts as a visitor and the search is repeated.
// The second `{}` is returned as it is, because the repeated run does not start another.
test('an answer without the person is asked for once more, and no further', async () => {
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  const discover = platformAnswers({}, {});
  expect(await findSession()).toEqual({});
  expect(discover).toHaveBeenCalledTimes(2);
});

test.each([
  ['an error halts the content', { type: 'req-abort-server-down' }],
  ['a session that has just ended does not', null],
])('a failed discovery starts the app without a session: %s', async (_, error) => {
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  platformAnswers({ fails: error }, { fails: error });
  expect(await findSession()).toBeNull();
  // With the null error nothing is halted, so the value stays at the null set after each test.
  expect(App.haltLoadErrorOrUpdate).toBe(error);
});

// The second try happens inside the discovery helper, so the first error never reaches the code
// that halts.
test('a single lost answer keeps nobody from the app', async () => {
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  platformAnswers({ fails: { type: 'req-abort-server-down' } }, member);
  expect([await findSession(), App.haltLoadErrorOrUpdate]).toEqual([member, null]);
});

test('whose session has ended goes on as a visitor', async () => {
  vi.spyOn(App, 'hasPublicArea', 'get').mockReturnValue(true);
  // The first check sees a user, the later ones none. The null session therefore counts as ended,
  // and the repeated run takes the path for visitors.
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValueOnce(true).mockReturnValue(false);
  platformAnswers({ fails: null }, visitor);
  expect([await findSession(), App.isPublic]).toEqual([visitor, true]);
});

test('so does whoever comes back from the identity provider without having signed in', async () => {
  vi.spyOn(App, 'hasPublicArea', 'get').mockReturnValue(true);
  App.urlParameters = { sso: 'true' };
  const discover = platformAnswers({}, visitor);
  // The first answer names no user, so the visitor discovery follows and takes the second one.
  expect([await findSession(), App.isPublic]).toEqual([visitor, true]);
  expect(discover.mock.calls[0]?.[0]).toEqual({ skipToken: true });
});

test('a profile to complete is not asked for twice', async () => {
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  // This answer has no user either, but it counts as required input, which keeps it from being
  // taken for a visitor and asked for again.
  const discover = platformAnswers({ identifier: 403010 });
  expect(await findSession()).toEqual({ identifier: 403010 });
  expect(discover).toHaveBeenCalledTimes(1);
});

test('visitors see the public area while it has pages', async () => {
  vi.spyOn(App, 'hasPublicArea', 'get').mockReturnValue(true);
  // The first answer has menu nodes and keeps the area public. The second has none, so the area is
  // disabled and `isPublic` goes back to false.
  platformAnswers(visitor, {});
  expect([await findSession(), App.isPublic]).toEqual([visitor, true]);
  expect([await findSession(), App.isPublic]).toEqual([{}, false]);
});

test('nobody signed in and nothing public: the platform is not asked', async () => {
  // No answer is queued: without a user, single sign-on, embed mode or public area the search ends
  // before any discovery.
  const discover = platformAnswers();
  expect(await findSession()).toBeNull();
  expect(discover).not.toHaveBeenCalled();
});

test('an embedding host never shows the public area', async () => {
  // The embed mode is checked before the public area, so `isPublic` stays false even though the
  // getter below returns true.
  uiState.embedMode = 'sharepoint';
  vi.spyOn(App, 'hasPublicArea', 'get').mockReturnValue(true);
  const disable = vi.spyOn(App, 'disablePublicArea').mockImplementation(() => {});
  platformAnswers(visitor);
  expect([await findSession(), App.isPublic]).toEqual([visitor, false]);
  expect(disable).toHaveBeenCalled();
});
