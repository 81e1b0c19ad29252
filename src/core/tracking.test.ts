/*
 * Checks which activities and page views reach the tracking call, and with what endpoint. A mock
 * stands in for the API and another for the menu, whose second root entry has a valid object id.
 * Page views wait for a timer, so the tests use fake timers and run them before they look at the
 * calls.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MenuStore } from '@/frame/menu/MenuStore';
import { we } from './device';
import { AnalyticsMgr, type TrackingEvent } from './tracking';

// Vitest hoists this call above the constants; that works because MENU_ID is read only when the
// inner function runs.
vi.mock('@/frame/menu/MenuStore', () => ({
  MenuStore: { getRootMenuItems: () => [{ id: 'a' }, { id: MENU_ID }] },
}));

const MENU_ID = '0123456789abcdef01234567';
const trackEvent = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(MenuStore, 'getRootMenuItems').mockReturnValue([{ id: 'a' }, { id: MENU_ID }] as never);
  we.api = { trackEvent };
});

afterEach(() => {
  vi.useRealTimers();
  trackEvent.mockClear();
});

test('an activity that nobody knows is refused', () => {
  AnalyticsMgr.trackActivity('AppOpened', { type: 'initial' });
  expect(trackEvent).toHaveBeenCalledWith('AppOpened', { type: 'initial' }, undefined);
  // Every object inherits toString, so a lookup by key in the event object would let this name
  // through.
  expect(() => AnalyticsMgr.trackActivity('toString' as TrackingEvent)).toThrow('Invalid event name');
});

test('of page views in quick succession the last one counts', async () => {
  await AnalyticsMgr.trackPageView(['content', 'page', 'first', 'i1'], 'feed');
  await AnalyticsMgr.trackPageView(['content', 'news', MENU_ID], 'feed');
  vi.runAllTimers();
  expect(trackEvent.mock.calls).toEqual([
    ['PageView', { index: 1, type: 'news', source: 'feed' }, `api/tracking/view/menu/${MENU_ID}`],
  ]);
});

test.each<[path: string, endpoint?: string]>([
  ['content/page/x/installation1', 'api/tracking/view/installation/installation1'],
  ['profile/someone/page'],
  ['content/page'],
  ['content/news/article/1'],
  ['content/journeys/posts/1'],
])('a view of %s is sent to %s', async (path, endpoint) => {
  await AnalyticsMgr.trackPageView(path.split('/'));
  vi.runAllTimers();
  expect(trackEvent.mock.calls.map(([, , sentTo]) => sentTo)).toEqual(endpoint ? [endpoint] : []);
});
