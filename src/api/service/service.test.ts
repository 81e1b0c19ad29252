/*
 * Checks the way of a REST call from address and headers to reply, failure and repeat. The first
 * tests ask a `RequestBuilder` directly; the later ones go through one shared `RestApiBase`, with
 * `answerWith` setting what the request meets. `decide` stands for the error manager's decision
 * and `showGrowl` records notices, so both have to be cleared between tests.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { FlagMgr } from '@/core/flags';
import { WebFileHandle } from '@/native/files';
import { ApiHttpError, ApiNetworkError } from '../errors';
import { answerWith, decide, json, showGrowl } from '../test-surroundings';
import { RequestBuilder, setRequestBuilder } from './request-builder';
import { RestApiBase } from './rest-api-base';

const BASE = 'https://api.example';
const service = new RestApiBase({ pathPrefix: '/api/users' });
// Works although the service already exists, because it looks up the builder at each call.
setRequestBuilder(new RequestBuilder({ baseUrl: BASE }));

afterEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

test.each([
  [{ baseUrl: '/api/users', endpoint: '/me' }, `${BASE}/api/users/me`],
  [{ baseUrl: 'https://other.example/x', endpoint: '/me' }, 'https://other.example/x/me'],
  [
    {
      baseUrl: '',
      endpoint: '/me?x=1',
      queryParams: { b: 2, a: ['x', 'y z'], c: '', d: null, e: 0, f: false },
    },
    `${BASE}/me?x=1&a=x&a=y+z&b=2&e=0&f=false`,
  ],
])('%o gives the address %s', (call, expected) => {
  // In the last row the query within the endpoint stays in front and the parameters follow by
  // name. The empty string and null drop out, while 0 and false are kept; the list `a` becomes two
  // entries.
  expect(new RequestBuilder({ baseUrl: BASE }).buildUrl(call).href).toBe(expected);
});

test.each([
  ['POST', {}, {}, '{}', ['application/json', 'application/json']],
  ['post', null, {}, undefined, ['application/json', 'application/json']],
  ['PUT', [1], { 'Content-Type': 'text/x' }, '[1]', ['application/json', 'text/x']],
  ['DELETE', { a: 1 }, {}, undefined, [null, null]],
])('%s with the body %o', (method, body, headers, text, types) => {
  // The `post` row shows that the method may be in lower case and that null sends no body but
  // still gets both JSON headers. PUT keeps the caller's own Content-Type, and DELETE drops its
  // body.
  const request = new RequestBuilder({ baseUrl: BASE }).buildRequest({ method, body, headers });
  const sent = request.headers as Headers;
  expect(request).toMatchObject({ method, ...(text && { body: text }) });
  expect('body' in request).toBe(text !== undefined);
  expect([sent.get('Accept'), sent.get('Content-Type')]).toEqual(types);
});

test('a session adds its headers, its cookies and the token of the public area', () => {
  const session = {
    corvantelApp: 'app',
    requestId: 'r1',
    csrfToken: 'c1',
    publicAreaToken: 't1',
    withCredentials: true,
  };
  const builder = new RequestBuilder({ baseUrl: BASE, ...session });
  const file = new WebFileHandle(new Blob(['x']), 'a.txt');
  const request = builder.buildRequest({ method: 'POST', baseUrl: '/api/media', body: file });
  expect(String(request.url)).toBe(`${BASE}/api/media?token=t1`);
  // Compares the whole list: a file gets neither Accept nor Content-Type, as the builder returns
  // before it sets the JSON ones.
  expect(Object.fromEntries(request.headers as Headers)).toEqual({
    'corvantel-app': 'app',
    'x-csrf-token': 'c1',
    'x-request-id': 'r1',
  });
  expect(request).toMatchObject({ body: file, credentials: 'include' });
  // The session has a token, yet a GET goes out without it.
  expect((builder.buildRequest({ method: 'GET' }).headers as Headers).has('X-Csrf-Token')).toBe(false);
});

test.each([
  [new Response(null, { status: 204 }), null],
  [new Response('OK', { headers: { 'Content-Type': 'text/plain' } }), 'OK'],
  [
    new Response('[1]', {
      headers: { 'Content-Type': 'application/vnd.corvantel.users.v2+json; charset=utf-8' },
    }),
    [1],
  ],
])('a reply completes with its content', async (reply, expected) => {
  answerWith(reply);
  // The first reply is empty and gives null, the second is no JSON and stays text, and the third
  // counts as JSON by its `+json` ending.
  expect(await service.get()).toEqual(expected);
});

test('a failed reply fails with the platform’s record, or with the error object on request', async () => {
  const record = { identifier: 500, message: 'Broken' };
  answerWith(json(record, 500));
  await expect(service.get()).rejects.toEqual(record);
  // The same failure now skips the error handling of `RestApiBase`, which would have thrown only
  // the record.
  const error = await service.get({ disableDefaultErrorHandling: true }).catch((failure) => failure);
  expect(error).toBeInstanceOf(ApiHttpError);
  expect(error).toMatchObject({ status: 500, body: record, method: 'GET', endpoint: '' });
  answerWith(new Response('<h1>Bad gateway</h1>', { status: 502 }));
  // A page of HTML holds no error record, so a general one takes its place.
  await expect(service.get()).rejects.toEqual({ type: 'unknown-error' });
});

test.each([
  ['JSON that cannot be parsed', 'application/json', '{', 'JSON'],
  ['the sign-in page of a guest network', 'text/html; charset=utf-8', '<html>Welcome</html>', 'Welcome'],
])('%s fails', async (_what, type, text, told) => {
  answerWith(new Response(text, { headers: { 'Content-Type': type } }));
  const error = await service.get({ disableDefaultErrorHandling: true }).catch((failure) => failure);
  expect(error).toBeInstanceOf(ApiHttpError);
  // The status is 200 in both rows: a reply can arrive well and still fail by its content.
  expect(error).toMatchObject({ status: 200, body: expect.stringContaining(told) });
});

test('the error manager gets the call described and can send it again', async () => {
  answerWith(json({ identifier: 40325 }, 403), json({ id: 1 }));
  // Repeats at once. The 403 leads here, the repeat meets the second answer, and its `{ id: 1 }`
  // becomes the result of the first `post`.
  decide.mockImplementation((_record, { repeat }) => Deferred.when(repeat()) as Deferred);
  const call = { endpoint: '/7/config', queryParams: { a: [1, 2] }, body: { locale: 'de_DE' } };
  expect(await service.post(call)).toEqual({ id: 1 });
  // The description is read from the request that was sent: `a` went out twice, as 1 and 2, and
  // only the last value is left, as a string.
  expect(decide.mock.lastCall?.[1]).toMatchObject({
    callParams: { type: 'POST', apiPath: 'api/users', apiMethodName: '/7/config' },
    callOpts: { a: '2' },
  });
  expect(vi.mocked(window.fetch).mock.lastCall?.[1]).toMatchObject({
    method: 'POST',
    body: '{"locale":"de_DE"}',
  });
});

test('a lost connection shows a notice, unless nobody should be bothered', async () => {
  const lost = new TypeError('Failed to fetch');
  answerWith(lost);
  // Counts the notices of a single call, so the mock is cleared first. The original error has to
  // survive as the `cause`.
  const notices = async (options = {}) => {
    showGrowl.mockClear();
    const error = await service.get(options).catch((failure: unknown) => failure);
    expect(error).toBeInstanceOf(ApiNetworkError);
    expect((error as Error).cause).toBe(lost);
    return showGrowl.mock.calls.length;
  };
  expect(await notices()).toBe(1);
  expect(await notices({ silentFail: true })).toBe(0);
  // The error is thrown before `onError` is reached, so nothing can show a notice.
  expect(await notices({ disableDefaultErrorHandling: true })).toBe(0);
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  expect(await notices()).toBe(0);
});

test('an aborted call never ends', async () => {
  const signal = AbortSignal.abort();
  // Asks for raw errors, so any failure other than an abort would reject and win the race below.
  const aborted = service.get({ signal, disableDefaultErrorHandling: true });
  const later = new Promise((done) => setTimeout(() => done('still open'), 50));
  expect(await Promise.race([aborted, later])).toBe('still open');
});

test('an address for places that take one', () => {
  // Nothing is sent; the address comes from the same builder as a call, hence `a` before `b`.
  expect(service.createUrl('/7', { b: 1, a: 2 })).toBe(`${BASE}/api/users/7?a=2&b=1`);
});
