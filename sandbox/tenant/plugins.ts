import { objectId } from '../ids';
import { block, data } from './pages/text';

/** Applications of other makers, and where the company uses them. */
export const PLUGINS = [
  { id: 'poll', sandboxed: true, title: ['Poll', 'Umfrage'] },
  { id: 'printshop', sandboxed: false, title: ['Print shop', 'Druckerei'], tag: 'halvern-printshop' },
] as const;

export type PluginLine = (typeof PLUGINS)[number];

export const pluginInstallation = (pluginId: PluginLine['id']): string =>
  objectId('plugin', PLUGINS.findIndex(({ id }) => id === pluginId) + 1);

/** What the session says of them. */
export const sessionPlugins = [
  { id: 'chat', sandboxed: false },
  ...PLUGINS.map(({ id, sandboxed }) => ({ id, sandboxed })),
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
