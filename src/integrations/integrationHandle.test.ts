/*
 * Checks how the server's reply about an integration becomes a handle, and how long that reply is
 * shared. Fetch is faked but the app's query client is real, so its cache is emptied after each
 * test; otherwise one test would be served the reply of another.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import { getIntegration } from './integrationHandle';
import type { IntegrationTarget } from './systems';

afterEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
});

/**
 * Each call gets a new Response, as a body can be read only once. The object is serialised at that
 * moment, so a later change to it shows in the next reply.
 */
const answer = (status: number, body: object) =>
  vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json(body, { status }));

test.each([
  [200, { features: ['search'] }, { status: 'loggedOut', enabledFeatures: ['search'] }],
  [
    200,
    { features: [], credentials: { accessToken: 't' } },
    { status: 'available', supportedFeatures: ['search'], token: { accessToken: 't' } },
  ],
  [404, {}, { status: 'unavailable', supportedFeatures: [], enabledFeatures: [] }],
])('a reply of %i with %j makes %j', async (status, body, handle) => {
  answer(status, body);
  expect(await getIntegration('box')).toMatchObject(handle);
});

test('a token that has ended is asked for again; one that lives is shared', async () => {
  const credentials = { accessToken: 't', accessTokenExpiresAt: new Date(Date.now() + 60_000).toISOString() };
  const fetch = answer(200, { credentials });
  await getIntegration('box');
  await getIntegration('box');
  expect(fetch).toHaveBeenCalledOnce();
  // The cached copy was parsed from JSON and does not change with this. Once invalidated, it is
  // fetched again (2); that token has already ended, so the last call fetches too (3).
  credentials.accessTokenExpiresAt = new Date(Date.now() - 1).toISOString();
  await appQueryClient.invalidateQueries();
  await getIntegration('box');
  await getIntegration('box');
  expect(fetch).toHaveBeenCalledTimes(3);
});

test('an unknown system is a mistake of the caller', async () => {
  // Objects inherit 'toString', so the name passes unless own keys alone count.
  await expect(getIntegration('toString' as IntegrationTarget)).rejects.toThrow('toString');
});
