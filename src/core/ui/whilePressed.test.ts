/*
 * Holds work open with promises and looks at the pressed button meanwhile: its busy mark, its
 * animated opacity and how often the work was started.
 */
import { expect, test, vi } from 'vitest';
import { notePresses } from './lastPress';
import { whilePressed } from './whilePressed';

test('who presses again while the answer is on its way asks only once, and after a failure anew', async () => {
  const button = document.createElement('button');
  const waiting = Promise.withResolvers<void>();
  const work = vi.fn(() => waiting.promise);
  const first = whilePressed(button, work);
  // Returns at once because the button is busy; if it started the work again, this await would
  // hang on the promise that is still open.
  await whilePressed(button, work);
  expect([button.ariaBusy, work.mock.calls.length]).toEqual(['true', 1]);
  waiting.reject(new Error('offline'));
  await expect(first).rejects.toThrow('offline');
  await whilePressed(button, async () => {});
  expect(button.ariaBusy).toBeNull();
});

test('what was pressed shows that it was heard, also where nobody hands it over', async () => {
  notePresses();
  document.body.innerHTML = '<button><b>Search</b></button>';
  document.querySelector('b')?.click();
  const button = document.querySelector('button') as HTMLButtonElement;
  const opacity = () => Number(getComputedStyle(button).opacity);
  // Null is no element, so the sign falls back to the element pressed last, which notePresses has
  // to have heard of before the click.
  await whilePressed(null, async () => {
    // A step of the way shows nothing of its own, and is not kept from happening.
    const step = vi.fn(async () => {});
    await whilePressed(null, step);
    expect(step).toHaveBeenCalledOnce();
    // The animation starts after a delay of 70 ms, hence the wait.
    await vi.waitFor(() => expect([button.ariaBusy, opacity() < 0.8]).toEqual(['true', true]));
  });
  expect([button.ariaBusy, opacity()]).toEqual([null, 1]);
});
