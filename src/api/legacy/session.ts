import type { LegalConfig, SessionInfo } from '@/auth/session/types';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { textsLoaded } from '@/core/i18n';
import { Logger } from '@/core/logger';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { bridge } from '@/native/bridge';
import type { ApiErrorRecord } from '../errors';
import { OFFLINE_QUERY_CACHE_KEY, userScopedCacheKey } from '../query/cache-key';
import { type ApiResult, call, getAppInfo, JSON_BODY, type LegacyCallOptions } from './call';
import { search } from './links';
import { isSignOutError, performLogout } from './sign-out';

type Params = Record<string, unknown>;

/**
 * Asks the platform who is signed in and applies the answer. With a `cachePrefix`, which keeps callers apart, the
 * native app may answer from its own store. All others ask because something has just changed.
 */
export function discover(
  { cachePrefix, ...params }: Params = {},
  options: LegacyCallOptions = {},
): ApiResult<SessionInfo> {
  const isCached = cachePrefix && App.isNative && FlagMgr.has('NATIVE_CONTENT_RESPONSE_CACHING');
  if (!isCached) return discoverFetch(params, options);
  const key = reach('we.authMgr').isAdminPanel() ? 'branch/discover' : 'discover';
  const answer = load('queryPersistence').then(async ({ restoreQueryCache }) => {
    const queries = await restoreQueryCache();
    const reply = await queries.fetchQuery({
      queryKey: [`${cachePrefix}_${key}`],
      queryFn: async () => discoverFetch(params, options),
    });
    await textsLoaded();
    // An answer that was kept by an earlier page is not yet the session of this one.
    const isApplied = reach('we.authMgr').getUser() || !reply?.user;
    return isApplied ? reply : afterDiscoverCall(options, reply);
  });
  return Deferred.when(answer) as ApiResult<SessionInfo>;
}

export function discoverFetch(params: Params = {}, options: LegacyCallOptions = {}): ApiResult<SessionInfo> {
  const headers = (options.headers ??= {});
  const addition = headers['Corvantel-App'];
  if (addition) headers['Corvantel-App'] = `${getAppInfo()}; ${addition};`;
  headers['Timezone-Offset'] = String(new Date().getTimezoneOffset());
  Object.assign(options, { type: 'GET', apiPath: 'auth/' });
  const session = reach('we.authMgr');
  const ask = () =>
    session.isAdminPanel() ? discoverAdminUI(params) : call<SessionInfo>('discover', params, options);
  const user = session.getUser();
  return ask().then(async (first) => {
    // Since then the user may have saved something that this answer does not know of.
    const isLate = user && session.getUser() !== user && options.sessionProcessing !== false;
    const reply = isLate ? await ask() : first;
    // The page of a guest network or a proxy says nothing about the session.
    if (typeof reply === 'string') throw { type: 'req-abort-server-down' } satisfies ApiErrorRecord;
    await textsLoaded();
    return afterDiscoverCall(options, reply);
  });
}

export function discoverAdminUI(params: Params = {}): ApiResult<SessionInfo> {
  return call('branch/discover', params, { type: 'GET' });
}

export function afterDiscoverCall(options: LegacyCallOptions, reply: SessionInfo): SessionInfo {
  return options.sessionProcessing === false ? reply : obtainSessionInfo(reply);
}

/** Makes a session reply the session of this page, or ends the session that it no longer knows. */
export function obtainSessionInfo(reply: SessionInfo): SessionInfo {
  const session = reach('we.authMgr');
  if (session.hasUser() && !reply?.user) {
    const cause = reply?.logoutCause ?? { type: 'NotLoggedInException' };
    if (isSignOutError(cause)) {
      performLogout(false, cause);
      return reply;
    }
  }
  const update = App.isNative ? reply?.update : undefined;
  if (update) {
    const isMandatory = !update.optional;
    we._haltLoadErrorOrUpdate = isMandatory;
    void load('updatePage').then(({ AppUpdatePage }) => {
      if (isMandatory) session.processSessionInfo(reply);
      AppUpdatePage.show(update);
    });
    if (isMandatory) return reply;
  }
  session.processSessionInfo(reply);
  search.available = session.hasRight('SEARCH');
  return reply;
}

export function login(identifier: string, password: string): ApiResult<SessionInfo> {
  const credentials = { identifier, password, deployedSlug: App.branchSlug };
  return call<SessionInfo>('login', credentials, { apiPath: 'auth/' }).then(obtainSessionInfo);
}

export function logout(reason: string): ApiResult {
  return call('logout', { reason }, { apiPath: 'auth/' }).then((reply) => {
    // Before the sign-out: the copy belongs to the user who leaves, and the page may be gone afterwards.
    void checkNativeCache(reason);
    performLogout();
    return reply;
  });
}

/** Removes what the native app keeps of the signed-in user's queries. A timed-out session may come back. */
export async function checkNativeCache(reason: string): Promise<void> {
  if (!App.isNative || reason === 'session timed out') return;
  try {
    await bridge.removeItem({ key: userScopedCacheKey(OFFLINE_QUERY_CACHE_KEY) });
  } catch (error) {
    Logger.error(`clear native cache failed: ${error}`);
  }
}

export const authenticateWithSsoJwt = (jwt: string) =>
  call('jwt/sso', { jwt, skipToken: true }, { type: 'GET', apiPath: 'auth/' });

export function discoverLegalConfig(): ApiResult<void> {
  const request = call<LegalConfig | null>(
    'legal',
    { slug: App.branchSlug },
    { type: 'GET', apiPath: 'auth/' },
  );
  return request.then((legal) => {
    if (legal) reach('we.authMgr').updateBranchLegalConfig(legal);
  });
}

export const discoverAnalyticsOptInConfig = () =>
  call('analytics/optin', { slug: App.branchSlug }, { type: 'GET', apiPath: 'auth/' });

export const resetPassword = (email: string) =>
  call('resetPassword', { email, deployedSlug: App.branchSlug }, { apiPath: 'auth/' });

export const signin = (identifier: string, secret: string, locale?: string) =>
  call<SessionInfo>('sessions', { identifier, secret, locale }, { contentType: JSON_BODY });

export const recover = (identifier: string, recoveryCode?: string) =>
  call<SessionInfo>('recoveries', { identifier, recoveryCode, skipToken: true }, { contentType: JSON_BODY });

export const getSecureMediaToken = () => call<{ token?: string }>('mediatoken', {}, { apiPath: 'auth/' });
