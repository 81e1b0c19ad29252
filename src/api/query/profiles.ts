import { queryOptions } from '@tanstack/react-query';
import { i18n } from '@/core/i18n';
import { HTTPError, isOutage } from '../errors';
import { firstPageApi } from '../typed/app-client';

/** The short form of a profile, which any view may show beside a user's id. */
export interface PublicProfile {
  id: string;
  firstName?: string;
  lastName?: string;
  avatarUrl?: string | null;
  /** The platform no longer shows this user. */
  isDeleted?: boolean;
}

export const publicProfileQuery = (id: string) =>
  queryOptions({
    queryKey: ['profiles', 'public', id],
    queryFn: ({ signal }) =>
      firstPageApi.publicProfiles.get<PublicProfile>(id, signal).catch((error) => deletedUser(id, error)),
    // Nothing else asks again while the name is missing. Who is refused stays so.
    retry: (count, error) => count < MOST_RETRIES && isOutage(error),
  });

const MOST_RETRIES = 2;

/** Stands for a user who is gone. Any other failure says nothing about anybody. */
export function deletedUser(id: string, error: unknown): PublicProfile {
  if (!(error instanceof HTTPError && error.response.status === 404)) throw error;
  return { id, firstName: i18n.get('user.deleted'), isDeleted: true };
}
