/*
 * Checks the addresses and texts with which a post leaves the client. Small helpers build a
 * PostModel and read a link's parameters back, so the expectations compare readable values instead
 * of encoded strings. Texts and the web address are mocked before each test, which makes the
 * results independent of language and server.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { reach } from '@/core/registry';
import { PostModel } from '@/news/model/PostModel';
import type { PostLocalization, PostRecord } from '@/news/model/records';
import { createShareUrl, shareContent, shareInfoNative, shareLinks, shareSubject } from './shareLinks';

const HOME = location.origin;
const OWN = `${HOME}/openlink/content/news/post/p1`;
const OUTSIDE = 'https://magazine.example/pumps';

// A text key comes back with a colon behind it, so `post.title.update.prefix:Ada & Co` shows both
// the key that was asked for and what was appended to it.
beforeEach(() => {
  vi.spyOn(i18n, 'get').mockImplementation((key: string) => `${key}:`);
  vi.spyOn(reach('we.authMgr'), 'getWebURL').mockReturnValue(HOME);
});
afterEach(() => vi.restoreAllMocks());

/**
 * `fields` is spread last, so a test can replace the defaults, such as the content type
 * `articles`.
 */
const post = (content: PostLocalization, fields: Partial<PostRecord> = {}) =>
  new PostModel({
    id: 'p1',
    entityType: 'post',
    contentType: 'articles',
    contents: { en_US: content },
    ...fields,
  });

/**
 * searchParams decodes exactly once, so a text that was encoded twice would still show percent
 * signs. A missing link falls back to an empty string, on which `new URL` throws, and the test
 * fails.
 */
const parametersOf = (link = '') => Object.fromEntries(new URL(link).searchParams);

test('an address of the app says where it was shared; any other stays as it is', () => {
  // Both utm values are there already and must be replaced, not added a second time; `page` must
  // survive.
  const address = `${OWN}?utm_source=in-app&utm_medium=feed&page=2`;
  expect(parametersOf(createShareUrl(address, 'x'))).toEqual({
    utm_source: 'x',
    utm_medium: 'sharing',
    page: '2',
  });
  expect(createShareUrl(`${OUTSIDE}?a=1`, 'x')).toBe(`${OUTSIDE}?a=1`);
});

// Each row holds a name, the post, the author, and the expected subject and content. The author's
// `&` must come through the way into markup and back, and a picture has its title as content even
// though it has a text.
test.each<[string, PostModel, string | undefined, string, string]>([
  [
    'characters',
    post({ title: 'Q&amp;A 24/7', teaser: '<p>5 &lt; 6 &amp; “so”</p>' }),
    undefined,
    'Q&A 24/7',
    '5 < 6 & “so”',
  ],
  ['no teaser', post({ title: 'T', content: '<p>One</p><p>two.</p>' }), undefined, 'T', 'One two.'],
  [
    'an update',
    post(
      { content: '<p>Dry &amp; open</p><div class="media-box"><img src="/a.jpg"></div>' },
      { contentType: 'updates' },
    ),
    'Ada & Co',
    'post.title.update.prefix:Ada & Co',
    'Dry & open',
  ],
  [
    'an update without its author',
    post({}, { contentType: 'updates' }),
    undefined,
    'post.title.update.prefix:',
    '',
  ],
  ['a picture', post({ title: 'Fog', content: 'x' }, { contentType: 'pictures' }), undefined, 'Fog', 'Fog'],
])('%s: texts leave the client as people read them', (_what, shared, author, subject, content) => {
  expect([shareSubject(shared, author), shareContent(shared)]).toEqual([subject, content]);
});

test('the networks get the post with its texts, each encoded once', () => {
  // The 30 words take 150 characters: more than the 100 that X gets, less than the 256 for
  // LinkedIn. So X ends in the mark after 21 whole words, while LinkedIn keeps the end.
  const shared = post({ title: 'Q&amp;A', teaser: `${'word '.repeat(30)}&amp; end` });
  const link = (id: 'x' | 'linkedin' | 'facebook' | 'email') => shareLinks(shared)?.[id];
  const x = parametersOf(link('x'));
  expect(x.url).toBe(`${OWN}?utm_source=x&utm_medium=sharing`);
  expect(x.text).toMatch(/^(word ){21}\[\.\.\.\]$/);
  expect(parametersOf(link('linkedin'))).toMatchObject({
    title: 'Q&A',
    summary: expect.stringMatching(/& end$/),
  });
  expect(Object.keys(parametersOf(link('facebook')))).toEqual(['u']);
  expect(parametersOf(link('email'))).toEqual({ subject: 'Q&A', body: `post.share.email:${OWN}` });
});

test('a post that leads elsewhere is shared as that address alone', () => {
  // The last part of this address is `pumps` and not the post's id `p1`, so the title must stay
  // out.
  const shared = post({ title: 'T' }, { sharingURLs: { default: OUTSIDE } });
  expect(shareInfoNative(shared)).toEqual({ url: OUTSIDE });
  expect(parametersOf(shareLinks(shared)?.x)).toEqual({ url: OUTSIDE });
  expect(shareInfoNative(post({ title: 'T' }))).toMatchObject({
    url: `${OWN}?utm_source=native-sharing&utm_medium=sharing`,
    subject: 'T',
  });
});
