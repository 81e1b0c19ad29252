/*
 * Turns typed letters into entries for the mention menu. The user list is asked first, then the
 * profile of each person found, all at once and through the shared query cache. The entries keep
 * the order of the list, however the profiles arrive.
 */
import { appQueryClient } from '@/api/query/client';
import { publicProfileQuery } from '@/api/query/profiles';
import { AppApiClient } from '@/api/typed/client';
import { i18n } from '@/core/i18n';
import { fullName } from '@/core/ui/people';
import type { MentionSuggestion } from '@/editor/designer/blocks/inline/Mention';

interface ListedUser {
  id: string;
  firstName?: string;
  lastName?: string;
  branchRole?: string;
}

/**
 * Limits the second step too: each person found can cost one more request.
 */
const MOST = 20;

/** People whose names fit what was typed after "@". */
export async function fetchMentionSuggestions(query: string): Promise<MentionSuggestion[]> {
  const found = await appQueryClient.fetchQuery({
    queryKey: ['users', 'list', query],
    queryFn: ({ signal }) =>
      AppApiClient.users.list<{ data?: ListedUser[] } | null>({ query, limit: MOST }, signal),
  });
  return Promise.all(
    (found?.data ?? []).map(async (user) => {
      const { id, branchRole } = user;
      // One profile that cannot be loaded must not keep everybody waiting, or out.
      const profile = await appQueryClient
        .fetchQuery({ ...publicProfileQuery(id), retry: false })
        .catch(() => undefined);
      // Without a profile the name is made from the listed user, and the picture is left out.
      return {
        id,
        name: fullName(profile ?? user),
        description: branchRole ? i18n.get(`users.role.${branchRole}`, [], '') : '',
        imageUrl: profile?.avatarUrl ?? undefined,
      };
    }),
  );
}
