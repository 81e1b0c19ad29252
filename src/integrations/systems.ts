import { FlagMgr } from '@/core/flags';

/** Outside systems by the names that the platform gives them, with those that people know. */
export const INTEGRATION_NAMES = {
  ms365: 'Microsoft 365',
  googleWorkspace: 'Google',
  serviceNow: 'ServiceNow',
  atlassian: 'Atlassian',
  box: 'Box',
} as const;
export type IntegrationTarget = keyof typeof INTEGRATION_NAMES;

/** Empty for a system that the client does not know. */
export const getIntegrationDisplayName = (target: string): string =>
  Object.hasOwn(INTEGRATION_NAMES, target) ? INTEGRATION_NAMES[target as IntegrationTarget] : '';

/** Whether people may have accounts at such systems. */
export const mayHaveIntegrations = (): boolean =>
  FlagMgr.hasOne(['MICROSOFT_INTEGRATION', 'GOOGLE_INTEGRATION', 'SERVICENOW_INTEGRATION']);
