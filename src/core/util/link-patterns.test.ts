/*
 * Checks what link fields accept and which addresses are found in running text. Two tables run
 * single texts through the patterns, and a test between them limits the time that long texts may
 * take.
 */
import { expect, test } from 'vitest';
import { linkPatterns } from './link-patterns';

test.each([
  ['https://a.example', true],
  ['//a.example', true],
  ['/content/page', true],
  ['/a-b/cd', true],
  ['/ab', false],
  ['/content//page', false],
  ['mailto:a.b@c', false],
  ['mailto:a.b@c.de', true],
  ['content/page', false],
])('a link field with %s: %s', (text, accepted) => {
  expect(linkPatterns.LINK_PATTERN.test(text)).toBe(accepted);
});

// These texts fail late: by the blank at the end, or because no "@" follows. Repeated attempts
// from other positions would show in the time, which covers all three searches.
test('long texts without blanks are judged at once', () => {
  const start = performance.now();
  expect(linkPatterns.LINK_PATTERN.test(`/${'a'.repeat(5000)} `)).toBe(false);
  expect('a'.repeat(50_000).match(linkPatterns.URL_OR_EMAIL_PATTERN)).toBeNull();
  expect('a.'.repeat(50_000).match(linkPatterns.URL_OR_EMAIL_PATTERN)).toBeNull();
  expect(performance.now() - start).toBeLessThan(200);
});

test.each([
  ['See (https://a.example/Foo_(bar)), or www.b.example.', ['https://a.example/Foo_(bar)', 'www.b.example']],
  ['At https://my-host.example/a-b/c?d=e-f;g-h.', ['https://my-host.example/a-b/c?d=e-f;g-h']],
  ["Write to o'neil@mail.b-c.example!", ["o'neil@mail.b-c.example"]],
  ['HTTPS://müller.example/?a=b&c; next', ['HTTPS://müller.example/?a=b&c;']],
  [
    'https://a.example/Straße, https://a.example/café',
    ['https://a.example/Straße', 'https://a.example/café'],
  ],
])('finds the addresses in %s', (text, addresses) => {
  // With the global flag, `match` answers whole addresses and begins at the start, whatever the
  // row before left behind.
  expect(text.match(linkPatterns.URL_OR_EMAIL_PATTERN)).toEqual(addresses);
});
