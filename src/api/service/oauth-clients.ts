/*
 * Lists, reads, creates, changes and deletes OAuth clients through the inherited verb methods, so
 * replies and failures are treated as in `ApiService`.
 */
import { segment } from '../path';
import { RestApiBase } from './rest-api-base';

/** The tenant's OAuth clients, for administrators. */
export class OAuthClientsAdminApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/branch/oauthclients' });
  }

  getOAuthClients(signal?: AbortSignal) {
    return this.get({ endpoint: '/', signal });
  }

  getOAuthClient(id: string, signal?: AbortSignal) {
    return this.get({ endpoint: `/${segment(id)}`, signal });
  }

  createOAuthClient(body: object, signal?: AbortSignal) {
    // Unlike the GETs above, this is not handed to `askAgain`, as a second POST could create a
    // second client.
    return this.post({ endpoint: '/', body, signal });
  }

  updateOAuthClient(id: string, body: object, signal?: AbortSignal) {
    return this.put({ endpoint: `/${segment(id)}`, body, signal });
  }

  deleteOAuthClient(id: string, signal?: AbortSignal) {
    return this.delete({ endpoint: `/${segment(id)}`, signal });
  }
}
