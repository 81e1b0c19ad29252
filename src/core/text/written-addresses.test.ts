/*
 * Checks which addresses in a text become links, where each one ends, and that long texts are read
 * quickly. Most cases run through parseURLs and compare the complete markup.
 */
import { expect, test } from 'vitest';
import { we } from '../device';
import { findAddresses, parseURLs } from './written-addresses';

// Makes this the client's own address, so that the case with "/content/x" gets a relative target.
we.authMgr = { getWebURL: () => 'https://acme.example' };

const link = (href: string, text = href) =>
  `<a class="clickable link-external" href="${href}" target="_blank" rel="noopener noreferrer">${text}</a>`;

// A closing bracket belongs to an address only if it was opened within it, and a final full stop
// does not. "Done.So" stays text because endings are in small letters.
test.each([
  ['See www.a.example.', `See ${link('http://www.a.example', 'www.a.example')}.`],
  ['(https://a.example/Foo_(bar))', `(${link('https://a.example/Foo_(bar)')})`],
  ['https://video.example/@user.name', link('https://video.example/@user.name')],
  ['file://server/a ftp://a.com', 'file://server/a ftp://a.com'],
  ['At halvern.com. Done.So?', `At ${link('http://halvern.com', 'halvern.com')}. Done.So?`],
  [
    'a.com?b&amp;c=d, https://ö.example/я,',
    `${link('http://a.com?b&amp;c=d', 'a.com?b&amp;c=d')}, ${link('https://ö.example/я')},`,
  ],
  [`${location.origin}/api/slo`, `${location.origin}/api/slo`],
  ['Ask ada@a.example!', `Ask ${link('mailto:ada@a.example', 'ada@a.example')}!`],
  ['&lt;https://a.example/b&gt; c', `&lt;${link('https://a.example/b')}&gt; c`],
  ['https://acme.example/content/x', link('/content/x', 'https://acme.example/content/x')],
  ['nothing', 'nothing'],
])('the addresses in %s become links', (text, expected) => {
  expect(parseURLs(text)).toBe(expected);
});

// Each text has 40,000 characters that nearly form an address. A pattern that scans the rest again
// from every position would miss the time limit.
test.each(['a.', 'a@', "a'"])('a long text of %s is read at once', (part) => {
  const start = performance.now();
  findAddresses(part.repeat(20_000));
  expect(performance.now() - start).toBeLessThan(500);
});
