import { getPluginLink } from '@/api/legacy/links';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { PluginInstallation } from './installation';

/** Where a plugin is administered: for those who edit its content, unless the installation hides it. */
export function getAdminAddress(installation: PluginInstallation): string | null {
  const { rights, config } = installation;
  if (!AuthMgr.hasRight('CONTENT', rights ?? []) || config?.showAdminActions === false) return null;
  return getPluginLink(installation, 'backoffice');
}
