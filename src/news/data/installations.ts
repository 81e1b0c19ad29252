import { useQuery } from '@tanstack/react-query';
import { cacheInstallation, clientStore } from '@/api/store';
import type { ChannelRecord } from '../model/records';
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

/** How many people can read it. */
export const useAccessorCount = (id: string, enabled = true) =>
  useQuery({
    queryKey: installationKey('ACCESSOR_COUNT', id),
    queryFn: ({ signal }) => installationsApi.getAccessorCount(id, signal),
    enabled,
  });
