/*
 * Carries changes of plugins and their installations into the list that the session works with.
 * The operations on installations give a plugin a new pair of data and total, then hand the whole
 * list to `updatePlugins`, which picks where to store it and rebuilds the index afterwards.
 */
import { copy } from '@/core/util/common';
import { updateBranch } from './apply';
import { _checkChangedPlugins } from './changes';
import {
  getInstallation,
  getPlugin,
  getPlugins,
  hasOverwrittenPlugins,
  indexPlugins,
  setOverwrittenPlugins,
} from './plugins';
import { getBranch, getSessionInfo, isAdminPanel, setSessionInfo } from './record';
import type { Installation, Plugin } from './types';

/** Keeps the session's plugins in step with a change that the platform has confirmed. */
export function updatePlugins(list?: Plugin[] | null): void {
  if (!list) return;
  const plugins = { data: list, total: list.length };
  // An overwritten list takes precedence over the session. The admin panel goes through
  // `updateBranch`, and so through the processing of a whole record, but only if its branch
  // already carries plugins.
  if (hasOverwrittenPlugins()) setOverwrittenPlugins(list);
  else if (!isAdminPanel()) setSessionInfo({ ...getSessionInfo(), plugins });
  else if (getBranch()?.plugins) updateBranch({ plugins });
  indexPlugins();
}

export function overwritePlugins(list: Plugin[], announce = true): void {
  // Has to be read before the list is overwritten, or there would be no difference to announce.
  const previous = announce ? getPlugins() : null;
  setOverwrittenPlugins(list);
  indexPlugins();
  _checkChangedPlugins(previous);
}

export function createInstallation(installation: Installation, plugin?: Plugin | null): void {
  const plugins = getPlugins();
  const known = plugins.find((candidate) => candidate.id === installation.pluginID);
  // A plugin new to the list is copied, so that the caller's object does not receive the
  // installation. With neither a known nor a given plugin nothing happens.
  const target = known ?? copy(plugin);
  if (!target) return;
  const data = [...(target.installations?.data ?? []), installation];
  target.installations = { data, total: data.length };
  updatePlugins(known ? plugins : [...plugins, target]);
}

/** Without `beforeId` the installation becomes the last of its plugin. */
export function moveInstallation(id: string, beforeId?: string): void {
  changeInstallations(getInstallation(id)?.pluginID, (list) => {
    const moved = list.find((installation) => installation.id === id);
    if (!moved) return list;
    const others = list.filter((installation) => installation !== moved);
    const position = others.findIndex((installation) => installation.id === beforeId);
    // Moving c before a in [a, b, c] leaves [a, b], inserts at 0 and gives [c, a, b]. An unknown
    // `beforeId` yields -1, which is raised to 0, the front; splice would otherwise count from the
    // end.
    others.splice(beforeId ? Math.max(position, 0) : others.length, 0, moved);
    return others;
  });
}

export function updateInstallation(installation: Installation): void {
  changeInstallations(installation.pluginID, (list) => {
    const position = list.findIndex((candidate) => candidate.id === installation.id);
    // The check matters because with(-1, …) would replace the last installation.
    return position < 0 ? list : list.with(position, installation);
  });
}

/** A plugin leaves with its last installation. */
export function removeInstallation(id: string): void {
  const pluginID = getInstallation(id)?.pluginID;
  if (pluginID && getPlugin(pluginID)?.installations?.total === 1) {
    updatePlugins(getPlugins().filter((plugin) => plugin.id !== pluginID));
    return;
  }
  changeInstallations(pluginID, (list) => list.filter((installation) => installation.id !== id));
}

function changeInstallations(
  pluginID: string | undefined,
  change: (list: Installation[]) => Installation[],
): void {
  const plugins = getPlugins();
  const plugin = plugins.findLast((candidate) => candidate.id === pluginID);
  // A plugin that is not found or has no installations leaves everything as it is.
  if (!plugin?.installations) return;
  const data = change(plugin.installations.data);
  plugin.installations = { data, total: data.length };
  updatePlugins(plugins);
}
