/*
 * Checks how replies of the platform start, keep or end the session of the page.
 * `processSessionInfo` is replaced by a mock, so a test sees what would be applied while the
 * session itself stays put; tests that need another session set it by hand. Requests go to the
 * origin of the test page, except where a test answers in its place.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { provideOnDemand } from '@/core/on-demand';
import { register } from '@/core/registry';
import { AppStorage } from '@/core/storage';
import { bridge } from '@/native/bridge';
import { onDemand } from '@/startup/on-demand';
import { appQueryClient } from '../query/client';
import { api } from './client';

const showUpdate = vi.fn();
// Keeps the real loaders and swaps only the update page, whose `show` can then be watched.
provideOnDemand({ ...onDemand, updatePage: async () => ({ AppUpdatePage: { show: showUpdate } }) } as never);

const ada = { user: { id: 'ada' }, rights: ['SEARCH'] };
const process = vi.fn();

beforeEach(async () => {
  vi.restoreAllMocks();
  // `process` outlives the tests, so its calls and any behaviour that a test gave it are cleared
  // here.
  process.mockReset();
  vi.spyOn(App, 'apiBaseUrl', 'get').mockReturnValue(location.origin);
  // Leaves the address of the test page alone when a sign-out rewrites it.
  vi.spyOn(history, 'replaceState').mockReturnValue();
  vi.spyOn(AuthMgr, 'processSessionInfo').mockImplementation(process);
  we._haltLoadErrorOrUpdate = false;
  // Each test begins with Ada signed in. The mock applies nothing, so this goes to the manager
  // directly.
  AuthMgr.setSessionInfo(ada);
});

test('a sign-in and a sign-out reach the platform and this page', async () => {
  AuthMgr.setSessionInfo(null);
  const accounts = await (await fetch('/sandbox/accounts')).json();
  const { identifier, password } = accounts[0];
  const reply = await api.login(identifier, password);
  expect(process).toHaveBeenLastCalledWith(reply);
  // Does by hand what the mock left out, so that the sign-out finds a user and a stored id to
  // clear.
  AuthMgr.setSessionInfo(reply);
  AppStorage.setItem('user_id', reply.user?.id);
  await api.logout('enough for today');
  // A sign-out that the user asked for carries no cause.
  expect(process).toHaveBeenLastCalledWith(null, undefined);
  expect(AppStorage.getItem('user_id')).toBeNull();
  // Without processing the reply comes back as it is; no user in it shows that the platform ended
  // the session too.
  expect(await api.discover({}, { sessionProcessing: false })).not.toHaveProperty('user');
});

test('a session that the platform has ended ends here with its cause', () => {
  const logoutCause = { type: 'MaximumParallelSessionsExceededException' };
  expect(api.obtainSessionInfo({ logoutCause })).toEqual({ logoutCause });
  expect(process).toHaveBeenLastCalledWith(null, logoutCause);
  api.obtainSessionInfo({});
  // A reply without a cause gets this one. The mock left Ada signed in, so the same session can
  // end again.
  expect(process).toHaveBeenLastCalledWith(null, { type: 'NotLoggedInException' });
  // A cause that isn't among the sign-out errors ends nothing: the reply is processed like any
  // other, with no second argument.
  const other = { logoutCause: { type: 'Maintenance' } };
  api.obtainSessionInfo(other);
  expect(process).toHaveBeenLastCalledWith(other);
});

test('the page of a guest network in place of the session ends nothing', async () => {
  const send = vi.spyOn(XMLHttpRequest.prototype, 'open');
  const welcome = URL.createObjectURL(new Blob(['<h1>Welcome</h1>'], { type: 'text/html' }));
  // Works for one request: it restores the real `open` first, or the call inside would land here
  // again, and then has the same request fetch the page.
  send.mockImplementation(function (this: XMLHttpRequest) {
    send.mockRestore();
    this.open('GET', welcome);
  });
  const failure = await api.discover().then(null, (error) => error);
  expect(failure).toEqual({ type: 'req-abort-server-down' });
  expect(process).not.toHaveBeenCalled();
});

test('an answer that is older than what somebody has saved is asked for anew', async () => {
  const asked = vi.spyOn(XMLHttpRequest.prototype, 'open');
  const answer = api.discover();
  // Replaces the user object while the first request is under way. The objects are compared by
  // identity, so the new one marks the answer as late.
  AuthMgr.setSessionInfo({ ...ada, user: { id: 'ada', firstName: 'Ada' } });
  await answer;
  expect(asked).toHaveBeenCalledTimes(2);
  // Only the second reply is applied; the late one is dropped.
  expect(process).toHaveBeenCalledOnce();
});

test('a session ends also when there is no room to set aside what was begun', () => {
  AppStorage.setItem('user_id', 'ada');
  AppStorage.setItem('comment_draft_1', 'Half a sentence');
  // Every write fails as in a full store, among them the one that would set the draft aside.
  const store = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  api.obtainSessionInfo({});
  // Shows that a write was tried, so the test can't pass by skipping that step.
  expect(store).toHaveBeenCalled();
  expect(process).toHaveBeenCalledOnce();
  // Takes the draft away so that later tests don't find it.
  AppStorage.setItem('comment_draft_1', null);
});

test('whoever writes keeps the page, and the text, when the session ends', () => {
  const hasChanged = vi.fn(() => true);
  register('corvantel.ui.editor', { hasChanged } as never);
  api.obtainSessionInfo({});
  // Nothing was processed and the user is still there: the editor with unsaved text held the
  // sign-out back.
  expect([process.mock.calls, AuthMgr.hasUser()]).toEqual([[], true]);
  hasChanged.mockReturnValue(false);
  api.obtainSessionInfo({});
  expect(process).toHaveBeenLastCalledWith(null, { type: 'NotLoggedInException' });
});

test('a mandatory update of the native app comes before the session', async () => {
  const reply = { ...ada, update: { optional: false, title: 'New' } };
  api.obtainSessionInfo(reply);
  // Outside the native app the update is ignored and the session applied at once.
  expect(process).toHaveBeenLastCalledWith(reply);
  process.mockClear();
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  api.obtainSessionInfo(reply);
  // Checked before the update page can load: the session waits for it, while the halt flag is set
  // at once.
  expect(process).not.toHaveBeenCalled();
  expect(we._haltLoadErrorOrUpdate).toBe(true);
  await vi.waitFor(() => expect(showUpdate).toHaveBeenCalledWith(reply.update));
  expect(process).toHaveBeenLastCalledWith(reply);
});

test('the native app discovers from its store for a while and forgets the copy at the sign-out', async () => {
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  // An empty store, so the first discovery has to ask the platform.
  const read = vi.spyOn(bridge, 'getItem').mockResolvedValue({ value: null } as never);
  const forget = vi.spyOn(bridge, 'removeItem').mockResolvedValue(undefined as never);
  const query = { cachePrefix: 'refresh_app' };
  // The second call starts after the first has ended, so the same object can only come from the
  // kept queries.
  const [first, second] = [await api.discover(query), await api.discover(query)];
  expect(second).toBe(first);
  expect(process).toHaveBeenCalledOnce();
  expect(read).toHaveBeenCalledWith({ key: 'offline_query_cache_ada' });
  expect(appQueryClient.getQueryData(['refresh_app_discover'])).toBe(first);
  // Who asks without a name wants to know what has just changed.
  await api.discover();
  await api.discover();
  // One from the two named calls and one from each of the two without a name.
  expect(process).toHaveBeenCalledTimes(3);

  await api.checkNativeCache('session timed out');
  expect(forget).not.toHaveBeenCalled();
  // From here on the sign-out must really empty the session: the key has to be built while Ada is
  // still known, and the last check needs nobody signed in.
  process.mockImplementation(() => AuthMgr.setSessionInfo(null));
  await api.logout('done');
  expect(forget).toHaveBeenCalledExactlyOnceWith({ key: 'offline_query_cache_ada' });

  // At the next start nobody is known yet: the copy would be that of a visitor, who may have signed in since.
  read.mockClear();
  await api.discover({ cachePrefix: 'check_login_public_area' });
  expect(read).not.toHaveBeenCalled();
});
