/*
 * Covers how addresses are read: which ones stay inside the app, how rendered links are marked,
 * and what embedded views add. The web address, the component and the embed mode are shared state
 * that the link functions read at each call, so tests that change them must put them back.
 */
import { afterEach, expect, test } from 'vitest';
import { App } from '../app';
import { we } from '../device';
import { FlagMgr } from '../flags';
import {
  getEmbedModeLink,
  isLocalAnchorLink,
  parseInternalLink,
  sanitizeLinkElAttributes,
  sanitizeURL,
  splitAnchorLink,
  withHost,
} from './links';
import { uiState } from './state';

// The capital letter is deliberate: the home address is compared in lower case.
we.authMgr = { getWebURL: () => 'https://Acme.example' };

afterEach(() => {
  we.component = 'client';
  FlagMgr.setDeployedFlags([]);
});

// Only the path is lower-cased. `/OpenLink/Content/Page?ID=AbC?x` is cut at its first question
// mark, keeps `?ID=AbC?x` as written and then loses `/openlink`. `acme.example.org` is no match,
// since ".org/x" does not begin with a slash, question mark or hash. A path starting with two
// slashes counts as administration and is refused for the client.
test.each([
  ['zedozidaroraza://content/news', '/content/news'],
  [`corvantel-${App.appId}://content/news`, '/content/news'],
  ['/OpenLink/Content/Page?ID=AbC?x', '/content/page?ID=AbC?x'],
  ['HTTPS://ACME.EXAMPLE', '/'],
  ['https://acme.example/Content?a=B', '/content?a=B'],
  ['https://acme.example?a=B', '/?a=B'],
  ['https://acme.example.org/x', null],
  [`${location.origin}/content`, '/content'],
  ['/admin/users', null],
  ['//host/path', null],
  ['/x/api/media', null],
  ['/external/redirect.html', null],
  ['mailto:a@b.de', null],
  ['', null],
])('the in-app path of %s is %s', (address, path) => {
  expect(parseInternalLink(null, address)).toBe(path);
});

test('each component keeps to its own pages, unless told otherwise', () => {
  expect(parseInternalLink(null, '/admin/users', true)).toBe('/admin/users');
  we.component = 'admin';
  expect(parseInternalLink(null, '/admin/users')).toBe('/admin/users');
  expect(parseInternalLink(null, '/content/x')).toBeNull();
});

// The order of attributes matters in the comparison: existing ones keep their place, and new ones
// follow as they are set, `class` first.
test.each([
  ['href="/content" target="_blank" rel="x"', 'href="/content" class="clickable internal-link"'],
  ['href="#a" class="external-link"', 'href="#a" class="clickable internal-link"'],
  [
    'href="https://a.example" rel="nofollow"',
    'href="https://a.example" rel="nofollow noreferrer noopener" class="clickable external-link" target="_blank"',
  ],
  [
    'href="https://a.example" target="_self"',
    'href="https://a.example" target="_self" class="clickable external-link" rel="noopener"',
  ],
  ['name="a"', 'name="a"'],
])('a rendered link with %s', (attributes, expected) => {
  // Set for all rows, but it only spares links with the target `_self` the `noreferrer`.
  FlagMgr.setDeployedFlags(['ALLOW_LINKS_WITH_REFERRER']);
  const box = document.createElement('div');
  box.innerHTML = `<a ${attributes}></a>`;
  sanitizeLinkElAttributes(box.firstElementChild as Element);
  expect(box.innerHTML).toBe(`<a ${expected}></a>`);
});

// Line breaks and tabs inside the scheme and control characters before it do not hide it. In a
// query the same word is harmless text, and the address comes back unchanged.
test.each([
  ['JavaScript:alert(1)', '#'],
  [' \u0001java\n\tscript:alert(1)', '#'],
  ['https://a.example/?javascript:', 'https://a.example/?javascript:'],
])('%j is opened as %s', (address, expected) => {
  expect(sanitizeURL(address)).toBe(expected);
});

test('tells links to a place on this page', () => {
  // The hash ends at the next slash, so the rest of `#/content/x` belongs to the link.
  expect(splitAnchorLink('#/content/x')).toEqual({ link: '/content/x', hash: '#' });
  expect(splitAnchorLink('/page#part')).toEqual({ link: '/page', hash: '#part' });
  expect(isLocalAnchorLink('#top')).toBe(true);
  // Paths are compared with their case, so the lower-cased one matches only if the page's own path
  // has no capitals.
  expect(isLocalAnchorLink(`${location.pathname.toLowerCase()}#top`)).toBe(
    location.pathname === location.pathname.toLowerCase(),
  );
  expect(isLocalAnchorLink('/other#top')).toBe(false);
  expect(isLocalAnchorLink('/other')).toBe(false);
});

test('embedded views keep their mode when they link elsewhere', () => {
  // Outside of an embedded view even an explicit mode is ignored.
  expect(getEmbedModeLink('https://a.example/b', 'x')).toBe('https://a.example/b');
  uiState.embedMode = 'sharepoint';
  expect(getEmbedModeLink('https://a.example/b?c=d')).toBe('https://a.example/b?c=d&embedMode=sharepoint');
  // Everything from `photo-view` on is dropped, and the given mode takes precedence over the
  // current one.
  expect(getEmbedModeLink('https://a.example/b/photo-view/2', 'x')).toBe('https://a.example/b/?embedMode=x');
  expect(withHost('/settings?a=b')).toBe(`${location.origin}/settings?a=b&embedMode=sharepoint`);
  // The hook after each test does not reset this one.
  uiState.embedMode = '';
});
