import { objectId } from '../ids';
import { block, data } from './pages/text';

/** Applications of other makers, and where the company uses them. */
export const PLUGINS = [
  { id: 'poll', sandboxed: true, title: ['Poll', 'Umfrage'], tabs: ['ios'] },
  { id: 'printshop', sandboxed: false, title: ['Print shop', 'Druckerei'], tag: 'halvern-printshop' },
  {
    id: 'embed',
    sandboxed: true,
    title: ['Machines today', 'Maschinen heute'],
    target: '/sandbox/plugins/machines',
  },
  { id: 'link', sandboxed: false, title: ['Weather', 'Wetter'], target: 'https://weather.halvern.example/' },
] as const;

export type PluginLine = (typeof PLUGINS)[number];

const numberOf = (pluginId: PluginLine['id']): number => PLUGINS.findIndex(({ id }) => id === pluginId) + 1;

export const pluginInstallation = (pluginId: PluginLine['id']): string =>
  objectId('plugin', numberOf(pluginId));

/** Its place in the menu. */
export const pluginEntry = (pluginId: PluginLine['id']): string => objectId('entry', numberOf(pluginId));

/** A plugin that draws itself with a script of its own. */
export const elementOf = (plugin: PluginLine, origin: string) =>
  'tag' in plugin && {
    webcomponentPlugin: true,
    webcomponentConfigs: {
      Client: {
        bundleScript: `${origin}/widgets/${plugin.id}.mjs`,
        tags: { client: plugin.tag },
        apiURL: `${origin}/sandbox/${plugin.id}`,
      },
    },
  };

/** What the session says of them. */
export const sessionPlugins = (origin: string) => [
  { id: 'chat', sandboxed: false },
  ...PLUGINS.map((plugin) => ({
    id: plugin.id,
    sandboxed: plugin.sandboxed,
    // Where it has to open in a tab of the device.
    nativeViewTargets: 'tabs' in plugin ? plugin.tabs : [],
    ...elementOf(plugin, origin),
  })),
];

/** A script that adds widgets to the company's texts. */
export interface WidgetScript {
  url: string;
  elements: string[];
  attributes: string[];
}

export const WIDGET_SCRIPTS: WidgetScript[] = [
  { url: '/widgets/energy.mjs', elements: ['halvern-energy'], attributes: ['plants', 'unit'] },
];

const PLANTS = [
  { name: 'Kassel', energy: 412 },
  { name: 'Leeds', energy: 188 },
  { name: 'Malmö', energy: 96 },
];

/** The widget of the first script, as it stands in texts. */
export const energyWidget = (title: string): string =>
  block('halvern-energy', { 'widget-title': title, 'on-card': 'true', plants: data(PLANTS) });
