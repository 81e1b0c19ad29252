import { segment } from '@/api/path';
import type { QueryParams } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import { i18n } from '@/core/i18n';
import { type Group, groupName } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';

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

export const groupsApi = new GroupsApi();

/** A group as the pickers offer it: its name, its kind when that is special, and how many belong to it. */
export function groupOption(group: GroupRecord) {
  const kind = group.ownerType === 'audience' ? 'audience' : group.type === 'conditional' && 'conditional';
  const label =
    decodeHTML(groupName(group, true, 'flat')) +
    (kind ? ` (${i18n.get(`users.groups.type.${kind}`)})` : '') +
    (group.users ? i18n.get('plugin.add.add-user.groupcount', [group.users.total ?? 0]) : '');
  return { value: group.id, label, type: 'group' as const };
}
