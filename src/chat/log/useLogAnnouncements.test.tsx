/*
 * Takes the hook through a log that loses its newest message, gets it back and then grows, and
 * checks what is announced after each step.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import type { ChatMessage } from '../data/types';
import { useLogAnnouncements } from './useLogAnnouncements';

afterEach(() => void vi.useRealTimers());

const log = ['a', 'b', 'c', 'd'].map(
  (id): ChatMessage => ({ id, conversationID: '1', senderID: 'ana', created: '', parts: [] }),
);

test('who reads far back in a long log, which lets go of its end, hears nothing again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const start = { shown: log.slice(0, 3), isNewestLoaded: true };
  const { result, rerender, act } = await renderHook((list: typeof start | undefined = start) =>
    useLogAnnouncements(list.shown, [], list.isNewestLoaded),
  );
  const hear = async (shown: ChatMessage[], isNewestLoaded: boolean) => {
    await rerender({ shown, isNewestLoaded });
    // Past the 100 ms before a text is set, well short of the 2000 ms after which it is cleared.
    await act(() => void vi.advanceTimersByTime(200));
    return result.current[0];
  };
  // Without c, the last known message is not found; when c returns, the end was not loaded before;
  // only d follows a known end.
  expect(await hear(log.slice(0, 2), false)).toBe('');
  expect(await hear(log.slice(0, 3), true)).toBe('');
  expect(await hear(log, true)).toContain('user.deleted: ');
});
