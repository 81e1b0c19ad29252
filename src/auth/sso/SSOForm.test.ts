/*
 * Checks the address a provider button leads to, then runs a native sign-in from the click to each
 * of its endings. The runtime is replaced by a fake whose tab the test closes itself. Platform and
 * runtime adapter are shared by the whole module, so both are put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { App } from '@/core/app';
import { we } from '@/core/device';
import type { NativeTab } from '@/native/native-tab';
import { getRuntimeAdapter, type RuntimeAdapter, setRuntimeAdapter, type TabOptions } from '@/native/runtime';
import '../session/AuthMgr';
import { LOGGED_IN_PAGE } from '../addresses';
import { SSOForm } from './SSOForm';

const browserRuntime = getRuntimeAdapter();

afterEach(() => {
  we.native = '';
  setRuntimeAdapter(browserRuntime);
  vi.restoreAllMocks();
});

test('the provider is told who asks and where to send the person back', () => {
  // The type is lower-cased for the path, so `SAML` and `acme` give `/auth/saml/acme`.
  const { link } = new SSOForm({ type: 'SAML', id: 'acme' });
  const url = new URL(link);
  expect(url.origin + url.pathname).toBe(`${App.system.baseURL}/auth/saml/acme`);
  expect(Object.fromEntries(url.searchParams)).toEqual({
    deployedSlug: '',
    returnURL: location.origin,
    clientVersion: App.version,
    platform: 'web',
  });
});

/**
 * The error travels as JSON inside a query, so it has to be encoded like any other parameter
 * value.
 */
const failure = encodeURIComponent(JSON.stringify({ message: 'Not on the list' }));

test.each<[string, { userCancelled: boolean; url?: string }, string]>([
  ['with a session', { userCancelled: false, url: `${LOGGED_IN_PAGE}?sessionID=jwt` }, 'reloaded'],
  ['with an error', { userCancelled: false, url: `${LOGGED_IN_PAGE}?error=${failure}` }, 'Not on the list'],
  ['closed by the person', { userCancelled: true }, 'error.unknown-error'],
])('a sign-in in a native tab ends %s', async (_case, result, expected) => {
  we.native = 'ios';
  // Takes over the listener that the form adds to the tab; calling it plays the closing of the
  // tab.
  let close: (result: unknown) => void = () => {};
  const openTab = vi.fn(async (_options: TabOptions) => {
    return {
      addListener: (_event: string, listener: typeof close) => (close = listener),
    } as unknown as NativeTab;
  });
  setRuntimeAdapter({ openTab } as Partial<RuntimeAdapter> as RuntimeAdapter);
  const exchange = vi.spyOn(api, 'authenticateWithSsoJwt').mockResolvedValue({} as never);
  const reload = vi.spyOn(App, 'reload').mockReturnValue();

  const widget = new SSOForm({ name: 'Acme', baseURL: 'https://id.example/start' }).getWidget();
  const button = widget.querySelector('button')!;
  button.click();
  // The second click comes while the first sign-in is still opening and must not open another tab.
  button.click();
  await vi.waitFor(() => expect(openTab).toHaveBeenCalledOnce());
  expect(openTab.mock.calls[0]?.[0]).toMatchObject({
    pattern: `${LOGGED_IN_PAGE}*`,
    basicAuthDisabled: true,
  });
  close(result);
  if (expected === 'reloaded') {
    await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
    expect(exchange).toHaveBeenCalledWith('jwt');
  } else {
    await vi.waitFor(() =>
      expect(document.querySelector('.growl:last-of-type')?.textContent).toContain(expected),
    );
  }
  // The button is released whatever the ending, even when a reload follows.
  expect(button.disabled).toBe(false);
});
