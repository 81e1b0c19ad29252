import { useQuery } from '@tanstack/react-query';
import { cacheInstallation, clientStore } from '@/api/store';
import { cacheMgr } from '../model/cacheMgr';
import type { ChannelRecord, PostRecord } from '../model/records';
import { InstallationsApi } from './InstallationsApi';
import { installationKey } from './keys';

const installationsApi = new InstallationsApi();

/** A channel, or any other place where content lives. */
export const useInstallation = (id?: string | null, enabled = true, staleTime?: number) =>
  useQuery({
    queryKey: installationKey('INSTALLATION', id ?? ''),
    queryFn: async ({ signal }) => {
      const installation = await installationsApi.getById<ChannelRecord>(id ?? '', signal);
      clientStore.dispatch(cacheInstallation(installation));
      return installation;
    },
    enabled: enabled && Boolean(id),
    ...(staleTime !== undefined && { staleTime }),
  });

/**
 * Gives a post its channel, which not every reply brings along and from which the post may have its kind. Answers
 * whether it is still on its way.
 */
export function usePostChannel(post: PostRecord): boolean {
  if (post.channelID) post.channel ??= cacheMgr.getChannel(post.channelID);
  const { data, isFetching } = useInstallation(post.channelID, !post.contentType && !post.channel);
  post.channel ??= data;
  return isFetching;
}

/** How many people can read it. */
export const useAccessorCount = (id: string, enabled = true) =>
  useQuery({
    queryKey: installationKey('ACCESSOR_COUNT', id),
    queryFn: ({ signal }) => installationsApi.getAccessorCount(id, signal),
    enabled,
  });
