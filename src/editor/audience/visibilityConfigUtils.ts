import { ApiHttpError } from '@/api/errors';
import { plainText } from '@/core/util/html';
import type { OptionLoader } from '@/design/shared/controls/PagedSelect';
import { SearchApi } from '@/search/SearchApi';
import { groupOption, groupsApi } from './GroupsApi';

/** Where a widget shows, as forms ask for it. */
export interface DeviceVisibility {
  webVisibility: boolean;
  mobileVisibility: boolean;
}

export const GroupVisibilityType = { ALL: 'all', SELECTED: 'selected' } as const;
export type GroupVisibilityType = (typeof GroupVisibilityType)[keyof typeof GroupVisibilityType];

/** A group that a widget is shown to. */
export interface VisibleGroup {
  id: string;
  label: string;
  /** Its name is not for the person who edits the widget, or could not be loaded. */
  notAccessible?: boolean;
  isNotLoaded?: boolean;
}

export interface GroupVisibility {
  groupVisibilityType: GroupVisibilityType;
  groupVisibility: VisibleGroup[];
}

const searchApi = new SearchApi();

/** What widgets store; empty means everywhere. */
export function toDeviceVisibilityAttribute(visibility: Partial<DeviceVisibility> = {}): string {
  const { webVisibility, mobileVisibility } = visibility;
  if (mobileVisibility) return webVisibility ? '' : 'mobile';
  return webVisibility ? 'desktop' : 'none';
}

export const fromDeviceVisibilityAttribute = (stored?: string | null): DeviceVisibility => ({
  webVisibility: stored !== 'mobile' && stored !== 'none',
  mobileVisibility: stored !== 'desktop' && stored !== 'none',
});

/** Reads the ids that a widget stores and finds the names of their groups. */
export async function fromGroupVisibilityAttribute(stored?: string | null): Promise<GroupVisibility> {
  const ids = new Set((stored ?? '').split(',').map((id) => id.trim()));
  ids.delete('');
  const found = await Promise.all([...ids].map(findGroup));
  const groupVisibility = found.filter((group) => group !== null);
  const { ALL, SELECTED } = GroupVisibilityType;
  return { groupVisibilityType: groupVisibility.length > 0 ? SELECTED : ALL, groupVisibility };
}

/** Only a group that is gone drops out: saving must not show a widget to everybody because a request failed. */
async function findGroup(id: string): Promise<VisibleGroup | null> {
  try {
    return { id, label: groupOption(await groupsApi.getGroup(id)).label };
  } catch (error) {
    const status = error instanceof ApiHttpError ? error.status : 0;
    if (status === 404) return null;
    return { id, label: '', notAccessible: true, isNotLoaded: status !== 403 };
  }
}

export const joinIds = (list?: ReadonlyArray<{ id: string }>): string | undefined =>
  list?.map(({ id }) => id).join();

/** The groups that the person manages, everywhere or in one space. */
export const managedGroupOptionsLoader =
  (spaceId?: string): OptionLoader<VisibleGroup, { cursor?: string }> =>
  async (query, _loaded, { cursor } = {}) => {
    const reply = await searchApi.getManagedGroups(query, spaceId, { cursor });
    return {
      options: reply.entries.map(({ id, title }) => ({ id, label: plainText(title) })),
      hasMore: Boolean(reply.cursor),
      additional: { cursor: reply.cursor },
    };
  };
