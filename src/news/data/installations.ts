import { useQuery } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { cacheInstallation, clientStore, StoreActionType } from '@/api/store';
import { cacheMgr } from '../model/cacheMgr';
import type { ChannelRecord, PostRecord } from '../model/records';
import { InstallationsApi } from './InstallationsApi';
import { installationKey } from './keys';

const installationsApi = new InstallationsApi();

/** Makes a channel or page, as it was loaded or changed by itself, known to every view. */
export function keepChannel(channel: Pick<ChannelRecord, 'id'>): void {
  appQueryClient.setQueryData(installationKey('INSTALLATION', channel.id), channel);
  clientStore.dispatch(cacheInstallation(channel));
}

/** Those that came with others may say less: whoever needs one whole still asks for it. */
export function keepListedChannels(items: ChannelRecord[]): void {
  clientStore.dispatch({ type: StoreActionType.INSTALLATION_CACHE_BULK, items });
}

/** A channel, or any other place where content lives. */
export const useInstallation = (id?: string | null, enabled = true, staleTime?: number) =>
  useQuery({
    queryKey: installationKey('INSTALLATION', id ?? ''),
    queryFn: async ({ signal }) => {
      const installation = await installationsApi.getById<ChannelRecord>(id ?? '', signal);
      keepChannel(installation);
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
