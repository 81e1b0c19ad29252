/*
 * Keeps the session's plugins in two forms: `getPlugins` derives the list anew at each call, while
 * lookups by id read two maps. `indexPlugins` empties both maps and fills them from that list, so
 * a new record or an overwritten list reaches the id lookups only after it has run. `hasPlugin`
 * searches the list itself and does not depend on the maps.
 */
import { copy } from '@/core/util/common';
import { getBranch, getSessionInfo, isAdminPanel } from './record';
import type { Installation, Plugin } from './types';

let overwritten: Plugin[] | null = null;
const plugins = new Map<string, Plugin>();
const installations = new Map<string, Installation>();

export function getPlugins(): Plugin[] {
  const holder = isAdminPanel() ? getBranch() : getSessionInfo();
  // `??` lets an overwriting list win even when it is empty.
  return copy(overwritten ?? holder?.plugins?.data ?? []);
}

export function setOverwrittenPlugins(list: Plugin[]): void {
  overwritten = list;
}
export const hasOverwrittenPlugins = () => overwritten !== null;

export const getPlugin = (id: string): Plugin | null => plugins.get(id) ?? null;
export const hasPlugin = (id: string): Plugin | false =>
  getPlugins().find((plugin) => plugin.id === id) ?? false;
export const getInstallation = (id: string): Installation | null => installations.get(id) ?? null;
export const getInstallationCount = (pluginId: string) => getPlugin(pluginId)?.installations?.total;

export function getInstallations(pluginId?: string): Installation[] {
  // With an id this is the plugin's own array, without one a new array.
  return pluginId ? (getPlugin(pluginId)?.installations?.data ?? []) : [...installations.values()];
}

export function cachePlugin(plugin: Plugin): void {
  plugins.set(plugin.id, plugin);
  plugin.installations?.data.forEach(cacheInstallation);
}

export function cacheInstallation(installation: Installation): void {
  installations.set(installation.id, installation);
}

export const resetInstallations = () => installations.clear();

export function indexPlugins(): void {
  plugins.clear();
  installations.clear();
  getPlugins().forEach(cachePlugin);
}
