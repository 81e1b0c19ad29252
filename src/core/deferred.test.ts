/*
 * Pins down how a `Deferred` differs from a promise: it settles with several values and calls its
 * callbacks in the same turn, which is why most expectations stand right after the call without
 * waiting. Chaining, `abort` and `when` are covered as well.
 */
import { expect, test, vi } from 'vitest';
import { Deferred } from './deferred';

test('a deferred settles once, with all its values, also for late callbacks', () => {
  const heard = vi.fn();
  const result = new Deferred<[number, string]>().done(heard);
  expect(result.state()).toBe('pending');
  result.resolve(1, 'a').resolve(2, 'b');
  result.reject();
  result.done(heard).always(heard);
  expect(heard.mock.calls).toEqual([
    [1, 'a'],
    [1, 'a'],
    [1, 'a'],
  ]);
});

test('derived results follow what the callbacks return and keep the way to abort', async () => {
  const work = new Deferred<[number]>();
  work.abort = vi.fn();
  const derived = work.then((value) => Promise.resolve(value + 1)).then((value) => value * 2);
  expect(derived.abort).toBe(work.abort);
  work.resolve(1);
  expect(await derived).toBe(4);

  const failure = new Deferred<[], [string, number]>().reject('gone', 404);
  const heard = vi.fn();
  failure.then(() => 'unused').fail(heard);
  expect(heard).toHaveBeenCalledWith('gone', 404);
  // Awaiting passes on only the first of the two failure values, as a promise can reject with just
  // one.
  await expect(failure.then()).rejects.toBe('gone');
});

test('`when` follows a deferred and wraps anything else', () => {
  const pending = new Deferred<[string]>();
  const heard = vi.fn();
  Deferred.when(pending).done(heard);
  Deferred.when(5).done(heard);
  Deferred.when().done(heard);
  pending.resolve('late');
  // The order shows the timing: 5 and the empty call are heard at once, while the pending result
  // is heard only when it resolves.
  expect(heard.mock.calls).toEqual([[5], [], ['late']]);
});
