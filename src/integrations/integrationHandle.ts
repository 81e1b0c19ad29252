import { appQueryClient } from '@/api/query/client';
import { type Integration, IntegrationsApi } from '@/api/service/integrations';
import { openIntegrationLogin } from '@/auth/openIntegrationLogin';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { getLogger } from '@/core/logger';
import { showGrowl } from '@/design/legacy/Growl';
import { INTEGRATION_NAMES, type IntegrationTarget } from './systems';

const QUARTER_OF_AN_HOUR = 15 * 60 * 1000;

export type IntegrationStatus = 'available' | 'loggedOut' | 'unavailable';

/** The user's connection to an outside system, as it was when somebody asked. */
export interface IntegrationHandle {
  status: IntegrationStatus;
  signIn(): Promise<unknown>;
  /** What this client can offer of the system, and what the tenant has switched on. */
  supportedFeatures: string[];
  enabledFeatures: string[];
  /** Absent while the user is not signed in there. */
  token?: { accessToken: string; accessTokenExpiresAt?: Date };
}

/** The widgets that this client can offer for a system. */
const WIDGETS = [
  'calendarWidget',
  'documentLibraryWidget',
  'filesWidget',
  'sitesWidget',
  'tasksWidget',
  'teamsOverviewWidget',
  'teamsFeedWidget',
  'fileViewerWidget',
];

const integrations = new IntegrationsApi();
const logger = getLogger('Integrations');

/** One that cannot be asked for is unavailable; only an unknown name fails. */
export async function getIntegration(target: IntegrationTarget): Promise<IntegrationHandle> {
  if (!Object.hasOwn(INTEGRATION_NAMES, target)) throw new Error(`Unknown integration: ${target}`);
  const signIn = () => signInTo(target, INTEGRATION_NAMES[target]);
  try {
    const { features = [], credentials } = await fetchIntegration(target);
    const known = { signIn, supportedFeatures: supportedFeatures(), enabledFeatures: features };
    if (!credentials) return { ...known, status: 'loggedOut' };
    const { accessToken, accessTokenExpiresAt: end } = credentials;
    if (!end) logger.warn('Token has no expiration date. Please check with the administrator.');
    const token = { accessToken, accessTokenExpiresAt: end ? new Date(end) : undefined };
    return { ...known, status: 'available', token };
  } catch {
    return { signIn, status: 'unavailable', supportedFeatures: [], enabledFeatures: [] };
  }
}

/** All who ask share the answer for a while, but not longer than its token lives. */
const fetchIntegration = (target: IntegrationTarget): Promise<Integration> =>
  appQueryClient.fetchQuery({
    queryKey: ['integrations', target],
    queryFn: ({ signal }) => integrations.getIntegration(target, undefined, signal),
    staleTime: ({ state }) => (hasEnded(state.data) ? 0 : QUARTER_OF_AN_HOUR),
  });

function hasEnded(integration?: Integration): boolean {
  const end = integration?.credentials?.accessTokenExpiresAt;
  return Boolean(end) && new Date(end as string).getTime() <= Date.now();
}

function supportedFeatures(): string[] {
  if (!FlagMgr.has('WIDGET_CORVANTEL_M365WIDGETS')) return ['search'];
  return ['search', ...WIDGETS, ...(FlagMgr.has('M365_TEAMS_TOWNHALL') ? ['teamsTownHallWidget'] : [])];
}

/** The title is that of the tab in native apps. */
export async function signInTo(
  target: IntegrationTarget,
  title: string,
  whenBack?: () => unknown,
): Promise<unknown> {
  try {
    return await openIntegrationLogin(target, title, whenBack);
  } catch {
    const name = INTEGRATION_NAMES[target];
    const text = i18n.get('settings.account.connected-accounts.detail.login.error', name);
    showGrowl(text, { type: 'error' });
    return undefined;
  }
}
