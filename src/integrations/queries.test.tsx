/*
 * Checks that useIntegrations adds the account's address to connected systems and keeps the rest
 * of the list when one address cannot be had, and that getIntegrationDisplayName gives an empty
 * text for a name it does not know. The API's prototype is spied on, because queries.ts creates
 * its instance on import.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { type Integration, IntegrationsApi } from '@/api/service/integrations';
import { useIntegrations } from './queries';
import { getIntegrationDisplayName } from './systems';

const wrapper = ({ children }: { children: React.ReactNode }) => (
  <QueryClientProvider client={new QueryClient()}>{children}</QueryClientProvider>
);

test('connected systems tell the account, unless it cannot be asked for', async () => {
  const credentials = { accessToken: 't' };
  // One entry for each path through withAccount: no credentials, an address that arrives, and a
  // request that fails.
  const data = [{ target: 'box' }, { target: 'ms365', credentials }, { target: 'atlassian', credentials }];
  vi.spyOn(IntegrationsApi.prototype, 'getIntegrations').mockResolvedValue({ data: data as Integration[] });
  const getAccount = vi
    .spyOn(IntegrationsApi.prototype, 'getUserAccountInfo')
    .mockImplementation(async (target) => {
      if (target === 'atlassian') throw new Error('gone');
      return { email: 'ada@halvern.example' };
    });
  const { result } = await renderHook(() => useIntegrations(), { wrapper });
  await vi.waitFor(() => expect(result.current.data).toBeDefined());
  const [first, , last] = data;
  const connected = { target: 'ms365', credentials: { ...credentials, accountId: 'ada@halvern.example' } };
  // The failed request leaves its entry as it was, and the order of the list is kept.
  expect(result.current.data).toEqual({ data: [first, connected, last] });
  // Only the two entries with credentials are asked about; 'box' is passed on at once.
  expect(getAccount).toHaveBeenCalledTimes(2);
});

test('systems are called what people call them', () => {
  // 'toString' is a name that every plain object inherits, so it must not be found by accident.
  expect(['googleWorkspace', 'toString'].map(getIntegrationDisplayName)).toEqual(['Google', '']);
});
