import { appQueryClient } from '@/api/query/client';
import { IntegrationsApi } from '@/api/service/integrations';
import { openIntegrationLogin } from '@/auth/openIntegrationLogin';
import { getGrowlAdapter } from '@/core/adapters';
import { i18n } from '@/core/i18n';

/** Outside systems by the names that the platform gives them, with those that people know. */
export const INTEGRATION_NAMES = {
  ms365: 'Microsoft 365',
  googleWorkspace: 'Google',
  serviceNow: 'ServiceNow',
  atlassian: 'Atlassian',
  box: 'Box',
} as const;
export type IntegrationTarget = keyof typeof INTEGRATION_NAMES;

export interface IntegrationHandle {
  signIn(): Promise<unknown>;
  /** Absent while the user is not signed in there. */
  token?: { accessToken: string };
}

const integrations = new IntegrationsApi();

/** The user's connection to an outside system. One that cannot be asked for counts as signed out. */
export async function getIntegration(target: IntegrationTarget): Promise<IntegrationHandle> {
  const signIn = () => signInTo(target);
  try {
    const { credentials } = await appQueryClient.fetchQuery({
      queryKey: ['integrations', target],
      queryFn: ({ signal }) => integrations.getIntegration(target, undefined, signal),
    });
    return { signIn, token: credentials as IntegrationHandle['token'] };
  } catch {
    return { signIn };
  }
}

async function signInTo(target: IntegrationTarget): Promise<unknown> {
  const name = INTEGRATION_NAMES[target];
  try {
    return await openIntegrationLogin(target, name);
  } catch {
    const text = i18n.get('settings.account.connected-accounts.detail.login.error', name);
    getGrowlAdapter().show(text, { type: 'error' });
    return undefined;
  }
}
