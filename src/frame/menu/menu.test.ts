/*
 * Checks the menu from node to screen: links, texts, unread counts, the store's handling of entity
 * tags and loads, and the arithmetic of flyouts. The store tests replace methods on the prototype
 * of MenuApi, so the real store and query client run with made-up answers. Flags, the device, the
 * query client and the store are shared by the whole module, which is why hooks reset them around
 * each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import type { RootMenu } from '@/auth/session/types';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { computeFlyoutLayout } from './flyoutLayout';
import { getMenuItemLink, getQuicklinkLink, isFolderClickable, linkOf, type MenuEntry } from './links';
import { MenuApi } from './MenuApi';
import { MenuItem } from './MenuItem';
import { MenuStore } from './MenuStore';
import { renderMenuEntry } from './renderMenuEntry';

/**
 * An installation unless the fields say otherwise, since they are spread last.
 */
const node = (fields: Partial<MenuEntry>): MenuEntry => ({ id: 'n1', nodeType: 'installation', ...fields });
const linkTo = (url: string, enforceNewWindow = false) =>
  node({ pluginID: 'link', target: { url, mobile: { enforceNewWindow } } });

afterEach(() => {
  vi.restoreAllMocks();
  we.mobile = false;
  FlagMgr.setDeployedFlags([]);
});

// Each entry goes through linkOf twice. The news row differs because only the newer menus use
// contentType and the older ones fall back to posts; the internal page differs because only the
// older ones use its link.
test.each<[entry: MenuEntry, newer: string, older: string]>([
  [node({ pluginID: 'page' }), '/content/page/n1', '/content/page/n1'],
  [
    node({ pluginID: 'news', installationID: 'c1', contentType: 'articles' }),
    '/content/news/channel/c1/articles/0',
    '/content/news/channel/c1/posts/0',
  ],
  [node({ nodeType: 'folder', restrictedPluginID: 'news' }), '/content/news/n1', '/content/news/n1'],
  [node({ nodeType: 'folder' }), '/content/menu/n1', '/content/menu/n1'],
  [node({ nodeType: 'internal-page', link: '/profile/7' }), '/n1', '/profile/7'],
  [linkTo('https://tickets.example/'), 'https://tickets.example/', 'https://tickets.example/'],
  [linkTo('java\nscript:alert(1)'), '#', '#'],
])('%o leads to the right place in the newer and in the older menus', (entry, newer, older) => {
  expect(linkOf(entry).attrs.href).toBe(newer);
  expect(linkOf(entry, { older: true }).attrs.href).toBe(older);
});

test('a link into the client stays inside and names its origin', () => {
  // The origin is cut off, leaving a path. For the link plugin the path alone makes a link
  // internal, so the wish for a new window adds a class but no target.
  const { type, attrs } = linkOf(linkTo(`${location.origin}/bookmarks`, true));
  expect(type).toEqual(['default-link-handling', 'link-internal']);
  expect(attrs.href).toMatch(/^\/bookmarks\?.*utm_medium=linkplugin/);
  expect(attrs.target).toBeUndefined();

  // A quicklink weighs this differently: enforceNewWindow makes even a path external, while the
  // href stays the bare path.
  const quicklink = { link: '/bookmarks', enforceNewWindow: true };
  expect(getQuicklinkLink(quicklink)).toMatchObject({
    type: ['default-link-handling', 'link-external'],
    attrs: { href: '/bookmarks', target: '_blank' },
  });
});

test('a news page is a plain folder where its channels are listed', () => {
  const page = MenuItem.fromResponseItem(node({ nodeType: 'folder', restrictedPluginID: 'news' }));
  expect(getMenuItemLink(page, true).attrs).toMatchObject({
    href: '/content/menu/n1',
    'data-page-id': 'menu-n1',
  });
  // The flag turns plain folders into headings. The news folder is exempt by its
  // restrictedPluginId, even when its link was made like that of a plain folder.
  FlagMgr.setDeployedFlags(['intranet_mega_menu_folder_clickability']);
  expect(isFolderClickable(page)).toBe(true);
  expect(isFolderClickable(MenuItem.fromResponseItem(node({ nodeType: 'folder' })))).toBe(false);
});

test('titles are shown as they were written', () => {
  // Entities are decoded in both texts, but only the description loses its tags. The null
  // feedTypes becomes an empty list, so readers can loop without a check.
  const localization = { en_US: { title: 'R&amp;D &lt;new&gt;', description: '<b>Tests</b> &amp; more' } };
  const item = MenuItem.fromResponseItem(node({ config: { localization }, feedTypes: null }));
  expect(item).toMatchObject({ title: 'R&D <new>', description: 'Tests & more', feedTypes: [] });

  // Without a localized title, an internal page takes its name from the key made of "menu." and
  // its id.
  i18n.set('menu.bookmarks', 'Bookmarks');
  const own = { id: 'bookmarks', nodeType: 'internal-page' };
  expect(MenuItem.fromResponseItem(own).title).toBe('Bookmarks');

  // This title is read as markup: the tag vanishes from the text and the space before it stays.
  const entry = { id: 'about', title: 'Ruiz & Co <i>', unreadMarker: { ref: 'r', number: 1, present: true } };
  const anchor = renderMenuEntry(entry);
  expect(anchor.querySelector('.menu-item-title')?.textContent).toBe('Ruiz & Co ');
  expect(anchor.querySelector('.unread-count')?.getAttribute('label')).toBe('1');
  expect(anchor.classList).toContain('with-unread-count');
});

test('whoever listens hears the count that others see', () => {
  i18n.set('widget.chat.conversation.unread.plural', '{0} unread entries');
  // With hasMore the number is only a lower bound, so 9 is read out as "9+" in place of {0}.
  const unreadMarker = { ref: 'r', number: 9, hasMore: true, present: true };
  const anchor = renderMenuEntry({ id: 'about', title: 'Locations', unreadMarker });
  expect(anchor.getAttribute('aria-label')).toBe('Locations 9+ unread entries');
});

const root = (etag: string | undefined, ...ids: string[]): RootMenu => ({
  etag,
  children: { data: ids.map((id) => ({ id })) },
});

// The tag must go back to '' as well. Left at 'one' by an earlier test, it would make the next
// answer tagged 'one' look unchanged, and the emptied cache would stay empty.
beforeEach(() => {
  appQueryClient.clear();
  MenuStore.cache.clear();
  MenuStore.etag = '';
});

test('a new tag of the root is a new menu, and callers share one request', async () => {
  // The listener reads the store while the event is being sent, so its recorded results prove that
  // the new items are in place before anyone is told.
  const known = () => MenuStore.getRootMenuItems()?.map(({ id }) => id);
  const changed = vi.fn(known);
  const stop = MenuStore.on('menuChanged', changed);
  const ask = vi.spyOn(MenuApi.prototype, 'getRootMenuItem').mockResolvedValue(root('one', 'a'));
  // The second call starts while the first is still running and receives the same promise, hence
  // the same object.
  const [first, second] = await Promise.all([MenuStore.fetchRootMenuItem(), MenuStore.fetchRootMenuItem()]);
  expect(first).toBe(second);
  expect(ask).toHaveBeenCalledOnce();

  // The children differ but the tag does not, so the store keeps its old items and sends no event.
  ask.mockResolvedValue(root('one', 'a', 'b'));
  await MenuStore.fetchRootMenuItem();
  expect(known()).toEqual(['a']);

  ask.mockResolvedValue(root('two', 'b'));
  await MenuStore.fetchRootMenuItem();
  // Whoever hears of it draws the new menu.
  expect(changed.mock.results.map(({ value }) => value)).toEqual([['a'], ['b']]);
  stop();
});

test('without a tag only the first answer counts; a failure keeps what is known', async () => {
  // The store starts with the tag '', so an answer tagged '' counts as unchanged and nothing is
  // stored. An undefined tag differs from '' once; after that undefined equals undefined, and 'b'
  // is ignored.
  const ask = vi.spyOn(MenuApi.prototype, 'getRootMenuItem').mockResolvedValue(root('', 'a'));
  expect(await MenuStore.fetchRootMenuItems()).toBeUndefined();
  ask.mockResolvedValue(root(undefined, 'a'));
  await MenuStore.fetchRootMenuItems();
  ask.mockResolvedValue(root(undefined, 'b'));
  expect(await MenuStore.fetchRootMenuItems()).toMatchObject([{ id: 'a' }]);
  // The load rejects before tag or cache is touched, and its entry in calls is removed on failure
  // too, so a later call can try again.
  ask.mockRejectedValue(new Error('offline'));
  await expect(MenuStore.fetchRootMenuItem()).rejects.toThrow('offline');
  expect(MenuStore.getRootMenuItems()).toMatchObject([{ id: 'a' }]);
  expect(MenuStore.calls.size).toBe(0);
});

test('reading a sub-menu loads the level below it', async () => {
  // The total, not the data, decides whether a node has children. Here top-1 has a total of 1 and
  // is loaded ahead, while top-1-1 has 0 and ends the chain.
  const children = (id: string) => ({
    total: id === 'top' ? 2 : 0,
    data: [{ id: `${id}-1`, children: { total: id === 'top' ? 1 : 0 } }],
  });
  const ask = vi
    .spyOn(MenuApi.prototype, 'getMenuItem')
    .mockImplementation(async (id) => ({ id, children: children(id) }));
  await MenuStore.fetchSubMenuItems('top');
  // Passing false reads without loading ahead; otherwise this check would itself cause the second
  // request.
  expect(MenuStore.getSubMenuItems('top', false)).toHaveLength(1);
  expect(ask).toHaveBeenCalledTimes(1);
  MenuStore.getSubMenuItems('top');
  // Nobody awaits the load ahead, so the test polls until it has arrived.
  await vi.waitFor(() => expect(MenuStore.getSubMenuItems('top-1', false)).toHaveLength(1));
  expect(MenuStore.getSubMenuItems('unknown')).toBeUndefined();
});

// The room of 795 less 16 of padding leaves 779, which holds 16 rows of 48. For 8 entries beside
// row 13 the last row would be 4 + 13 = 17, two beyond the highest index 15, so the flyout moves
// up two rows from its half-row offset.
test.each<[count: number, parentIndex: number, expected: object]>([
  [5, 3, { height: 256, columns: 1, marginTop: 0, items: 5, shouldShowMore: false }],
  // Rows meet rows, and the first stands beside the row that opened the flyout.
  [5, 0, { marginTop: 96 }],
  [4, 1, { marginTop: 24 }],
  // Moved up, so that the last row stays in the window.
  [8, 13, { marginTop: 24 - 2 * 48 }],
  [20, 2, { height: 795, columns: 2, items: 20, shouldShowMore: false }],
  [40, 2, { items: 32, shouldShowMore: true }],
])('a flyout of %i entries beside row %i fits into the window', (count, parentIndex, expected) => {
  // More than 16 entries take two columns at full height, 779 + 16 = 795. Two columns hold 32, so
  // 20 fit and 40 leave some over.
  const layout = computeFlyoutLayout({ count, parentIndex, rowHeight: 48, room: 795 });
  expect(layout).toMatchObject(expected);
});
