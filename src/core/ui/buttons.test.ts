/*
 * Checks that a button runs one piece of work at a time and is free again once that work has
 * failed.
 */
import { expect, test, vi } from 'vitest';
import { whilePressed } from './buttons';

test('who presses again while the answer is on its way asks only once, and after a failure anew', async () => {
  const button = document.createElement('button');
  const waiting = Promise.withResolvers<void>();
  const work = vi.fn(() => waiting.promise);
  const first = whilePressed(button, work);
  // This resolves although the first promise is still pending: the second press does not wait.
  await whilePressed(button, work);
  expect([button.ariaBusy, work.mock.calls.length]).toEqual(['true', 1]);
  waiting.reject(new Error('offline'));
  await expect(first).rejects.toThrow('offline');
  await whilePressed(button, async () => {});
  expect(button.ariaBusy).toBeNull();
});
