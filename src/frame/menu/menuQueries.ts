import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { appQueryClient } from '@/api/query/client';
import { MenuApi } from './MenuApi';
import { type MenuNodeRecord, MenuNodeType } from './MenuItem';

export const menuQueryKeys = {
  base: ['menu'] as const,
  root: ['menu', 'root'] as const,
  item: (id: string) => ['menu', id] as const,
};

const menuApi = new MenuApi();

// The menu store asks again when the menu changes; time alone makes nothing stale.
appQueryClient.setQueryDefaults(menuQueryKeys.base, {
  refetchOnMount: false,
  refetchOnWindowFocus: true,
  staleTime: Number.POSITIVE_INFINITY,
});

export const rootMenuQuery = queryOptions({
  queryKey: menuQueryKeys.root,
  queryFn: ({ signal, meta }) =>
    menuApi.getRootMenuItem(signal, typeof meta?.silentFail === 'boolean' ? meta.silentFail : undefined),
});

export const menuItemQuery = (id: string) =>
  queryOptions({
    queryKey: menuQueryKeys.item(id),
    queryFn: ({ signal }) => menuApi.getMenuItem(id, signal),
  });

/** Lets views of single entries begin without a request. Folders come without their children here. */
export function seedMenuItemQueries(client: QueryClient, records?: MenuNodeRecord[]): void {
  for (const record of records ?? []) {
    if (record.nodeType !== MenuNodeType.FOLDER) client.setQueryData(menuQueryKeys.item(record.id), record);
  }
}

/** The record of one entry of the menu. */
export function useMenuItem(id: string, options: { enabled?: boolean } = {}) {
  const client = useQueryClient();
  const query = useQuery({ ...menuItemQuery(id), ...options });
  const { data } = query;
  useEffect(() => seedMenuItemQueries(client, data?.children?.data), [client, data]);
  return query;
}
