/*
 * Checks how `PostReferrerMgr` names where a click came from, and how that name travels in
 * addresses as `utm_` parameters. The web address given to `we.authMgr` is the one whose links
 * count as internal, and a stub on `window` supplies the current page.
 */
import { beforeEach, expect, test } from 'vitest';
import { we } from './device';
import { PostReferrerMgr } from './referrer';

we.authMgr = { getWebURL: () => 'https://acme.example' };
const utm = (medium: string) => `utm_source=in-app&utm_medium=${medium}`;

// Put back before each test, because one of them replaces the stub with one that has no page.
beforeEach(() => {
  Object.assign(window, { NavigationMgr: { getPage: () => ({ id: 'archive' }) } });
});

// In the first two rows two ancestors could give the name, and the inner one does. The last row
// has none and falls back to the page's id.
test.each([
  ['<div class="news-feed"><p class="comment"><i></i></p></div>', 'comment'],
  ['<div class="news-feed-wrapper"><p class="news-feed"><i></i></p></div>', 'feed'],
  ['<div class="news-feed-wrapper"><p><i></i></p></div>', 'feedWidget'],
  ['<div class="page search-results"><i></i></div>', 'search'],
  ['<i></i>', 'archive'],
])('a click in %s comes from %s', (html, referrer) => {
  document.body.innerHTML = html;
  PostReferrerMgr.derivePostReferrerFromEvent({ target: document.querySelector('i') });
  expect(PostReferrerMgr.postReferrer).toBe(referrer);
});

test('without a page the referrer is the initial one', () => {
  Object.assign(window, { NavigationMgr: { getPage: () => null } });
  PostReferrerMgr.setPostReferrer('');
  expect(PostReferrerMgr.postReferrer).toBe('initial');
});

// The parameters go after an existing query and before the fragment, and an old `utm_campaign` is
// dropped. Internal addresses become relative, a bare fragment gets the current path, and foreign
// ones come back unchanged.
test.each([
  ['https://acme.example/Content/A?b=c#d', `/Content/A?b=c&${utm('feed')}#d`],
  ['/content?utm_campaign=old', `/content?${utm('feed')}`],
  ['corvantel://content/news', `/content/news?${utm('feed')}`],
  ['#part', `${location.pathname}?${utm('feed')}#part`],
  ['https://other.example/a', 'https://other.example/a'],
  ['mailto:a@b.de', 'mailto:a@b.de'],
])('names the origin in %s', (address, expected) => {
  expect(PostReferrerMgr.addUTMToInternalURL(address, { utm_medium: 'feed' })).toBe(expected);
});

test('names the origin in the links of content, and leaves anchors alone', () => {
  const html = '<a name="top">a</a><a href="/content">b</a><a href="https://other.example/">c</a>';
  expect(
    PostReferrerMgr.addUTMToInternalURLForHTMLContent(html, { utm_medium: 'post', utm_campaign: 'x' }),
  ).toBe(
    `<a name="top">a</a><a href="/content?utm_source=in-app&amp;utm_medium=post&amp;utm_campaign=x">b</a>` +
      '<a href="https://other.example/">c</a>',
  );
  expect(PostReferrerMgr.addUTMToInternalURLForHTMLContent(html)).toBe(html);
});

test('reads the origin of an address', () => {
  // The fragment is not read, so its `utm_term` does not count. In the next address one `utm_`
  // parameter is enough, and source and medium are filled in.
  expect(PostReferrerMgr.derivePostReferrerFromURL('/content?a=b#utm_term=c')).toBeUndefined();
  expect(PostReferrerMgr.derivePostReferrerFromURL('/content?utm_campaign=c')).toEqual({
    utm_source: 'in-app',
    utm_medium: 'direct-link',
    utm_campaign: 'c',
  });
  expect(String(PostReferrerMgr.createReferrerSearchParams('search'))).toBe(utm('search'));
});
