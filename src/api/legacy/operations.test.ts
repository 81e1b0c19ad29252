/*
 * Runs the client's operations against a fake XMLHttpRequest and compares what would go over the
 * wire. Every request is noted in `sent` as one line of text and answered with the current
 * `answer`, while stubbed session methods supply the branch and the user and record what they are
 * told. `sent`, `answer` and `api.search.available` are shared by the tests: the first and the
 * last are reset before each one, but a test that changes `answer` has to put it back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { session } from '../test-surroundings';
import { api } from './operations';

const sent: string[] = [];
const reply = { id: 'reply', slug: 'phone' };
let answer = JSON.stringify(reply);

/** Answers every request with the same record and notes it as "METHOD path body". */
class Platform extends EventTarget {
  status = 200;
  /**
   * Read when the request is created, so `answer` must be set before the call is made.
   */
  responseText = answer;
  onloadend = () => {};
  #line = '';
  #headers: Record<string, string> = {};

  open(type: string, url: string) {
    // Addresses on the platform become relative, such as "GET /api/posts"; one on another host
    // stays whole and shows up as such.
    this.#line = `${type} ${url.replace(App.apiBaseUrl, '')}`;
  }
  setRequestHeader(name: string, value: string) {
    this.#headers[name] = value;
  }
  send(body: unknown) {
    const meta = this.#headers['corvantel-media-meta'];
    // An absent body or header leaves no trace in the line: a plain GET ends with its address.
    // Form data has no useful text of its own and is noted as "form".
    sent.push([this.#line, body instanceof FormData ? 'form' : body, meta].filter(Boolean).join(' '));
    // Answers after send has returned, as a real request would, and not in the middle of it.
    queueMicrotask(() => this.onloadend());
  }
}
vi.stubGlobal('XMLHttpRequest', Platform);

/**
 * The id "b1" fills the branch's place in addresses, and "ada" is the user whose changes concern
 * the session.
 */
const authMgr = {
  getForcePublicArea: () => false,
  getE2ESessionID: () => undefined,
  getUserId: () => 'ada',
  getBranch: () => ({ id: 'b1', links: { tracking: { href: 'https://api.example/t' } } }) as object,
  getBranchProfileFields: () => ({ email: { slug: 'email' } }),
  getUserSearchLink: (): { href: string } | undefined => undefined,
  updateUser: vi.fn(),
  updateUserConfig: vi.fn(),
  moveInstallation: vi.fn(),
  updateBranchConfig: vi.fn(),
  updateBranchProfileFields: vi.fn(),
};
Object.assign(session, authMgr);

beforeEach(() => {
  // Takes back the spies on the session, on App and on Date, which would otherwise reach into the
  // next test.
  vi.restoreAllMocks();
  sent.length = 0;
  api.search.available = true;
});

// The expected line doubles as the test's name. The first row shows that an id stays one segment
// of the path: "a/../users?x" is sent as "a%2F..%2Fusers%3Fx", so it can neither climb to another
// resource nor start a query.
test.each<[string, () => PromiseLike<unknown>]>([
  ['GET /api/articles/a%2F..%2Fusers%3Fx', () => api.getArticle('a/../users?x')],
  ['GET /api/articles/7/statistics/views,viewers,shareAttempts', () => api.getArticleStatistics(7)],
  ['GET /api/channels/c1/articles?limit=5', () => api.getChannelArticles('c1', { limit: 5 })],
  [
    'POST /api/branches/b1/config {"whitelabelConfig":{"analyticsOptInConfig":{"enabled":false}}}',
    () => api.updateBranchAnalyticsOptInConfig(),
  ],
  ['PUT /api/users/me {"lockedSubscriptionIDs":["null"]}', () => api.setUserSubscriptionsLocked(null, [])],
  ['GET /api/users/me/subscriptions?limit=1', () => api.getUserSubscriptions(undefined, { limit: 1 })],
  ['POST /api/groups/g/users/u1 notify=true', () => api.addGroupUsers('g', ['u1'], { notify: true })],
  ['DELETE /api/groups/g/users ["u1","u2"]', () => api.removeGroupUsers('g', ['u1', 'u2'])],
  [
    'POST /api/branch/groups {"name":"A","type":"enumeration"}',
    () => api.createGroup({ name: 'A' } as object),
  ],
  ['GET /api/branch/plugins?products=APP&products=INTRANET', () => api.getManagablePluginTypes()],
  [
    'PATCH /api/menu/managed [{"op":"replace","path":"/a","value":false}]',
    () => api.updateMenuItem('/a', false),
  ],
  ['GET /api/menu/m/dashboard', () => api.getMenuItemNewsfeed('m')],
  ['POST /api/conversations/c/messages Hi & bye', () => api.sendMessage('c', 'Hi & bye')],
  ['POST /api/conversations/c/participants/u {}', () => api.addParticipant('c', 'u')],
  [
    'PUT /api/spaces/b1/installations/i {"spaceID":"s2"}',
    () => api.moveSpaceInstallation({ installationID: 'i', targetSpaceID: 's2' }),
  ],
  ['GET /api/users/import/csv/7/mappings', () => api.csv.getMappings('7')],
  ['POST /tracking/event {"a":1,"event":"AppOpened"}', () => api.trackEvent('AppOpened', { a: 1 })],
  [
    'POST /api/tracking/view/menu/m {"event":"PageView"}',
    () => api.trackEvent('PageView', null, 'api/tracking/view/menu/m'),
  ],
  ['GET /api/users?query=Ada&limit=3&extended=false', () => api.search.users({ query: 'Ada', limit: 3 })],
  ['GET /auth/jwt/sso?jwt=x', () => api.authenticateWithSsoJwt('x')],
])('%s', async (expected, act) => {
  await act();
  // Compares the whole list, so a second request would fail the test as well.
  expect(sent).toEqual([expected]);
});

test('what cannot be asked sends nothing', async () => {
  api.search.available = false;
  // Without an id and links, the branch offers no address for tracking or bookmarks.
  vi.spyOn(session as never as typeof authMgr, 'getBranch').mockReturnValue({});
  expect(await api.search.users({ query: 'Ada' })).toBeNull();
  expect(await api.updateMenuItem('/a')).toBeNull();
  expect(await api.trackEvent('AppOpened')).toBeNull();
  await expect(api.bookmark({ targetID: '1', targetType: 'page' })).rejects.toBeNull();
  // Percent-encoding leaves dots as they are, so ".." would still act as a step up in the path;
  // the call is refused instead.
  await expect(api.getUser('..')).rejects.toEqual({ type: 'req-blocked' });
  expect(sent).toEqual([]);
});

test('the session hears of a change before the caller does', async () => {
  const order: string[] = [];
  const { updateUser, moveInstallation, updateBranchProfileFields } = authMgr;
  updateUser.mockImplementation(() => order.push('session'));
  await api.updateUser('ada', {}).done(() => order.push('caller'));
  // "bob" is not the user of the session, so this change reaches the caller alone: three entries
  // in the end, not four.
  await api.updateUser('bob', {}).done(() => order.push('caller'));
  expect(order).toEqual(['session', 'caller', 'caller']);

  await api.moveInstallation('i');
  expect(sent.at(-1)).toBe('POST /api/installations/i/move/bottom');
  // The missing direction becomes "bottom" in the address, while the session is handed undefined.
  expect(moveInstallation).toHaveBeenLastCalledWith('i', undefined);

  await api.updateBranchProfileField('phone', {});
  // The reply's slug is "phone": it joins the known "email" field, and the session gets both, not
  // just the changed one.
  expect(updateBranchProfileFields).toHaveBeenLastCalledWith({ email: { slug: 'email' }, phone: reply });
});

test('what the answer does not hold was not saved', async () => {
  // Arrives with status 200, as the sign-in page of a guest network may. Success therefore depends
  // on a readable answer, not on the status alone.
  answer = 'Please sign in to the guest network';
  for (const call of [api.updateUser('ada', {}), api.updateUserConfig({})])
    await expect(call).rejects.toEqual({ type: 'unknown-error' });
  answer = JSON.stringify(reply);
});

test('rankings begin seven days ago, at midnight on the local clock', async () => {
  // Kept in a variable because the call writes the start it has worked out into this very object,
  // where `since` is read afterwards.
  const options: { since?: Date; until: Date } = { until: new Date('2026-03-01T12:00:00Z') };
  // 210 minutes behind UTC, a zone that is not a whole number of hours away: 12:00Z turns into
  // 08:30 with the suffix -03:30.
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(210);
  await api.analytics.rankings.mostLikedPosts(options);
  const { since } = options;
  expect([since?.getHours(), since?.getMinutes()]).toEqual([0, 0]);
  const query = new URLSearchParams(sent[0]?.split('?')[1]);
  expect(sent[0]).toMatch(/^GET \/api\/analytics\/ranking\/mostLikedPosts\?/);
  expect(new Date(query.get('since') ?? '')).toEqual(since);
  expect(query.get('until')).toBe('2026-03-01T08:30:00.000-03:30');
  expect(query.get('timezoneOffset')).toBe('210');
});

// A signed-in user's links lose their token, and those of the public area get the current one, in
// place of an old one if need be. Names are compared whole, so "pagetoken" survives. For a POST
// the token joins the address and stays out of the params. "posts" gains the "api/" that the other
// links on the platform bring along.
test.each([
  [true, '/api/posts?page=2&pagetoken=x&token=a-b.c&z=1', {}, 'GET /api/posts?page=2&pagetoken=x&z=1'],
  [false, '/api/posts?token=old', {}, 'GET /api/posts?token=open'],
  [false, 'posts', { method: 'POST' }, 'POST /api/posts?token=open'],
  [true, 'https://other.example/x?token=1', {}, 'GET https://other.example/x'],
])('signed in %s, the link %s %o is followed as %s', async (isSignedIn, href, more, expected) => {
  vi.spyOn(session, 'hasUser').mockReturnValue(isSignedIn);
  vi.spyOn(App, 'publicArea', 'get').mockReturnValue({ apiToken: 'open' });
  await api.followLink({ href, ...more });
  expect(sent).toEqual([expected]);
});

test('a plugin page is opened in the language of the client', () => {
  const plugin = { links: { backoffice_forward: { href: '/plugins/7?a=1' } } };
  // The kind defaults to "frontend", for which this plugin has no link.
  expect(api.getPluginLink(plugin)).toBeNull();
  expect(api.getPluginLink(plugin, 'backoffice', '/x y')).toBe(
    `${App.system.baseURL}/plugins/7?a=1&locale=en_US&link=%2Fx+y`,
  );
});

test('names in any script reach the platform in the header of an upload', async () => {
  const data = new FormData();
  data.append('image', new File(['x'], 'φωτό.png'));
  await api.uploadImage(data, true);
  expect(sent[0]).toMatch(/^POST \/upload\/images form /);
  const meta = sent[0]?.split(' form ')[1] ?? '';
  // Header values cannot carry Greek letters, so the name has to travel in printable ASCII;
  // parsing the JSON brings the letters back.
  expect(meta).toMatch(/^[\x20-\x7e]+$/);
  expect(JSON.parse(meta)).toEqual({ imageType: 'simple', fileName: 'φωτό.png' });
});
