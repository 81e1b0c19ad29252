import { expect, test } from 'vitest';
import { isGivenUp } from './on-demand';

test.each([
  ['Importing a module script failed.', true],
  ['Failed to fetch', false],
])('after "%s" with a connection the browser has given code up: %s', async (message, expected) => {
  expect(await isGivenUp(new TypeError(message))).toBe(expected);
});
