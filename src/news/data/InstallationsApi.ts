/*
 * Reads and changes installations over REST, with each path below `/api/installations`. Ids go
 * through `segment` on their way into a path, and a signal can be given last to abort a request.
 */
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { Installation, MenuNode, User } from '@/auth/session/types';
import type { PagedList } from '../model/records';

export class InstallationsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/installations' });
  }

  getNetworkUsers(id: string, body: object, signal?: AbortSignal): Promise<PagedList<User>> {
    return this.post({ endpoint: `/${segment(id)}/users`, body, signal });
  }

  /**
   * The caller names the type of the record; nothing here checks the reply against it. `NewsApi`
   * reads its channels this way.
   */
  getById<Record extends Installation>(id: string, signal?: AbortSignal): Promise<Record> {
    return this.get({ endpoint: `/${segment(id)}`, signal });
  }

  /** Failures of the two below reach the caller; no notice shows. */
  getMenuItems(id: string, signal?: AbortSignal): Promise<MenuNode[]> {
    return this.get({ endpoint: `/${segment(id)}/menu/managed`, signal, disableDefaultErrorHandling: true });
  }

  updateMenuItem(id: string, body: object, signal?: AbortSignal): Promise<unknown> {
    const endpoint = `/${segment(id)}/menu/managed`;
    return this.put({ endpoint, body, signal, disableDefaultErrorHandling: true });
  }

  async getAccessorCount(id: string, signal?: AbortSignal): Promise<number> {
    const endpoint = `/${segment(id)}/accessors`;
    // A limit of 0 asks for the total without the people.
    const reply = await this.get<{ total?: number } | null>({ endpoint, queryParams: { limit: 0 }, signal });
    // An empty reply, or one without a total, counts as 0.
    return reply?.total ?? 0;
  }
}
