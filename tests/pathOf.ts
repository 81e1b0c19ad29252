/*
 * Looks up pages in the menu that the server delivers, so tests can name a page by its title
 * instead of its address.
 */
import type { Page } from 'playwright';
import type { MenuNode } from '../sandbox/tenant/menu';

/** The address of a page of the menu, by its English title. */
export async function pathOf(page: Page, title: string): Promise<string> {
  const menu = await (await page.request.get('/api/menu')).json();
  const address = find(menu.children.data, title)?.target.url;
  if (!address) throw new Error(`The menu has no page "${title}".`);
  // Dropping the origin lets the path work wherever the app under test is served.
  return new URL(address).pathname;
}

/**
 * Searches depth first, so of two equal titles the earlier one in menu order wins. A node without
 * an English title is passed over, but its children are still searched.
 */
function find(nodes: MenuNode[], title: string): MenuNode | undefined {
  for (const node of nodes) {
    if (node.config.localization.en_US?.title === title) return node;
    const found = find(node.children.data, title);
    if (found) return found;
  }
  return undefined;
}
