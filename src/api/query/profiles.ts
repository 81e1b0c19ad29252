import { queryOptions } from '@tanstack/react-query';
import { i18n } from '@/core/i18n';
import { HTTPError } from '../errors';
import { firstPageApi } from '../typed/app-client';

/** The short form of a profile, which any view may show beside a user's id. */
export interface PublicProfile {
  id: string;
  firstName?: string;
  lastName?: string;
  avatarUrl?: string | null;
}

export const publicProfileQuery = (id: string) =>
  queryOptions({
    queryKey: ['profiles', 'public', id],
    queryFn: ({ signal }) =>
      firstPageApi.publicProfiles.get<PublicProfile>(id, signal).catch((error) => deletedUser(id, error)),
    retry: false,
  });

/** Stands for a user whom the platform no longer shows. A lost connection says nothing about anybody. */
function deletedUser(id: string, error: unknown): PublicProfile {
  if (!(error instanceof HTTPError) || error.response.status >= 500) throw error;
  return { id, firstName: i18n.get('user.deleted') };
}
