import { queryOptions, type UseQueryOptions, useQuery } from '@tanstack/react-query';
import type { User } from '@/auth/session/types';
import { USER_V2, UsersApi } from '../service/users';

export const userQueryKeys = {
  base: ['users'] as const,
  user: (id?: string | null) => ['users', id || undefined] as const,
};

type Options<Record> = Omit<
  UseQueryOptions<Record, Error, Record, ReturnType<typeof userQueryKeys.user>>,
  'queryKey' | 'queryFn' | 'enabled'
>;

const users = new UsersApi();

/** One user's record; nothing is asked without an id. */
export function useUser<Record = User>(id?: string | null, options?: Options<Record>) {
  return useQuery({ ...options, ...userQueryOptions<Record>(id) });
}

/** The same record for callers that write a query of their own. */
export const userQueryOptions = <Record = User>(id?: string | null) =>
  queryOptions({
    queryKey: userQueryKeys.user(id),
    queryFn: ({ signal }) => users.getUser<Record>(id ?? '', USER_V2, signal),
    enabled: Boolean(id),
  });
