/*
 * Runs `call` against a fake browser request and checks both ends: the address, headers and body
 * that go out, and how the result settles for a given status and text. `call` opens and sends
 * before it returns, so a test can read `FakeRequest.last` right after it, without waiting. The
 * test then answers that request itself and awaits the result. `session` and `App` are shared by
 * the tests, which change them through spies that are restored before the next one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { bridge } from '@/native/bridge';
import { session } from '../test-surroundings';
import { type ApiParams, apiEvents, call, type LegacyCallOptions } from './call';

interface Sent {
  url: string;
  headers: Record<string, string>;
  body: unknown;
}

/** Stands for the browser's request: keeps what is sent and answers when the test says so. */
class FakeRequest {
  static last: FakeRequest;
  status = 0;
  responseText = '';
  onloadend = () => {};
  sent: Sent = { url: '', headers: {}, body: undefined };

  open(type: string, url: string) {
    // Thrown before `last` is set, so a refused request leaves the previous one there. `call`
    // catches it and rejects with "req-blocked".
    if (url.includes('unopenable')) throw new SyntaxError('no such address');
    this.sent.url = `${type} ${url}`;
    FakeRequest.last = this;
  }
  setRequestHeader(name: string, value: string) {
    // `call` collects its headers in a `Headers` object, which yields names in lower case; the
    // expectations below are therefore written that way.
    this.sent.headers[name] = value;
  }
  send(body: unknown) {
    this.sent.body = body;
  }
  abort() {
    // Ends the request within the call itself, so `call` has to note the abort before it calls
    // this.
    this.answer(0);
  }
  answer(status: number, text = '') {
    // Status and text must be in place before `onloadend` runs, since the handler reads both at
    // its start.
    Object.assign(this, { status, responseText: text });
    this.onloadend();
  }
}

const processSessionInfo = vi.fn();
// With these answers no public-area suffix is added to the app header, and no session header is
// sent.
Object.assign(session, {
  getForcePublicArea: () => false,
  getE2ESessionID: () => undefined,
  isAdminPanel: () => false,
  hasOnboardingView: () => false,
  processSessionInfo,
});
const base = App.apiBaseUrl;

beforeEach(() => {
  vi.restoreAllMocks();
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
});

function send(method: string, params?: ApiParams, options?: LegacyCallOptions): Sent {
  call(method, params, options);
  return FakeRequest.last.sent;
}

/**
 * The token is added only when there is no user and the app has a public area, so both are set.
 * The space in it shows whether it gets encoded.
 */
const asVisitor = () => {
  vi.spyOn(session, 'hasUser').mockReturnValue(false);
  vi.spyOn(App, 'hasPublicArea', 'get').mockReturnValue(true);
  vi.spyOn(App, 'publicAreaToken', 'get').mockReturnValue('open sesame');
};

// In the second row the method already has a query, so the parameters follow with "&": the list
// gives a=1&a=2, null is sent as the word, and undefined is dropped.
test.each<[string, ApiParams | undefined, LegacyCallOptions, string, unknown]>([
  ['users', undefined, { type: 'GET' }, 'GET /api/users', null],
  [
    'posts?x=1',
    { a: [1, 2], b: null, c: undefined, d: 'ä ö' },
    { type: 'GET' },
    'GET /api/posts?x=1&a=1&a=2&b=null&d=%C3%A4%20%C3%B6',
    null,
  ],
  ['posts', 'ready=1', { type: 'GET' }, 'GET /api/posts?ready=1', null],
  ['posts', { a: 'x&y' }, {}, 'POST /api/posts', 'a=x%26y'],
  ['posts', undefined, { contentType: 'application/json' }, 'POST /api/posts', '{}'],
  ['posts', [1], { type: 'PATCH', contentType: 'application/json' }, 'PATCH /api/posts', '[1]'],
  ['login', {}, { apiPath: 'auth/' }, 'POST /auth/login', ''],
])('%s with %o and %o is sent as %s', (method, params, options, expected, body) => {
  const sent = send(method, params, options);
  // Only the first space is replaced, which puts the base between verb and path: "GET /api/users"
  // becomes "GET ", the base, then "/api/users".
  expect(sent.url).toBe(expected.replace(' ', ` ${base}`));
  expect(sent.body).toBe(body);
});

test('each request says who asks; changing ones carry the CSRF token', () => {
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const form = new FormData();
  // `toEqual` also fails on additional headers, so this shows that a GET carries neither a content
  // type nor the CSRF token.
  expect(send('users', {}, { type: 'GET' }).headers).toEqual({
    'corvantel-app': expect.stringContaining('component=client; native=false'),
    'x-corvantel-app-version': App.version,
    'x-request-id': 'request-1',
  });
  expect(send('users').headers).toMatchObject({
    'content-type': 'application/x-www-form-urlencoded; charset=UTF-8',
    'x-csrf-token': 'csrf-1',
  });
  // The caller's headers are spread over the defaults, and values that are not strings are
  // skipped. Null removes a default only if the name is spelled exactly like it.
  const own = send('media', form, {
    headers: { 'Corvantel-App': 'mine', Accept: 'x/y', None: null, 'X-Csrf-Token': null },
  });
  expect(own.headers).toMatchObject({ 'corvantel-app': 'mine', accept: 'x/y' });
  for (const name of ['content-type', 'none', 'x-csrf-token']) expect(own.headers).not.toHaveProperty(name);
  expect(own.body).toBe(form);
});

test('visitors carry the token of the public area once, unless the call does without', () => {
  asVisitor();
  expect(send('posts', { token: 'old' }, { type: 'GET' }).url).toBe(
    `GET ${base}/api/posts?token=open%20sesame`,
  );
  expect(send('posts', { a: 1 })).toMatchObject({
    url: `POST ${base}/api/posts?token=open%20sesame`,
    body: 'a=1',
  });
  // `skipToken` is deleted from the parameters before they are encoded, so it must not turn up in
  // the body.
  expect(send('posts', { a: 1, skipToken: true })).toMatchObject({
    url: `POST ${base}/api/posts`,
    body: 'a=1',
  });
});

test.each([
  [204, '', null],
  [200, '0', null],
  [200, 'ok', ''],
  [201, '{"id":1}', { id: 1 }],
])('status %i with the body %s succeeds with %o', async (status, text, reply) => {
  const heard = vi.fn();
  const stop = apiEvents.on('posts:afterCall', heard);
  const params = { a: 1 };
  const result = call('posts', params);
  FakeRequest.last.answer(status, text);
  expect(await result).toEqual(reply);
  // The caller passed no options; `method` is there because `call` writes it into the record.
  expect(heard).toHaveBeenCalledExactlyOnceWith(reply, params, expect.objectContaining({ method: 'posts' }));
  // The emitter outlives the test, so the listener has to be removed.
  stop();
});

test.each([
  [205, '', { type: 'unknown-error' }],
  [500, '<html>', { type: 'unknown-error' }],
  // The sign-in of a guest network, in place of the platform.
  [200, '<!DOCTYPE html><title>Welcome</title>', { type: 'unknown-error' }],
  [403, '<html>', { type: 'req-abort-cf-challenged' }],
  [403, '{"type":"Forbidden","identifier":1}', { type: 'Forbidden', identifier: 1 }],
  [0, '', { type: 'req-abort-server-down' }],
])('status %i with the body %s fails with %o', async (status, text, error) => {
  const result = call('posts');
  FakeRequest.last.answer(status, text);
  await expect(result).rejects.toEqual(error);
});

test('whoever holds a derived result can abort the request', async () => {
  // An abort also ends with status 0. With the line down as well, the test shows that the user's
  // abort is named first.
  vi.spyOn(bridge, 'getNetworkStatus').mockReturnValue({ connected: false, connectionType: '' });
  const derived = call('posts')
    .then((reply) => reply)
    .then((reply) => reply);
  derived.abort?.();
  await expect(derived).rejects.toEqual({ type: 'req-abort-by-user' });
});

test('a lost connection fails at once', () => {
  vi.spyOn(bridge, 'getNetworkStatus').mockReturnValue({ connected: false, connectionType: '' });
  const failed = vi.fn();
  call('posts').fail(failed);
  FakeRequest.last.answer(0);
  // Read without awaiting: a lost POST is not repeated, and this error is rejected without loading
  // the error manager.
  expect(failed.mock.lastCall?.[0]).toEqual({ type: 'req-abort-bad-connection' });
});

test('a refused request reaches nobody', async () => {
  const result = call('unopenable');
  // The result was settled before anything was sent, so there is nothing to abort.
  expect(result.abort).toBeUndefined();
  await expect(result).rejects.toEqual({ type: 'req-blocked' });
  vi.spyOn(App, 'isInPublicSimulationMode', 'get').mockReturnValue(true);
  await expect(call('login', {}, { apiPath: 'auth/' })).rejects.toEqual({
    type: 'callNotAllowedInPublicMode',
  });
  expect(send('discover', {}, { apiPath: 'auth/' }).url).toContain('/auth/discover');
});

test('a session that is gone at the platform ends here, too', async () => {
  const cause = { type: 'UserDeactivatedException' };
  const result = call('posts');
  FakeRequest.last.answer(401, JSON.stringify(cause));
  // With a user signed in, the session is ended and the caller gets null in place of the record.
  await expect(result).rejects.toBeNull();
  expect(processSessionInfo).toHaveBeenLastCalledWith(null, cause);

  // A visitor has no session to end, so the same reply reaches the caller as an ordinary error.
  vi.spyOn(session, 'hasUser').mockReturnValue(false);
  const visitors = call('posts');
  FakeRequest.last.answer(401, JSON.stringify(cause));
  await expect(visitors).rejects.toEqual(cause);
});
