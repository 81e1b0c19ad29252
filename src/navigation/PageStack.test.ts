/*
 * Exercises the stack of pages and overlays through the shared NavigationMgr, watching its
 * history, the page type written on the root element, focus and inertness. The tests share that
 * one manager, so a home page is shown before each and history, page and flags are cleared
 * afterwards. A running transition is not cleared, so a test that starts an animated one has to
 * wait for it. Class names on the fake widgets decide whether an overlay moves or arrives at once,
 * and so whether an expectation may follow without waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { browserHistory } from './history';
import { NavigationMgr } from './NavigationMgr';
import type { NavigablePage } from './types';

function createPage(id: string, className = '') {
  const widget = document.createElement('div');
  widget.className = `page ${className}`;
  const _onClose = vi.fn<NonNullable<NavigablePage['_onClose']>>();
  const page = { id, widget, dispose: vi.fn(() => widget.remove()), _onClose };
  // Set after the page exists, because closing hands that same object back to hideOverlay. A test
  // replaces this implementation with an empty one to get an overlay that refuses to close.
  _onClose.mockImplementation((_event, options) => NavigationMgr.hideOverlay(page, options));
  return page;
}

const ids = () => NavigationMgr.history.map(({ id }) => id);
const settled = () => vi.waitFor(() => expect(NavigationMgr.isTransitioning).toBeNull());

beforeEach(async () => {
  we.mobile = true;
  await NavigationMgr.showPage(createPage('home'));
});

afterEach(() => {
  we.mobile = false;
  FlagMgr.reset();
  // The widgets go before the history is emptied, as the list is what leads to them. With page
  // unset as well, the next showPage finds nothing to dispose.
  for (const page of NavigationMgr.history) page.widget?.remove();
  NavigationMgr.history = [];
  NavigationMgr.page = undefined;
});

test('an overlay slides in above the page and leaves it as it was', async () => {
  const closed = vi.fn();
  const stop = NavigationMgr.on('onOverlayClosed', closed);
  const overlay = createPage('bookmarks', 'slide-bottom');
  const impatient = createPage('search', 'slide-bottom');
  NavigationMgr.showOverlay(overlay);
  // Ignored, because showOverlay returns early while another overlay is opening; hence no 'search'
  // in the history.
  NavigationMgr.showOverlay(impatient);
  expect(ids()).toEqual(['home', 'bookmarks']);
  expect(document.documentElement.dataset.currentPageType).toBe('bookmarks');
  await settled();
  expect(overlay.widget.classList).toContain('after-show-overlay');

  NavigationMgr.hideOverlay(overlay);
  // A closing overlay keeps its entry until its transition ends; disposal and the event come after
  // that, too.
  expect(ids()).toEqual(['home', 'bookmarks']);
  await settled();
  expect(ids()).toEqual(['home']);
  expect(overlay.dispose).toHaveBeenCalledOnce();
  expect(closed).toHaveBeenCalledOnce();
  expect(document.documentElement.dataset.currentPageType).toBe('home');
  stop();
});

test('an overlay that a finger has swiped away in the browser does not leave once more', async () => {
  const overlay = createPage('bookmarks', 'slide-bottom');
  NavigationMgr.showOverlay(overlay);
  await settled();
  const stop = browserHistory.listen(() => overlay._onClose());
  // The flag says that the browser has already animated this step. The listener passes no options,
  // yet the overlay must be gone without any waiting.
  window.dispatchEvent(new PopStateEvent('popstate', { hasUAVisualTransition: true }));
  expect(ids()).toEqual(['home']);
  stop();
});

test('whoever chooses a field while an overlay is on its way in stays there', async () => {
  FlagMgr.setDeployedFlags(['accessibility_v2']);
  const overlay = createPage('comments', 'slide-bottom');
  const field = document.createElement('input');
  overlay.widget.append(field);
  NavigationMgr.showOverlay(overlay);
  // Has to come after showOverlay, which blurs whatever had the focus. On arrival the page's own
  // focusing gives way to an element inside the widget.
  field.focus();
  await settled();
  expect(document.activeElement).toBe(field);
});

test('a page that comes beneath an overlay leaves the document named after the overlay', async () => {
  const overlay = createPage('bookmarks');
  NavigationMgr.showOverlay(overlay);
  // Showing a page asks the overlays to close through _onClose, so this one stays; the new page is
  // then put at the front of the history, beneath it.
  overlay._onClose.mockImplementation(() => {});
  await NavigationMgr.showPage(createPage('feed'));
  expect(ids()).toEqual(['feed', 'bookmarks']);
  expect(document.documentElement.dataset.currentPageType).toBe('bookmarks');
  NavigationMgr.hideOverlay(overlay);
  expect(document.documentElement.dataset.currentPageType).toBe('feed');
});

test('an overlay that closes beneath a dialog leaves the document named after the page', async () => {
  const overlay = createPage('bookmarks');
  // Without a widget this entry does not count as an overlay, so naming the document passes over
  // it although it is last in the history.
  const dialog = { _onClose: () => {} };
  await NavigationMgr.showPage(createPage('feed'));
  NavigationMgr.showOverlay(overlay);
  NavigationMgr._addToHistory(dialog);
  NavigationMgr.hideOverlay(overlay);
  expect(document.documentElement.dataset.currentPageType).toBe('feed');
  NavigationMgr._removeFromHistory(dialog);
});

test.each(['slide-bottom', 'skip-transition'])(
  'Back on an overlay that is still on its way in (%s) closes it, and the next one opens',
  async (transition) => {
    const closed = vi.fn();
    const stop = NavigationMgr.on('onOverlayClosed', closed);
    const [first, second] = [createPage('first', 'slide-bottom'), createPage('second', transition)];
    NavigationMgr.showOverlay(first);
    first._onClose();
    // A second tap on the same button.
    first._onClose();
    // The closing overlay still stands in the history, but getPage skips it.
    expect(NavigationMgr.getPage()?.id).toBe('home');
    // Opening settles the running close first, so 'first' has left the history before 'second'
    // enters.
    NavigationMgr.showOverlay(second);
    await settled();
    expect(ids()).toEqual(['home', 'second']);
    expect(first.dispose).toHaveBeenCalledOnce();
    expect(closed).toHaveBeenCalledOnce();
    stop();
  },
);

test('a new page comes beneath an overlay that stays, and nobody wanders into it before', async () => {
  FlagMgr.setDeployedFlags(['accessibility_v2']);
  const notice = createPage('update');
  const news = createPage('news');
  notice._onClose.mockImplementation(() => {});
  NavigationMgr.showOverlay(notice);
  await NavigationMgr.showPage(news);
  expect(ids()).toEqual(['news', 'update']);
  expect([news.widget.inert, notice.widget.inert]).toEqual([true, false]);
  NavigationMgr.hideOverlay(notice);
  expect(news.widget.inert).toBe(false);
});

test('a child that finishes its own transition does not finish that of the overlay', async () => {
  const overlay = createPage('bookmarks', 'slide-bottom');
  overlay.widget.append(document.createElement('button'));
  NavigationMgr.showOverlay(overlay);
  overlay.widget.firstElementChild?.dispatchEvent(new Event('transitionend', { bubbles: true }));
  expect(NavigationMgr.isTransitioning).not.toBeNull();
  // Without this wait the overlay would still count as opening in the next test, and showOverlay
  // would do nothing there.
  await settled();
});

test('a new page closes all overlays, and only the last one is seen leaving', async () => {
  // Arriving at once matters here: with a transition, 'b' would be turned away while 'a' was still
  // opening.
  const overlays = ['a', 'b', 'c', 'd'].map((id) => createPage(id, 'scale skip-transition'));
  for (const overlay of overlays) NavigationMgr.showOverlay(overlay);
  // Those that are named stay.
  NavigationMgr.hideAllOverlays(overlays.slice(0, 3));
  expect(ids()).toEqual(['home', 'a', 'b', 'c']);
  for (const { widget } of overlays) widget.classList.remove('skip-transition');
  NavigationMgr.hideAllOverlays(null, { skipTransition: 'allExceptLast' });
  // Of the three asked to close, 'a' and 'b' get the skipping option and go at once; 'c', the
  // last, gets empty options and is still moving.
  expect(ids()).toEqual(['home', 'c']);
  await settled();
  expect(ids()).toEqual(['home']);
});

test('devices short of memory keep five overlays', () => {
  FlagMgr.useDeployedFlags = false;
  FlagMgr.addUserFlag('MOBILE_OVERLAY_WORKAROUND');
  const overlays = ['1', '2', '3', '4', '5', '6'].map((id) => createPage(id));
  for (const overlay of overlays) NavigationMgr.showOverlay(overlay);
  // The limit of five counts overlays alone, so 'home' stays. The sixth pushes out '1', which is
  // disposed directly, without a closing transition.
  expect(ids()).toEqual(['home', '2', '3', '4', '5', '6']);
  expect(overlays[0]?.dispose).toHaveBeenCalledOnce();
});

test('the current page shown again stays; another one replaces it', async () => {
  const [home] = NavigationMgr.history as [NavigablePage];
  // Hiding stops before disposal when the next page is the current one, and no second history
  // entry is added.
  await NavigationMgr.showPage(home);
  expect(home.dispose).not.toHaveBeenCalled();
  await NavigationMgr.showPage(createPage('news'));
  expect(home.dispose).toHaveBeenCalledOnce();
  expect(ids()).toEqual(['news']);
});
