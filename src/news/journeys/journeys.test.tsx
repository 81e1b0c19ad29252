/*
 * Checks the order and counts of journeys, the endpoints of previews, and how the steps behave in
 * a real browser page. Most of the set-up is shared: one list of four steps in different states,
 * and a marker that points to the second. Requests are replaced at the prototypes of the API
 * classes, because the code under test creates its own instances when its modules load. Timers are
 * faked, so the waits of JourneySteps pass only when a test moves the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { renderInto, safeUnmount } from '@/core/react/render';
import { showGrowl } from '@/design/legacy/Growl';
import { AppProviders } from '@/design/shared/AppProviders';
import { AppThemeScope } from '@/design/shared/theme';
import { JourneySteps } from './JourneySteps';
import { JourneyPostApi, type JourneyRecord, JourneysApi } from './JourneysApi';
import { compareJourneys, countSteps } from './journeys';
import { MobileJourneyDetail } from './MobileJourneyDetail';

// The real growl still runs; the spy merely records its calls.
vi.mock(import('@/design/legacy/Growl'), { spy: true });

const step = (id: string, receivedAt: string | null, readAt: string | null = null) => ({
  id,
  title: `Step ${id}`,
  content: `<p>Text ${id}</p>`,
  receivedAt,
  readAt,
});
const day = '2027-01-01T10:00:00Z';
/**
 * One step read, one new, and two still to come, of which only the first may be shown.
 */
const steps = [step('1', day, day), step('2', day), step('3', null), step('4', null)];
const journey = (journeyId: string, change: Partial<JourneyRecord> = {}): JourneyRecord => ({
  journeyId,
  title: journeyId,
  steps,
  ...change,
});
const unread = { unreadMarker: { present: true, firstUnreadId: '2' } };

// Only these two are faked; animation frames and promises go on as usual.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('journeys with something new come first, completed ones last, each group as it was sent', () => {
  const journeys = [
    journey('A', { steps: [step('1', day, day)] }),
    journey('B', unread),
    journey('C'),
    journey('D', unread),
  ];
  // A has read 1 of 1 and ranks 2, B and D carry the marker and rank 0, C ranks 1. C also has a
  // new step, but the marker decides. B stays before D because sort is stable.
  expect(journeys.sort(compareJourneys).map(({ journeyId }) => journeyId)).toEqual(['B', 'D', 'C', 'A']);
  expect(countSteps(journey('C'))).toEqual({ all: 4, read: 1, fresh: 1 });
});

test('a journey without steps stands beside the others', async () => {
  // Takes the steps out altogether, so that the field is absent rather than empty.
  const { steps: _steps, ...begun } = journey('A');
  vi.spyOn(JourneysApi.prototype, 'get').mockResolvedValue({ journeys: [begun, journey('B')] });
  const { journeys } = await new JourneysApi().getJourneysOverview();
  // Without steps A has read 0 of 0, counts as completed and goes behind B with its 4.
  expect(journeys.sort(compareJourneys).map((one) => countSteps(one).all)).toEqual([4, 0]);
});

test('a journey is missing only once the others have come', async () => {
  // The first load fails and the retry brings an empty list, so both the error and the notice are
  // reached.
  vi.spyOn(JourneysApi.prototype, 'get')
    .mockRejectedValueOnce({ type: 'InternalServerErrorException' })
    .mockResolvedValue({ journeys: [] });
  const { container } = await render(
    <AppProviders>
      <MobileJourneyDetail />
    </AppProviders>,
  );
  // Looked up anew each time, since the button appears only after the failure.
  const retry = () => container.querySelector<HTMLElement>('.page-content button');
  expect(container.textContent).not.toContain('not-available');
  await vi.waitFor(() => expect(retry()).not.toBeNull());
  expect(container.textContent).not.toContain('not-available');
  retry()?.click();
  await vi.waitFor(() => expect(container.textContent).toContain('not-available'));
  // The query client is shared, and the empty list would otherwise stay cached for later tests.
  appQueryClient.clear();
});

test('the locale of a preview is one value, whatever the address brought', () => {
  const api = new JourneyPostApi();
  expect(api.getJourneyPostPreviewEndpoint('p1', 'de_DE')).toBe('/posts/p1/preview?locale=de-DE');
  // An encoded slash keeps the id within one path segment, and an encoded ampersand keeps the
  // locale from adding a parameter.
  expect(api.getJourneyPostPreviewEndpoint('../p1', 'de&x=1')).toBe(
    '/posts/..%2Fp1/preview?locale=de%26x%3D1',
  );
});

test('new steps are reported once they are shown; a little later the list is loaded again', async () => {
  const report = vi.spyOn(JourneysApi.prototype, 'markJourneyStepsAsRead').mockResolvedValue(null);
  const refetch = vi.fn();
  const view = (record: JourneyRecord) => (
    <AppThemeScope>
      <JourneySteps journey={record} refetchJourneys={refetch} />
    </AppThemeScope>
  );
  const { container, rerender, unmount } = await render(view(journey('A', unread)));
  expect(container.textContent).toContain('Text 2');
  expect(container.textContent).toContain('Step 3');
  expect(container.textContent).not.toMatch(/Text 3|Step 4/);
  // As long as UNTIL_REFETCH, so the reload falls due just now.
  await vi.advanceTimersByTimeAsync(5000);
  expect([report.mock.calls.length, refetch.mock.calls.length]).toEqual([1, 1]);

  // Without the marker A sends nothing; B then sends the second report. Leaving before its 5000 ms
  // are over clears the timer, so the reload count stays at 1.
  await rerender(view(journey('A')));
  await rerender(view(journey('B', unread)));
  await unmount();
  await vi.advanceTimersByTimeAsync(5000);
  expect([report.mock.calls.length, refetch.mock.calls.length]).toEqual([2, 1]);
});

test('the first new step comes into view, also on a page that is still to come', async () => {
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(() => {});
  const container = document.createElement('div');
  const steps = (
    <AppThemeScope>
      <JourneySteps journey={journey('A', unread)} refetchJourneys={() => {}} />
    </AppThemeScope>
  );
  // The container is not in the document yet, so a lookup by id would fail now. The faked timer
  // holds it back until the container is attached.
  await renderInto(container, steps);
  document.body.append(container);
  await vi.advanceTimersByTimeAsync(400);
  // The recorded contexts are the elements on which scrollIntoView was called.
  await vi.waitFor(() => expect(scroll.mock.contexts[0]).toHaveProperty('id', '2'));
  safeUnmount(container);
});

test('only a reader who is still there hears of a report that failed', async () => {
  vi.mocked(showGrowl).mockClear();
  const report = vi.spyOn(JourneysApi.prototype, 'markJourneyStepsAsRead');
  const steps = (
    <AppThemeScope>
      <JourneySteps journey={journey('A', unread)} refetchJourneys={() => {}} />
    </AppThemeScope>
  );
  // Settles only by being aborted, as a request does that is still under way when the reader
  // leaves.
  report.mockImplementation(
    (_id, signal) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  await (await render(steps)).unmount();
  // Gives the rejection time to reach its handler before the growl is checked.
  await vi.advanceTimersByTimeAsync(0);
  expect(showGrowl).not.toHaveBeenCalled();

  report.mockRejectedValue({ type: 'InternalServerErrorException' });
  await render(steps);
  await vi.waitFor(() => expect(showGrowl).toHaveBeenCalledOnce());
});
