/*
 * Checks the channel, post and feed models and the cache against small records built by two
 * helpers. Flags, device state, session and cache are shared by the whole module, so each test
 * starts from the language set beforehand, and what it changes is put back afterwards, partly in
 * the common cleanup and partly in the test itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clientStore, selectPost } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { ChannelModel } from './ChannelModel';
import { cacheMgr } from './cacheMgr';
import { FeedPostModel } from './FeedPostModel';
import { PostModel } from './PostModel';
import type { ChannelRecord, PostLocalization, PostRecord } from './records';

/**
 * 800 by 400 gives the aspect ratio of 2 expected further down.
 */
const PICTURE =
  '<img src="https://media.corvantel.example/a/image/upload/v1/a.jpg" width="800" height="400">';
/**
 * 70 times 5 characters less the last space make 349, more than both teaser limits of 300 and 150.
 */
const WORDS = 'word '.repeat(70).trim();

const post = (fields: Partial<PostRecord> = {}): PostRecord => ({ id: 'p1', entityType: 'post', ...fields });
/**
 * The fields come last, so a test can replace the content type `articles`.
 */
const texts = (content: PostLocalization, fields: Partial<PostRecord> = {}) =>
  post({ contents: { en_US: content }, contentType: 'articles', ...fields });

beforeEach(() => {
  i18n._setLanguages({ lang: 'en', clientLang: 'en', branchDefault: 'de', clientDefault: 'en' });
});

afterEach(() => {
  vi.restoreAllMocks();
  Object.assign(we, { compact: false, touch: false });
  FlagMgr.setDeployedFlags([]);
  cacheMgr.cleanPosts();
});

test('a post without anything but its id has empty texts and no answers', () => {
  // The title is a number on purpose: a value that is no string has to end as an empty text.
  const model = new PostModel(post({ contents: { en_US: { title: 7 as never } } }));
  expect(model).toMatchObject({
    title: '',
    content: '',
    image: undefined,
    commentCount: 0,
    likedByMe: false,
    isAcknowledged: false,
    channelTitle: '',
    primaryMediaLayout: 'big-first',
    rawLink: '/content/news/post/p1',
    channelLink: undefined,
    authorLink: undefined,
  });
});

test('texts come clean, in the language of the reader or else in the first there is', () => {
  // French stands first here, yet the English reader gets `en_US`. In the next record neither
  // language fits, and French wins although Dutch is written first.
  const contents = { fr_FR: { title: 'Un' }, en_US: { title: 'One <b>two</b><script>x</script>' } };
  expect(new PostModel(post({ contents })).title).toBe('One two');
  expect(new PostModel(post({ contents: { nl_NL: { title: 'Een' }, fr_FR: { title: 'Un' } } })).title).toBe(
    'Un',
  );
  // Reading `authorLink` cleans this object in place, so the second model starts from a record
  // already cleaned and must come to the same name.
  const source = { name: '<i>Paper</i>', externalLink: 'javascript:alert(1)' };
  expect(new PostModel(post({ source })).authorLink).toBe('#');
  expect(new PostModel(post({ source })).source?.name).toBe('Paper');
});

// An answer counts only where confirming is both allowed and enabled. There, a missing answer
// counts as confirmed, and only an explicit `false` does not.
test.each<[Partial<PostRecord>, boolean]>([
  [{}, false],
  [{ acknowledgements: { isAcknowledged: true } }, false],
  [{ acknowledgingAllowed: true, acknowledgingEnabled: true }, true],
  [
    { acknowledgingAllowed: true, acknowledgingEnabled: true, acknowledgements: { isAcknowledged: false } },
    false,
  ],
])('%o is acknowledged: %s', (fields, isAcknowledged) => {
  expect(new PostModel(post(fields)).isAcknowledged).toBe(isAcknowledged);
});

test('visitors of the public area are not asked to confirm', () => {
  App.isPublic = true;
  const fields = { acknowledgingAllowed: true, acknowledgingEnabled: true };
  // Destructuring runs the getters while the flag is set. It is reset before the expectation, so
  // that a failure cannot carry it into other tests.
  const { canAcknowledge, hasBadges } = new PostModel(post(fields));
  App.isPublic = false;
  expect([canAcknowledge, hasBadges]).toEqual([false, false]);
});

test('an update keeps its media apart from its text', () => {
  const model = new PostModel(
    texts({ content: `<p>Hello</p>${PICTURE}${PICTURE}` }, { contentType: 'updates' }),
  );
  expect(model.mediaBox).toMatchObject([{ type: 'image', aspectRatio: 2 }, { type: 'image' }]);
  expect(model.content).toBe('<p>Hello</p>');
  // `toBe` asks for the identical object: the split is remembered per record as long as text and
  // limit stay the same.
  expect(model._getSplitUpdateContent()).toBe(model._getSplitUpdateContent());
  // Updates may also carry their pictures inside boxes; the box has to vanish with its content,
  // before and behind the text.
  const box = `<div class="media-box">${PICTURE}</div>`;
  const older = texts({ content: `${box}<p>Hello</p>${box}` }, { contentType: 'updates' });
  expect(new PostModel(older).content).toBe('<p>Hello</p>');
});

// The link loses its class and style, an unknown block leaves only its text, an image block leaves
// nothing, and a mention passes unchanged.
test.each([
  [
    '<a href="https://a.example/" style="position:fixed;inset:0" class="page">Hi</a>',
    '<a href="https://a.example/">Hi</a>',
  ],
  ['<embedded-block url="https://a.example/">Hi</embedded-block>', 'Hi'],
  ['<image-block src="https://a.example/a.png" style="position:fixed"></image-block>', ''],
  [
    '<mention-block user-id="1" label="@Ada"></mention-block>',
    '<mention-block user-id="1" label="@Ada"></mention-block>',
  ],
])('whoever may write updates neither covers the page nor brings another: %s', (content, shown) => {
  const update = texts({ content: `<p dir="rtl">${content}</p>` }, { contentType: 'updates' });
  // Both models share the remembered split here, as the text is shorter than the feed's limit of
  // 20,000. The teaser takes a further step through `stripTags`, hence its own check below.
  for (const model of [new PostModel(update), new FeedPostModel(update)]) {
    expect(model.content).toBe(`<p dir="rtl">${shown}</p>`);
  }
  expect(new FeedPostModel(update).teaser).toBe(`<p dir="rtl">${shown}</p>`);
});

test('a picture without a text shows its title', () => {
  // With the flag on, the content is tried first; being empty, it gives way to the title.
  FlagMgr.setDeployedFlags(['hashtags']);
  expect(new PostModel(texts({ title: 'Fog', content: '' }, { contentType: 'pictures' })).content).toBe(
    'Fog',
  );
});

test('links keep the address’s own parameters and name the new origin', () => {
  const before = location.href;
  // The old campaign tells the two links apart: `getLink` drops it for the new origin, while the
  // channel link takes the query as it is.
  history.replaceState(null, '', '?x=1&utm_campaign=old');
  const model = new PostModel(post({ contentType: 'updates', channelID: 'c1' }));
  expect(model.getLink({ utm_medium: 'feed' })).toBe(
    '/content/news/update/p1?x=1&utm_source=in-app&utm_medium=feed',
  );
  expect(model.channelLink).toBe('/content/news/archive/c1/updates/0?x=1&utm_campaign=old');
  history.replaceState(null, '', before);
});

test('a feed shows its own texts, shortened behind a word', () => {
  const record = texts({ title: 'Long', feedTitle: 'Short', teaser: WORDS, feedTeaser: `<p>${WORDS}</p>` });
  const wide = new FeedPostModel(record);
  expect(wide.title).toBe('Short');
  // 300 characters are exactly 60 words with their spaces, and the word that begins there is still
  // finished. On a compact device the same holds for 30 words, or 150 characters.
  expect(wide.teaser).toBe(`${'word '.repeat(60)}word [...]`);
  we.compact = true;
  // A new model is needed, since the teaser length is fixed in the constructor.
  expect(new FeedPostModel(record).teaser).toHaveLength(150 + 'word [...]'.length);
  // Still on the compact device, but updates keep the limit of 300, so 200 characters stay whole.
  const update = texts({ content: `<p>${WORDS.slice(0, 200)}</p>` }, { contentType: 'updates' });
  expect(new FeedPostModel(update).teaser).toBe(`<p>${WORDS.slice(0, 200)}</p>`);
});

test('a card counts all pictures of an update, however much room their markup takes', () => {
  // 90 pictures with 300 characters of alternative text each exceed 27,000 characters. The count
  // is right only because media are gathered from the whole markup, and the cut at 20,000 comes
  // after they are taken out of the text.
  const pictures = Array.from({ length: 90 }, () => PICTURE.replace('<img', `<img alt="${'a'.repeat(300)}"`));
  const update = texts({ content: `<p>Hello</p>${pictures.join('')}` }, { contentType: 'updates' });
  const card = new FeedPostModel(update);
  expect([card.mediaBox?.length, card.teaser]).toEqual([90, '<p>Hello</p>']);
});

test('of an update with lines without end a feed draws the beginning', () => {
  // About 400,000 characters of markup, of which 20,000 are taken; the bound leaves some room
  // above that.
  const update = texts({ content: `a${'<br>'.repeat(100_000)}` }, { contentType: 'updates' });
  expect(new FeedPostModel(update).teaser.length).toBeLessThan(25_000);
});

// A teaser of 349 characters alone offers nothing more, because with a teaser only the presence of
// a body counts. Without one, length or an inline picture decides, but for updates length alone.
test.each<[string, PostLocalization, Partial<PostRecord>, boolean]>([
  ['a teaser and a body', { teaser: 'a', content: 'b' }, {}, true],
  ['a teaser alone', { teaser: WORDS }, {}, false],
  ['a short body', { content: 'b' }, {}, false],
  ['a short body with a picture', { content: `b${PICTURE}` }, {}, true],
  ['a long body', { content: WORDS }, {}, true],
  ['a short update with a picture', { content: `b${PICTURE}` }, { contentType: 'updates' }, false],
  ['a long update', { content: WORDS }, { contentType: 'updates' }, true],
])('%s offers to read more: %#', (_name, content, fields, expected) => {
  expect(new FeedPostModel(texts(content, fields)).shouldRenderReadMore).toBe(expected);
  // Touch devices come first in the getter and overrule each of the cases.
  we.touch = true;
  expect(new FeedPostModel(texts(content, fields)).shouldRenderReadMore).toBe(false);
});

test('a channel without a list of rights is judged by those of the user', () => {
  AuthMgr.setSessionInfo({ rights: ['CONTENT'] });
  const channel = (rights?: string[]) => new ChannelModel({ id: 'c1', pluginID: 'news', rights });
  // An empty list grants nothing, whereas a missing one falls back to the user's rights.
  expect(channel([]).allowsManagement).toBe(false);
  expect(channel()).toMatchObject({ allowsManagement: true, adminLink: undefined });
  AuthMgr.setSessionInfo({ rights: ['ACCESS_ADMIN'] });
  expect(channel(['CONTENT']).adminLink).toBe('/admin/plugin/news/c1/new');
  // The common cleanup does not reset the session, so it happens here.
  AuthMgr.setSessionInfo({});
});

test('a channel is called as its editors have written it', () => {
  const config = { localization: { en_US: { title: 'R&amp;D &lt;early&gt;' } } };
  expect(new ChannelModel({ id: 'c1', pluginID: 'news', config }).title).toBe('R&D <early>');
});

test('a newer copy of a post reaches whoever holds the earlier one', () => {
  // The likes are missing from the newer post, so the comparison below also shows that old fields
  // do not survive.
  const earlier = { ...post(), likes: { total: 1 } };
  expect(cacheMgr.savePost(earlier)).toBe(earlier);
  const newer = post({ highlighted: true });
  expect(cacheMgr.savePost(newer)).toBe(earlier);
  expect(earlier).toEqual(newer);
  // The store holds the newer object itself, while `savePost` has returned the earlier one with
  // the same contents.
  expect(selectPost(clientStore.getState(), 'p1')).toBe(newer);

  expect(cacheMgr.removePost(post({ id: 'other' }))).toBeNull();
  expect(cacheMgr.removePost(newer)).toBe(true);
  expect(cacheMgr.getPost('p1')).toBeNull();

  // A post without an id of its own is found by its outside id alone.
  const outside = { externalID: 'x' } as PostRecord;
  cacheMgr.savePost(outside);
  expect(cacheMgr.getPost('x')).toBe(outside);
});

test('a remembered channel is a copy without its posts', () => {
  const channel: ChannelRecord = { id: 'c1', pluginID: 'news', articles: { data: [post()], total: 1 } };
  cacheMgr.saveChannel('c1', channel);
  // Changed after saving: a cache that kept the caller's object would show this field below.
  channel.displayAuthor = true;
  expect(cacheMgr.getChannel('c1')).toEqual({ id: 'c1', pluginID: 'news' });
});
