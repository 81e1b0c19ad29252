/*
 * Opens the hashtag page in a browser with fetch replaced and waits for what the reader would see.
 * Each test puts its answers into one shared table, and the fake fetch looks into it at every
 * request, so the table has to be filled before the page is opened. The cases cover paging, the
 * channel name of a post, and the difference between finding nothing and failing.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AppProviders } from '@/design/shared/AppProviders';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { HashtagExplorePage } from './HashtagExplorePage';

/**
 * An empty link makes a page without an address; left out, the link is built from the name.
 */
const item = (name: string, link = `/content/page/${name}`) => ({
  id: name,
  title: name,
  updatedAt: '2027-01-01T10:00:00Z',
  breadcrumbs: [{ title: name, link }],
});
const EMPTY = { data: [], total: 0 };

type Replies = Record<string, object | undefined>;

/** By source type, and by cursor behind the first page. Without an answer the request fails. */
let replies: Replies;

beforeEach(async () => {
  // The old page goes before its results do. Every test opens the same hashtag, so results left in
  // the cache could answer in place of the new replies.
  await cleanup();
  appQueryClient.clear();
  vi.spyOn(window, 'fetch').mockImplementation(async (input) => {
    const query = new URL(input instanceof Request ? input.url : String(input)).searchParams;
    // A missing parameter becomes the text "null" in the key, and there the channel request finds
    // its reply. Source type page with cursor next gives pagenext.
    const reply = replies[`${query.get('sourceType')}${query.get('cursor') ?? ''}`];
    return Response.json(reply ?? { type: 'InternalServerErrorException' }, { status: reply ? 200 : 500 });
  });
});

const open = () =>
  render(
    <AppProviders>
      <RouteParameters value={{ hashtag: 'wind' }}>
        <HashtagExplorePage />
      </RouteParameters>
    </AppProviders>,
  );

const cards = () =>
  page
    .getByRole('link')
    .elements()
    .map((link) => link.textContent);
const nothing = () => page.getByText('hashtags.explore-page.empty.heading');

test('pages without an address have no card; the rest comes with its cursor', async () => {
  replies = {
    post: EMPTY,
    page: { data: [item('a'), item('b', ''), item('c')], total: 4, cursor: 'next' },
    pagenext: { data: [item('d')], total: 4 },
  };
  await open();
  await expect.poll(cards).toEqual(['a', 'c']);
  await page.getByRole('button', { name: 'feed.load-more' }).click();
  await expect.poll(cards).toEqual(['a', 'c', 'd']);
  // The second reply brings no cursor, so nothing is left to load.
  await expect.element(page.getByRole('button', { name: 'feed.load-more' })).not.toBeInTheDocument();
});

test('a post names its channel, of which a hit tells only the id', async () => {
  const post = { id: 'p', entityType: 'post', contentType: 'articles', channelId: 'c' };
  const channel = { id: 'c', config: { localization: { en_US: { title: 'Our channel' } } } };
  // The channel is asked for by its address alone.
  replies = { post: { data: [post], total: 1 }, page: EMPTY, null: channel };
  await open();
  await expect.element(page.getByRole('link', { name: 'Our channel' })).toBeVisible();
});

test.each<[string, Replies, boolean]>([
  ['both sections are empty', { post: EMPTY, page: EMPTY }, true],
  ['one of them has failed', { post: EMPTY }, false],
])('when %s, nothing found: %s', async (_case, answers, isShown) => {
  replies = answers;
  await open();
  // The empty state is also hidden while requests run: without this wait the case that expects
  // false would pass too early.
  await expect.poll(() => appQueryClient.isFetching()).toBe(0);
  await expect.poll(() => nothing().elements().length > 0).toBe(isShown);
});
