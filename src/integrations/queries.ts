import { useQuery } from '@tanstack/react-query';
import { type Integration, IntegrationsApi } from '@/api/service/integrations';

/** An outside system, with the address of the account that the user has connected there. */
export interface ConnectedIntegration extends Integration {
  credentials?: (NonNullable<Integration['credentials']> & { accountId?: string }) | null;
  /** Where the tenant's own copy of the system lives. */
  instanceUrl?: string;
}

const integrations = new IntegrationsApi();

/** The systems that the tenant is connected to. The key is not that of the mere list, which the search keeps. */
export const useIntegrations = () =>
  useQuery({
    queryKey: ['integrations', 'withAccounts'],
    queryFn: async ({ signal }): Promise<{ data?: ConnectedIntegration[] }> => {
      const reply = await integrations.getIntegrations(signal);
      if (!reply.data) return reply;
      return { data: await Promise.all(reply.data.map((entry) => withAccount(entry, signal))) };
    },
  });

export const integrationKey = (target: string) => ['integrations', target];

export const useIntegration = (target: string, { enabled = true } = {}) =>
  useQuery({
    queryKey: integrationKey(target),
    queryFn: ({ signal }): Promise<ConnectedIntegration> =>
      integrations.getIntegration(target, undefined, signal),
    enabled,
  });

/** The list is as good without the address. */
async function withAccount(entry: Integration, signal: AbortSignal): Promise<ConnectedIntegration> {
  if (!entry.credentials) return entry;
  try {
    const { email } = await integrations.getUserAccountInfo(entry.target, signal);
    return { ...entry, credentials: { ...entry.credentials, accountId: email } };
  } catch {
    return entry;
  }
}
