import type { User, UserConfig } from '@/auth/session/types';
import { reach } from '@/core/registry';
import type { ApiResult } from '../call';
import { type Id, send } from './send';

const session = () => reach('we.authMgr');
const isSignedInUser = (id: Id) => id === 'me' || id === session().getUserId();

export const people = {
  getUsers: send('GET users', 'params'),
  getUser: send('GET users/{id}'),
  createUsers: send('POST users/bulk', 'json'),
  createUser: send('POST users', 'json'),
  updateUser(id: Id, user: object): ApiResult<User> {
    const isOwn = isSignedInUser(id);
    return send('PUT users/{id}', 'json')<User>(id, user).done((reply) => {
      if (isOwn) session().updateUser(reply);
    });
  },
  updateUserConfig: (config: object, userId?: Id | null): ApiResult<UserConfig> =>
    send('POST users/{me}/config', 'json')<UserConfig>(userId, config).done((reply) => {
      if (isSignedInUser(userId ?? 'me')) session().updateUserConfig(reply);
    }),
  getSessions: send('GET users/me/sessions', 'params'),
  logoutUser: send('DELETE users/{id}/sessions'),
  getUserChangelog: send('GET users/{id}/activities/object', 'params'),
  deleteUser: send('DELETE users/{id}'),
  getChatAccessors: (query: { installationId: Id; type?: string; options?: object }) =>
    send('GET installations/{id}/conversations/new/participants', 'params')(query.installationId, {
      type: query.type,
      ...query.options,
    }),
  debug: send('POST debug/logouts', 'json'),

  getChannelStructure: send('GET subscriptions/structure', 'params'),
  getUserSubscriptions: send('GET users/{me}/subscriptions', 'params'),
  getUserSubscriptionIDs: send('GET users/{me}/subscriptionIDs'),
  updateUserSubscriptions: send('PUT users/{me}/subscriptions', 'json'),
  addUserSubscriptions: send('POST users/{me}/subscriptions', 'json'),
  removeUserSubscriptions: send('DELETE users/{me}/subscriptions', 'json'),
  /** The platform reads a list of the one text "null" as no locks. */
  setUserSubscriptionsLocked: (userId?: Id | null, ids?: string[] | null) =>
    send('PUT users/{me}', 'json')(userId, { lockedSubscriptionIDs: ids?.length ? ids : ['null'] }),

  getGroups: send('GET groups', 'params'),
  getManagedGroups: send('GET branch/groups', 'params'),
  getSubscribedGroups: send('GET users/{userId}/groups', 'params'),
  getGroup: send('GET groups/{id}'),
  getGroupAccessors: send('GET groups/{id}/accessors', 'params'),
  createGroup: (group: { type?: string }) =>
    send('POST branch/groups', 'json')({ ...group, type: group.type || 'enumeration' }),
  updateGroup: send('POST branch/groups/{id}', 'json'),
  deleteGroup: send('DELETE branch/groups/{id}'),
  setGroupAdmins: send('PUT branch/groups/{id}/admins', 'json'),
  getGroupUsers: send('GET branch/groups/{id}/users', 'params'),
  setGroupUsers: send('PUT branch/groups/{id}/users', 'json'),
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
  const list = [users].flat();
  const [user] = list;
  return user && list.length === 1
    ? send(`${type} groups/{id}/users/{userId}`, 'params')(id, user, params)
    : send(`${type} groups/{id}/users`, 'json')(id, list);
}
