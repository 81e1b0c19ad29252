/*
 * Checks when code counts as given up by the browser, and that a huge pause does not end at once.
 */
import { expect, test, vi } from 'vitest';
import { isGivenUp, newConnection } from './on-demand';
import { wait } from './util/common';

test.each([
  ['Importing a module script failed.', true],
  ['Failed to fetch', false],
])('after "%s" with a connection the browser has given code up: %s', async (message, expected) => {
  expect(await isGivenUp(new TypeError(message))).toBe(expected);
});

test('however often something has failed, there is a pause before it is tried again', async () => {
  const goOn = vi.fn();
  // A timer set to more than 2 ** 31 - 1 milliseconds fires at once, so the pause has to be cut
  // down first.
  void newConnection(2 ** 90).then(goOn);
  await wait(50);
  expect(goOn).not.toHaveBeenCalled();
});
