import { refuse, router } from '../state';
import type { MenuNode } from '../tenant/menu';

/** The company's menu: the root with its first levels, and each node with its children. */
export const menu = router();

menu.get('/api/menu', (c) => {
  const { etag, nodes } = c.get('visit').tenant.menu;
  return c.json({ id: 'root', etag: String(etag), children: { total: nodes.length, data: nodes } });
});

menu.get('/api/menu/:id', (c) => {
  const node = findNode(c.get('visit').tenant.menu.nodes, c.req.param('id'));
  return node ? c.json(node) : refuse(c, 404, 'NotFoundException');
});

function findNode(nodes: MenuNode[], id: string): MenuNode | undefined {
  for (const node of nodes) {
    const found = node.id === id ? node : findNode(node.children.data, id);
    if (found) return found;
  }
  return undefined;
}
