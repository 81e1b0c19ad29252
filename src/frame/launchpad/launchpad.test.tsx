/*
 * Checks the address filter and the tooltip places as plain functions, then drives the desktop
 * launchpad in a browser by keyboard and mouse. `renderLaunchpad` puts spies in place of the
 * request and the tracking, and each render gets a query client of its own, so no cached list
 * passes from one test to the next. Elements are looked up by text keys such as 'launchpad.title'.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AnalyticsMgr } from '@/core/tracking';
import { AppThemeScope } from '@/design/shared/theme';
import { isValidLaunchpadApp, LaunchpadApi } from './apps';
import { Launchpad } from './Launchpad';
import { tooltipPlacement } from './LaunchpadApps';

vi.spyOn(AuthMgr, 'getWebURL').mockReturnValue('https://halvern.example');

afterEach(() => vi.restoreAllMocks());

// Only a missing address skips the checks; null does not. Browsers drop the line break in the last
// address, so it would still be a script, and the `mailto:` further on must not make it pass.
test.each([
  ['https://time.halvern.example/', true],
  ['//time.halvern.example/', true],
  ['/content/page/1234', true],
  ['mailto:help@halvern.example', true],
  [undefined, true],
  [null, false],
  ['', false],
  ['time.halvern.example', false],
  ['javascript://x%0aalert(1)', false],
  ['java\nscript:alert(1)//mailto:a@b.example', false],
])('an app with the address %j: %s', (url, isValid) => {
  expect(isValidLaunchpadApp({ url })).toBe(isValid);
});

// With 4 apps, position 3 has 4 - 3 = 1 left, which is within 4 % 3 = 1, so it opens upwards. With
// 6 the remainder is 0 and a full row of 3 counts as the last. A single row, as with 2, stays
// below.
test.each([
  [2, ['bottom-start', 'bottom']],
  [4, ['bottom-start', 'bottom', 'bottom-end', 'top-start']],
  [6, ['bottom-start', 'bottom', 'bottom-end', 'top-start', 'top', 'top-end']],
])('the descriptions of %i apps stay within the flyout', (count, places) => {
  expect(places.map((_, position) => tooltipPlacement(position, count))).toEqual(places);
});

const app = (id: string, title: string, usage: number, description?: string) => ({
  id,
  usage,
  url: `https://${id}.halvern.example/`,
  content: { en_US: { title, description } },
});
/**
 * Usage gives b, c, a and the alphabet c, b, a, so neither order is the one sent. The entity in
 * one title shows that titles become plain text.
 */
const APPS = [app('a', 'Whiteboard', 3), app('b', 'R&amp;D', 9), app('c', 'Parking', 5, 'For guests')];

async function renderLaunchpad() {
  // The spy sits on the prototype because the module made its instance when it was imported.
  const load = vi.spyOn(LaunchpadApi.prototype, 'getApps').mockResolvedValue({ data: APPS });
  const track = vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();
  const screen = await render(
    <AppThemeScope>
      <QueryClientProvider client={new QueryClient()}>
        <Launchpad visibility="desktop" />
      </QueryClientProvider>
    </AppThemeScope>,
  );
  const tiles = () => screen.container.querySelectorAll('li.launchpad-app');
  return { screen, load, track, titles: () => [...tiles()].map((tile) => tile.textContent) };
}

test('the keyboard opens the launchpad, walks its apps, sorts them and leaves it', async () => {
  const { screen, load, track, titles } = await renderLaunchpad();
  const icon = screen.getByRole('button', { name: 'launchpad.title' });
  await expect.element(icon).toHaveAttribute('aria-expanded', 'false');

  (icon.element() as HTMLElement).focus();
  // A link does not react to Space by itself; the icon's own key handler does.
  await userEvent.keyboard(' ');
  await expect.element(screen.getByRole('searchbox')).toBeVisible();
  expect(titles()).toEqual(['R&D', 'Parking', 'Whiteboard']);
  // Opening asks for new apps.
  expect(load).toHaveBeenCalledTimes(2);

  // The focus is not on a tile yet, so the first press reaches R&D and the second Parking.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}');
  await expect.element(screen.getByRole('link', { name: 'Parking' })).toHaveFocus();

  (screen.getByRole('button', { name: /sort\.title/ }).element() as HTMLElement).focus();
  // Enter opens the menu, Tab reaches its first option, the alphabetical one, and Enter chooses
  // it.
  await userEvent.keyboard('{Enter}{Tab}{Enter}');
  await vi.waitFor(() => expect(titles()).toEqual(['Parking', 'R&D', 'Whiteboard']));

  await userEvent.keyboard('{Escape}');
  await expect.element(screen.getByRole('searchbox')).not.toBeInTheDocument();
  await expect.element(icon).toHaveFocus();
  expect(track).toHaveBeenCalledExactlyOnceWith('OpenLaunchpad', {
    type: 'launchpad',
    launchpadAppCount: 3,
  });
});

test('a search looks at names and descriptions, and is still there when the launchpad opens again', async () => {
  const { screen, titles } = await renderLaunchpad();
  const icon = screen.getByRole('button', { name: 'launchpad.title' });
  await icon.click();
  await userEvent.type(screen.getByRole('searchbox'), 'GUEST');
  // The search field is debounced, so the list follows a little later.
  await vi.waitFor(() => expect(titles()).toEqual(['Parking']));
  await icon.click();
  await expect.element(screen.getByRole('searchbox')).not.toBeInTheDocument();
  await icon.click();
  // The field was unmounted in between; its text comes back from the launcher's state as the
  // initial value.
  await expect.element(screen.getByRole('searchbox')).toHaveValue('GUEST');
  expect(titles()).toEqual(['Parking']);
});
