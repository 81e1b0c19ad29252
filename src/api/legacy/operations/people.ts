/*
 * Reads and changes users, their settings and the members of groups. A change to the signed-in
 * user is also handed to the session, before the caller gets the reply, so that the page doesn't
 * go on with the old record.
 */
import type { User, UserConfig } from '@/auth/session/types';
import { reach } from '@/core/registry';
import { type ApiResult, rejected } from '../call';
import { type Id, send } from './send';

/**
 * Looked up on each use, so nothing is asked of the registry while the module loads.
 */
const session = () => reach('we.authMgr');
/** What is no record came from somebody on the way, whatever its status says. */
const notSaved = () => rejected({ type: 'unknown-error' });
const isSignedInUser = (id: Id) => id === 'me' || id === session().getUserId();

export const people = {
  getUser: send('GET users/{id}'),
  updateUser(id: Id, user: object): ApiResult<User> {
    // Settled before the request, against the user who is signed in when the change is sent.
    const isOwn = isSignedInUser(id);
    return send('PUT users/{id}', 'json')<User | null>(id, user).then((reply) => {
      if (!reply) return notSaved();
      if (isOwn) session().updateUser(reply);
      return reply;
    }) as ApiResult<User>;
  },
  // Without a `userId` the path gets `me`, and the reply counts as the signed-in user's own.
  updateUserConfig: (config: object, userId?: Id | null): ApiResult<UserConfig> =>
    send('POST users/{me}/config', 'json')<UserConfig | ''>(userId, config).then((reply) => {
      if (reply === '') return notSaved();
      if (isSignedInUser(userId ?? 'me')) session().updateUserConfig(reply);
      return reply;
    }) as ApiResult<UserConfig>,
  debug: send('POST debug/logouts', 'json'),
  getGroups: send('GET groups', 'params'),
  addGroupUsers: (id: Id, users: string | string[], params?: object) =>
    changeGroupUsers('POST', id, users, params),
  removeGroupUsers: (id: Id, users: string | string[], params?: object) =>
    changeGroupUsers('DELETE', id, users, params),
};

/** One user is named in the path, several travel as a list. */
function changeGroupUsers(
  type: 'POST' | 'DELETE',
  id: Id,
  users: string | string[],
  params?: object,
): ApiResult {
  // A single id becomes a list of one; a list stays as it is.
  const list = [users].flat();
  const [user] = list;
  // `['a']` takes the path form just as `'a'` does, while `['a', 'b']` goes as a JSON list. An
  // empty id never lands in the path: it takes the list form too.
  return user && list.length === 1
    ? send(`${type} groups/{id}/users/{userId}`, 'params')(id, user, params)
    : send(`${type} groups/{id}/users`, 'json')(id, list);
}
