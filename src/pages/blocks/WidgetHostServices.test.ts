/*
 * Checks when a finished sign-in reloads the page: only through WidgetHostServices, with a token
 * in the reply and no form being filled in. Each row gives the function to ask, the server's
 * reply, the markup of the page and the expected number of reloads.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import { App } from '@/core/app';
import { getIntegration } from '@/integrations/integrationHandle';
import { WidgetHostServices } from './WidgetHostServices';

afterEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
  document.body.replaceChildren();
});

const ACCOUNT = { credentials: { accessToken: 't' } };

test.each([
  ['a widget that has signed somebody in begins anew', WidgetHostServices.getIntegration, ACCOUNT, '', 1],
  ['not without an account', WidgetHostServices.getIntegration, {}, '', 0],
  ['nor while somebody writes', WidgetHostServices.getIntegration, ACCOUNT, '<form data-filled-in>', 0],
  ['and the client itself needs no new beginning', getIntegration, ACCOUNT, '', 0],
])('%s', async (_name, ask, reply, page, times) => {
  document.body.innerHTML = page;
  // The provider's window looks closed from the start, so no person is needed to end the sign-in.
  const provider = { closed: true, location: { assign: vi.fn() }, close: vi.fn() };
  vi.spyOn(window, 'open').mockReturnValue(provider as unknown as Window);
  // Each call gets a new Response, because a body can be read only once.
  vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json(reply));
  const reload = vi.spyOn(App, 'reload').mockReturnValue();
  const { signIn } = await ask('box');
  await signIn();
  await vi.waitFor(() => expect(provider.close).toHaveBeenCalledOnce());
  // The widget has asked before, and knows first.
  await getIntegration('box');
  expect(reload).toHaveBeenCalledTimes(times);
});
