/*
 * Checks that `onFirstCall` creates the service only when an operation is called.
 */
import { expect, test, vi } from 'vitest';
import { onFirstCall } from './on-first-call';

test('a service that comes with its first call works like one that is there, and is no promise', async () => {
  class Tags {
    list = ['a', 'b'];
    async find(tag: string) {
      return this.list.indexOf(tag);
    }
  }
  const create = vi.fn(async () => new Tags());
  // Resolving reads `then`; were that a function, `create` would run here.
  const tags = await Promise.resolve(onFirstCall(create));
  expect(create).not.toHaveBeenCalled();
  expect(await tags.find('b')).toBe(1);
});
