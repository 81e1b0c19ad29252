/*
 * Turns the attributes of a stored group subscription block into the values its form starts with.
 * The group's name and the visibility groups are requested side by side, and the results are
 * merged into one object.
 */
import { groupName } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { parseAttributes } from '@/pages/blocks/attributes';
import { blockAttributes } from '@/pages/blocks/definitions';
import type { EntityOption } from './entitySources';
import { groupsApi } from './GroupsApi';
import { fromDeviceVisibilityAttribute, fromGroupVisibilityAttribute } from './visibilityConfigUtils';

const GROUP_V2 = 'application/vnd.corvantel.accessors.group.v2+json';

/** The group of a subscription block as its form shows it; nothing for one that cannot be found. */
export async function subscriptionGroupOption(groupId: string): Promise<EntityOption | undefined> {
  if (!groupId) return undefined;
  try {
    const group = await groupsApi.getGroup(groupId, GROUP_V2);
    // The value is the id that was asked for, so the form keeps what the block stores.
    return { value: groupId, label: decodeHTML(groupName(group, false, 'flat')), type: 'group' };
  } catch {
    return undefined;
  }
}

/** What the form of a group subscription starts with. */
export async function prepareGroupSubscriptionValues(block?: Element | null) {
  if (!block) return {};
  const { groupId, ...labelsAndColours } = parseAttributes(
    block,
    blockAttributes['group-subscription-block'],
  );
  // Attributes with an empty value are left out, so the form gets no key for them.
  const present = Object.entries(labelsAndColours).filter(([, value]) => value);
  const [group, groupVisibility] = await Promise.all([
    subscriptionGroupOption(groupId),
    fromGroupVisibilityAttribute(block.getAttribute('group-visibility-onlyif')),
  ]);
  // Later entries win where keys coincide: an attribute named "group" would replace the option,
  // and widgetTitle is settled last.
  return {
    group,
    ...Object.fromEntries(present),
    ...fromDeviceVisibilityAttribute(block.getAttribute('device-visibility')),
    ...groupVisibility,
    widgetTitle: block.getAttribute('widget-title') ?? '',
  };
}
