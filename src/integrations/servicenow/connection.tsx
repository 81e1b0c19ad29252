/*
 * Provides the user's sign-in state and an API client for the instance through two React contexts.
 * The client provider takes its token renewal from the auth context, so it has to sit inside the
 * auth provider. Requests read the token from the query cache when they are sent; a 401 triggers a
 * refetch of the integration and one more attempt with the token it yields.
 */
import { useQueryClient } from '@tanstack/react-query';
import { createContext, type ReactNode, useCallback, useContext, useMemo, useState } from 'react';
import { signInTo } from '../integrationHandle';
import { type ConnectedIntegration, integrationKey, useIntegration } from '../queries';
import { ServiceNowTableClient } from './tableClient';

/**
 * Used for the query, the sign-in and the cache key alike, so that the token is read from the same
 * entry that the query fills.
 */
const TARGET = 'serviceNow';
/**
 * In milliseconds, counted from the start of a renewal.
 */
const REFRESH_LIFETIME = 10_000;

interface ServiceNowAuth {
  /** The tenant uses the instance for tickets. */
  featureEnabled: boolean;
  /** Absent until the user has connected an account. */
  accessToken?: string;
  /**
   * Resolves to undefined if the refetched integration holds no token.
   */
  refetchAccessToken: () => Promise<string | undefined>;
  handleLogin: () => Promise<void>;
  isLoggingIn: boolean;
  isLoading: boolean;
  isError: boolean;
}

/**
 * The null default lets the hook tell a missing provider from a user without a token.
 */
const AuthContext = createContext<ServiceNowAuth | null>(null);

/** The user's connection to the instance of the tenant. */
export function ServiceNowAuthProvider({ children }: { children: ReactNode }) {
  const { data, isLoading, isError, refetch } = useIntegration(TARGET);
  const [isLoggingIn, setIsLoggingIn] = useState(false);
  // Needs a stable identity: the authorised fetch is memoised on it, and a new one would forget a
  // renewal in progress.
  const refetchAccessToken = useCallback(
    async () => (await refetch()).data?.credentials?.accessToken,
    [refetch],
  );
  const auth: ServiceNowAuth = {
    featureEnabled: data?.features?.includes('tickets') ?? false,
    accessToken: data?.credentials?.accessToken,
    refetchAccessToken,
    async handleLogin() {
      setIsLoggingIn(true);
      await signInTo(TARGET, '');
      setIsLoggingIn(false);
    },
    isLoggingIn,
    isLoading,
    isError,
  };
  return <AuthContext value={auth}>{children}</AuthContext>;
}

export function useServiceNowAuth(): ServiceNowAuth {
  const auth = useContext(AuthContext);
  if (!auth) throw new Error('useServiceNowAuth must be used within a ServiceNowAuthProvider');
  return auth;
}

/** Without a slash at its end. */
export const useServiceNowInstanceUrl = (): string | undefined =>
  useIntegration(TARGET).data?.instanceUrl?.replace(/\/$/, '');

interface ApiClientValue {
  apiClient: ServiceNowTableClient;
  isLoading: boolean;
}

const ClientContext = createContext<ApiClientValue | null>(null);

/** The client stays the same when the token changes: it reads the token anew for each request. */
export function ServiceNowApiClientProvider({ children }: { children: ReactNode }) {
  const { isLoading, refetchAccessToken } = useServiceNowAuth();
  // Empty until the integration is loaded; the client is built again when the address arrives.
  const instanceUrl = useServiceNowInstanceUrl() ?? '';
  const queries = useQueryClient();
  const authorised = useMemo(() => {
    // Looks into the cache at each call, so a token that a refetch has stored serves the next
    // request without a new render.
    const read = () => queries.getQueryData<ConnectedIntegration>(integrationKey(TARGET));
    return createAuthorisedFetch(() => read()?.credentials?.accessToken, refetchAccessToken);
  }, [queries, refetchAccessToken]);
  // A change of isLoading also builds a new client, but around the same authorised fetch.
  const value = useMemo(
    () => ({ apiClient: new ServiceNowTableClient(instanceUrl, authorised), isLoading }),
    [instanceUrl, authorised, isLoading],
  );
  return <ClientContext value={value}>{children}</ClientContext>;
}

export function useServiceNowApiClient(): ApiClientValue {
  const value = useContext(ClientContext);
  if (!value) throw new Error('useServiceNowApiClient must be used within a ServiceNowApiClientProvider');
  return value;
}

/** Sends the user's token along. An answer of 401 asks for a new one, which all requests of that time share. */
export function createAuthorisedFetch(
  readToken: () => string | undefined,
  renewToken: () => Promise<string | undefined>,
): typeof window.fetch {
  let renewal: Promise<string | undefined> | undefined;
  // A 401 at 0 s starts a renewal, one at 4 s gets the same promise, and one at 12 s starts
  // another, as the timer cleared it at 10 s.
  const renew = () => {
    if (!renewal) {
      renewal = renewToken();
      setTimeout(() => {
        renewal = undefined;
      }, REFRESH_LIFETIME);
    }
    return renewal;
  };
  const send = (address: RequestInfo | URL, init: RequestInit | undefined, token?: string) => {
    // A copy, so the caller's headers stay untouched. Without a token no Authorization header is
    // added.
    const headers = new Headers(init?.headers);
    if (token) headers.set('Authorization', `Bearer ${token}`);
    return window.fetch(address, { ...init, headers });
  };
  // Sends at most twice: the second answer goes to the caller whatever its status.
  return async (address, init) => {
    const answer = await send(address, init, readToken());
    return answer.status === 401 ? send(address, init, await renew()) : answer;
  };
}
