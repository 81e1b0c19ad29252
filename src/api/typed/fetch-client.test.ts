/*
 * Checks what `FetchClient` sends and how it judges a reply, without a network. `answer` puts a
 * stub in place of `window.fetch`, the client sends, and `sent` hands back the last `Request` that
 * reached the stub. The stub goes after each test, but the client is shared, so a test that adds
 * hooks has to remove them itself.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { HTTPError, isOutage } from '../errors';
import { FetchClient, type QueryRecord } from './fetch-client';

/**
 * The closing slash matters: `api/tags` resolves to `/base/api/tags`, while `/x` starts at the
 * root and drops `/base`.
 */
const client = new FetchClient('https://api.example/base/');

function answer(body: BodyInit | null = '{}', init?: ResponseInit) {
  // A new `Response` for each call, since a body can be read only once and one test sends three
  // times.
  return vi.spyOn(window, 'fetch').mockImplementation(async () => new Response(body, init));
}

const sent = () => vi.mocked(window.fetch).mock.lastCall?.[0] as Request;

afterEach(() => vi.restoreAllMocks());

// In the first row `c` keeps its place with an empty value, the nested list is flattened, and null
// and undefined drop their names. An empty record still rewrites the query, so of `a=1&a=2` only
// the last value stays; without a record the address is left as it is.
test.each<[string, QueryRecord | undefined, string]>([
  ['/x?c=3&d=4', { c: '', a: [1, [2, null]], b: null, d: undefined }, '/x?c=&a=1&a=2'],
  ['/x?a=1&a=2', {}, '/x?a=2'],
  ['/x', {}, '/x'],
  ['/x?q=a+b', { r: 'ä b' }, '/x?q=a%20b&r=%C3%A4%20b'],
  ['/x?q=a+b', undefined, '/x?q=a+b'],
  ['api/tags', { on: false, count: 0 }, '/base/api/tags?on=false&count=0'],
])('%s with the query %o asks %s', async (path, query, expected) => {
  answer();
  await client.request(path, { query });
  expect(sent().url).toBe(`https://api.example${expected}`);
});

test('a prepared request keeps its method, headers and body when a query is added', async () => {
  answer();
  const prepared = new Request('https://api.example/x', {
    method: 'POST',
    body: 'text',
    headers: { a: '1', b: '1' },
  });
  await client.request(prepared, { query: { q: 1 }, headers: { b: '2' } });
  expect(sent().method).toBe('POST');
  expect(sent().url).toBe('https://api.example/x?q=1');
  expect([sent().headers.get('a'), sent().headers.get('b')]).toEqual(['1', '2']);
  expect(await sent().text()).toBe('text');
});

test('hooks run in turn on the replaced request, until they are removed', async () => {
  answer();
  const seen: string[] = [];
  const replace = client.addBeforeRequestHook(() => new Request('https://api.example/replaced'));
  // `push` answers a number, not a `Request`, so this hook only watches and the request goes on
  // unchanged.
  const observe = client.addBeforeRequestHook((request) => seen.push(request.url));
  await client.request('/x');
  replace();
  // Removing twice does no harm: the second call finds no entry to filter out.
  replace();
  await client.request('/x');
  observe();
  await client.request('/x');
  expect(seen).toEqual(['https://api.example/replaced', 'https://api.example/x']);
});

// The identifier has to be a number: `'40102'` stays a plain `HTTPError`. 403010 also needs its
// extra fields to become an `InputRequiredError`, and a token that is no string is dropped.
test.each([
  [{ identifier: 4003 }, 'InvalidParameterError', {}],
  [{ identifier: 40102 }, 'LoginRequiredError', {}],
  [{ identifier: '40102' }, 'HTTPError', {}],
  [{ identifier: 40106 }, 'InvalidRecoveryCodeError', {}],
  [{ identifier: 403010 }, 'HTTPError', {}],
  [
    { identifier: 403010, links: { a: 1 }, csrfToken: 'x' },
    'InputRequiredError',
    { links: { a: 1 }, csrfToken: 'x' },
  ],
  [
    { identifier: 403010, links: null, csrfToken: 7 },
    'InputRequiredError',
    { links: null, csrfToken: undefined },
  ],
])('the error body %o gives %s', async (body, className, fields) => {
  answer(JSON.stringify(body), { status: 403, statusText: 'Forbidden' });
  const error = await client.request('/x').catch((failure) => failure);
  expect(error).toBeInstanceOf(HTTPError);
  expect(error.constructor.name).toBe(className);
  expect(error).toMatchObject({
    name: 'HTTPError',
    message: 'Request failed with status code 403 Forbidden',
    ...fields,
  });
});

test('the reply of a failure can still be read', async () => {
  answer('<h1>Gone</h1>', { status: 502 });
  const error: HTTPError = await client.request('/x').catch((failure) => failure);
  expect(error.message).toBe('Request failed with status code 502');
  expect(await error.response.text()).toBe('<h1>Gone</h1>');
});

test('the sign-in of a guest network, in place of the platform, is no success', async () => {
  // The status is 200 here, so only the markup can turn this reply into a failure.
  answer('<!doctype html><p>Welcome</p>', { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
  const error: HTTPError = await client.request('/x').catch((failure) => failure);
  expect(error).toBeInstanceOf(HTTPError);
  expect(isOutage(error)).toBe(true);
});

test('other inputs are refused', async () => {
  // No stub is needed, as the input is refused before anything is sent.
  await expect(client.request(7 as unknown as string)).rejects.toThrow(
    '`input` must be a string, URL, or Request',
  );
});
