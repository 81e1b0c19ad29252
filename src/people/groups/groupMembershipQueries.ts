import { queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import { userQueryKeys } from '@/api/query/users';
import { AppApiClient } from '@/api/typed/client';
import type { Localized } from '@/core/i18n';

export interface GroupRecord {
  id: string;
  name?: string;
  config?: {
    /** Groups that people choose for themselves stand in the overview. */
    showInOverview?: boolean;
    localization?: Localized<{ title?: string; description?: string }>;
    image?: StoredImage;
    customIcon?: StoredImage;
    /** A character of the icon font. */
    icon?: string;
    /** The group's own page. */
    link?: string;
  };
}

interface StoredImage {
  original?: { url?: string };
}

interface ListParameters {
  query: string;
  sort: string;
  limit: number;
}

const LISTS = ['groups', 'list'];

export const groupListQuery = (params: ListParameters) =>
  queryOptions({
    queryKey: [...LISTS, params],
    queryFn: ({ signal }) => AppApiClient.groups.list<{ data?: GroupRecord[] }>({ ...params }, signal),
  });

/**
 * Joins a group: call it with the id of the user. What depends on it is loaded again after the delay (ms), also when
 * the caller has gone by then; `onRefreshed` follows that.
 */
export const useJoinGroup = (groupId: string, delay = 0, onRefreshed?: () => void) =>
  useMembershipChange('join', groupId, delay, onRefreshed);

/** The way out, with the same arguments. */
export const useLeaveGroup = (groupId: string, delay = 0, onRefreshed?: () => void) =>
  useMembershipChange('leave', groupId, delay, onRefreshed);

function useMembershipChange(
  change: 'join' | 'leave',
  groupId: string,
  delay: number,
  onRefreshed?: () => void,
) {
  const queries = useQueryClient();
  const refresh = async () => {
    const keys = [LISTS, userQueryKeys.base];
    await Promise.all(keys.map((queryKey) => queries.invalidateQueries({ queryKey })));
    onRefreshed?.();
  };
  return useMutation({
    mutationKey: ['groups', groupId, change],
    mutationFn: (userId: string) => AppApiClient.groups[`${change}Group`](groupId, userId),
    onSuccess: () => void setTimeout(refresh, delay),
  });
}
