/*
 * Drives `AppApiClient` as its callers do, with `fetch` replaced: on the way out the headers and
 * tokens, on the way back the error manager, lost connections and aborted calls. `answerWith` sets
 * the replies and `sent` reads back the request that was made, while `decide` and `showGrowl` from
 * the shared surroundings record what reached the error manager and the user.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { FlagMgr } from '@/core/flags';
import { HTTPError } from '../errors';
import { answerWith, decide, json, session, showGrowl } from '../test-surroundings';
import { AppApiClient } from './client';

/**
 * The error manager of the test surroundings has a handler for this identifier and for no other.
 */
const TERMS = { identifier: 40325, message: 'Terms' };

/**
 * The default of -1 picks the latest call, which after a repeat is the second one.
 */
const sent = (position = -1) => vi.mocked(window.fetch).mock.calls.at(position)?.[0] as Request;

afterEach(() => {
  vi.restoreAllMocks();
  // `decide` and `showGrowl` are shared by all tests here, so their calls would otherwise be
  // counted on into the next.
  vi.clearAllMocks();
});

test('a request tells who asks, and carries the token that lets it change things', async () => {
  answerWith(json({}));
  // The caller's own values for the two app headers must lose, while its `Accept` stays. Comparing
  // the whole set also shows that a GET carries no `X-Csrf-Token`.
  const headers = { 'Corvantel-App': 'mine', 'X-Request-Id': 'mine', Accept: 'text/plain' };
  await AppApiClient.request('/api/posts', { headers });
  expect(Object.fromEntries(sent().headers)).toEqual({
    accept: 'text/plain',
    'corvantel-app': expect.stringMatching(
      /^corvantel; version=1\.2\.3; platform=web; component=client; native=false; /,
    ),
    'x-request-id': 'request-1',
  });
  expect(sent().credentials).toBe('include');

  await AppApiClient.request('/api/posts', { method: 'POST' });
  expect(sent().headers.get('X-Csrf-Token')).toBe('csrf-1');
  // Without a token the header has to be left out, not sent with the text 'null'.
  vi.spyOn(session, 'getCsrfToken').mockReturnValue(null);
  await AppApiClient.request('/api/posts', { method: 'POST' });
  expect(sent().headers.has('X-Csrf-Token')).toBe(false);
});

test('visitors bring the token of the public area, except where it is not wanted', async () => {
  answerWith(json({}));
  vi.spyOn(App, 'publicAreaToken', 'get').mockReturnValue('public-1');
  const query = { limit: 5 };
  await AppApiClient.request('/api/posts', { query });
  expect(new URL(sent().url).search).toBe('?limit=5');

  vi.spyOn(session, 'hasUser').mockReturnValue(false);
  await AppApiClient.request('/api/posts', { query });
  expect(new URL(sent().url).search).toBe('?limit=5&token=public-1');
  // The token is added to a copy of the query; otherwise it would stay in the caller's object and
  // go out with later requests.
  expect(query).toEqual({ limit: 5 });
  await AppApiClient.request('/api/quicklinks', { usePublicAreaToken: false });
  expect(new URL(sent().url).search).toBe('');
});

test('what needs the user goes to the error manager, which can send the same request again', async () => {
  // The first reply sends the call to the error manager, the second answers the repeat.
  answerWith(json(TERMS, 403), json({ id: 42 }));
  // `repeat` runs the whole request again. Its `Response` becomes the manager's outcome and is
  // returned to the caller as it is.
  decide.mockImplementation((_record, { repeat }) => Deferred.when(repeat()) as Deferred);
  const reply = await AppApiClient.request('/api/posts/42?limit=5', {
    method: 'POST',
    body: '{"title":"New"}',
  });
  expect(await reply.json()).toEqual({ id: 42 });
  // The description is read from the request itself, so the limit is the text '5' and the path has
  // lost its `/api`.
  expect(decide).toHaveBeenCalledWith(TERMS, {
    callParams: { type: 'POST', apiPath: 'api', apiMethodName: '/posts/42' },
    callOpts: { limit: '5' },
    repeat: expect.any(Function),
  });
  expect(sent().method).toBe('POST');
  // The body has to go out whole the second time as well, though the first request has already
  // used it.
  expect(await sent().text()).toBe('{"title":"New"}');
});

test('an outcome that is no reply becomes one', async () => {
  answerWith(json(TERMS, 403));
  // Here the manager succeeds with the plain record, which the client must wrap because its
  // callers expect a `Response`.
  decide.mockReturnValue(new Deferred().resolve(TERMS));
  const reply = await AppApiClient.request('/api/posts');
  expect(await reply.json()).toEqual(TERMS);
});

test.each([
  ['a record without a handler', json({ identifier: 404 }, 404), '{"identifier":404}'],
  ['no JSON', new Response('<h1>Gone</h1>', { status: 404 }), '<h1>Gone</h1>'],
])('a failed reply with %s reaches the caller unread', async (_name, reply, body) => {
  answerWith(reply);
  const error: HTTPError = await AppApiClient.request('/api/posts').catch((failure) => failure);
  expect(error).toBeInstanceOf(HTTPError);
  // A body can be read only once, so this throws if the search for an error record used up the
  // caller's response.
  expect(await error.response.text()).toBe(body);
  expect(showGrowl).not.toHaveBeenCalled();
});

test('a lost connection is told, an aborted call never ends', async () => {
  const lost = new TypeError('Failed to fetch');
  answerWith(lost);
  await expect(AppApiClient.request('/api/posts')).rejects.toBe(lost);
  expect(showGrowl).toHaveBeenCalledExactlyOnceWith({ type: 'req-abort-bad-connection' });

  // The native app shows its saved pages, and above them that they are.
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  // With the native app and the flag both on, the failure still reaches the caller but the growl
  // count stays at one.
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  await expect(AppApiClient.request('/api/posts')).rejects.toBe(lost);
  expect(showGrowl).toHaveBeenCalledTimes(1);

  // This also takes the spy off `fetch`, so the aborted signal meets the environment's own
  // function.
  vi.restoreAllMocks();
  const aborted = AppApiClient.request('/build.json', { signal: AbortSignal.abort() });
  // A promise that never settles cannot be awaited, so it races a timer of 50 ms, which wins only
  // if the call is still open.
  const later = new Promise((done) => setTimeout(() => done('still open'), 50));
  expect(await Promise.race([aborted, later])).toBe('still open');
  expect(showGrowl).toHaveBeenCalledTimes(1);
});

test('an address that cannot be resolved is the caller’s failure alone', async () => {
  // The address is resolved before the `try` in `request`, so the error passes by the handling
  // that would report a lost connection.
  await expect(AppApiClient.request('http://')).rejects.toThrow(TypeError);
  expect(showGrowl).not.toHaveBeenCalled();
});
