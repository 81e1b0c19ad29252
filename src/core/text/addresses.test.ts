/*
 * Covers recognising, completing and taking apart addresses, with a stand-alone sign-in object and
 * one text set up for all tests.
 */
import { expect, test } from 'vitest';
import { we } from '../device';
import { i18n } from '../i18n';
import { getUrlFileParts, isURL, prependDomain, stripProtocol } from './addresses';

we.authMgr = { getWebURL: () => 'https://acme.example' };
i18n.set('rendering.attachment', 'Attachment');

// Asking three times would expose a pattern that remembers its position between calls.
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

// Without a dot the whole name counts as the extension; with nothing after the dot the translated
// word steps in. An address ending in a slash has no file and comes back whole.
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
