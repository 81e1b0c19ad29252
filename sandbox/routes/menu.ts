/*
 * Serves the menu, single nodes and the news pages in it, and takes receipts for what was read.
 * Unread counts live in the menu's `unread`, keyed by node id, and `etag` rises when receipts
 * change them. Chat counts differ from person to person, so they are laid over a copy at each
 * request and never stored.
 */
import { countUnreadConversations } from '../chat/state';
import { readRecord, refuse, router, type Visit } from '../state';
import { type Menu, type MenuNode, markUnread, publicNodes } from '../tenant/menu';

/** The company's menu: the root with its first levels, and each node with its children. */
export const menu = router();

menu.get('/api/menu', (c) => {
  const { tenant, personId } = c.get('visit');
  const current = withChat(c.get('visit'));
  const nodes = personId ? markUnread(current, tenant.origin) : publicNodes(current);
  const unread = Object.values(current.unread).reduce((sum, count) => sum + count, 0);
  return c.json({
    id: 'root',
    etag: `${current.etag}-${unread}`,
    ...(personId && unread > 0 && { unreadMarker: { label: unread > 9 ? '9+' : String(unread) } }),
    children: { total: nodes.length, data: nodes },
  });
});

menu.get('/api/menu/restrictedPluginID/news', (c) => {
  const query = c.req.query('query')?.toLowerCase() ?? '';
  const offset = Number(c.req.query('offset')) || 0;
  // Only the top level is searched, by titles in any language.
  const pages = c
    .get('visit')
    .tenant.menu.nodes.filter(({ restrictedPluginID }) => restrictedPluginID === 'news')
    .filter(({ config }) =>
      Object.values(config.localization).some(({ title }) => title.toLowerCase().includes(query)),
    );
  const data = pages.slice(offset, offset + (Number(c.req.query('limit')) || 10));
  return c.json({ data, total: pages.length, offset });
});

menu.get('/api/menu/:id', (c) => {
  const { tenant, personId } = c.get('visit');
  // Of visitors nobody knows what they have read.
  const nodes = personId ? markUnread(withChat(c.get('visit')), tenant.origin) : tenant.menu.nodes;
  const node = findNode(nodes, c.req.param('id'));
  return node ? c.json(node) : refuse(c, 404, 'NotFoundException');
});

/** Marks the posts of a channel, or of all channels of a news page, as read. */
menu.delete('/api/menu/:id/unread', (c) => {
  const { menu: current } = c.get('visit').tenant;
  const node = findNode(current.nodes, c.req.param('id'));
  if (!node) return refuse(c, 404, 'NotFoundException');
  // Covers the node and its direct children, not deeper levels. Deleting a key that is not there
  // does nothing, yet the `etag` rises all the same.
  for (const { id } of [node, ...node.children.data]) delete current.unread[id];
  current.etag++;
  return c.body(null, 204);
});

menu.post('/api/unreads/receipts', async (c) => {
  const receipt = await readRecord(c);
  if (typeof receipt?.installationId !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
  const { installationId } = receipt;
  const { menu: current } = c.get('visit').tenant;
  // Channels are looked for only among the direct children of top-level nodes.
  const channels = current.nodes.flatMap((node) => node.children.data);
  const id = channels.find(({ installationID }) => installationID === installationId)?.id ?? '';
  const count = current.unread[id] ?? 0;
  // The last unread post removes the key, so no zeros are kept. From 3 the count falls to 2 and
  // the answer is 1; with nothing unread the answer is 0 and the `etag` stays.
  if (count > 1) current.unread[id] = count - 1;
  else delete current.unread[id];
  if (count > 0) current.etag++;
  return c.json({ count: Math.min(count, 1) });
});

/** The chat counts for each person by itself. */
function withChat({ tenant, personId }: Visit): Menu {
  const node = tenant.menu.nodes.find(({ pluginID }) => pluginID === 'chat');
  const count = node && personId ? countUnreadConversations(tenant, personId) : 0;
  if (!node || count === 0) return tenant.menu;
  // The copy keeps one person's count out of the tenant's menu. Without unread conversations the
  // stored menu itself is returned, so callers must not change the result.
  return { ...tenant.menu, unread: { ...tenant.menu.unread, [node.id]: count } };
}

function findNode(nodes: MenuNode[], id: string): MenuNode | undefined {
  for (const node of nodes) {
    // Goes down each branch before the next sibling and returns the node of the given tree itself,
    // not a copy.
    const found = node.id === id ? node : findNode(node.children.data, id);
    if (found) return found;
  }
  return undefined;
}
