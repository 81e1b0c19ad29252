/*
 * Checks that stored addresses split into a kind and a text and join again, and that typed text
 * becomes a complete address. Addresses of the client have to come out as internal links.
 */
import { expect, test } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { readAddress, writeAddress } from './address';

test.each([
  ['mailto:ada@x.example', 'mailto:', 'ada@x.example', 'mailto:ada@x.example'],
  ['tel:+49 30', 'tel:', '+49 30', 'tel:+49 30'],
  ['https://hotel:8443/a', 'http://', 'https://hotel:8443/a', 'https://hotel:8443/a'],
  ['https://x.example/a/', 'http://', 'https://x.example/a', 'https://x.example/a'],
  ['https://x.example/?next=/', 'http://', 'https://x.example/?next=/', 'https://x.example/?next=/'],
])('%s is shown by its kind, and stored again', (address, kind, text, stored) => {
  const written = readAddress(address);
  expect(written).toEqual({ kind, text });
  expect(writeAddress(written)).toEqual({ href: stored, isInternal: false });
});

test('what somebody types becomes an address, one of the client an internal link', () => {
  // The base loses its final slash because the internal path begins with one.
  const home = AuthMgr.getWebURL().replace(/\/$/, '');
  const cases = [
    ['http://', 'x.example', 'http://x.example', false],
    ['mailto:', 'https://x.example', 'https://x.example', false],
    ['mailto:', 'mailto:a@b.example', 'mailto:a@b.example', false],
    ['http://', '/Pages/A?b=C', `${home}/pages/a?b=C`, true],
  ] as const;
  // An address that is already complete wins over the chosen kind. An internal path is expected in
  // lower case, while its query keeps its capitals.
  for (const [kind, text, href, isInternal] of cases) {
    expect(writeAddress({ kind, text })).toEqual({ href, isInternal });
  }
});
