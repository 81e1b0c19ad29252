import { type QueryKey, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback, useMemo } from 'react';
import { retryFailed } from '@/api/query/retryFailed';
import { AppApiClient } from '@/api/typed/client';
import { FlagMgr } from '@/core/flags';
import { MenuItem, type MenuNodeRecord } from '@/frame/menu/MenuItem';
import { menuQueryKeys, useMenuItem } from '@/frame/menu/menuQueries';
import { useInstallation } from '@/news/data/installations';
import { installationKey } from '@/news/data/keys';
import type { PageInstallation, PageRecord } from './records';

export const pageQueryKeys = { DETAILS: (installationId: string) => ['pages', installationId] as const };

/** What a page of the menu consists of. Each record leads to the next. */
export function useStaticPageData(menuItemId: string) {
  const client = useQueryClient();
  const menuQuery = useMenuItem(menuItemId);
  const { data: node } = menuQuery;
  const installationId = node?.installationID ?? '';
  const staleTime = FlagMgr.has('STATIC_PAGE_CACHE_DISABLED') ? 0 : undefined;
  const installationQuery = useInstallation(installationId, true, staleTime);
  const pageQuery = useQuery({
    queryKey: pageQueryKeys.DETAILS(installationId),
    queryFn: ({ signal }) => AppApiClient.pages.get<PageRecord>(installationId, signal),
    enabled: installationId !== '',
  });

  const refresh = useCallback(async () => {
    const refetch = (queryKey: QueryKey) =>
      client.refetchQueries({ queryKey, exact: true }, { throwOnError: true });
    try {
      await refetch(menuQueryKeys.item(menuItemId));
      const current = client.getQueryData<MenuNodeRecord>(menuQueryKeys.item(menuItemId));
      if (!current?.installationID) return;
      await refetch(installationKey('INSTALLATION', current.installationID));
      await refetch(pageQueryKeys.DETAILS(current.installationID));
      // The blocks of its text ask by themselves, and stay as they are when that has failed.
      await retryFailed(client, []);
    } catch {
      // The page shows what it has; the failure stands with its query.
    }
  }, [client, menuItemId]);

  const menuItem = useMemo(() => node && MenuItem.fromResponseItem(node), [node]);
  const installation = installationQuery.data as PageInstallation | undefined;
  const isFindingPage = menuQuery.isLoading || installationQuery.isLoading;
  return {
    result: { menuItem, installation, page: pageQuery.data },
    isLoading: isFindingPage || pageQuery.isLoading,
    /** Nothing is there to show: a page that cannot be loaded again stays as it is. */
    isError: !isFindingPage && !installation,
    error: menuQuery.error ?? installationQuery.error,
    refresh,
  };
}
