/*
 * Checks the header of phones and the desktop in a browser: which buttons, titles and logos it
 * builds, what room is kept for the menus, how the unread marker follows its state, where the
 * focus goes and how history steps are tracked. The tests share global state, namely the device
 * record `we`, the flags and the classes on the root element. `onPhone` changes the device for one
 * test, and `afterEach` sets it back so that the next one starts as a desktop browser.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { setI18nAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { Header } from './Header';
import { rootPageButtons } from './headerButtons';
import { makeRoomForFrame } from './initializeNavigation';
import { PageHeaderBar } from './PageHeaderBar';
import { followHistory, type TeamsHistory } from './teamsHistory';

we.getHomeLink = () => '/';
i18n.set('back', 'Back');
setI18nAdapter({
  locale: 'en_US',
  contentLocale: 'en_US',
  useInformalTranslations: false,
  get: (key, ...values) => i18n.get(key, values),
});

afterEach(() => {
  Object.assign(we, { mobile: false, native: '', platform: 'web' });
  FlagMgr.setDeployedFlags([]);
  vi.restoreAllMocks();
});

/**
 * A browser on a phone gets `native: false`, the two apps get true.
 */
const onPhone = (platform: 'web' | 'android' | 'ios') =>
  Object.assign(we, { mobile: true, platform, native: platform !== 'web' });

test('a header has a back button unless it is told otherwise', () => {
  onPhone('web');
  const header = new Header().getWidget();
  // Nothing was passed for the first entry, so `withBackButton` makes one; it is the one counted
  // in `buttons-1`.
  expect(header.className).toBe('page-header buttons-1');
  expect(header.querySelector('.back')).toMatchObject({ textContent: 'Back', ariaLabel: 'Back' });
  expect(new Header({ buttons: [null] }).getWidget().childElementCount).toBe(0);
  const logo = new Header({ buttons: [null], withLogo: true })
    .getWidget()
    .querySelector<HTMLElement>('.logo');
  expect(logo?.style.content).toMatch(/^url\(/);
});

// The visitor gets neither class although the flag is set, because `chooseMenuBar` asks for a user
// first. On the phone the mobile check rules out both the bar and the sidebar.
test.each([
  ['an employee at a desk', true, false, ['horizontal_menu'], 'with-mega-menu'],
  ['an employee of a company that keeps the older menu', true, false, [], 'with-sidebar'],
  ['nobody, for a visitor', false, false, ['horizontal_menu'], undefined],
  ['nobody, on a phone', true, true, [], undefined],
])('the first page leaves room for the menu of %s', (_who, isSignedIn, mobile, flags, expected) => {
  const { classList } = document.documentElement;
  FlagMgr.setDeployedFlags(flags);
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(isSignedIn);
  we.mobile = mobile;
  makeRoomForFrame();
  const menus = ['with-mega-menu', 'with-sidebar'];
  expect(menus.find((name) => classList.contains(name))).toBe(expected);
  // The classes sit on the root element, which outlives the test, so a leftover could make the
  // next row find the wrong menu.
  classList.remove(...menus, 'without-sidebar');
});

test('on Android the title is part of the back button, as plain text', () => {
  onPhone('android');
  const title = { text: 'Ruiz & <b>Co</b>', icon: 'p' };
  const header = new Header({ title, subtitle: 'Sales' }).getWidget();
  expect(header.querySelector('h1')).toBeNull();
  // Icon, title and subtitle stand in the order in which `createButton` appends them. The tags
  // show up as characters because the title is added as text.
  expect(header.querySelector('.back')?.textContent).toBe('pRuiz & <b>Co</b>Sales');

  // For this type `placeTitle` leaves the title out of the back button, so the button's own text
  // shows.
  const editor = { type: 'header-editor', title, buttons: [{ text: 'Cancel' }] };
  expect(new Header(editor).getWidget().textContent).toBe('Cancel');
  // The record still describes the same header.
  expect(new Header(editor).getWidget().textContent).toBe('Cancel');

  // On iOS `placeTitle` does nothing, so the title stays a heading of its own.
  we.platform = 'ios';
  expect(new Header({ title }).getWidget().querySelector('h1')?.textContent).toBe('pRuiz & <b>Co</b>');
});

test('the way to the menus is marked while something is unread', () => {
  onPhone('ios');
  const header = new Header({ buttons: [null, { type: 'menu-button right', text: 'm' }] });
  const isMarked = () => header.getWidget().querySelector('.unread-count:not(.hidden)') !== null;
  expect(isMarked()).toBe(false);
  UnreadsMgr.toggleUnseenNotifications(true);
  expect(isMarked()).toBe(true);
  // After `dispose` the header no longer follows the unread state, so the later change to false
  // leaves the mark as it was.
  header.dispose();
  UnreadsMgr.toggleUnseenNotifications(false);
  expect(isMarked()).toBe(true);
});

test.each(['web', 'ios', 'android'] as const)(
  'on %s older pages lead to the sidebar unless the bar below leads to the menu',
  (platform) => {
    onPhone(platform);
    vi.spyOn(AuthMgr, 'getUser').mockReturnValue({ id: 'ada' });
    // No text is set for `sidebar.title`, and the lookup then answers the key itself, which is
    // what the label is compared with.
    expect(rootPageButtons()).toContainEqual(expect.objectContaining({ label: 'sidebar.title' }));
    // With the newer menu `sidebarButton` answers null. On Android that takes the menu button
    // away, too, so the list holds nothing but null on all three platforms.
    FlagMgr.setDeployedFlags(['kiv_mobile_menu', 'preview_client_toolbar']);
    expect(rootPageButtons().filter(Boolean)).toEqual([]);
  },
);

test('the desktop has to know whether the page is an overlay', () => {
  expect(() => new Header({})).toThrow('The header option `asOverlay` must not be empty!');
  expect(() => new Header({ bypassReact: true })).not.toThrow();
});

test('phone browsers have buttons for the menu and for the way back, too', async () => {
  onPhone('web');
  const screen = await render(<PageHeaderBar title="News" />);
  await expect.element(screen.getByRole('button', { name: 'sidebar.title' })).toBeVisible();
  await screen.rerender(<PageHeaderBar title="Post" asOverlay />);
  await expect.element(screen.getByRole('button', { name: 'Back' })).toBeVisible();
  // Null differs from leaving `onBack` out: it removes the back button, which an overlay otherwise
  // has.
  await screen.rerender(<PageHeaderBar title="Post" asOverlay onBack={null} />);
  expect(screen.getByRole('button').elements()).toHaveLength(0);
  expect(App.isWeb).toBe(true);
});

test('a page that arrives with a header of its own leaves the keyboard on the way back', async () => {
  onPhone('web');
  const screen = await render(<PageHeaderBar key="loading" asOverlay />);
  const back = screen.getByRole('button', { name: 'Back' });
  back.element().focus();
  // The new key makes React discard the focused button and build another, so the focus has to be
  // handed over and is not simply kept.
  await screen.rerender(<PageHeaderBar key="post" title="Post" asOverlay />);
  await expect.element(back).toHaveFocus();
  // A page without a header comes between, after which the next header must not take the focus.
  await screen.rerender(<p>Gone</p>);
  await screen.rerender(<PageHeaderBar title="Another" asOverlay />);
  await expect.element(back).not.toHaveFocus();
});

test('the buttons for Teams know which steps are possible', () => {
  // The last path in `back` is the current page, and `forward` holds the pages that going back has
  // left.
  let history: TeamsHistory = { back: ['/a'], forward: [] };
  const follow = (action: 'push' | 'pop' | 'replace', path: string) => {
    history = followHistory(history, { action, path });
    return history;
  };
  // The push makes `back` hold `/a` and `/b`; the pop to `/a` then moves `/b` into `forward`.
  follow('push', '/b');
  expect(follow('pop', '/a')).toEqual({ back: ['/a'], forward: ['/b'] });
  // A pop to the path that waits in `forward` is a step forward, not back.
  expect(follow('pop', '/b')).toEqual({ back: ['/a', '/b'], forward: [] });
  follow('replace', '/b/1');
  follow('push', '/c');
  expect(follow('pop', '/b/1')).toEqual({ back: ['/a', '/b/1'], forward: ['/c'] });
  // A pop to a path in neither list leaves the history as it is.
  expect(follow('pop', '/far')).toEqual({ back: ['/a', '/b/1'], forward: ['/c'] });
  expect(follow('push', '/d').forward).toEqual([]);
});
