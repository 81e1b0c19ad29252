/*
 * Moves a mocked clock over midnight and waits for the component to redraw itself.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { formatDate } from '../text/dates';
import { useToday } from './useToday';

afterEach(() => void vi.useRealTimers());

function Written({ date }: { date: Date }) {
  useToday();
  return formatDate(date, { relative: true, includeTime: false });
}

test('what was written today is of yesterday once midnight has passed', async () => {
  // Covers the date that the hook reads and the interval that makes it read again; other timers
  // stay real.
  vi.useFakeTimers({
    now: new Date(2027, 2, 5, 23, 59, 30),
    toFake: ['Date', 'setInterval', 'clearInterval'],
  });
  const page = await render(<Written date={new Date()} />);
  expect(page.container.textContent).toBe('Today');
  // Leads to 00:00:30 on the next day, when the interval's first tick is due.
  vi.advanceTimersByTime(60_000);
  await expect.poll(() => page.container.textContent).toBe('Yesterday');
});
