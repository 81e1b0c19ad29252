/*
 * Checks the choice of the first feed and, through ChannelArchivePage, how a feed loads, fails,
 * refreshes and marks posts as read. The page tests queue replies in the order in which the page
 * asks: the channel first, then its posts. Further pages come from a spy on HypermediaLink
 * instead. Texts are expected as their keys.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { HypermediaLink } from '@/api/links';
import { appQueryClient } from '@/api/query/client';
import { answerWith, json, session } from '@/api/test-surroundings';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { AppProviders } from '@/design/shared/AppProviders';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { invalidateNewsFeeds } from '../data/posts';
import { ChannelArchivePage } from './ChannelArchivePage';
import { getInitialFeedType } from './feedType';

Object.assign(session, { getWebURL: () => location.origin });

const preference = vi.spyOn(AuthMgr, 'getFeedTypePreference');
/**
 * Replaced by an empty function, so the tests see the calls while no marker is really processed.
 */
const markAsRead = vi.spyOn(UnreadsMgr, 'markAsRead').mockImplementation(() => {});

// Clearing the mocks forgets their calls but keeps their behaviour. The query cache must go as
// well: the page tests share the channel id "c", and a cached answer would upset the order of the
// replies.
afterEach(() => {
  vi.clearAllMocks();
  appQueryClient.clear();
});

// In the first row the preferred dashboard is not offered, so the first feed on offer wins. In the
// third, dashboard goes first although it is listed second. The last falls back to dashboard with
// nothing on offer.
test.each<[string[], string | undefined, string]>([
  [['posts'], 'dashboard', 'posts'],
  [['posts', 'dashboard'], 'posts', 'posts'],
  [['posts', 'dashboard'], undefined, 'dashboard'],
  [[], undefined, 'dashboard'],
])('a page with the feeds %o, last read as %s, begins with %s', (feedTypes, preferred, type) => {
  preference.mockReturnValue(preferred);
  expect(getInitialFeedType({ id: 'n', feedTypes })).toBe(type);
});

const channel = {
  id: 'c',
  contentType: 'articles',
  config: { localization: { en_US: { title: 'Channel' } } },
  unreadMarker: { ref: 'r', label: '1' },
};
/**
 * The entityType matters: without it FeedTabPanel would count the entry as no post and could show
 * the text for an empty feed.
 */
const post = (id: string) => ({
  id,
  entityType: 'post',
  contentType: 'articles',
  contents: { en_US: { title: `Post ${id}` } },
});
const next = { href: `${location.origin}/next`, method: 'GET' };

const open = (offset: string) =>
  render(
    <AppProviders>
      <RouteParameters value={{ id: 'c', type: 'articles', offset }}>
        <ChannelArchivePage />
      </RouteParameters>
    </AppProviders>,
  );

test('a page of posts that fails keeps those that are there, and can be asked for again', async () => {
  answerWith(json(channel), json({ data: [post('1')], total: 2, links: { next } }));
  const follow = vi.spyOn(HypermediaLink.prototype, 'performPromise');
  follow.mockRejectedValueOnce({ type: 'InternalServerErrorException' });
  follow.mockResolvedValueOnce({ data: [post('2')], total: 2 });
  const page = await open('0');
  await expect.element(page.getByRole('alert')).toHaveTextContent('list.more.failed');
  // One call shows that the list does not try again by itself after a failure; the second answer
  // is left for the click.
  expect(follow).toHaveBeenCalledOnce();
  expect(markAsRead).toHaveBeenCalledWith(channel.unreadMarker);
  await expect.element(page.getByText('Post 1')).toBeVisible();
  await page.getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(page.getByText('Post 2')).toBeVisible();
  // The keyboard goes on at what has come.
  await expect.poll(() => document.activeElement?.closest('article')?.textContent).toContain('Post 2');
});

test('the next page does not end a refresh that is on its way', async () => {
  // Held back by hand, so that the refresh is still under way when the next page is asked for.
  const refreshed = Promise.withResolvers<Response>();
  const replies = [json(channel), json({ data: [post('1')], total: 2, links: { next } }), refreshed.promise];
  vi.spyOn(window, 'fetch').mockImplementation(async () => replies.shift() as Response);
  const follow = vi.spyOn(HypermediaLink.prototype, 'performPromise');
  follow.mockRejectedValueOnce({ type: 'InternalServerErrorException' });
  follow.mockResolvedValue({ data: [post('2')], total: 3 });
  const page = await open('0');
  const again = page.getByRole('button', { name: 'feed.error.reload' });
  await expect.element(again).toBeVisible();
  // Not awaited, as the reply that the refresh needs is resolved further down. The empty queue
  // then proves that its request has gone out before the click.
  void invalidateNewsFeeds();
  await vi.waitFor(() => expect(replies).toEqual([]));
  await again.click();
  refreshed.resolve(json({ data: [post('new'), post('1')], total: 3, links: { next } }));
  // Both must show: "Post new" comes from the refresh alone and would be missing had the click
  // cancelled it, and "Post 2" comes from the next page.
  await expect.element(page.getByText('Post 2')).toBeVisible();
  await expect.element(page.getByText('Post new')).toBeVisible();
});

test('a feed that cannot be loaded says so, and comes when it is asked for again', async () => {
  // Reloading asks for the channel again before the posts, hence its second reply in third place.
  answerWith(json(channel), json({}, 500), json(channel), json({ data: [post('1')], total: 1 }));
  const page = await open('0');
  await page.getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(page.getByText('Post 1')).toBeVisible();
});

test('older posts leave the unread marker alone', async () => {
  answerWith(json(channel), json({ data: [post('1')], total: 1 }));
  // "007" is read as 7, so the channel's marker is not passed on. Waiting for the post comes
  // first, since marking happens once pages are there and an earlier check would prove nothing.
  const page = await open('007');
  await expect.element(page.getByText('Post 1')).toBeVisible();
  expect(markAsRead).not.toHaveBeenCalled();
});

test('a feed without posts says so', async () => {
  // Without a next link there is nothing more to come, which the panel requires before it calls a
  // feed empty.
  answerWith(json(channel), json({ data: [], total: 0 }));
  const page = await open('0');
  await expect.element(page.getByText('contentlist.blank-slate.posts')).toBeVisible();
});
