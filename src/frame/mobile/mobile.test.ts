/*
 * Tests the two bottom bars, the drawer and the sidebar in a real document, with network answers,
 * flags and the user mocked. The managers are shared between tests, so the hooks below put the
 * document, the device and the query cache back after each one. Most tests feed in menu records or
 * emit a manager's event, then read the titles, classes and attributes that were drawn. Where
 * drawing happens later, they wait for the result.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { type UnreadMarker, UnreadsMgr } from '@/auth/unreads';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { uiState } from '@/core/ui/state';
import { getRuntimeAdapter } from '@/native/runtime';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import type { MenuNodeRecord } from '../menu/MenuItem';
import { MenuStore } from '../menu/MenuStore';
import { ClientSidebar } from './ClientSidebar';
import { mountMobileQuicklinks } from './MobileQuicklinks';
import { drawerWidth, SidebarDrawer } from './sidebarDrawer';
import { Toolbar } from './Toolbar';
import { hideToolbar, showToolbar, yieldToKeyboard } from './toolbarVisibility';

/**
 * The mocked `has` looks in here on each call, so a test can also add a flag halfway through.
 */
const flags = new Set<string>();
const { mobile, compact, touch, native, platform } = we;
/**
 * Copied while the module loads, before a test changes the device; `afterEach` writes these five
 * values back.
 */
const device = { mobile, compact, touch, native, platform };

beforeEach(() => {
  // The cleanup empties the body and so detaches the wrapper, which the bars need as their parent.
  document.body.append(uiState.wrapperEl);
  vi.spyOn(FlagMgr, 'has').mockImplementation((name) => flags.has(name));
  vi.spyOn(AuthMgr, 'getUser').mockReturnValue({ id: 'ada' });
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
});

afterEach(() => {
  flags.clear();
  Object.assign(we, device);
  // Otherwise the quick links that one test has fetched could be served to the next from the
  // cache.
  appQueryClient.clear();
  uiState.wrapperEl.replaceChildren();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

/**
 * The id doubles as the title, so expectations can name entries by id. `config` is spread last and
 * may replace the localization.
 */
const node = (id: string, more: Partial<MenuNodeRecord> = {}, config = {}): MenuNodeRecord => ({
  id,
  level: 1,
  nodeType: 'folder',
  ...more,
  config: { localization: { en_US: { title: id } }, ...config },
});

/**
 * The toolbar ignores a page without a widget, so each page gets one.
 */
const page = (more: Partial<NavigablePage>): NavigablePage => ({
  widget: document.createElement('div'),
  ...more,
});

const show = (shown: NavigablePage) => NavigationMgr.emit('onNavigate', { page: shown, targetURL: '' });

const titles = (selector: string) =>
  [...document.querySelectorAll(selector)].map((element) => element.textContent);

test('the bottom bar holds the marked entries in their order, and the way to the menu', () => {
  const marked = (id: string, toolbarPosition?: unknown) =>
    node(id, {}, { showInToolbar: true, toolbarPosition });
  // B has no position, which parses to NaN and counts as 0; C is 1 and A is 2, given as text. E to
  // H share 3 and keep their given order because sorting is stable. D is not marked, and the five
  // places end at F.
  const menu = [
    marked('A', '2'),
    marked('B'),
    marked('C', 1),
    node('D'),
    ...'EFGH'.split('').map((id) => marked(id, 3)),
  ];
  const toolbar = new Toolbar();
  toolbar.refresh(menu);
  expect(titles('#toolbar a')).toEqual(['B', 'C', 'A', 'E', 'F']);

  // The way to the menu now takes the fifth place, so only four marked entries stay and F drops
  // out as well.
  flags.add('KIV_MOBILE_MENU');
  // Twelve is above the nine that are shown at most, so the marker holds 9 with `hasMore`, and the
  // label reads 9+.
  vi.spyOn(UnreadsMgr, 'getGlobalUnreadCountNumber').mockReturnValue(12);
  toolbar.refresh(menu);
  expect(titles('#toolbar .toolbar-item-title')).toEqual(['B', 'C', 'A', 'E', 'toolbar.mobile.menu']);
  const menuEntry = document.querySelector('#toolbar a:last-child');
  expect(menuEntry?.getAttribute('href')).toBe('/mobile-menu-page');
  expect(menuEntry?.querySelector('.unread-count')?.getAttribute('label')).toBe('9+');
});

test.each([
  ['the older bar', [], () => new Toolbar().init()],
  ['the quick links', ['MOBILE_QUICKLINKS_V2'], mountMobileQuicklinks],
])('%s: the way to the menu is marked as soon as something is unread', async (_bar, more, start) => {
  Object.assign(we, { mobile: true, platform: 'android' });
  for (const flag of ['KIV_MOBILE_MENU', 'PREVIEW_CLIENT_TOOLBAR', ...more]) flags.add(flag);
  // Neither bar gets any entries from the server, so the link that appears can only be the one to
  // the menu.
  vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json({ data: [] }));
  await start();
  const counts = () => titles('.bottom-bar .unread-count').length;
  await vi.waitFor(() => expect(document.querySelector('.bottom-bar a')).not.toBeNull());
  expect(counts()).toBe(0);
  // Both bars listen through `followUnread`: the older one renders again itself, the quick links
  // through `useSyncExternalStore`.
  UnreadsMgr.refreshGlobalUnreadCount({ unreadMarker: { label: '3' } });
  await vi.waitFor(() => expect(counts()).toBe(1));
  // With nothing unread the entry gets no marker at all, and so no bubble.
  UnreadsMgr.refreshGlobalUnreadCount({});
  await vi.waitFor(() => expect(counts()).toBe(0));
});

test('the quick links mark the page again that lay beneath an overlay', async () => {
  Object.assign(we, { mobile: true, platform: 'android' });
  for (const flag of ['PREVIEW_CLIENT_TOOLBAR', 'MOBILE_QUICKLINKS_V2']) flags.add(flag);
  // The key of a link is the end of its address, here `a-page` or `b-page`, and not the id of the
  // record.
  const data = ['a', 'b'].map((id) => ({ id, link: `/content/page/${id}-page` }));
  vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json({ data }));
  await mountMobileQuicklinks();
  await vi.waitFor(() => expect(document.querySelectorAll('.bottom-bar a')).toHaveLength(2));
  const active = () => document.querySelector('.active-link')?.getAttribute('href');
  const beneath = page({ menuItemID: 'b-page' });
  show(beneath);
  await vi.waitFor(() => expect(active()).toBe('/content/page/b-page'));
  // No link ends with this id, so the key becomes undefined and no link stays active.
  show(page({ id: 'settings' }));
  await vi.waitFor(() => expect(active()).toBeUndefined());
  // The event of a closed overlay carries no page; the bar asks `getPage` for the one beneath.
  vi.spyOn(NavigationMgr, 'getPage').mockReturnValue(beneath);
  NavigationMgr.emit('onOverlayClosed');
  await vi.waitFor(() => expect(active()).toBe('/content/page/b-page'));
});

test('an icon alone tells assistive technology where it leads', () => {
  const localization = { en_US: { title: 'Work', shortTitle: '' } };
  // With no short title to show, the anchor gets no title element, and its label comes from the
  // full title. `refresh` draws without `init`, as rendering creates the widget when needed.
  new Toolbar().refresh([node('w', {}, { showInToolbar: true, localization })]);
  const entry = document.querySelector('#toolbar a');
  expect([entry?.textContent, entry?.getAttribute('aria-label')]).toEqual(['', 'Work']);
});

test('a bar that is drawn anew leaves the keyboard where it is', () => {
  const marked = (id: string, more?: Partial<MenuNodeRecord>) => node(id, more, { showInToolbar: true });
  const toolbar = new Toolbar();
  toolbar.refresh([marked('A'), marked('B')]);
  // Rendering shows the bar only after an asynchronous check, so the test shows it directly before
  // it sets the focus.
  showToolbar();
  const entry = document.querySelector<HTMLElement>('#toolbar a:last-child');
  entry?.focus();
  // Equal records give equal markup, so the anchors are not replaced and the very same element
  // keeps the focus.
  toolbar.refresh([marked('A'), marked('B')]);
  expect(document.activeElement).toBe(entry);
  // The marker on A changes the markup, so all anchors are replaced, B too. The focus must then
  // move to the new B.
  toolbar.refresh([marked('A', { unreadMarker: { ref: 'a', number: 2, present: true } }), marked('B')]);
  expect(titles('#toolbar .with-unread-marker')).toEqual(['A']);
  expect(titles('#toolbar :focus')).toEqual(['B']);
  // The class for a shown bar sits on the root element, which emptying the body does not reach.
  hideToolbar();
});

test('the bottom bar marks the page, reads what it shows, ignores overlays and follows the menu', async () => {
  we.mobile = true;
  const markRead = vi.spyOn(UnreadsMgr, 'markRead').mockReturnValue(true);
  vi.spyOn(UnreadsMgr, 'discoveredUnreadMarker').mockReturnValue();
  const unreadMarker: UnreadMarker = { ref: 'news', number: 2, present: true };
  const channel = { nodeType: 'installation', pluginID: 'news', installationID: 'channel', unreadMarker };
  const menu = [node('A', {}, { showInToolbar: true }), node('B', channel, { showInToolbar: true })];
  const toolbar = new Toolbar();
  // `init` awaits this list; replacing the method on the instance keeps the menu store out of the
  // test.
  vi.spyOn(toolbar, 'getMenuItems').mockResolvedValue(menu);
  // Unlike `refresh` alone, `init` also registers the listeners for navigation and menu changes
  // used below.
  await toolbar.init();
  show(page({ menuItemID: 'A' }));
  expect(titles('#toolbar .selected')).toEqual(['A']);
  // A carries no unread marker, so opening it leaves nothing to mark as read.
  expect(markRead).not.toHaveBeenCalled();
  const overlay = page({ menuItemID: 'B' });
  // An overlay is left out before any entry is marked, so A stays selected and B stays unread.
  overlay.widget?.classList.add('overlay');
  show(overlay);
  expect(titles('#toolbar .selected')).toEqual(['A']);
  // This page names no menu item; B is found because its installation id equals the channel id.
  // Being a navigation, it also marks B as read, by the `ref` of its marker.
  show(page({ id: 'archive', channelID: 'channel' }));
  expect(titles('#toolbar .selected')).toEqual(['B']);
  expect(markRead).toHaveBeenCalledExactlyOnceWith('news');

  // The records of this event go straight into `refresh`, so the new entry can be checked without
  // waiting.
  AuthMgr.emit('menuChanged', [node('C', {}, { showInToolbar: true })]);
  expect(titles('#toolbar a')).toEqual(['C']);
});

test('the keyboard takes the place of the bottom bar, unless a page has hidden it', () => {
  we.native = 'android';
  // Keeps the callbacks by event name, so the test can play the keyboard opening and closing.
  const listeners = new Map<string, (event: object) => void>();
  vi.spyOn(getRuntimeAdapter(), 'addListener').mockImplementation((name, hear) => listeners.set(name, hear));
  const isShown = () => document.documentElement.classList.contains('with-toolbar');
  yieldToKeyboard();
  showToolbar();
  listeners.get('keyboardWillShow')?.({});
  // A notification that comes while somebody writes draws the bar anew.
  showToolbar();
  // The second call must not bring the bar back over the keyboard; it is visible again only once
  // the keyboard goes.
  expect(isShown()).toBe(false);
  listeners.get('keyboardWillHide')?.({});
  expect(isShown()).toBe(true);

  // Hidden before the keyboard came, the bar has to stay hidden after it has gone.
  hideToolbar();
  listeners.get('keyboardWillShow')?.({});
  listeners.get('keyboardWillHide')?.({});
  expect(isShown()).toBe(false);
});

test.each([
  [360, true, 306],
  [400, true, 320],
  [768, false, 300],
  [0, true, 272],
])('on a screen of %i px the drawer (phone: %s) is %i px wide', (screen, compact, width) => {
  we.compact = compact;
  expect(drawerWidth(screen)).toBe(width);
});

test('a finger opens the drawer and closes it again', () => {
  we.touch = true;
  const pages = document.body.appendChild(document.createElement('div'));
  const toggled = vi.fn();
  const drawer = new SidebarDrawer(pages, toggled);
  // One finger goes down at 0, moves through the given positions and lifts at the last one.
  const drag = (...way: number[]) => {
    const point = (type: string, clientX: number) =>
      pages.dispatchEvent(
        new PointerEvent(type, { clientX, bubbles: true, isPrimary: true, pointerType: 'touch' }),
      );
    point('pointerdown', 0);
    for (const x of way) point('pointermove', x);
    point('pointerup', way.at(-1) ?? 0);
  };
  // The drawer is still closed, and a drag to the right does not open it; the drag to the left
  // does, moving the pages to the left.
  drag(50, 200);
  expect(toggled).not.toHaveBeenCalled();
  drag(-50, -200);
  expect(toggled).toHaveBeenLastCalledWith(true);
  expect(pages.style.transform).toMatch(/^translate3d\(-/);
  // While disabled, the drawer ignores `toggle` and stays as it was, here open.
  drawer.isDisabled = true;
  drawer.toggle(false);
  expect(drawer.isOpen).toBe(true);
  drawer.isDisabled = false;
  drag(50, 200);
  expect(toggled).toHaveBeenLastCalledWith(false);
  expect(pages.style.transform).toBe('');

  // Disposing of an open drawer has to report that it closed and put the pages back in place.
  drawer.toggle(true);
  drawer.dispose();
  expect(toggled).toHaveBeenLastCalledWith(false);
  expect(pages.style.transform).toBe('');
});

test('the sidebar stands without the channels that cannot be fetched, and follows the page', async () => {
  // The menu gives a total of one channel but no data, so the channels must be fetched.
  const news = { restrictedPluginID: 'news', sidebarChannelList: 'active', children: { total: 1 } };
  vi.spyOn(AuthMgr, 'getMenu').mockReturnValue([node('Broken', news), node('News', news), node('Work')]);
  const reported = vi.spyOn(window, 'reportError').mockReturnValue();
  const channel = node('Plants', {
    nodeType: 'installation',
    pluginID: 'news',
    installationID: 'plants',
    level: 2,
  });
  // Holds back the answers to both fetches until the test calls `answer`, so the list without
  // channels can be seen first.
  let answer = () => {};
  const isOnline = new Promise<void>((resolve) => {
    answer = resolve;
  });
  vi.spyOn(MenuStore, 'fetchSubMenuItems').mockImplementation(async (id) => {
    await isOnline;
    // One failed fetch is reported once; Broken keeps its entry, and News still gets its channel.
    if (id === 'Broken') throw new Error('No channels today');
    return [{ raw: channel } as never];
  });
  await ClientSidebar.init();
  // The first list does not wait for the channels.
  await vi.waitFor(() => expect(titles('#sidebar .item')).toEqual(['Broken', 'News', 'Work']));
  answer();
  await vi.waitFor(() => expect(titles('#sidebar .item')).toEqual(['Broken', 'News', 'Plants', 'Work']));
  expect(reported).toHaveBeenCalledOnce();

  const isShown = () => document.querySelector('#sidebar .channel-list')?.checkVisibility();
  expect(isShown()).toBe(false);
  // The channel id matches the installation id of Plants, which is selected and has its list
  // unfolded. Going to Work folds the list again.
  show(page({ id: 'archive', channelID: 'plants' }));
  expect(titles('#sidebar .selected')).toEqual(['Plants']);
  expect(isShown()).toBe(true);
  show(page({ menuItemID: 'Work' }));
  expect(isShown()).toBe(false);

  // Whoever has unfolded the channels goes on reading them when the menu changes.
  document.querySelector('[data-menu-item-id=News]')?.classList.add('channel-selected');
  vi.mocked(AuthMgr.getMenu).mockReturnValue([node('News', news), node('Work')]);
  // The event carries an empty list, yet News and Work are expected: the sidebar takes its entries
  // from `getMenu`.
  AuthMgr.emit('menuChanged', []);
  await vi.waitFor(() => expect(titles('#sidebar .item')).toEqual(['News', 'Plants', 'Work']));
  expect(isShown()).toBe(true);

  // The channels of a menu that has changed again may still be on their way.
  const late = Promise.withResolvers<[]>();
  // Only the next fetch is held back, the one for the channels of Former. Current has none to
  // fetch, so its list is finished first.
  vi.mocked(MenuStore.fetchSubMenuItems).mockReturnValueOnce(late.promise);
  for (const menu of [[node('Former', news)], [node('Current')]]) {
    vi.mocked(AuthMgr.getMenu).mockReturnValue(menu);
    AuthMgr.emit('menuChanged', []);
  }
  await vi.waitFor(() => expect(titles('#sidebar .item')).toEqual(['Current']));
  late.resolve([]);
  // A timer runs after the promise callbacks already waiting, so a late redraw with Former would
  // have had its chance before the check.
  await new Promise((done) => setTimeout(done));
  expect(titles('#sidebar .item')).toEqual(['Current']);

  // Once disposed of, the sidebar is gone, and a further `init` does not bring it back here.
  ClientSidebar.dispose();
  await ClientSidebar.init();
  expect(document.getElementById('sidebar')).toBeNull();
});
