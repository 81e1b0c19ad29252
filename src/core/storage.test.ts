/*
 * Exercises the stored values through the browser's real local storage, reading the raw text
 * beside the parsed value to show both what is written and what comes back. Storage, spies and
 * public mode are shared, so each test has them reset after it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { we } from './device';
import { ScriptStorage } from './script-storage';
import { AppStorage } from './storage';

afterEach(() => {
  vi.restoreAllMocks();
  we.publicMode = false;
  localStorage.clear();
});

const raw = (key: string) => localStorage.getItem(AppStorage.getPrefixedKey(key));

test('values are kept as JSON under the prefix of the system', () => {
  AppStorage.setItem('a', { b: 1 });
  expect([raw('a'), AppStorage.getItem('a')]).toEqual(['{"b":1}', { b: 1 }]);
  AppStorage.setItem('a', null);
  expect([raw('a'), AppStorage.getItem('a', 5)]).toEqual([null, 5]);
  localStorage.setItem(AppStorage.getPrefixedKey('broken'), '{');
  expect(AppStorage.getItem('broken', 'fallback')).toBe('fallback');
});

test('a sign-out keeps the chosen keys and other systems', () => {
  localStorage.setItem('https://other__sessionInfo', '1');
  for (const key of ['sessionInfo', 'signin_identifier', 'classes']) AppStorage.setItem(key, 1);
  AppStorage.clear();
  expect([raw('sessionInfo'), raw('signin_identifier'), raw('classes')]).toEqual([null, '1', '1']);
  expect(localStorage.getItem('https://other__sessionInfo')).toBe('1');
});

test('a browser that refuses storage answers nothing and does not fail', () => {
  // Reading answers null here and not the fallback of 5, which stands for a missing or unreadable
  // value.
  for (const method of ['getItem', 'setItem'] as const) {
    vi.spyOn(Storage.prototype, method).mockImplementation(() => {
      throw new DOMException('denied', 'SecurityError');
    });
  }
  AppStorage.setItem('a', 1);
  expect(AppStorage.getItem('a', 5)).toBeNull();
});

test('values move to the new prefix; one that could not be written stays where it was', () => {
  localStorage.setItem('old__a', '{"b":1}');
  ScriptStorage.changePrefix('old');
  expect([raw('a'), localStorage.getItem('old__a')]).toEqual(['{"b":1}', null]);

  localStorage.setItem('old__a', '2');
  // Public mode makes setItem skip the write. The new key still holds the earlier object and not
  // 2, so the old entry must stay.
  we.publicMode = true;
  ScriptStorage.changePrefix('old');
  expect([raw('a'), localStorage.getItem('old__a')]).toEqual(['{"b":1}', '2']);
  we.publicMode = false;
  // The current prefix without its two underscores makes old and new key the same. Such a value
  // has to be skipped, or it would be removed right after being written.
  ScriptStorage.changePrefix(AppStorage.prefix.slice(0, -2));
  expect(raw('a')).toBe('{"b":1}');
});
