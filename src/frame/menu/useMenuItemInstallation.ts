import { AuthMgr } from '@/auth/session/AuthMgr';
import { useInstallation } from '@/news/data/installations';
import { useMenuItem } from './menuQueries';

/** An entry of the menu with what is installed there. */
export function useMenuItemInstallation(menuItemId: string) {
  const menuItem = useMenuItem(menuItemId);
  const installation = useInstallation(menuItem.data?.installationID);
  const { pluginID } = installation.data ?? {};
  return {
    menuItem: menuItem.data,
    installation: installation.data,
    plugin: pluginID ? (AuthMgr.getPlugin(pluginID) ?? undefined) : undefined,
    isLoading: menuItem.isLoading || installation.isLoading,
    isError: menuItem.isError || installation.isError,
    error: menuItem.error ?? installation.error,
    refresh: async () => {
      // The entry names the installation, which then comes by itself the first time.
      const known = menuItem.data?.installationID;
      const { data } = await menuItem.refetch();
      if (known && data?.installationID === known) await installation.refetch();
    },
  };
}
