import type { QueryClient, QueryKey } from '@tanstack/react-query';

/** A failure seldom comes alone: another try is for all that shows below a key and could not be had. */
export const retryFailed = (client: QueryClient, queryKey: QueryKey): Promise<void> =>
  client.refetchQueries(
    { queryKey, type: 'active', predicate: ({ state }) => state.status === 'error' },
    { cancelRefetch: false },
  );
