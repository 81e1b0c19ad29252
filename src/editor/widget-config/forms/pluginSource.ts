/*
 * Supplies the choices for picking a plugin installation in a widget form, and turns a stored
 * installation id back into those choices. The plugin types come from one query definition, which
 * the lookup of a stored id also fetches through the shared query client. Installations are loaded
 * page by page for a single plugin type, and each page hands back the offset at which the next one
 * begins.
 */
import { api } from '@/api/legacy/operations';
import { appQueryClient } from '@/api/query/client';
import type { Installation } from '@/auth/session/types';
import { i18n, type Localized } from '@/core/i18n';
import { plainText } from '@/core/util/html';
import type { OptionLoader } from '@/design/shared/controls/PagedSelect';
import { PluginInstallationsApi } from '@/pages/blocks/PluginInstallationsApi';
import { installationsApi, titleOf } from '@/pages/legacy-widgets/legacyWidgetSupport';

export interface PluginTypeOption {
  value: string;
  label: string;
  /** What one installation of it is called. */
  singularLabel: string;
}

export interface InstallationOption {
  value: string;
  label: string;
}

/** The installation that a widget shows, and what kind it is. */
export interface PluginSource {
  pluginType: PluginTypeOption | null;
  installationId: InstallationOption | null;
}

interface PluginTypeRecord {
  id: string;
  config?: { localization?: Localized<{ title?: string; entity_singular?: string } | undefined> };
  installations?: { total?: number };
}

/** They have widgets of their own, or none. */
const OTHER_TYPES = ['news', 'page', 'embed', 'link', 'network', 'chat', 'journeys'];
const PAGE_LENGTH = 10;

export const pluginTypesQuery = {
  queryKey: ['widget-config', 'plugin-types'],
  queryFn: preparePluginTypes,
  retry: false,
};

/** The kinds of plugins of which there is something to show. */
async function preparePluginTypes(): Promise<PluginTypeOption[]> {
  const reply = (await api.getManagablePluginTypes()) as { data?: PluginTypeRecord[] } | null;
  // A missing reply or list gives no types, and a missing total counts as zero installations, so
  // such a type is dropped.
  return (reply?.data ?? [])
    .filter(({ id, installations }) => !OTHER_TYPES.includes(id) && (installations?.total ?? 0) > 0)
    .map(({ id, config }) => {
      const { title, entity_singular } = i18n.getClientContent(config?.localization) ?? {};
      return { value: id, label: plainText(title), singularLabel: plainText(entity_singular) };
    });
}

export const installationLoader =
  (pluginId: string): OptionLoader<InstallationOption, { offset: number }> =>
  async (query, _loaded, { offset } = { offset: 0 }) => {
    const paging = { limit: PAGE_LENGTH, offset };
    const reply = await new PluginInstallationsApi(pluginId).getInstallations(query, paging);
    const { data = [], total = 0 } = reply;
    // The offset counts the records received, not the options shown. If 10 records arrive at
    // offset 20 and only 4 are published, the next page still starts at 30; counting the 4 would
    // load records twice.
    const end = offset + data.length;
    // An empty page ends the loading even when the total promises more, since the offset would no
    // longer advance.
    return {
      options: data.filter(({ published }) => published).map(toOption),
      hasMore: data.length > 0 && total > end,
      additional: { offset: end },
    };
  };

const toOption = (installation: Installation): InstallationOption => ({
  value: installation.id,
  label: titleOf(installation as Parameters<typeof titleOf>[0]),
});

/** What a widget shows; nothing for an installation that cannot be loaded: it has to be chosen anew. */
export async function readPluginSource(installationId: string): Promise<PluginSource> {
  const nothing = { pluginType: null, installationId: null };
  if (!installationId) return nothing;
  try {
    // Both requests run side by side, and a failure of either one ends in the catch below.
    const [types, installation] = await Promise.all([
      appQueryClient.fetchQuery(pluginTypesQuery),
      installationsApi.getById<Installation>(installationId),
    ]);
    // A type that was filtered out of the list is not found here, so its installation reads as
    // nothing chosen.
    const pluginType = types.find(({ value }) => value === installation.pluginID);
    return pluginType ? { pluginType, installationId: toOption(installation) } : nothing;
  } catch {
    return nothing;
  }
}
