/*
 * Renders small components in a real browser and checks what they show against the query cache and
 * the client store, which the helpers for posts and comments write to. The feed test talks to the
 * sandbox after signing in; later tests put their own answers in place of `fetch`, or write
 * straight into the caches. Mocks and query cache are reset after each test, because several cases
 * use the same post id. Time matters in the comment test, where a late answer has to lose against
 * newer changes.
 */
import { objectId } from '@sandbox/ids';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { i18n } from '@/core/i18n';
import { flattenPages } from '@/core/util/lists';
import '@/auth/session/AuthMgr';
import type { CommentRecord, PostRecord } from '../model/records';
import { usePostAuthor } from './authors';
import { addToThread, keepComment, reloadThread, removeFromThread, usePostComments } from './comments';
import { newsKey } from './keys';
import { NewsApi } from './NewsApi';
import {
  changePost,
  invalidateNewsFeeds,
  keepPosts,
  showPost,
  useNewsPageRecent,
  useNewsPost,
  useShownPost,
} from './posts';

const NEWS_PAGE = objectId('newspage', 1);

beforeAll(async () => {
  await fetch('/sandbox/sign-in?as=employee', { method: 'POST' });
});

afterEach(() => {
  // Gives `fetch`, `i18n.get` and `invalidateQueries` back their real behaviour.
  vi.restoreAllMocks();
  // The author cases share the id `p1`. An entry left by one would be found by the case of the
  // post that is gone, which relies on there being none.
  appQueryClient.clear();
});

function Feed() {
  const { data, error, fetchNextPage } = useNewsPageRecent(NEWS_PAGE, 15, 0);
  const posts = flattenPages(data?.pages);
  // The caption of the button carries the state: 15 after the first page, 30 after the second, or
  // `error`.
  return (
    <>
      <button type="button" onClick={() => fetchNextPage()}>
        {error ? 'error' : posts?.length}
      </button>
      {posts?.[0] && <PostKind id={posts[0].id} />}
    </>
  );
}

const PostKind = ({ id }: { id: string }) => <p>{useNewsPost(id).data?.entityType}</p>;
/**
 * Reads the same post from both places, the query cache first and the client store second, so that
 * a difference between them would show in the text.
 */
const PostTexts = ({ id }: { id: string }) => (
  <p>{JSON.stringify([useNewsPost(id).data?.contents, useShownPost(id, undefined)?.contents])}</p>
);
/**
 * Asks through hooks of its own, so mounting it can start another request for a profile that has
 * failed before.
 */
const Name = () => usePostAuthor('p1').fullName;
/** The link around the name comes with it, and asks for the author itself. */
const Author = () => <p data-author={usePostAuthor('p1').id}>{usePostAuthor('p1').fullName && <Name />}</p>;

test('a feed goes on by its links, and its posts are known to everybody', async () => {
  const asked = vi.spyOn(window, 'fetch');
  const page = await render(<Feed />, { wrapper: AppQueryProvider });
  await expect.element(page.getByRole('button', { name: '15' })).toBeVisible();
  await expect.element(page.getByText('post')).toBeVisible();
  // `PostKind` has shown its post by now, so it was served from the entry that the feed filled
  // while its page arrived. A request of its own would make two calls.
  expect(asked).toHaveBeenCalledOnce();
  await page.getByRole('button').click();
  await expect.element(page.getByRole('button', { name: '30' })).toBeVisible();

  // What the reader changes stays when the feed is shown again from its cached pages.
  const [first] = appQueryClient.getQueriesData<PostRecord>({ queryKey: newsKey('SINGLE_POST') });
  // The query returns pairs of key and data, hence the index 1. No channel list is cached here,
  // which the same beginning of the key would also match.
  const post = { ...(first?.[1] as PostRecord), acknowledgements: { isAcknowledged: true } };
  keepPosts([post]);
  // Unmounting the feed and mounting it again reads the cached pages, for which `onPage` does not
  // run. Otherwise the older copy in the page could overwrite the confirmation.
  await page.rerender(<p />);
  await page.rerender(<Feed />);
  await expect.element(page.getByRole('button', { name: '30' })).toBeVisible();
  expect(appQueryClient.getQueryData(newsKey('SINGLE_POST', post.id))).toEqual(post);
});

test('a feed brings back the original of a translated post only when that has changed', () => {
  const post = (updated: string): PostRecord => ({
    id: 't',
    updated,
    contents: { de_DE: { title: 'Nebel' } },
  });
  const translation = { en_US: { title: 'Fog', translated: true } };
  const original = { href: '/api/posts/t', method: 'GET' };
  const known = () => appQueryClient.getQueryData<PostRecord>(newsKey('SINGLE_POST', 't'))?.contents;
  // The link to the original marks this copy as translated; `keepTranslation` looks for it on the
  // known post.
  keepPosts([{ ...post('1'), contents: translation, links: { original } }]);
  // With `updated` still at 1, the translated `en_US` is laid over the incoming `de_DE`. With 2
  // below, the incoming post is taken as it is.
  keepPosts([post('1')]);
  expect(known()).toHaveProperty('en_US');
  keepPosts([post('2')]);
  expect(known()).not.toHaveProperty('en_US');
});

test('all parts of a post see its translation, the way back, and a confirmation', async () => {
  const written: PostRecord = { id: 's', updated: '1', contents: { ar_SA: { title: 'ضباب' } } };
  const translated = { ...written, contents: { en_US: { title: 'Fog', translated: true } } };
  const shows = ({ contents }: PostRecord) =>
    expect.element(page.getByText(JSON.stringify([contents, contents]), { exact: true })).toBeVisible();
  // `showPost` replaces an entry in the query cache but creates none, so the post has to be known
  // first.
  keepPosts([written]);
  const page = await render(<PostTexts id="s" />, { wrapper: AppQueryProvider });
  showPost({ ...translated, links: { original: { href: '/api/posts/s', method: 'GET' } } });
  await shows(translated);
  changePost('s', { acknowledgements: { isAcknowledged: true } });
  await shows(translated);
  // The `updated` value is the same as before, so `keepPosts` would hold on to the translation
  // here. `showPost` takes the post as handed over, which makes the way back possible.
  showPost(written);
  await shows(written);
});

test('posts that new ones have moved to the next page stand in the feed once', () => {
  const pages = [
    [{ id: 'a' }, { id: 'b' }],
    [{ id: 'b' }, { id: 'c' }],
  ].map((data) => ({ data }));
  expect(flattenPages(pages)?.map(({ id }) => id)).toEqual(['a', 'b', 'c']);
});

const Thread = () => (
  <p>
    {flattenPages(usePostComments('p').data?.pages)
      ?.map(({ id }) => id)
      .join()}
  </p>
);

test('an answer that was on its way takes back no comment that was written, corrected or deleted meanwhile', async () => {
  // A parent of type `post` and the root `p` lead `threadKey` to the very list that `Thread`
  // shows.
  const comment = (id: string, text = id): CommentRecord => ({ id, text, parentType: 'post', rootID: 'p' });
  const before = [comment('a'), comment('b')];
  const late = Promise.withResolvers<Response>();
  vi.spyOn(window, 'fetch')
    .mockResolvedValueOnce(Response.json({ data: before, total: 2 }))
    .mockReturnValueOnce(late.promise);
  const page = await render(<Thread />, { wrapper: AppQueryProvider });
  await expect.element(page.getByText('a,b')).toBeVisible();
  const answer = reloadThread(comment('a'));
  // The reload must have left before the changes below, or its answer would not be older than they
  // are.
  await vi.waitFor(() => expect(window.fetch).toHaveBeenCalledTimes(2));
  const askedAt = Date.now();
  // Times are compared in milliseconds. Waiting for the next one puts the changes clearly after
  // the request.
  await vi.waitUntil(() => Date.now() > askedAt);
  addToThread(comment('new'));
  removeFromThread(comment('b'));
  keepComment(comment('a', 'corrected'));
  late.resolve(Response.json({ data: before, total: 2 }));
  await answer;
  // The late answer alone would give `a,b`. The exact match matters, as `new,a,b` also contains
  // the wanted text.
  await expect.element(page.getByText('new,a', { exact: true })).toBeVisible();
  // The thread prints ids alone, so the corrected text has to be looked up in the comment's own
  // entry.
  expect(appQueryClient.getQueryData(newsKey('SINGLE_COMMENT', 'a'))).toMatchObject({ text: 'corrected' });
});

/**
 * An id that is not listed, such as `gone`, is answered with 404.
 */
const PROFILES: Record<string, object> = {
  known: { firstName: 'Ada', lastName: 'Lind' },
  nameless: { firstName: null, lastName: null },
};

test.each<[string, Partial<PostRecord> | null, string]>([
  ['a colleague', { authorID: 'known' }, 'Ada Lind'],
  ['a colleague without names', { authorID: 'nameless' }, 'someone'],
  ['nobody any more', { authorID: 'gone' }, 'user.deleted'],
  ['the demo', { source: { type: 'demo', name: 'x' } }, 'user.demo'],
  ['a magazine', { source: { name: 'Home & Energy' } }, 'Home & Energy'],
  ['an unknown source', {}, 'rendering.source.external'],
  ['a post that is gone', null, 'rendering.source.external'],
])('%s is named as the author', async (who, fields, name) => {
  // Texts come back as their keys, so the expected names do not depend on a language.
  vi.spyOn(i18n, 'get').mockImplementation((key: string) => key);
  vi.spyOn(window, 'fetch').mockImplementation(async (input) => {
    const id = (input instanceof Request ? input.url : String(input)).split('/public/')[1] ?? '';
    const names = PROFILES[id];
    return names ? Response.json({ id, ...names }) : Response.json({}, { status: 404 });
  });
  // Without fields the post is not cached, and asking for it yields 404. The name of the unknown
  // source then stands in.
  if (fields) keepPosts([{ id: 'p1', ...fields }]);
  const page = await render(<Author />, { wrapper: AppQueryProvider });
  await expect.element(page.getByText(name)).toBeVisible();
  // Only colleagues have a profile to lead to.
  const isColleague = /^a colleague/.test(who);
  // React leaves out an attribute that is undefined. A deleted profile gives no id, whereas a
  // profile that failed to load would keep it and be called `someone`.
  expect(page.getByText(name).element().hasAttribute('data-author')).toBe(isColleague);
});

const ada = async () => Response.json({ id: 'known', firstName: 'Ada', lastName: 'Lind' });
const refuse = async () => Response.json({}, { status: 403 });

test.each([
  ['a lost connection', () => Promise.reject(new TypeError('Failed to fetch')), ada, 'Ada Lind'],
  ['a failing platform', async () => Response.json({}, { status: 500 }), ada, 'Ada Lind'],
  ['a refusal', refuse, refuse, 'someone'],
])('%s makes nobody a former colleague', async (_what, first, next, name) => {
  vi.spyOn(i18n, 'get').mockImplementation((key: string) => key);
  // The answer set for one call goes first, whatever the order of the chain; later calls get
  // `next`.
  const asked = vi.spyOn(window, 'fetch').mockImplementation(next).mockImplementationOnce(first);
  keepPosts([{ id: 'p1', authorID: 'known' }]);
  const page = await render(<Author />, { wrapper: AppQueryProvider });
  await expect.element(page.getByText(name)).toBeVisible();
  await vi.waitFor(() => expect(appQueryClient.isFetching()).toBe(0));
  expect(asked.mock.calls.length).toBeLessThan(4);
});

test('the feeds are renewed one kind after the other', async () => {
  const kinds: unknown[] = [];
  vi.spyOn(appQueryClient, 'invalidateQueries').mockImplementation(async (filters) => {
    kinds.push(filters?.queryKey?.join());
  });
  await invalidateNewsFeeds();
  // The second key is the longer one of the channel lists. `news,posts` alone would load single
  // posts again, too.
  expect(kinds).toEqual(['news,dashboard', 'news,posts,channel', 'news,recent']);
});

test('lists ask for what their callers leave open', async () => {
  // A new response for each call, since a body can be read once.
  const asked = vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json({}));
  const api = new NewsApi();
  await api.getCommentLikes('c');
  await api.getUserComments('u');
  await api.getPostComments('p', { limit: 5 });
  await api.getClientNewsPagePosts('n', { postType: ['articles', 'pictures'] });
  await api.getChannels('');
  // Unescaped, the URL parser would fold `p/../x` into `x` and address another post.
  await api.setPostLiked('p/../x', false);
  const paths = asked.mock.calls.map(([input]) => {
    const url = new URL(input instanceof Request ? input.url : String(input));
    return url.pathname + url.search;
  });
  expect(paths).toEqual([
    '/api/comments/c/likes?limit=0&offset=0',
    '/api/users/u/comments?limit=10&offset=0',
    '/api/articles/p/comments?limit=5',
    '/api/client/newspages/n/posts?postType=articles&postType=pictures',
    '/api/branch/channels',
    '/api/posts/p%2F..%2Fx/likes',
  ]);
  expect(api.getAcknowledgementsCSVLink('')).toBe('');
});
