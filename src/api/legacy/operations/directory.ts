/*
 * Requests for users, their subscriptions and groups. `send` turns a method, a path and the kind
 * of payload into a function whose arguments fill the places in braces in order, followed by the
 * params or the body. Where the user is written as {me}, null or undefined stands for whoever is
 * signed in. The few wrappers reshape their arguments or add a default before they hand over to
 * `send`.
 */
import { type Id, send } from './send';

/** What the client itself does not ask of people and groups. */
export const directory = {
  getUsers: send('GET users', 'params'),
  createUsers: send('POST users/bulk', 'json'),
  createUser: send('POST users', 'json'),
  getSessions: send('GET users/me/sessions', 'params'),
  logoutUser: send('DELETE users/{id}/sessions'),
  getUserChangelog: send('GET users/{id}/activities/object', 'params'),
  deleteUser: send('DELETE users/{id}'),
  // The options are spread last, so a type among them wins over `query.type`.
  getChatAccessors: (query: { installationId: Id; type?: string; options?: object }) =>
    send('GET installations/{id}/conversations/new/participants', 'params')(query.installationId, {
      type: query.type,
      ...query.options,
    }),
  getChannelStructure: send('GET subscriptions/structure', 'params'),
  getUserSubscriptions: send('GET users/{me}/subscriptions', 'params'),
  getUserSubscriptionIDs: send('GET users/{me}/subscriptionIDs'),
  updateUserSubscriptions: send('PUT users/{me}/subscriptions', 'json'),
  addUserSubscriptions: send('POST users/{me}/subscriptions', 'json'),
  removeUserSubscriptions: send('DELETE users/{me}/subscriptions', 'json'),
  /** The platform reads a list of the one text "null" as no locks. */
  setUserSubscriptionsLocked: (userId?: Id | null, ids?: string[] | null) =>
    send('PUT users/{me}', 'json')(userId, { lockedSubscriptionIDs: ids?.length ? ids : ['null'] }),
  getManagedGroups: send('GET branch/groups', 'params'),
  getSubscribedGroups: send('GET users/{userId}/groups', 'params'),
  getGroup: send('GET groups/{id}'),
  getGroupAccessors: send('GET groups/{id}/accessors', 'params'),
  // A missing or empty type becomes "enumeration": { name: 'A' } is sent as { name: 'A', type:
  // 'enumeration' }. The caller's object is not changed.
  createGroup: (group: { type?: string }) =>
    send('POST branch/groups', 'json')({ ...group, type: group.type || 'enumeration' }),
  updateGroup: send('POST branch/groups/{id}', 'json'),
  deleteGroup: send('DELETE branch/groups/{id}'),
  setGroupAdmins: send('PUT branch/groups/{id}/admins', 'json'),
  getGroupUsers: send('GET branch/groups/{id}/users', 'params'),
  setGroupUsers: send('PUT branch/groups/{id}/users', 'json'),
};
