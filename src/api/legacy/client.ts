import { register } from '@/core/registry';
import type { ApiErrorRecord } from '../errors';
import { onFirstCall } from '../service/on-first-call';
import { abortCall, apiEvents, call, getAppInfo } from './call';
import { followLink, getPluginLink, search } from './links';
import { people } from './operations/people';
import { places } from './operations/places';
import { tracking } from './operations/tracking';
import * as session from './session';
import { performLogout } from './sign-out';

export type { ApiParams, ApiResult, LegacyCallOptions } from './call';

/** The platform wants something from the user first; the error manager asks for it. */
function isInputRequiredException(error?: Pick<ApiErrorRecord, 'type' | 'identifier'> | null): boolean {
  return error?.identifier === 403010 || error?.type === 'InputRequiredException';
}

const client = Object.assign(apiEvents, {
  _apiPath: 'api/',
  _getAppInfo: getAppInfo,
  /** Everything that has no place in an id that a widget was configured with. */
  regexUnsafeApiUrlParts: /[^a-zA-Z0-9]/g,
  call,
  abortCall,
  isInputRequiredException,
  isBreakingException: isInputRequiredException,

  ...session,
  performLogout,

  followLink,
  getPluginLink,
  search,

  ...people,
  ...places,
  ...tracking,

  integrations: {
    user: onFirstCall(async () => new (await import('../service/integrations')).IntegrationsApi()),
    admin: onFirstCall(
      async () => new (await import('../service/integrations-admin')).IntegrationsAdminApi(),
    ),
  },
  oauth: {
    admin: onFirstCall(async () => new (await import('../service/oauth-clients')).OAuthClientsAdminApi()),
  },
});

export type LegacyApiClient = typeof client;

declare module '@/core/registry' {
  interface Registered {
    'we.api': LegacyApiClient;
  }
}

/**
 * The platform as older code reaches it: `api.getUser(id).done(show).fail(defaultOnError)`. `./operations` adds what no
 * first page asks for.
 */
export const api: LegacyApiClient = register('we.api', client);
