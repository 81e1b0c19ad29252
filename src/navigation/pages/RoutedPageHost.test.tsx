/*
 * Runs hosts against the real route table, with ContentPage swapped for a small button that prints
 * what the hooks give it and dresses the host when clicked. open takes a host through beforeShow
 * and show; other tests call single methods on a host that was never shown. The tests share the
 * state of NavigationMgr and the device flag, so they rely on the cleanup after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '@/core/device';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { load } from '@/core/on-demand';
import { AnalyticsMgr } from '@/core/tracking';
import type { MenuItem } from '@/frame/menu/MenuItem';
import { MenuStore } from '@/frame/menu/MenuStore';
import { NavigationMgr } from '../NavigationMgr';
import type { NavigationData } from '../types';
import { usePageContext } from './PageContext';
import { usePageRouter, useRouteParameters } from './PageHostRouter';
import { RoutedPageHost } from './RoutedPageHost';

/**
 * 24 letters and digits, the length that OBJECT_ID demands.
 */
const ID = 'a1b2c3d4e5f6a1b2c3d4e5f6';
const { routedPages } = await load('pages');

function ContentPage() {
  const { id } = useRouteParameters<'id'>();
  const { identify, isOverlay } = usePageContext();
  const { path } = usePageRouter();
  return (
    <button
      type="button"
      onClick={() => {
        // The three calls show that a later class list replaces the earlier one, that false is
        // dropped while 0 stays, and that properties reach the document.
        identify({ classes: ['a'] });
        identify({ classes: ['b', false], attributes: { 'data-count': 0 } });
        identify({ properties: { id: 'named' } });
      }}
    >
      {`${id} ${path} ${isOverlay}`}
    </button>
  );
}

async function open(url: string, data: NavigationData = {}) {
  const host = new RoutedPageHost(url, data);
  // beforeShow has to come first: it creates the header and settles the overlay that rendering
  // reads. It also throws when the same address is already on top on a phone.
  await host.beforeShow({ ...data, url });
  await host.show(data);
  return host;
}

const track = vi.spyOn(AnalyticsMgr, 'trackActivity');
// Start-up puts it there; the page header leads home.
we.getHomeLink = () => '/';

beforeEach(() => {
  track.mockReturnValue(undefined as never);
  vi.spyOn(routedPages, 'ContentPage').mockResolvedValue({ ContentPage });
  vi.spyOn(MenuStore, 'getOrFetchRootMenuItems').mockResolvedValue([{ id: 'root' } as MenuItem]);
});

afterEach(() => {
  we.mobile = false;
  vi.useRealTimers();
  // A page left on top would make a later test on a phone abort when it opens the same address.
  for (const page of NavigationMgr.history) page.dispose?.();
  NavigationMgr.history = [];
  NavigationMgr.page = undefined;
});

// The menu item root would give false by the menu alone, so a true there comes from forceOverlay.
// An undefined wish is no boolean and falls through to the menu.
test.each<[string, 'desktop' | 'phone', NavigationData, boolean]>([
  ['a desktop has no overlays', 'desktop', { forceOverlay: true }, false],
  ['the navigation decides', 'phone', { forceOverlay: true, menuItemID: 'root' }, true],
  ['an absent wish is none', 'phone', { forceOverlay: undefined, menuItemID: 'root' }, false],
  ['a page below the root menu lies above it', 'phone', { menuItemID: 'below' }, true],
  ['a page without a menu item', 'phone', {}, false],
])('%s', async (_case, device, data, expected) => {
  we.mobile = device === 'phone';
  expect(await new RoutedPageHost('/x', data).getIsOverlay()).toBe(expected);
});

test('a routed page reads its parameters and dresses its host', async () => {
  const host = await open(`/content/page/${ID}`);
  const button = await vi.waitFor(() => {
    const found = host.widget?.querySelector('button');
    expect(found?.textContent).toBe(`${ID} /content/page/${ID} false`);
    return found;
  });
  button?.click();
  expect(host.widget?.className).toBe('page b');
  expect(host.widget?.getAttribute('data-count')).toBe('0');
  expect(document.documentElement.dataset.currentPageType).toBe('named');
});

test('the document names the overlay on top, whatever loads beneath it', () => {
  const page = (id: string) => Object.assign(new RoutedPageHost('/x', {}, id), { post: { id } });
  const [beneath, overlay] = [page('beneath'), page('overlay')];
  const named = () => document.documentElement.dataset.postId;
  overlay.widget = document.createElement('div');
  overlay.widget.className = 'overlay';
  NavigationMgr.history = [beneath, overlay];
  NavigationMgr.identifyPage(overlay);
  NavigationMgr.identifyPage(beneath);
  // One that gets ready, and may never come.
  NavigationMgr.identifyPage(page('next'));
  expect(named()).toBe('overlay');
  NavigationMgr.history = [beneath];
  NavigationMgr.identifyPage(beneath);
  expect(named()).toBe('beneath');
});

test('whoever hears of the post of a page finds it there', () => {
  const heard: unknown[] = [];
  // The host assigns the post before it emits, so the listener can read it from the page.
  const stop = NavigationMgr.on('onPagePostChanged', ({ post }) => heard.push(post?.id));
  new RoutedPageHost('/x', {}).setPageProperty('post', { id: 'p1' });
  expect(heard).toEqual(['p1']);
  stop();
});

// With 23 characters the id fits neither ContentPage nor the plugin route, so the path falls
// through to the last row.
test.each([
  [`/content/page/${ID.slice(1)}`, 'an id that is too short'],
  ['/nowhere', 'an unknown path'],
])('%s shows the not-found page', async (url) => {
  const host = await open(url);
  await vi.waitFor(() => expect(host.widget?.className).toContain('notFound'));
});

test('on phones, the page on top is not opened twice', async () => {
  we.mobile = true;
  await open('/content/page/x');
  await expect(open('/content/page/x')).rejects.toThrow("Stop navigation as it's already fulfilled!");
});

test('leaving a content page tells how long it was looked at', async () => {
  const at = (time: string) => vi.setSystemTime(`2027-01-01T${time}Z`);
  // Only Date is faked: the timers behind waitFor and the loader delay must go on running.
  vi.useFakeTimers({ toFake: ['Date'] });
  at('10:00:00');
  const path = `/content/page/${ID}`;
  const host = await open(path);
  await vi.waitFor(() => expect(host.widget?.querySelector('button')).not.toBeNull());
  at('10:01:00');
  AppLifecycleMgr.executePauseCallbacks();
  at('10:03:00');
  AppLifecycleMgr.executeResumeCallbacks();
  at('10:05:00');
  await open('/nowhere');
  // Open from 10:00 to 10:05 is 300,000 ms; the pause from 10:01 to 10:03 takes off 120,000 and
  // leaves 180,000.
  await vi.waitFor(() =>
    expect(track).toHaveBeenLastCalledWith('PageLeft', { path, timeSpentMilliseconds: 180_000 }),
  );
});
