/*
 * Measures with real boxes, pointer and wheel whether crowded content stays visible and within
 * reach. The first three tests open the company `untidy`; the last one puts a single long word
 * into an answer of the usual company.
 */
import { expect, test } from 'vitest';
import { WITHOUT_BLANKS } from '../sandbox/tenant/untidy/words';
import { openApp } from './app';

test('flyouts stay within the window, and a slow hand reaches them', async () => {
  const page = await openApp({
    as: 'employee',
    company: 'untidy',
    flags: ['horizontal_menu', 'kiv_desktop_menu'],
  });
  await page.getByTestId('mega-menu-list').getByRole('menuitem', { name: 'Twenty-four' }).hover();
  const flyout = page.locator('.flyout-component');
  const rowOf = (title: string) =>
    page.locator('.folder-dropdown li').filter({ has: page.getByText(title, { exact: true }) });
  const openFlyout = async (title: string, count: number) => {
    await rowOf(title).first().hover();
    // The number of entries tells whose flyout is open. Going from 2 to 24, the poll waits until
    // the new one has replaced the old, and only then is it measured.
    await expect.poll(() => flyout.getByRole('menuitem').count()).toBe(count);
    return flyout.evaluate((element) => {
      const { right, bottom } = element.getBoundingClientRect();
      return right < innerWidth && bottom < innerHeight;
    });
  };
  expect(await openFlyout('With a line', 2)).toBe(true);
  expect(await openFlyout('Another with 24', 24)).toBe(true);

  const row = await rowOf('Another with 24').boundingBox();
  // On the edge of the dropdown, between the row and its flyout. A pointer that rests closes what it has left.
  await page.mouse.move((row?.x ?? 0) + (row?.width ?? 0) + 4, (row?.y ?? 0) + 20);
  // A fixed wait, because a poll would be content at once with the flyout that is still open. It
  // gives a wrong closing time to happen.
  await page.waitForTimeout(300);
  expect(await flyout.count()).toBe(1);
});

test('the wheel reaches the last of many apps', async () => {
  const page = await openApp({
    as: 'employee',
    company: 'untidy',
    flags: ['horizontal_menu', 'kiv_desktop_menu', 'launchpad'],
  });
  await page.setViewportSize({ width: 1366, height: 650 });
  await page.getByRole('button', { name: 'Launchpad' }).click();
  const flyout = page.getByTestId('launchpad-flyout');
  const last = flyout.getByRole('listitem').last();
  await last.waitFor();
  // The wheel turns what lies under the pointer, so the pointer has to be over the list first.
  await flyout.getByRole('listitem').first().hover();
  await page.mouse.wheel(0, 5000);
  const lowerEnd = async (part = last) => {
    const box = await part.boundingBox();
    return box ? box.y + box.height : 0;
  };
  // Scrolled far enough, the last entry ends above the lower edge of the flyout.
  await expect.poll(async () => (await lowerEnd()) < (await lowerEnd(flyout))).toBe(true);
});

test('many quick links leave the logo, the title and the search their room', async () => {
  // Both forms of the header are tried, without flags and with the horizontal menu.
  for (const flags of [[], ['horizontal_menu', 'kiv_desktop_menu']]) {
    const page = await openApp({ as: 'employee', company: 'untidy', flags });
    const last = page.locator('.quick-links > a').last();
    const search = page.locator('#header input').first();
    await Promise.all([last.waitFor(), search.waitFor()]);
    const [title, field] = await Promise.all([
      page.locator('#header .header-title').boundingBox(),
      search.boundingBox(),
    ]);
    expect(title?.width).toBeGreaterThan(70);
    expect(field?.x).toBeGreaterThan((title?.x ?? 0) + (title?.width ?? 0));
    // Focus makes the browser scroll the link into view, so even the last one must then begin left
    // of 1200.
    await last.focus();
    await expect.poll(async () => ((await last.boundingBox())?.x ?? 0) < 1200).toBe(true);
  }
});

test('a channel whose name is one long word keeps the page as wide as the window', async () => {
  const page = await openApp({ as: 'employee', path: '/build.json' });
  await page.route('**/dashboard*', async (route) => {
    const response = await route.fetch();
    // The quotes are part of the search, so only whole values are replaced and not longer texts
    // that contain the name.
    const body = (await response.text()).replaceAll('"Company news"', `"${WITHOUT_BLANKS}"`);
    await route.fulfill({ response, body });
  });
  await page.goto('/');
  await page.getByText(WITHOUT_BLANKS).first().waitFor();
  // `scrollWidth` is never less than the window and grows with whatever sticks out, so equality
  // means that nothing does.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(1280);
});
