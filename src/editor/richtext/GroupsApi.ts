import { segment } from '@/api/path';
import type { QueryParams } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { Group } from '@/core/ui/people';

export interface GroupRecord extends Group {
  id: string;
  /** "audience" for the groups behind an audience. */
  ownerType?: string;
  /** "conditional": rules decide who belongs to it. */
  type?: string;
  /** Only when the listing counts the members. */
  users?: { total?: number };
}

export class GroupsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/groups' });
  }

  getGroups(queryParams?: QueryParams, signal?: AbortSignal): Promise<{ data: GroupRecord[] }> {
    return this.get({ queryParams, signal });
  }

  /** The people and groups that have access. */
  getGroupAccessors<Reply = unknown>(
    id: string,
    queryParams?: QueryParams,
    signal?: AbortSignal,
  ): Promise<Reply> {
    return this.get({ endpoint: `/${segment(id)}/accessors`, queryParams, signal });
  }

  /** Failures reach the caller; no notice shows. */
  getGroup(id: string, accept = 'application/json', signal?: AbortSignal): Promise<GroupRecord> {
    const headers = { Accept: accept };
    return this.get({ endpoint: `/${segment(id)}`, headers, signal, disableDefaultErrorHandling: true });
  }
}
