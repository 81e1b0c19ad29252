/*
 * Holds the calls for users, profiles and groups, and turns the filter of a user search into one
 * expression. `users` and `oldUsers` share several paths and differ in headers or method, so a row
 * must not be moved from one to the other on the strength of its path. File uploads go through
 * `formData`, where the `replace` flag of a members' import is turned into text first.
 * `branchGroups` stands outside `people` because it is mounted at two places in the tree. The
 * profile rows come from small modules that can be loaded without this one.
 */
import type { QueryRecord } from '../fetch-client';
import { encodeFilterExpression } from '../filter-expression';
import { formData } from '../media';
import { bytes, json, locationHeader, nothing, reply, via } from '../resource';
import { publicProfiles } from './first-page';
import { getProfile } from './person';

/**
 * Builds a media type whose version is part of the kind: `accessors('user.v2')` gives
 * `application/vnd.corvantel.accessors.user.v2+json`. What is sent and what is wanted back may
 * differ in version: `invite` sends v2, `update` sends v1, and both ask for v3.
 */
const accessors = (kind: string) => `application/vnd.corvantel.accessors.${kind}+json`;
/**
 * Settings for rows that need to name the wanted answer only. Rows that also name the type of
 * their body write out both headers instead. The header is all that tells `users.get` (v3) from
 * `oldUsers.get` (v2), so dropping it would remove the difference between them.
 */
const accept = (kind: string) => ({ headers: { Accept: accessors(kind) } });

/** How a user signs in, as the user search asks for it. */
const UserTypeFilter: Record<string, string> = {
  emails: '(emails pr and password pr)',
  userName: '(userName pr and password pr)',
  code: '(not (emails pr) and not (userName pr) and password pr)',
};

/**
 * The argument of `users.search`. `filter` is taken out and encoded as one text, and the remaining
 * fields go into the query as they are: `{ filter: { status: 'active' }, limit: 1 }` sends `status
 * eq "active"` as `filter`, next to a `limit` of 1.
 */
interface UserSearch {
  /** By field; `userType` holds names of `UserTypeFilter`. */
  filter?: Record<string, unknown>;
  /**
   * Lets callers add any query parameter. Since the values are `unknown`, `search` casts them to
   * `QueryRecord`, and the compiler does not check that a query can hold them. They cannot
   * overwrite the encoded filter, because `filter` has already been taken out of them.
   */
  [parameter: string]: unknown;
}

/** Only texts and lists that hold something take part. */
function encodeUserFilter(filter: UserSearch['filter'] = {}): string | undefined {
  // Fields become terms in the order in which they stand in the object. Numbers, booleans, null,
  // undefined, empty texts and empty lists drop out first, so a number that should count has to be
  // given as text. `userType` must be a list of keys of `UserTypeFilter`, and gives one term per
  // name, which is why the terms are flattened. Each other field is encoded on its own. With `{
  // userType: ['emails', 'code'], status: 'active', count: 1, tags: [] }` there are three terms:
  // two for the sign-in types and `status eq "active"`.
  const terms = Object.entries(filter)
    .filter(([, value]) => (typeof value === 'string' || Array.isArray(value)) && value.length > 0)
    .flatMap(([field, value]) =>
      field === 'userType'
        ? (value as string[]).map((type) => UserTypeFilter[type])
        : encodeFilterExpression({ [field]: value }),
    );
  // Terms are joined by `and`, so a user has to meet all of them. With no terms the join gives an
  // empty text, which becomes `undefined`, so that no empty expression is passed on: `{ status: ''
  // }` ends here, and so does a search without a filter.
  return terms.join(' and ') || undefined;
}

/** Users, profiles and groups, for the directory as well as for administrators. */
export const people = {
  users: {
    list: json('GET /api/users', 'query', accept('users.v2')),
    invite: json('POST /api/users', 'body', {
      headers: { 'Content-Type': accessors('user.v2'), Accept: accessors('user.v3') },
    }),
    get: json('GET /api/users/{id}', 'none', accept('user.v3')),
    update: json('PATCH /api/users/{id}', 'body', {
      headers: { 'Content-Type': accessors('user.v1'), Accept: accessors('user.v3') },
    }),
    delete: nothing('DELETE /api/users/{id}', 'none', accept('user.v2')),
    search: via(
      json('GET /api/users/search', 'query', accept('users.search.v1')),
      (send) =>
        <Value = unknown>({ filter, ...others }: UserSearch = {}, signal?: AbortSignal) =>
          send<Value>({ filter: encodeUserFilter(filter), ...(others as QueryRecord) }, signal),
    ),
    groups: json('GET /api/users/{id}/groups/search', 'query', accept('user.groups.search.v1')),
    /** Ends all sessions of that user. */
    logout: nothing('DELETE /api/users/{id}/sessions'),
    export: {
      start: nothing('POST /api/user/exports', 'body'),
      get: bytes('GET /api/user/exports'),
      delete: nothing('DELETE /api/user/exports'),
    },
    integrations: {
      create: json('POST /api/users/integrations', 'body'),
      list: json('GET /api/users/integrations', 'query'),
      getConfig: json('GET /api/users/integrations/{id}/config'),
      updateConfig: nothing('PATCH /api/users/integrations/{id}/config', 'body'),
      getHead: json('GET /api/users/integrations/{id}/head'),
      getGroups: json('GET /api/users/integrations/{id}/groups', 'query'),
      getStatus: json('GET /api/users/integrations/{id}/status'),
      delete: nothing('DELETE /api/users/integrations/{id}'),
      update: nothing('PATCH /api/users/integrations/{id}', 'body'),
    },
    imports: {
      getConfig: json('GET /api/users/imports/{id}/config'),
      getDetail: json('GET /api/users/imports/{id}'),
      getHead: json('GET /api/users/imports/{id}/head', 'query'),
      getStatus: json('GET /api/users/imports/{id}/status'),
      list: json('GET /api/users/imports', 'query'),
      delete: nothing('DELETE /api/users/imports/{id}'),
      start: via(
        nothing('PATCH /api/users/imports/{id}', 'body'),
        (send) => (id: string, state: string) => send(id, { state }),
      ),
      updateConfig: nothing('PATCH /api/users/imports/{id}/config', 'body'),
      upload: via(
        nothing('POST /api/users/imports', 'body'),
        (send) => (file: File) => send(formData({ file })),
      ),
    },
  },
  oldUsers: {
    get: json('GET /api/users/{id}', 'none', accept('user.v2')),
    list: json('GET /api/users', 'query'),
    create: json('POST /api/users', 'body'),
    delete: nothing('DELETE /api/users/{id}'),
    update: json('PUT /api/users/{id}', 'body'),
    updateConfig: nothing('POST /api/users/{id}/config', 'body'),
    getGroupsFor: json('GET /api/users/{id}/groups'),
    trackedcount: json('GET /api/users/trackedcount'),
  },
  profiles: {
    get: getProfile,
    update: nothing('PATCH /api/profiles/{id}', 'body', { headers: { 'Accept-Version': '2.0' } }),
    search: json('POST /api/profiles/search', 'body'),
    public: publicProfiles,
    fields: {
      list: json('GET /api/profiles/fields'),
      update: nothing('PATCH /api/profiles/fields/{id}', 'body'),
      delete: nothing('DELETE /api/profiles/fields/{id}'),
      create: locationHeader('POST /api/profiles/fields', 'body'),
    },
  },
  groups: {
    get: json('GET /api/groups/{id}', 'none', accept('group.v2')),
    list: json('GET /api/groups', 'query'),
    create: json('POST /api/groups', 'body'),
    delete: nothing('DELETE /api/groups/{id}'),
    update: json('PUT /api/groups/{id}', 'body'),
    joinGroup: nothing('POST /api/groups/{id}/users/{userId}'),
    leaveGroup: nothing('DELETE /api/groups/{id}/users/{userId}'),
    admins: { create: reply('PUT /api/groups/{id}/admins', 'body') },
  },
  tolvane: {
    identities: {
      create: json('POST /api/tolvane/identities', 'body'),
      delete: nothing('DELETE /api/tolvane/identities/{id}'),
      reinvite: nothing('POST /api/tolvane/identities/{id}/invitations'),
    },
    groups: {
      list: json('GET /api/tolvane/groups', 'query'),
      get: json('GET /api/tolvane/groups/{id}'),
      create: json('POST /api/tolvane/groups', 'body'),
      update: nothing('PATCH /api/tolvane/groups/{id}', 'body'),
      delete: nothing('DELETE /api/tolvane/groups/{id}'),
      search: json('GET /api/tolvane/groups/search', 'query'),
      createMembersImport: via(
        nothing('POST /api/tolvane/groups/{id}/members/import', 'body'),
        (send) => (groupId: string, file: File, replace: boolean) =>
          send(groupId, formData({ file, replace: String(replace) })),
      ),
      getMembersImportErrors: bytes('GET /api/tolvane/groups/{id}/members/import/errors'),
      addMembers: reply('PATCH /api/tolvane/groups/{id}/members', 'body'),
      searchMembers: json('GET /api/tolvane/groups/{id}/members/search', 'query'),
      removeMembers: reply('DELETE /api/tolvane/groups/{id}/members', 'body'),
      getAccessors: json('GET /api/tolvane/groups/{id}/accessors'),
      updateAccessors: nothing('PUT /api/tolvane/groups/{id}/accessors', 'body'),
      getAdmins: json('GET /api/tolvane/groups/{id}/admins'),
      updateAdmins: nothing('PUT /api/tolvane/groups/{id}/admins', 'body'),
    },
    quickactions: { list: json('GET /api/tolvane/quickactions') },
  },
};

/** Reached both as `branchGroups` and as `branch.groups`. */
export const branchGroups = {
  get: json('GET /api/branch/groups/{id}'),
  list: json('GET /api/branch/groups', 'query'),
  create: json('POST /api/branch/groups', 'body'),
  delete: nothing('DELETE /api/branch/groups/{id}'),
  update: json('PUT /api/branch/groups/{id}', 'body'),
  addUserToGroup: nothing('POST /api/branch/groups/{id}/users/{userId}', 'none', {
    headers: { 'Content-Type': 'application/json' },
  }),
  removeUserFromGroup: nothing('DELETE /api/branch/groups/{id}/users/{userId}'),
};
