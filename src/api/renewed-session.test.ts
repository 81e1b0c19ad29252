/*
 * Sends the same comment, or a file, through four clients after a plain fetch has signed in again
 * behind the app's back. AuthMgr then still holds the session info read in beforeEach, as it would
 * when another tab renews the session. For the same role the request must get through once; for
 * another role it must fail and write nothing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { SessionRequestBuilder } from '@/auth/session/requests';
import { App } from '@/core/app';
import { AppStorage } from '@/core/storage';
import { mediaApi } from '@/media/MediaApi';
import { WebFileHandle } from '@/native/files';
import { api } from './legacy/client';
import { setRequestBuilder } from './service/request-builder';
import { RestApiBase } from './service/rest-api-base';
import { AppApiClient } from './typed/client';

const ENDPOINT = '/articles/706f73740000000000000001/comments';
const comment = { text: '<p>Written before</p>' };
const post = {
  method: 'POST',
  body: JSON.stringify(comment),
  headers: { 'Content-Type': 'application/json' },
};
const service = new RestApiBase({ pathPrefix: '/api' });
const file = new WebFileHandle(new Blob(['of yesterday']), 'notes.txt');

/** Each with the number of comments that it writes. */
const roads: Array<[string, number, () => PromiseLike<unknown>]> = [
  ['the typed client', 1, () => AppApiClient.request(`/api${ENDPOINT}`, post)],
  [
    'a service',
    1,
    () => service.post({ endpoint: ENDPOINT, body: comment, disableDefaultErrorHandling: true }),
  ],
  ['the older client', 1, () => api.call(ENDPOINT.slice(1), comment, { contentType: 'application/json' })],
  ['an upload in parts', 0, () => mediaApi.upload(file, { onUploadProgress: () => {} })],
];

let company = '';
/** As in another tab of this browser. */
async function signIn(role: string): Promise<void> {
  // The session named in the reply goes into the next sign-in, which ties the sign-ins of one test
  // together.
  const reply = await fetch(`/sandbox/sign-in?as=${role}&with=${company}`, { method: 'POST' });
  company = reply.headers.get('Sandbox-Session') ?? '';
}

beforeEach(async () => {
  vi.spyOn(App, 'apiBaseUrl', 'get').mockReturnValue(location.origin);
  App.system.baseURL = location.origin;
  setRequestBuilder(new SessionRequestBuilder());
  company = '';
  await signIn('editor');
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
});

afterEach(() => AppStorage.clear());

async function countComments(): Promise<number> {
  const reply = await fetch(`/api${ENDPOINT}`);
  // Splitting gives one piece more than there are matches: two comments leave three pieces, hence
  // 2.
  return (await reply.text()).split(comment.text).length - 1;
}

test.each(roads)(
  'what %s sends arrives once although another tab has renewed the session',
  async (_road, count, send) => {
    await signIn('editor');
    await send();
    expect(await countComments()).toBe(count);
  },
);

test.each(roads)(
  '%s sends nothing in the name of the next person, nor again and again',
  async (_road, _count, send) => {
    await signIn('admin');
    // The clients reject with different kinds of errors, so only the rejection itself is checked.
    await expect(send()).rejects.toBeDefined();
    expect(await countComments()).toBe(0);

    // Now the app knows the admin, and the next sign-in makes that info old again for the same
    // role. A client that repeated its request after each such refusal would not settle while the
    // refusals last.
    AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
    await signIn('admin');
    const refusal = { request: 'POST /api', status: 403, body: { type: 'CsrfTokenInvalidException' } };
    await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(refusal) });
    await expect(send()).rejects.toBeDefined();
  },
);
