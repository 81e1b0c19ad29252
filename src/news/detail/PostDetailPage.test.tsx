/*
 * Renders the whole post page in a browser, with window.fetch replaced, and checks what a reader
 * sees. Each test queues replies through answerWith, opens the page and waits for visible text
 * before it looks at calls or caches. The tests share one post id, so the query cache and the
 * store are emptied after each of them. The expected texts are translation keys, as the page shows
 * these here in place of wording. The last table tests getPostTitle directly, without a page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { cleanup, render } from 'vitest-browser-react';
import { api } from '@/api/legacy/operations';
import { appQueryClient } from '@/api/query/client';
import { clearPostCache, clientStore } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { SessionInfo } from '@/auth/session/types';
import { UnreadsMgr } from '@/auth/unreads';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { AnalyticsMgr } from '@/core/tracking';
import { AppProviders } from '@/design/shared/AppProviders';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import type { PostRecord } from '../model/records';
import { getPostTitle } from './getPostTitle';
import { PostDetailPage } from './PostDetailPage';

const id = 'a1b2c3d4e5f6a1b2c3d4e5f6';

/**
 * The base for the tests, which spread it and override single fields. It can be confirmed and is
 * not yet, so the button appears in each composition.
 */
const post: PostRecord = {
  id,
  contentType: 'articles',
  contents: { en_US: { title: 'A title', teaser: 'A teaser', content: '<p>A text</p>' } },
  published: '2027-01-01T10:00:00Z',
  source: { name: 'A source', externalLink: 'https://source.example/' },
  acknowledgingAllowed: true,
  acknowledgingEnabled: true,
  acknowledgements: { isAcknowledged: false },
};

const fetched = vi.spyOn(window, 'fetch');
const json = (body: object, status = 200) => Response.json(body, { status });

/** The post's replies one after the other, the last one again and again. */
function answerWith(...replies: Response[]): void {
  fetched.mockReset();
  fetched.mockImplementation(async () => {
    // Replies go by the order of calls, not by address. With two of them, the first call removes
    // one from the list; the single one left then serves every later call.
    const [reply] = replies.length > 1 ? replies.splice(0, 1) : replies;
    // The body of a Response can be read only once, so the kept reply is handed out as a copy.
    return (reply as Response).clone();
  });
}

const track = vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();

beforeEach(() => {
  track.mockClear();
  vi.spyOn(UnreadsMgr, 'markPostAsRead').mockReset().mockResolvedValue();
});

afterEach(async () => {
  // A page that is still there would load its post again.
  await cleanup();
  // Otherwise the next test could find this post in the cache and never use its own replies.
  appQueryClient.clear();
  clientStore.dispatch(clearPostCache());
});

const open = () =>
  render(
    <AppProviders>
      <RouteParameters value={{ id }}>
        <PostDetailPage />
      </RouteParameters>
    </AppProviders>,
  );

test.each<[PostRecord['contentType'], string[]]>([
  ['articles', ['A title', 'A teaser', 'A text', 'post.external-link', 'post.acknowledge.action']],
  ['pictures', ['A title', 'post.acknowledge.action']],
  ['updates', ['A source', 'A text', 'post.acknowledge.action', 'post.external-link']],
])('%s show their parts in order', async (contentType, parts) => {
  answerWith(json({ ...post, contentType }));
  const page = await open();
  await expect.element(page.getByText('post.acknowledge.action')).toBeVisible();
  const text = page.container.querySelector('article')?.textContent ?? '';
  // A missing part yields -1. At the front, as in [-1, 5, 9], it would still pass as sorted, which
  // is why the second expectation is needed.
  const positions = parts.map((part) => text.indexOf(part));
  expect(positions).toEqual([...positions].sort((a, b) => a - b));
  expect(positions).not.toContain(-1);
});

const channelID = 'c1b2c3d4e5f6a1b2c3d4e5f6';

// Each inner array is one expected call, with the post id before the channel id. The case without
// a session runs last, so the tests after it start signed out.
test.each<[string, SessionInfo | null, object[]]>([
  ['somebody signed in', { user: { id: 'u1' } }, [[id, channelID]]],
  ['nobody else', null, []],
])('an open post counts as read for %s', async (_who, session, read) => {
  AuthMgr.setSessionInfo(session);
  answerWith(json({ ...post, channelID }));
  const page = await open();
  await expect.element(page.getByText('A text')).toBeVisible();
  await vi.waitFor(() => expect(vi.mocked(UnreadsMgr.markPostAsRead).mock.calls).toEqual(read));
});

test('the kind of a post may be known to its channel alone', async () => {
  // The first reply is the post without a kind, the second its channel. Swapped, the page would
  // get a channel for a post.
  answerWith(
    json({ ...post, contentType: undefined, channelID }),
    json({ id: channelID, contentType: 'updates' }),
  );
  const page = await open();
  // Only updates begin with who wrote them.
  await expect.element(page.getByRole('heading', { name: 'A source' })).toBeVisible();
});

test('a post stays while it cannot be loaded again, and counts as shown once', async () => {
  answerWith(json(post), json({ type: 'InternalServerErrorException' }, 500));
  const page = await open();
  await expect.element(page.getByText('A text')).toBeVisible();
  // Resuming the app runs the page's refresh, which fetches the post a second time and meets the
  // 500.
  AppLifecycleMgr.executeResumeCallbacks();
  // Other requests go through the same mock, so only addresses ending in this post's id are
  // counted.
  const askedForPost = () =>
    fetched.mock.calls.filter(([address]) => String(address).endsWith(`/posts/${id}`));
  await vi.waitFor(() => expect(askedForPost()).toHaveLength(2));
  // Waits until the failure has settled; checked earlier, the text might only be there because the
  // second answer was still on its way.
  await vi.waitFor(() => expect(appQueryClient.isFetching()).toBe(0));
  await expect.element(page.getByText('A text')).toBeVisible();
  expect(track.mock.calls.filter(([event]) => event === 'ShowArticle')).toHaveLength(1);
});

test('a post that cannot be loaded at all can be asked for again', async () => {
  answerWith(json({ type: 'NotFoundException' }, 404), json(post));
  const page = await open();
  await page.getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(page.getByText('A text')).toBeVisible();
});

test('a confirmation that fails can be given again; then the thanks stay where the button was', async () => {
  answerWith(json(post));
  const acknowledge = vi.spyOn(api, 'acknowledgePost');
  acknowledge.mockRejectedValueOnce({ type: 'req-abort-by-user' });
  acknowledge.mockResolvedValueOnce({ isAcknowledged: true });
  const page = await open();
  const button = page.getByRole('button', { name: 'post.acknowledge.action' });
  // The first click is rejected. The second finds the button by the same name, so it also shows
  // that the label did not change to thanks after a failure.
  await button.click();
  await button.click();
  expect(acknowledge).toHaveBeenCalledTimes(2);
  await expect.element(page.getByText('post.acknowledge.done')).toBeVisible();
  // Confirms that the answer reached the cached post, not just the label.
  expect(
    appQueryClient.getQueryData<PostRecord>(['news', 'posts', id])?.acknowledgements?.isAcknowledged,
  ).toBe(true);
});

// The columns are changes to the post, the title passed in, and the result. Without a passed title
// the post's own is used, so the first row reads kind, separator, title; an empty string leaves
// the kind alone. Updates show no title, an unknown kind shows only the title.
test.each<[Partial<PostRecord>, string | undefined, string]>([
  [{}, undefined, 'post.title.articlepost.title.collection.separatorA title'],
  [{}, '', 'post.title.article'],
  [{ contentType: 'updates' }, undefined, 'post.title.update'],
  [{ contentType: undefined }, undefined, 'A title'],
  [{ contentType: 'links' as never }, undefined, 'A title'],
  [{ contents: undefined }, undefined, ''],
])('the title of %j with %j', (changes, title, expected) => {
  // An explicit undefined in the changes overrides the base, so that { contentType: undefined }
  // really removes the kind.
  expect(getPostTitle({ ...post, ...changes }, title)).toBe(expected);
});
