/*
 * Checks how objects are placed on the window and in which order queued initialisers start.
 */
import { afterEach, expect, test } from 'vitest';
import { Deferred } from './deferred';
import { zudu } from './registry';

const page = window as unknown as Record<string, Record<string, Record<string, unknown>> | undefined>;

// The first object of a name wins, so a leftover would defeat the next registration.
afterEach(() => {
  delete page.fixture;
});

test('the first object of a name wins, and the path to it is created', () => {
  const first = {};
  zudu.setModule('fixture.widgets.Button', first);
  zudu.setModule('fixture.widgets.Button', {});
  expect(page.fixture?.widgets?.Button).toBe(first);
  expect(() => zudu.deploy(5 as unknown as string, () => ({}))).toThrow('must be a string');
});

test('initialisers run one after the other, also after a failed one', () => {
  const started: string[] = [];
  const step = (name: string) => {
    const result = new Deferred();
    zudu.initialize(() => {
      started.push(name);
      return result;
    }, true);
    return result;
  };
  const [first, second] = [step('first'), step('second')];
  // Starts the queue: the first result is still pending and holds back the second.
  zudu.setModule('fixture.a', {}, true);
  expect(started).toEqual(['first']);
  first?.reject();
  expect(started).toEqual(['first', 'second']);
  // Settles the last one too, as the queue is shared and would stay busy.
  second?.resolve();
});
