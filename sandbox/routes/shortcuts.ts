/*
 * Serves small navigation data from the visit's tenant: its apps, two kinds of quick links, and
 * the breadcrumb trail to a page. The newer quick links are derived from the menu's nodes on
 * request, the older ones are menu nodes picked by a flag. The trail comes from a recursive search
 * that depends on who asks.
 */
import { refuse, router, signedIn } from '../state';
import { type MenuNode, publicNodes } from '../tenant/menu';
import { createQuicklinks } from '../tenant/shortcuts';

/** Short ways: the launchpad's apps, quick links, and the path to a page. */
export const shortcuts = router();

shortcuts.get('/api/launchpad/apps', (c) => c.json({ data: c.get('visit').tenant.apps }));

const QUICKLINKS_V2 = 'application/vnd.corvantel.quicklinks.quicklink-list.v2+json';

shortcuts.get('/api/quicklinks', (c) => {
  // The header must equal this one type exactly; a list of types or a wildcard is refused.
  if (c.req.header('Accept') !== QUICKLINKS_V2) return refuse(c, 400, 'InvalidParameterException', 4003);
  const quicklinks = createQuicklinks(c.get('visit').tenant.menu.nodes);
  // Without a limit the whole list goes out; limit=3 gives the first three, and text that is no
  // number gives none.
  return c.json({ data: quicklinks.slice(0, Number(c.req.query('limit') ?? quicklinks.length)) });
});

/** The older quick links are entries of the menu. */
shortcuts.get('/api/quicklinks/', (c) => {
  const { nodes } = c.get('visit').tenant.menu;
  return c.json({ data: nodes.filter(({ config }) => config.showInToolbar) });
});

shortcuts.get('/api/:kind{menu|installations}/:id/breadcrumbs', (c) => {
  const { kind, id } = c.req.param();
  const isWanted = (node: MenuNode) => (kind === 'menu' ? node.id : node.installationID) === id;
  const { menu } = c.get('visit').tenant;
  // Visitors who are not signed in search the public nodes, so a page outside them answers 404
  // like an unknown id.
  const path = findPath(signedIn(c) ? menu.nodes : publicNodes(menu), isWanted);
  if (!path) return refuse(c, 404, 'NotFoundException');
  // The person's own locale goes before the header. Just the beginning counts: "de-AT,en" is
  // German, "en,de" is English.
  const isGerman = (signedIn(c)?.config.locale ?? c.req.header('Accept-Language'))?.startsWith('de');
  return c.json(
    path.map(({ config, target }) => ({
      title: config.localization[isGerman ? 'de_DE' : 'en_US']?.title,
      link: target.url,
    })),
  );
});

/**
 * Searches depth first and returns the nodes from the top level down to the wanted one, which
 * comes last.
 */
function findPath(nodes: MenuNode[], isWanted: (node: MenuNode) => boolean): MenuNode[] | undefined {
  for (const node of nodes) {
    // A match gives an empty rest, and an empty array is truthy, so it counts as found. If C lies
    // in B and B in A, the calls return [C], [B, C] and [A, B, C].
    const rest = isWanted(node) ? [] : findPath(node.children.data, isWanted);
    if (rest) return [node, ...rest];
  }
  return undefined;
}
