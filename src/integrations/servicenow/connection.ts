import { appQueryClient } from '@/api/query/client';
import { type ConnectedIntegration, integrationKey, useIntegration } from '../queries';
import { ServiceNowTableClient } from './tableClient';

export const SERVICE_NOW = 'serviceNow';
const CONNECTION = integrationKey(SERVICE_NOW);
const RENEWAL_LIFETIME = 10_000;

/** The user's connection to the instance of the tenant. */
export function useServiceNowAuth() {
  const { data, isLoading, isError, refetch } = useIntegration(SERVICE_NOW);
  return {
    /** The tenant uses the instance for tickets. */
    featureEnabled: data?.features?.includes('tickets') ?? false,
    /** Absent until the user has connected an account. */
    accessToken: data?.credentials?.accessToken,
    isLoading,
    isError,
    refetch,
  };
}

export const useServiceNowInstanceUrl = (): string | undefined =>
  instanceUrlOf(useIntegration(SERVICE_NOW).data);

/** Asks the instance in the name of the user. */
export const serviceNowClient = (): ServiceNowTableClient =>
  new ServiceNowTableClient(instanceUrlOf(readConnection()) ?? '', authorisedFetch);

const readConnection = () => appQueryClient.getQueryData<ConnectedIntegration>(CONNECTION);

/** Without a slash at its end. */
const instanceUrlOf = (connection?: ConnectedIntegration) => connection?.instanceUrl?.replace(/\/$/, '');

/** Sends the user's token along. An answer of 401 asks for a new one. */
async function authorisedFetch(address: RequestInfo | URL, init?: RequestInit): Promise<Response> {
  const send = () => {
    const headers = new Headers(init?.headers);
    const token = readConnection()?.credentials?.accessToken;
    if (token) headers.set('Authorization', `Bearer ${token}`);
    return window.fetch(address, { ...init, headers });
  };
  const answer = await send();
  if (answer.status !== 401) return answer;
  await renewToken();
  return send();
}

/** All requests of the next seconds share the new token. */
const renewToken = () =>
  appQueryClient.fetchQuery({
    queryKey: [...CONNECTION, 'renewal'],
    queryFn: async () => {
      await appQueryClient.refetchQueries({ queryKey: CONNECTION, exact: true });
      return true;
    },
    staleTime: RENEWAL_LIFETIME,
  });
