/*
 * Carries the session's user over to the query cache and the directory, so it has to run after the
 * session holds the saved values. The public profile is rewritten in place, while the other two
 * queries are marked as outdated and fetched again where they are in use.
 */
import { appQueryClient } from '@/api/query/client';
import { profileQuery } from '@/api/query/profileRecord';
import { publicProfileQuery } from '@/api/query/profiles';
import { userQueryKeys } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { decodeHTML } from '@/core/util/html';
import { updateDirectoryPerson } from '../directory/search';

/** Shows the saved names and picture of the signed-in user wherever others read them: beside comments, on cards, in lists. */
export function spreadOwnProfile(): void {
  const user = AuthMgr.getUser();
  if (!user) return;
  const { firstName, lastName, avatar } = { ...user, ...user.profile };
  // Only a record that is already cached is rewritten. For an unknown one the updater returns
  // undefined, which leaves the cache as it is.
  appQueryClient.setQueryData(
    publicProfileQuery(user.id).queryKey,
    (known) =>
      known && {
        ...known,
        firstName: decodeHTML(firstName),
        lastName: decodeHTML(lastName),
        avatarUrl: avatar?.thumb?.url ?? null,
      },
  );
  void appQueryClient.invalidateQueries({ queryKey: profileQuery(user.id).queryKey });
  void appQueryClient.invalidateQueries({ queryKey: userQueryKeys.user(user.id) });
  updateDirectoryPerson(user);
}
