import { App } from '@/core/app';
import { getLogger } from '@/core/logger';
import { pathOfPlatform } from '@/core/util/platformActions';

const DEVELOPMENT_SYSTEMS = ['dev', 'stage', 'local'];
const POPUP_SIZE = { width: 600, height: 535 };

/** Tells the host around a framed page that the client has started. Other hosts do not answer. */
export async function handleInitializeWhenInTeams(): Promise<void> {
  const logger = teamsLogger();
  try {
    const { app } = await startTeamsClient();
    const answer = await app.notifySuccess();
    if (!answer?.hasFinishedSuccessfully) {
      logger.debug('handleInitializeWhenInTeams - no response from host');
    }
  } catch (error) {
    logger.error(`handleInitializeWhenInTeams - error: ${(error as Error | null)?.message ?? error}`);
  }
}

/** The first page of the sign-in popup: it leaves for the identity provider, and for no other place. */
export function initialSSOInTeamsRedirect(): void {
  // Decoded once already: the return address inside it has to stay encoded.
  const address = App.urlParameters.SSOUrl ?? '';
  const isOurs = address.startsWith(`${App.system.baseURL}/`);
  if (isOurs && pathOfPlatform(address)?.startsWith('/auth/')) location.assign(address);
}

/** The last page of the sign-in popup: the host closes it. */
export async function notifySuccessInTeamsSSOFlow(): Promise<void> {
  try {
    const { authentication } = await startTeamsClient();
    authentication.notifySuccess();
  } catch (error) {
    teamsLogger().error(`notifySuccessInTeamsSSOFlow ${error}`);
  }
}

/** Resolves when the person has signed in at the provider. */
export async function openTeamsPopup(providerAddress: string): Promise<void> {
  const { app, authentication } = await import('@microsoft/teams-js');
  await app.initialize();
  const url = `${location.origin}/?startSSOFlowInTeamsPopup&SSOUrl=${encodeURIComponent(providerAddress)}`;
  await authentication.authenticate({ url, ...POPUP_SIZE });
}

async function startTeamsClient() {
  const client = await import('@microsoft/teams-js');
  await client.app.initialize();
  client.app.notifyAppLoaded();
  return client;
}

function teamsLogger() {
  const logger = getLogger('MS Teams');
  if (DEVELOPMENT_SYSTEMS.includes(App.systemSlug)) logger.setLevel('debug');
  return logger;
}
