/*
 * Lists plugins and their installations for administrators, and refuses or empties the reply for
 * others. Both lists are computed on each request from PLUGINS through installationsOf, so nothing
 * is stored and the totals agree with what the second list can return. Titles pass through
 * localized, which gives them the shape that the query filter reads.
 */
import { objectId } from '../ids';
import { refuse, router, type SandboxContext, signedIn } from '../state';
import { PLUGINS, type PluginLine, pluginInstallation } from '../tenant/plugins';
import { listOf } from './news';

/** What those who configure widgets can choose from. */
export const widgetForms = router();

const mayConfigure = (c: SandboxContext): boolean => signedIn(c)?.rights.includes('ACCESS_ADMIN') ?? false;

widgetForms.get('/api/branch/plugins', (c) => {
  if (!mayConfigure(c)) return refuse(c, 403, 'ForbiddenException');
  const kinds = PLUGINS.map((plugin) => ({
    id: plugin.id,
    config: localized(plugin.title, { entity_singular: plugin.title }),
    installations: { total: installationsOf(plugin).length },
  }));
  return listOf(c, kinds);
});

widgetForms.get('/api/installations/administrated', (c, next) => {
  const plugin = PLUGINS.find(({ id }) => id === c.req.query('pluginID'));
  if (!plugin) return next();
  const query = c.req.query('query')?.toLowerCase() ?? '';
  // A hit in either language counts, and an empty query matches each title.
  const found = installationsOf(plugin).filter(({ config }) =>
    Object.values(config.localization).some(({ title }) => title?.toLowerCase().includes(query)),
  );
  // Without the right the reply is an empty list, not a refusal as for the plugins above.
  return listOf(c, mayConfigure(c) ? found : []);
});

/** Only who administers a space may load it. */
widgetForms.get('/api/spaces/:id', (c) =>
  mayConfigure(c) ? c.json({ id: c.req.param('id') }) : refuse(c, 403, 'ForbiddenException'),
);

/** One that readers can see, and one that is still being prepared. */
function installationsOf({ id, title }: PluginLine) {
  const [english, german] = title;
  // The draft's id comes from the plugin's place in PLUGINS, counted from 1, so reordering that
  // list changes it.
  return [
    { id: pluginInstallation(id), pluginID: id, published: true, config: localized(title) },
    {
      id: objectId('draft', PLUGINS.findIndex((plugin) => plugin.id === id) + 1),
      pluginID: id,
      published: false,
      config: localized([`${english} (draft)`, `${german} (Entwurf)`]),
    },
  ];
}

type Titles = readonly [english: string, german: string];

/**
 * Turns pairs by field into fields by language: title ['News', 'Neues'] gives en_US the title
 * 'News' and de_DE 'Neues'.
 */
function localized(titles: Titles, more: Record<string, Titles> = {}) {
  const fields = Object.entries({ title: titles, ...more });
  const inLanguage = (position: 0 | 1) =>
    Object.fromEntries(fields.map(([name, texts]) => [name, texts[position]]));
  return { localization: { en_US: inLanguage(0), de_DE: inLanguage(1) } };
}
