/*
 * Checks in a real browser page that RelativeTime rewrites its words as the faked clock moves on,
 * and that no interval is left once the times are unmounted.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { RelativeTime } from './RelativeTime';

const MINUTE = 60_000;

afterEach(() => vi.useRealTimers());

test('young times run on, also after all of them had left the screen', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  const times = async () => {
    const ago = (minutes: number) => new Date(Date.now() - minutes * MINUTE).toISOString();
    const { container, unmount } = await render([
      <RelativeTime key="young" timestamp={ago(10)} />,
      <RelativeTime key="ahead" timestamp={ago(-1)} />,
      <RelativeTime key="wrong" timestamp="soon" />,
    ]);
    const read = () => [...container.children].map((time) => time.textContent);
    expect(read()).toEqual(['10 minutes ago', 'less than a minute ago', '']);
    vi.advanceTimersByTime(2 * MINUTE);
    // The second time began a minute ahead, where the distance is cut to zero; two minutes later
    // it lies one minute back.
    await vi.waitFor(() => expect(read()).toEqual(['12 minutes ago', '1 minute ago', '']));
    await unmount();
    expect(vi.getTimerCount()).toBe(0);
  };
  await times();
  await times();
});
