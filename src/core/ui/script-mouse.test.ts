/*
 * Pins the default threshold of `ScrollWatcher` at its exact boundary: 45% of 600 is 270, and 2000
 * - 1130 - 600 leaves just that, while 1129 leaves 271.
 */
import { expect, test, vi } from 'vitest';
import { ScrollWatcher } from './script-mouse';

test.each([
  [1129, false],
  [1130, true],
])('%i px down in 2000, with 600 in view, the end is near: %s', async (offset, isNear) => {
  const box = document.createElement('div');
  box.style.cssText = 'height: 600px; overflow: auto';
  box.innerHTML = '<div style="height: 2000px">';
  document.body.append(box);
  box.scrollTop = offset;
  const watcher = new ScrollWatcher(box);
  const reached = vi.fn();
  watcher.on('scrollend', reached);
  watcher.check(new Event('scroll'));
  // The watcher emits asynchronously, so the listener has not run yet when `check` returns.
  await Promise.resolve();
  expect(reached.mock.calls.length > 0).toBe(isNear);
  box.remove();
});
