import { objectId } from '../ids';

/** Applications of other makers, and where the company uses them. */
export const PLUGINS = [
  { id: 'poll', sandboxed: true, title: ['Poll', 'Umfrage'] },
  { id: 'printshop', sandboxed: false, title: ['Print shop', 'Druckerei'], tag: 'halvern-printshop' },
] as const;

export type PluginLine = (typeof PLUGINS)[number];

export const pluginInstallation = (pluginId: PluginLine['id']): string =>
  objectId('plugin', PLUGINS.findIndex(({ id }) => id === pluginId) + 1);

/** What the session says of them. */
export const sessionPlugins = PLUGINS.map(({ id, sandboxed }) => ({ id, sandboxed }));

/** Scripts that add widgets to the company's texts. The last one is gone: its widget stays as it is written. */
export const WIDGET_SCRIPTS = [
  { url: '/widgets/energy.mjs', elements: ['halvern-energy'], attributes: ['plants', 'unit'] },
  { url: '/widgets/gone.mjs', elements: ['halvern-gone'], attributes: ['note'] },
];
