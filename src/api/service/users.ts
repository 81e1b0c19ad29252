/*
 * Offers the endpoints under `/api/users` as methods over the request helpers inherited from
 * `RestApiBase`. Ids and slugs pass through `segment` before they become part of a path. Reads
 * return the reply under a type that the caller names, while the two updates also hand the
 * returned record to the session found in the registry.
 */
import type { User } from '@/auth/session/types';
import { reach } from '@/core/registry';
import { segment } from '../path';
import { storedRecord } from '../storedRecord';
import type { QueryParams } from './request-builder';
import { RestApiBase } from './rest-api-base';

/** The accessor record of a user, as profile pages and cards read it. */
export const USER_V2 = 'application/vnd.corvantel.accessors.user.v2+json';

type Id = string | number;

export class UsersApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/users' });
  }

  getUsers<Reply = unknown>(queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<Reply>({ queryParams, signal });
  }

  getProfileFieldValues<Reply = unknown>(slug: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<Reply>({ endpoint: `/profileFieldValues/${segment(slug)}`, queryParams, signal });
  }

  /**
   * `Reply` is not checked against `accept`: a caller who asks for another form of the record has
   * to name the matching type as well.
   */
  getUser<Reply = User>(id: Id, accept = 'application/json', signal?: AbortSignal) {
    return this.get<Reply>({ endpoint: `/${segment(id)}`, headers: { Accept: accept }, signal });
  }

  getPartialCsvTags<Reply = unknown>(queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<Reply>({ endpoint: '/import/csv/partial/tags', queryParams, signal });
  }

  getUserVisibleGroups<Reply = unknown>(id: Id, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<Reply>({ endpoint: `/${segment(id)}/groups/visible`, queryParams, signal });
  }

  /** A change of one's own record reaches the session as well. */
  async updateUser(id: Id, body: object): Promise<void> {
    const user = await this.post<User>({ endpoint: `/${segment(id)}`, body });
    // A failed post throws before this point, so the session then keeps the record it had.
    const session = reach('we.authMgr');
    if (id === 'me' || id === session.getUserId()) session.updateUser(user);
  }

  deleteUser(id: Id) {
    return this.delete({ endpoint: `/${segment(id)}` });
  }

  async updateUserPrimaryEmail(email: string) {
    // `storedRecord` throws on a reply without an id, which keeps such a reply out of the session.
    const user = await this.put<User>({ endpoint: '/me', body: { 'emails/primary': email } }).then(
      storedRecord,
    );
    reach('we.authMgr').updateUser(user);
    return user;
  }

  async getPrimaryEmail() {
    const { emails } = await this.getUser('me');
    // With several primary entries the last one wins: a and b both marked gives b. No list, or
    // none marked, gives null.
    return emails?.findLast((email) => email.primary === true) ?? null;
  }

  getTokenizedIds<Reply = unknown>(signal?: AbortSignal) {
    return this.get<Reply>({ endpoint: '/me/tokenizedIds', signal });
  }
}
