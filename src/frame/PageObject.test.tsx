/*
 * Checks that PageObject hands clicks on links to the client's navigation unless a handler has
 * already prevented the default.
 */
import { expect, test, vi } from 'vitest';
import { we } from '@/core/device';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { PageObject } from './PageObject';

class Places extends PageObject {
  title = 'Places';
  render = () => (
    <>
      <a href="/canteen" onClick={(event) => event.preventDefault()}>
        Canteen
      </a>
      <a href="/library">Library</a>
    </>
  );
}

test('the links of a page lead through the client, unless a part of the page has dealt with them', async () => {
  we.getHomeLink = () => '/home';
  const goTo = vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
  const page = new Places('places');
  await page.initUI();
  // Both links are clicked. The canteen's own handler prevents the default, so only the library
  // may reach goTo.
  for (const link of page.scroller?.querySelectorAll('a') ?? []) link.click();
  expect(goTo.mock.calls.map(([path]) => path)).toEqual(['/library']);
  page.dispose();
});
