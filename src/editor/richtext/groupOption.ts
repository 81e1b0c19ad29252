import { i18n } from '@/core/i18n';
import { groupName } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import type { GroupRecord } from './GroupsApi';

/** A group as the pickers offer it: its name, its kind when that is special, and how many belong to it. */
export function groupOption(group: GroupRecord) {
  const kind = group.ownerType === 'audience' ? 'audience' : group.type === 'conditional' && 'conditional';
  const label =
    decodeHTML(groupName(group, true, 'flat')) +
    (kind ? ` (${i18n.get(`users.groups.type.${kind}`)})` : '') +
    (group.users ? i18n.get('plugin.add.add-user.groupcount', [group.users.total ?? 0]) : '');
  return { value: group.id, label, type: 'group' as const };
}
