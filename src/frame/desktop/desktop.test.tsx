/*
 * Exercises the desktop menu bars with their dropdowns and flyouts in a browser, and the plain
 * functions for slides and pointer aim on their own. The rendered tests share one small menu, put
 * straight into the cache of MenuStore: News, Work and People at the top, Safety and Handbook in
 * Work, Faults in Handbook. Events emitted on NavigationMgr and MenuStore play the part of
 * navigation and menu updates, and the mocked goTo records where an entry would lead. Flags, cache
 * and spies outlive a test, so they are reset after each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { AppThemeScope } from '@/design/shared/theme';
import { bridge } from '@/native/bridge';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { MenuItem } from '../menu/MenuItem';
import { MenuStore } from '../menu/MenuStore';
import { FloatingMenuBar } from './FloatingMenuBar';
import { FolderDropdown } from './FolderDropdown';
import { MegaMenu } from './MegaMenu';
import { AimSource, AimTarget, aimDistance } from './MouseAimTracker';
import { cutIntoSlides } from './useSlides';

/**
 * The number of children decides the kind: item('Work', 2) is a folder, item('News') a page. The
 * id doubles as title, so tests can find an entry by its text.
 */
const item = (id: string, children = 0) =>
  MenuItem.fromResponseItem({
    id,
    nodeType: children ? 'folder' : 'installation',
    pluginID: 'page',
    level: 1,
    config: { localization: { en_US: { title: id } } },
    children: { total: children },
  });

/** A line for the sidebar. */
const divider = MenuItem.fromResponseItem({ id: 'divider', nodeType: 'divider' });

beforeEach(() => {
  vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
  MenuStore.cache.set('root', [item('News'), item('Work', 2), item('People')]);
  MenuStore.cache.set('Work', [item('Safety'), divider, item('Handbook', 1)]);
  MenuStore.cache.set('Handbook', [item('Faults')]);
});

afterEach(() => {
  FlagMgr.setDeployedFlags([]);
  MenuStore.cache.clear();
  vi.restoreAllMocks();
});

test.each([MegaMenu, FloatingMenuBar])(
  '%o opens its folders for the keyboard, and Escape leads back',
  async (Bar) => {
    // Flags have to stand before the render, because useRootFolder reads its switches while
    // rendering.
    FlagMgr.setDeployedFlags(['desktop_menu_accessibility']);
    const screen = await render(<Bar initialActiveMenuItemId="News" />, { wrapper: AppThemeScope });
    const toggle = screen.getByRole('button', { name: 'show.menu.button.aria-label' });
    (toggle.element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    await expect.element(screen.getByText('Safety').last()).toBeVisible();
    // The arrows go to Safety, then past the divider to Handbook; Tab reaches the toggle beside it
    // and Enter opens the flyout. These presses count as clicks with a detail of 0, the only ones
    // SubmenuToggleButton acts on.
    await userEvent.keyboard('{ArrowDown}{ArrowDown}{Tab}{Enter}');
    await expect.element(screen.getByText('Faults').last()).toBeVisible();
    await userEvent.keyboard('{Escape}');
    // One Escape closes dropdown and flyout together, and focus returns to the toggle in the bar,
    // not to the one in the dropdown.
    expect(document.activeElement).toBe(toggle.element());
    expect(screen.getByText('Safety').elements()).toHaveLength(0);

    await userEvent.keyboard('{Enter}{Tab}{Enter}');
    expect(NavigationMgr.goTo).toHaveBeenCalledWith('/content/page/Safety', { parentID: 'Work' });
    expect(screen.getByText('Safety').elements()).toHaveLength(0);
  },
);

test('the bar marks the news page of the channel that a post stands in, once that is known', async () => {
  const channel = { id: 'c', installationID: 'plants' };
  vi.spyOn(AuthMgr, 'getMenu').mockReturnValue([{ id: 'News', children: { data: [channel] } }]);
  const screen = await render(<FloatingMenuBar />, { wrapper: AppThemeScope });
  const news = screen.getByRole('link', { name: 'News' });
  // Changed in place further down: onPagePostChanged only causes another render, in which
  // newsPageOf reads the same page again and now finds the channel of its post.
  const page: NavigablePage = {};
  NavigationMgr.emit('onNavigate', { page, targetURL: '' });
  await expect.element(news).not.toHaveAttribute('aria-current');
  page.post = { id: 'p', channelID: 'plants' };
  NavigationMgr.emit('onPagePostChanged', page);
  await expect.element(news).toHaveAttribute('aria-current', 'page');
});

test('without a connection no folder opens, and a mere heading is no link', async () => {
  FlagMgr.setDeployedFlags(['intranet_mega_menu_folder_clickability']);
  // In useRootFolder, open returns early without a connection, so the focus below cannot show the
  // dropdown either.
  vi.spyOn(bridge, 'getNetworkStatus').mockReturnValue({ connected: false, connectionType: 'none' });
  const screen = await render(<MegaMenu />, { wrapper: AppThemeScope });
  const folder = screen.getByRole('menuitem', { name: 'Work' }).element() as HTMLElement;
  folder.focus();
  await userEvent.keyboard('{Enter}');
  expect(NavigationMgr.goTo).not.toHaveBeenCalled();
  expect(screen.getByText('Safety').elements()).toHaveLength(0);
});

test('the pointer leaves a folder below its dropdown, also while a flyout is open', async () => {
  const screen = await render(<MegaMenu />, { wrapper: AppThemeScope });
  await userEvent.hover(screen.getByRole('menuitem', { name: 'Work' }));
  await userEvent.hover(screen.getByRole('menuitem', { name: 'Handbook' }));
  await expect.element(screen.getByText('Faults').last()).toBeVisible();
  const { left } = screen.getByText('Safety').last().element().getBoundingClientRect();
  // Keeps to the left edge of the Safety entry, so the pointer leaves downwards and not sideways.
  // The two calls differ by four pixels, which makes the second a real move.
  const moveBelow = (distance: number) =>
    userEvent.hover(document.documentElement, {
      position: { x: left, y: window.innerHeight - distance },
      force: true,
    });
  await moveBelow(9);
  await expect.poll(() => screen.getByText('Faults').elements()).toHaveLength(0);
  await moveBelow(5);
  await expect.poll(() => screen.getByText('Safety').elements()).toHaveLength(0);
});

test('the description beside a dropdown does not push it out of the window', async () => {
  const place = { position: 'fixed', top: 50, right: 100 } as const;
  // The text runs to 3000 characters, enough to overflow unless the dropdown limits its size. Its
  // right edge has to end 5 pixels before that of the window, although the holder stands 100
  // pixels away from it.
  const folder = MenuItem.fromResponseItem({
    id: 'Work',
    config: { localization: { en_US: { title: 'Work', description: 'For every day. '.repeat(200) } } },
  });
  const screen = await render(
    <div style={place}>
      <FolderDropdown folder={folder} close={() => {}} />
    </div>,
    { wrapper: AppThemeScope },
  );
  const { right, bottom } = screen.container.querySelector('.folder-dropdown')!.getBoundingClientRect();
  expect(right).toBe(window.innerWidth - 5);
  expect(bottom).toBeLessThan(window.innerHeight);
});

test('a bar that is as wide as its entries has no slides', async () => {
  const screen = await render(<FloatingMenuBar />, { wrapper: AppThemeScope });
  for (const title of ['i', 'ii', 'iii', 'iiii', 'iiiii']) {
    MenuStore.cache.set('root', [item('News'), item(title), item('People')]);
    MenuStore.emit('menuChanged');
    await expect.element(screen.getByText(title, { exact: true })).toBeVisible();
    // Slides are measured by a ResizeObserver after layout. Without this wait, their absence could
    // merely mean that nothing has been measured yet.
    await new Promise(requestAnimationFrame);
    expect(screen.getByTestId('floating-menu-navigation').elements()).toHaveLength(0);
  }
});

test('the bar marks the entry that a page deep in the menu belongs to', async () => {
  const work = { id: 'Work' };
  // Safety leads up to Work, which has no parent and is therefore the entry to mark. News is
  // unknown here and yields null, in which case useActiveMenuItem falls back to the id itself.
  vi.spyOn(AuthMgr, 'getMenuItem').mockImplementation((id) =>
    id === 'Safety' ? { id, parent: work } : id === 'Work' ? work : null,
  );
  const screen = await render(<FloatingMenuBar initialActiveMenuItemId="Safety" />, {
    wrapper: AppThemeScope,
  });
  await expect.element(screen.getByRole('link', { name: 'Work' })).toHaveAttribute('aria-current', 'page');
  NavigationMgr.emit('onNavigate', { page: { menuItemID: 'News' }, targetURL: '' });
  await expect.element(screen.getByRole('link', { name: 'News' })).toHaveAttribute('aria-current', 'page');
});

test('a changed menu shows at once', async () => {
  const screen = await render(<FloatingMenuBar />, { wrapper: AppThemeScope });
  MenuStore.cache.set('root', [item('Benefits')]);
  // Filling the cache tells nobody; the event is what makes the subscribed bar read its entries
  // again.
  MenuStore.emit('menuChanged');
  await expect.element(screen.getByText('Benefits')).toBeVisible();
});

// In the last row the second entry would end at 500, beyond the room of 200, so a slide begins at
// 100. The third would end 450 pixels into that slide and begins another at 500, where the fourth
// still fits with 110.
test.each([
  [[100, 100, 100], 300, [0]],
  [[100, 100, 100], 250, [0, 200]],
  [[100, 400, 50, 60], 200, [0, 100, 500]],
])('a row of %o in %i pixels has slides that begin at %o', (widths, room, offsets) => {
  expect(cutIntoSlides(widths, room).map(({ x }) => x)).toEqual(offsets);
});

const box = { left: 200, right: 300, top: 100, bottom: 300 };

// Undefined means that the move does not aim at the box. In the last row the pointer stands at
// 380, 330, and the far corner of the near side is at 300, 100: 80 across and 230 up make 243.5,
// rounded to 244.
test.each<[from: [number, number], to: [number, number], distance: number | undefined]>([
  [[100, 200], [120, 210], 80],
  [[100, 200], [110, 150], undefined],
  [[120, 210], [100, 200], undefined],
  [[100, 200], [220, 200], undefined],
  // Above and to the left: the far corners of the near side count.
  [[100, 20], [120, 60], 253],
  [[400, 350], [380, 330], 244],
])('a move from %o to %o aims at the box from %s pixels', ([x1, y1], [x2, y2], distance) => {
  expect(aimDistance({ x: x1, y: y1 }, { x: x2, y: y2 }, box)).toBe(distance);
});

test('on the way to a flyout other rows stay closed, and a rest makes up for it', async () => {
  const place = (style: string) => {
    const element = document.createElement('div');
    element.style.cssText = `position: fixed; ${style}`;
    document.body.append(element);
    return element;
  };
  const log: string[] = [];
  const row = (name: string, top: number) =>
    new AimSource(place(`left: 0; width: 100px; height: 40px; top: ${top}px`), {
      enter: () => log.push(`open ${name}`),
      leave: () => log.push(`close ${name}`),
    });
  const [first, second] = [row('first', 0), row('second', 41)];
  const flyout = new AimTarget(place('left: 100px; width: 100px; height: 300px; top: 0'));
  first.targets.add(flyout);
  const move = async (x: number, y: number) => {
    // The event goes to whatever really lies under the point and bubbles, so listeners further up
    // hear it as they would a true move.
    const target = document.elementFromPoint(x, y) ?? document.body;
    target.dispatchEvent(new MouseEvent('mousemove', { clientX: x, clientY: y, bubbles: true }));
    await new Promise((done) => setTimeout(done, 1));
  };
  // Moves from 20, 20 to 76, 62. From the fifth step on, at a height of 44, the pointer is over
  // the second row, yet it still heads for the flyout that begins at 100, so only the first row
  // may be open.
  for (let step = 0; step < 8; step++) await move(20 + step * 8, 20 + step * 6);
  expect(log).toEqual(['open first']);
  await vi.waitFor(() => expect(log).toEqual(['open first', 'open second', 'close first']));
  // These elements were added to the body by hand, so the test has to remove them itself.
  for (const part of [first, second, flyout]) {
    part.dispose();
    part.element.remove();
  }
});
