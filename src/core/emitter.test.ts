/*
 * Checks that an event still reaches the remaining listeners although one throws on each delivery
 * and another removes itself while the event is being delivered.
 */
import { expect, test, vi } from 'vitest';
import { Emitter } from './emitter';

test('a listener that fails or leaves keeps none of the others from hearing the event', () => {
  const reported = vi.spyOn(window, 'reportError').mockReturnValue();
  const events = new Emitter<{ changed: [name: string] }>();
  const heard: string[] = [];
  const failure = new Error('The script of a tenant');
  events.on('changed', () => {
    throw failure;
  });
  const leave = events.on('changed', (name) => {
    heard.push(`first ${name}`);
    // The listener leaves during its own call, which is why `first b` is missing below.
    leave();
  });
  events.on('changed', (name) => heard.push(`second ${name}`));
  events.emit('changed', 'a');
  events.emit('changed', 'b');
  expect(heard).toEqual(['first a', 'second a', 'second b']);
  expect(reported.mock.calls).toEqual([[failure], [failure]]);
});
