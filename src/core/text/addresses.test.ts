import { expect, test } from 'vitest';
import { we } from '../device';
import { i18n } from '../i18n';
import { getUrlFileParts, isURL, parseURLs, prependDomain, stripProtocol } from './addresses';

we.authMgr = { getWebURL: () => 'https://acme.example' };
i18n.set('rendering.attachment', 'Attachment');

const link = (href: string, text = href) =>
  `<a class="clickable link-external" href="${href}" target="_blank" rel="noopener noreferrer">${text}</a>`;

test.each([
  ['See www.a.example.', `See ${link('http://www.a.example', 'www.a.example')}.`],
  ['(https://a.example/Foo_(bar))', `(${link('https://a.example/Foo_(bar)')})`],
  ['https://video.example/@user.name', link('https://video.example/@user.name')],
  [
    'file://server/a ftp.a.example',
    `${link('file://server/a')} ${link('http://ftp.a.example', 'ftp.a.example')}`,
  ],
  ['Ask ada@a.example!', `Ask ${link('mailto:ada@a.example', 'ada@a.example')}!`],
  ['&lt;https://a.example/b&gt; c', `&lt;${link('https://a.example/b')}&gt; c`],
  ['https://acme.example/content/x', link('/content/x', 'https://acme.example/content/x')],
  ['nothing', 'nothing'],
])('the addresses in %s become links', (text, expected) => {
  expect(parseURLs(text)).toBe(expected);
});

test('an address is one however often it is asked', () => {
  expect([1, 2, 3].map(() => isURL(' https://a.example '))).toEqual([true, true, true]);
  expect(isURL('https://a.example b')).toBe(false);
  expect(isURL('')).toBe(false);
  expect(stripProtocol('https://a.example')).toBe('a.example');
});

test.each([
  ['/content/x', 'https://acme.example/content/x'],
  ['corvantel://content/x', 'https://acme.example/content/x'],
  ['https://a.example', 'https://a.example'],
])('the full address of %s is %s', (path, expected) => {
  expect(prependDomain(path)).toBe(expected);
});

test.each([
  ['/files/report.final.pdf?x=1', 'report.final.pdf', 'pdf'],
  ['/files/README', 'README', 'README'],
  ['/files/draft.', 'draft.', 'Attachment'],
  ['/files/', '/files/', '/files/'],
])('the file of %s is %s, of kind %s', (address, name, extension) => {
  expect([getUrlFileParts(address, 'name'), getUrlFileParts(address, 'extension')]).toEqual([
    name,
    extension,
  ]);
});
