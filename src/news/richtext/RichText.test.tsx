/*
 * Renders `RichText` in a real browser and checks what becomes of galleries, widgets, links,
 * covering elements and tables. Most of the work happens after the first render, so the tests wait
 * for `onAfterRender` or for the elements themselves. Navigation and tracking are replaced by
 * spies that the tests share. Two tests swap the loader of a widget in `legacyWidgets` to imitate
 * a failing connection.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AnalyticsMgr } from '@/core/tracking';
import { AppThemeScope } from '@/design/shared/theme';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { legacyWidgets } from '@/startup/legacy-widgets';
import { TrackingContext } from '../TrackingContext';
import { RichText } from './RichText';

const goTo = vi.spyOn(NavigationMgr, 'goTo').mockImplementation(() => {});
const track = vi.spyOn(AnalyticsMgr, 'trackActivity').mockImplementation(() => {});

afterEach(() => vi.clearAllMocks());

/**
 * Three figures for each gallery, which is where the threes in the expectations come from.
 */
const gallery = (type: string) =>
  `<div class="picture-gallery" data-type="${type}">${['a', 'b', 'c']
    .map((name) => `<figure data-src="/${name}.jpg" width="1600" height="900"></figure>`)
    .join('')}</div>`;

/**
 * The values of the tracking context return in the address that the link test expects.
 */
const text = (content: string, collapseGalleries?: boolean, onAfterRender?: () => void) => (
  <AppThemeScope>
    <TrackingContext value={{ utm_medium: 'link', utm_campaign: 'c' }}>
      <RichText {...{ content, collapseGalleries, onAfterRender }} />
    </TrackingContext>
  </AppThemeScope>
);

// `collapseGalleries` is a dependency of the effect, so a change takes the first work back and
// starts anew on the same HTML.
test('galleries come to life, and again when only their look changes', async () => {
  const done = vi.fn();
  const content = gallery('slideshow') + gallery('thumbnails');
  const { container, rerender } = await render(text(content, true, done));
  const counts = () =>
    ['.picture-gallery-widget .swiper-slide', '.grid-gallery img'].map(
      (selector) => container.querySelectorAll(selector).length,
    );
  await vi.waitFor(() => expect(counts()).toEqual([3, 3]));
  await vi.waitFor(() => expect(done).toHaveBeenCalledTimes(1));

  await rerender(text(content, false, done));
  await vi.waitFor(() => expect(done).toHaveBeenCalledTimes(2));
  // Still three of each: had the first galleries not been taken back, the counts would differ.
  await vi.waitFor(() => expect(counts()).toEqual([3, 3]));
});

test('a gallery shows pictures whose size nobody has stored', async () => {
  // With a string, `replace` changes the first match only: the first picture loses its size, the
  // other two keep theirs.
  const content = gallery('thumbnails').replace('width="1600" height="900"', '');
  const { container } = await render(text(content));
  await vi.waitFor(() => expect(container.querySelectorAll('.grid-gallery img')).toHaveLength(3));
});

test('galleries keep from the beginning the room that they will need', async () => {
  const done = vi.fn();
  const { container } = await render(text(gallery('slideshow') + gallery('thumbnails'), true, done));
  // Taken right after the first render, before `done` is awaited, so it is the room kept in
  // advance. A difference below 10 px passes.
  const { height } = (container.querySelector('.rich-text') as Element).getBoundingClientRect();
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  const full = (container.querySelector('.rich-text') as Element).getBoundingClientRect().height;
  expect(Math.abs(full - height)).toBeLessThan(10);
});

test('a text that changes while its widgets load leaves nothing of the old one', async () => {
  const done = vi.fn();
  const { container, rerender } = await render(text(gallery('slideshow'), true, done));
  // Comes without waiting for `done`, so the work on the slideshow is still under way.
  await rerender(text('<p>New</p>', true, done));
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  expect(container.querySelector('.rich-text')?.innerHTML).toBe('<p>New</p>');
  // One call, for the new text: the work on the old one ended before it could report.
  expect(done).toHaveBeenCalledTimes(1);
});

test('a widget whose code a bad line has kept can be read, and stands with its pictures when it comes', async () => {
  const path = 'corvantel.content.widgets.StaticContent';
  // Kept to be put back, because the table of loaders outlives the test.
  const fetchCode = legacyWidgets[path];
  const lineEnds = vi.fn(() =>
    Promise.reject(new TypeError('Failed to fetch dynamically imported module: a')),
  );
  legacyWidgets[path] = lineEnds;
  // The first call ends the pass without the code, and `onDone` runs before the enricher begins to
  // wait. Putting the loader back here lets the next attempt succeed, which leads to a second pass
  // and a second call.
  const done = vi.fn(() => {
    legacyWidgets[path] = fetchCode;
  });
  const widget = `<div data-widget-src="internal://${path}"><p>Read me</p>${gallery('thumbnails')}</div>`;
  const { container, getByText } = await render(text(widget, true, done));
  await vi.waitFor(() => expect(done).toHaveBeenCalledTimes(2));
  expect(lineEnds).toHaveBeenCalledTimes(1);
  await expect.element(getByText('Read me')).toBeVisible();
  // The gallery lies inside the widget, so the three pictures show that the second pass went
  // through the galleries again.
  expect(container.querySelectorAll('.static-content-widget .grid-gallery img')).toHaveLength(3);
});

test('nobody waits for the code of a widget whose text has gone', async () => {
  const path = 'corvantel.content.widgets.StaticContent';
  const fetchCode = legacyWidgets[path];
  // Fails on every call, so that only the end of the text can end the wait.
  const lineEnds = vi.fn().mockRejectedValue(new TypeError('Failed to fetch dynamically imported module: a'));
  legacyWidgets[path] = lineEnds;
  vi.spyOn(window, 'reportError').mockReturnValue();
  const { unmount } = await render(text(`<div data-widget-src="internal://${path}">Read me</div>`));
  // The second failure begins the wait.
  await vi.waitFor(() => expect(window.reportError).toHaveBeenCalled());
  await unmount();
  // A wait that had outlived the text would get its chance here, with the connection back and 50
  // ms to use it. The count stays at the two calls from before.
  window.dispatchEvent(new Event('online'));
  await new Promise((goOn) => setTimeout(goOn, 50));
  expect(lineEnds).toHaveBeenCalledTimes(2);
  legacyWidgets[path] = fetchCode;
});

test('links inside the client say where they stood', async () => {
  const { getByRole } = await render(text('<p><a href="/content/page/1?a=b">In</a></p>'));
  await getByRole('link', { name: 'In' }).click();
  // The address already has a query, so the parameters join with `&`. Medium and campaign come
  // from the context, the source does not.
  const address = '/content/page/1?a=b&utm_source=in-app&utm_medium=link&utm_campaign=c';
  expect(goTo).toHaveBeenCalledWith(address, { forceOverlay: undefined });
  expect(track).not.toHaveBeenCalled();
});

test('Enter on a link that leaves the client counts once on content pages', async () => {
  vi.spyOn(NavigationMgr, 'getPage').mockReturnValue({ id: 'staticPage', url: '/content/page/1' });
  const { getByRole } = await render(text('<p><a href="https://out.example/">Out</a></p>'));
  const link = getByRole('link', { name: 'Out' }).element() as HTMLElement;
  link.addEventListener('click', (event) => setTimeout(() => event.preventDefault()));
  // A browser sends a click after Enter on a link. Both events are sent by hand here, and the
  // single entry expected below shows that the pair counts once.
  link.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  link.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  expect(track.mock.calls).toEqual([
    [
      'PageClick',
      { path: '/content/page/1', targetType: 'link', targetURL: 'https://out.example/', targetTitle: 'Out' },
    ],
  ]);
});

test('what a writer lays over the page leaves its header in reach', async () => {
  const cover = '<a href="https://out.example/" style="position: fixed; inset: 0; z-index: 99999">Out</a>';
  const header = <header style={{ position: 'fixed', inset: '0 0 auto', zIndex: 1 }}>Header</header>;
  const { getByText, getByRole } = await render(
    <>
      {header}
      {text(cover)}
    </>,
  );
  // Shows that the link survived the preparation of the text; otherwise the check below would pass
  // with nothing to cover the header.
  await expect.element(getByRole('link', { name: 'Out' })).toBeVisible();
  // The point lies 5 px below the top edge, where both elements are. The header has to win with a
  // `z-index` of 1 against 99999.
  expect(document.elementFromPoint(innerWidth / 2, 5)).toBe(getByText('Header').element());
});

// An even share of the width tells the cases apart: 358 / 3 is about 119 px and 720 / 8 is 90,
// both above the 70 px asked for below. 358 / 12 is about 30 and 720 / 12 is 60, so those tables
// must grow wider than the text.
test.each([
  [3, 358, false],
  [12, 358, true],
  [8, 720, false],
  [12, 720, true],
])(
  'a table of %i columns in a text of %i px can be read; it is swiped: %s',
  async (count, width, isSwiped) => {
    const cells = '<td>Monday</td>'.repeat(count);
    const { container } = await render(
      <div style={{ width }}>{text(`<table><tbody><tr>${cells}</tr></tbody></table>`)}</div>,
    );
    const wrap = container.querySelector('.table-wrap') as HTMLElement;
    // Content wider than its box is what makes the wrapper scroll sideways.
    expect(wrap.scrollWidth > wrap.clientWidth).toBe(isSwiped);
    expect(wrap.querySelector('td')?.offsetWidth).toBeGreaterThan(70);
  },
);
