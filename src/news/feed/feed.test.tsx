/*
 * Browser tests for the news feed, run against real layout, focus and scrolling. Most of them
 * build records with `post`, render them through `show` and then look at the cards in the
 * document. Language, flags, the query cache and the post cache are shared state, so the hooks set
 * up the first and reset the others around each test. Network, navigation and pixel density are
 * replaced where a test depends on them.
 */
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { clientStore, updatePostAcknowledgements } from '@/api/store';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { PostReferrerMgr } from '@/core/referrer';
import { AppProviders } from '@/design/shared/AppProviders';
import type { ImageValue } from '@/media/values';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { keepPosts } from '../data/posts';
import { PostDetailMeta } from '../detail/detailParts';
import { cacheMgr } from '../model/cacheMgr';
import { PostModel } from '../model/PostModel';
import type { ChannelRecord, FeedEntry, PostRecord, PrimaryMediaLayout } from '../model/records';
import { ContentTranslationToggle } from './ContentTranslationToggle';
import { FeedDisplayContext, feedDisplayDefaults } from './contexts';
import { FeedList } from './FeedList';
import { NewsFeedItem } from './NewsFeedItem';
import { sizeFor } from './postImage';
import { PostMetaLine } from './postParts';

/**
 * 800 by 450 is 16 to 9, the same shape as the default media box.
 */
const picture = { original: { url: '/img/favicon.svg', width: 800, height: 450 } };

/**
 * The spread is shallow: a test that passes `contents` replaces the whole default text, including
 * the picture. A field given as `undefined` also overrides its default, which some tests use to
 * drop `contentType`.
 */
const post = (id: string, fields: Partial<PostRecord> = {}): PostRecord => ({
  id,
  entityType: 'post',
  contentType: 'articles',
  contents: { en_US: { title: `Title ${id}`, teaser: 'Teaser', content: 'Body', image: picture } },
  ...fields,
});

/**
 * Kept apart from `show` so that a rerender can wrap new content in the same tree. With a
 * different tree React would mount everything anew, and nothing could be said about elements that
 * stay.
 */
const surround = (content: ReactNode, primaryMediaLayout?: PrimaryMediaLayout) => (
  <AppProviders>
    <FeedDisplayContext value={{ ...feedDisplayDefaults, primaryMediaLayout }}>
      <div className="news-feed">{content}</div>
    </FeedDisplayContext>
  </AppProviders>
);

/**
 * Takes its parameters from `surround`, so the two cannot drift apart.
 */
const show = (...content: Parameters<typeof surround>) => render(surround(...content));

/**
 * Looks the element up again on each call and returns the first card in the document, which for a
 * repost is the outer one. The cast hides a missing card until it is used.
 */
const card = () => document.querySelector('.news-feed-post') as HTMLElement;

// Fixes all four language settings to English, and gives the error text a known wording that the
// test of a missing post can search for.
beforeEach(() => {
  i18n._setLanguages({ lang: 'en', clientLang: 'en', branchDefault: 'en', clientDefault: 'en' });
  i18n.set('post.error', 'Not available');
});

// Several tests use the id `1`. Without emptying both caches, a record kept by one test could be
// picked up by the next one in place of its own.
afterEach(() => {
  vi.restoreAllMocks();
  FlagMgr.setDeployedFlags([]);
  appQueryClient.clear();
  cacheMgr.cleanPosts();
});

// The columns are the fields of the post, its place in the feed, the layout set for the feed and
// the expected classes. Without a feed layout, index 0 is big and index 1 small, unless the post
// asks for `big` itself. Under `big-first` the flag `isFirst` counts and not the index: index 0
// without it is small, index 4 with it is big. A post of type `pictures` stays big even in a
// `minimal` feed.
test.each<[Partial<PostRecord>, { idx?: number; isFirst?: boolean }, PrimaryMediaLayout | undefined, string]>(
  [
    [{}, { idx: 0 }, undefined, 'big-media'],
    [{}, { idx: 1 }, undefined, 'small-media'],
    [{ layout: { primaryMedia: 'big' } }, { idx: 1 }, undefined, 'big-media'],
    [{}, { idx: 0 }, 'big-first', 'small-media'],
    [{}, { idx: 4, isFirst: true }, 'big-first', 'big-media'],
    [{}, { idx: 0 }, 'minimal', 'small-media minimal-post'],
    [{}, { idx: 0 }, 'hidden', 'small-media hidden-media-post'],
    [{ contentType: 'pictures' }, { idx: 3 }, 'minimal', 'big-media'],
  ],
)('%o at %o in a feed of layout %s shows %s', async (fields, place, layout, classes) => {
  // `place` is spread last, so its `idx` replaces the 0 in front of it, which only satisfies the
  // required property.
  await show(<NewsFeedItem data={post('1', fields)} idx={0} {...place} />, layout);
  // Keeps the class names that contain `media` or `minimal`, in the order of the attribute, so the
  // expected strings depend on that order too.
  expect(
    card()
      .className.split(' ')
      .filter((name) => /media|minimal/.test(name))
      .join(' '),
  ).toBe(classes);
});

test('a picture whose size nobody told fills its place', async () => {
  // The cast is needed because width and height are left out on purpose.
  const image = { original: { url: '/img/favicon.svg' } } as ImageValue;
  const contents = { en_US: { title: 'Title', teaser: 'Teaser', image } };
  await show(<NewsFeedItem data={post('1', { contents })} idx={1} />);
  const { width, height } = (card().querySelector('img') as Element).getBoundingClientRect();
  // The size is measured from the layout and not read from attributes: 178 by 100 is the place of
  // a small picture.
  expect([width, height]).toEqual([178, 100]);
});

// There is no image, only a film with a thumbnail, so the picture in the row must come from the
// film.
test('the row of a film shows its thumbnail, which plays it', async () => {
  const video = { url: '/film.webm', thumbnail: { url: '/img/favicon.svg' } };
  await show(
    <NewsFeedItem data={post('1', { contents: { en_US: { title: 'Title', video } } })} idx={0} />,
    'minimal',
  );
  // The address is checked on the link around the picture, since `autoplay` is passed on as a
  // query parameter there.
  expect(card().querySelector('img')?.closest('a')?.search).toContain('autoplay=true');
});

test('a click on the card opens the post; what is inside answers for itself', async () => {
  // Replaced by a mock that does nothing, so the click does not lead the test page away.
  const goTo = vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
  await show(<NewsFeedItem data={post('1')} idx={0} />);
  // The event has to bubble, because the card hears clicks on its descendants only that way, and
  // has to be cancelable for handlers that prevent the default.
  const press = (element: Element) =>
    element.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
  // A click on the card itself, with no link or button in between.
  press(card());
  // No tracking context is given here, so `utm_medium=initial` comes from the default.
  expect(goTo).toHaveBeenCalledExactlyOnceWith(
    expect.stringMatching(/^\/content\/news\/article\/1\?.*utm_medium=initial/),
  );
  // Besides navigating, the click has to note where the reader came from.
  expect(PostReferrerMgr.postReferrer).toBe('feed');

  // Clears the recorded call but leaves the replacement in place. Otherwise the call from above
  // would make the last expectation fail.
  goTo.mockClear();
  const inside = card().querySelector('header') as HTMLElement;
  // The click goes to the `i` inside the button, not to the button, so the card must look at the
  // ancestors of the target as well. The paragraph is no control at all and is exempt through its
  // class alone.
  inside.innerHTML = '<button><i></i></button><p class="prevent-clicks"></p>';
  for (const element of inside.querySelectorAll('i, p')) press(element);
  expect(goTo).not.toHaveBeenCalled();
});

test('no post of a feed covers the others, whatever styles it brings along', async () => {
  // Without containment, a box that reaches 9999 pixels past its anchor with a raised `z-index`
  // would lie over the whole window.
  const cover = '<p>Hello</p><div style="position: absolute; inset: -9999px; z-index: 9">Cover</div>';
  const contents = { en_US: { title: '', content: cover } };
  const screen = await show(<NewsFeedItem data={post('1', { contentType: 'updates', contents })} idx={0} />);
  // Waits for the text, so that the point below is tested against a finished layout.
  await expect.element(screen.getByText('Hello')).toBeVisible();
  // A point near the bottom edge of the window, well below a single short card. Whatever is found
  // there must not belong to the post.
  expect(card().contains(document.elementFromPoint(innerWidth / 2, innerHeight - 5))).toBe(false);
});

// The record given as a property is never changed. The badge can therefore turn from pending to
// success only if the card also follows the shared copy.
test('the newest copy of a post counts, wherever it was changed', async () => {
  const fields = { acknowledgingAllowed: true, acknowledgingEnabled: true };
  const record = post('1', { ...fields, acknowledgements: { isAcknowledged: false } });
  // Puts the record into the shared store before rendering, so that the update dispatched for id
  // `1` has a post to apply to.
  keepPosts([record]);
  await show(<NewsFeedItem data={record} idx={0} />);
  expect(card().querySelector('.acknowledge-badge--pending')).not.toBeNull();
  clientStore.dispatch(updatePostAcknowledgements('1', { isAcknowledged: true }));
  // The change arrives through a subscription, hence the wait instead of an immediate check.
  await vi.waitFor(() => expect(card().querySelector('.acknowledge-badge--success')).not.toBeNull());
});

test('a post names its channel before the record of that has come', async () => {
  // The promise never settles, which holds the test in the state before any answer has come.
  vi.spyOn(window, 'fetch').mockReturnValue(new Promise(() => {}));
  const config = { localization: { en_US: { title: 'Company news' } } };
  const channel: ChannelRecord = { id: 'c8', pluginID: 'news', contentType: 'articles', config };
  // The post carries a copy of its channel, and the title `Company news` can only come from there.
  const model = new PostModel(post('1', { channel, channelID: 'c8', published: '2026-01-02T10:00:00Z' }));
  const screen = await show([
    <PostMetaLine key="feed" post={model} />,
    <PostDetailMeta key="detail" post={model} />,
  ]);
  // Two links are expected, one from the line in the feed and one from the detail page.
  expect(screen.getByRole('link', { name: 'Company news' }).elements()).toHaveLength(2);
});

test('a post without a kind of its own looks like the others of its channel', async () => {
  const channel: ChannelRecord = { id: 'c9', pluginID: 'news', contentType: 'pictures' };
  // Seeds the query cache under the key of the channel, so its record is there without a request.
  appQueryClient.setQueryData(['installation', 'c9'], channel);
  // `undefined` removes the default `articles`, so the kind has to come from the channel, here
  // `pictures`.
  await show(<NewsFeedItem data={post('1', { contentType: undefined, channelID: 'c9' })} idx={0} />);
  expect(card().className).toContain('news-feed-post-type-pictures');
});

// With 7 posts and 1 in the record there are older ones to show, so the channel links to its
// archive. With a total of 1 nothing is left over, and no link is expected.
test.each([
  [7, '/content/news/archive/c1/articles/1'],
  [1, undefined],
])('a channel with 1 of %i posts leads to %s', async (total, address) => {
  // The channel comes with its posts in `articles`, of which `total` may count more than `data`
  // holds. Its post has no type of its own and takes `articles` from the channel.
  const channel: ChannelRecord = {
    id: 'c1',
    pluginID: 'news',
    entityType: 'installation',
    contentType: 'articles',
    config: { localization: { en_US: { title: 'Plants' } } },
    articles: { data: [post('1', { contentType: undefined, channelID: 'c1' })], total },
  };
  appQueryClient.setQueryData(['installation', 'c1'], channel);
  const page = await show(<NewsFeedItem data={channel} idx={0} />);
  await expect.element(page.getByRole('heading', { level: 1, name: 'Plants' })).toBeVisible();
  expect(card().className).toContain('news-feed-post-type-articles');
  const archive = document.querySelector('.news-feed-channel-archive-link');
  // Compares the path without the query. When the link is missing, the optional chain gives
  // `undefined`, which is what the second row expects.
  expect(archive?.getAttribute('href')?.split('?')[0]).toBe(address);
});

test('posts that pass on each other end somewhere, and a missing one says so', async () => {
  FlagMgr.setDeployedFlags(['news_reposting']);
  // Post 1 passes on post 2, which passes on post 1 again. Followed without a limit, the previews
  // would nest forever.
  const ring = [post('1', { repostId: '2' }), post('2', { repostId: '1' })];
  keepPosts(ring);
  const page = await show(<NewsFeedItem data={ring[0] as PostRecord} idx={0} />);
  // Exactly two cards: post 1 and post 2 inside it. The second one does not open post 1 again.
  expect(document.querySelectorAll('.news-feed-post')).toHaveLength(2);
  expect(document.querySelector('.repost-preview.clickable')).toBeNull();

  // Post 4 is in no cache, so it has to be fetched, and the answer is 404.
  vi.spyOn(window, 'fetch').mockResolvedValue(Response.json({}, { status: 404 }));
  await page.rerender(
    <AppQueryProvider>
      <NewsFeedItem data={post('3', { repostId: '4' })} idx={0} />
    </AppQueryProvider>,
  );
  await expect.element(page.getByText('Not available')).toBeVisible();
});

test('a feed loads on near its end, one page at a time', async () => {
  // A scroll container only 300 pixels high, so that three cards do not fit and its end is out of
  // sight at first.
  const scroller = Object.assign(document.createElement('div'), { style: 'height:300px;overflow:auto' });
  document.body.append(scroller);
  const entries = (count: number): FeedEntry[] => Array.from({ length: count }, (_, i) => post(String(i)));
  // Serves as both `refetch` and `fetchNextPage`, so the count below covers either way of loading.
  const loadMore = vi.fn(async () => {});
  // Builds the list as it would look in one state of the query. `total` stays at 4, so three
  // entries are an unfinished feed and four a complete one.
  const list = (count: number, hasNextPage: boolean, isFetching = false) => {
    const state = { isError: false, isFetchNextPageError: false, isRefetching: false, dataUpdatedAt: count };
    const query = { ...state, hasNextPage, isFetching, refetch: loadMore, fetchNextPage: loadMore };
    return (
      <AppQueryProvider>
        <FeedList data={entries(count)} total={4} query={query} />
      </AppQueryProvider>
    );
  };
  const page = await render(list(3, true), { container: scroller });
  await vi.waitFor(() => expect(scroller.querySelectorAll('.news-feed-post')).toHaveLength(3));
  // Gives the browser a frame in which a premature load would show up, before the next line claims
  // there was none.
  await new Promise(requestAnimationFrame);
  expect(loadMore).not.toHaveBeenCalled();
  // Jumps to the end, which must ask for exactly one page.
  scroller.scrollTop = scroller.scrollHeight;
  await vi.waitFor(() => expect(loadMore).toHaveBeenCalledOnce());
  // The page is now on its way: `isFetching` is set while the number of entries is still 3.
  await page.rerender(list(3, true, true));
  // One pixel of scrolling fires another event near the end while loading. The count at the end of
  // the test shows that it did not ask again.
  scroller.scrollTop -= 1;
  await expect.element(page.getByTestId('loader')).toBeInTheDocument();
  // While loading, neither the button to load more nor the mark of the end may appear.
  expect(scroller.querySelector('.load-more, .last')).toBeNull();

  // The fourth entry completes the feed, so the end is marked once.
  await page.rerender(list(4, false));
  await vi.waitFor(() => expect(scroller.querySelectorAll('.last')).toHaveLength(1));
  expect(scroller.querySelector('.load-more')).toBeNull();
  // Still the single call from above: reaching the end asks for nothing more.
  expect(loadMore).toHaveBeenCalledOnce();
  // The container was added by hand, so it is removed by hand.
  scroller.remove();
});

test('a translation is asked for once, and its languages are marked', async () => {
  // Such a link on the record is what makes `canTranslate` offer the action.
  const link = { href: `${location.origin}/api/posts/1/translate`, method: 'POST' };
  const data = post('1', { links: { translate: link } });
  // The answer adds a German text and swaps the action for the way back to the original.
  const translated = {
    ...data,
    links: { original: link },
    contents: { ...data.contents, de_DE: { title: 'Titel' } },
  };
  // An ordinary function and not an arrow, because the mock needs the request as `this`.
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (this: XMLHttpRequest) {
    // `status` and `responseText` are read-only on a request, so plain assignment would not work.
    // The own properties defined here hide them.
    Object.defineProperty(this, 'status', { value: 200 });
    Object.defineProperty(this, 'responseText', { value: JSON.stringify(translated) });
    // Calls the handler later, as a real request would, so that the loading state can be seen in
    // between.
    setTimeout(() => this.onloadend?.(new ProgressEvent('loadend')));
  });
  const onRefresh = vi.fn();
  const page = await show(<ContentTranslationToggle data={data} onRefresh={onRefresh} />);
  const button = page.getByRole('button').element() as HTMLElement;
  button.click();
  await expect.element(page.getByText('loading translation')).toBeInTheDocument();
  // The second click falls into the running request and must not send another one.
  button.click();
  await vi.waitFor(() => expect(onRefresh).toHaveBeenCalled());
  expect(send).toHaveBeenCalledOnce();
  // The mark is set on the client: `de_DE`, new in the answer, becomes `translated`, while
  // `en_US`, which the post already had, stays without it.
  expect(onRefresh.mock.lastCall?.[0].contents).toMatchObject({ de_DE: { translated: true } });
  expect(onRefresh.mock.lastCall?.[0].contents.en_US.translated).toBeUndefined();
});

// The width times the density is raised to a fixed step. 599 becomes 600, but exactly 600 already
// takes the next step, 900. 1200 at density 3 would need 3600 and gets 3000.
test.each([
  [600, 1, 900],
  [599, 1, 600],
  [1200, 3, 3000],
])('a picture shown %i px wide at density %i comes %i px wide', (width, density, expected) => {
  vi.stubGlobal('devicePixelRatio', density);
  expect(sizeFor(width).width).toBe(expected);
  // Stubbed globals are not covered by `restoreAllMocks` in the shared hook, so the density is put
  // back here.
  vi.unstubAllGlobals();
});

// Checks two sides of a list that draws only part of its cards: few of them exist at a time, yet
// the focused card and the one being read survive scrolling and new entries.
test('a long feed draws what is near the screen, and keeps what the reader uses', async () => {
  const records = Array.from({ length: 300 }, (_, i) => post(String(i)));
  const feed = (data: FeedEntry[]) => <FeedList data={data} total={data.length} />;
  const page = await show(feed(records));
  // A function, since the set of cards in the document changes with scrolling.
  const cards = () => document.querySelectorAll<HTMLElement>('.news-feed-post');
  const linkOf = (id: string) => document.querySelector<HTMLElement>(`[data-post-id="${id}"] a`);
  // The very middle may lie between two cards.
  const inTheMiddle = () =>
    [0, 40]
      .map((below) => document.elementFromPoint(innerWidth / 2, innerHeight / 2 + below))
      .map((element) => element?.closest('.news-feed-post'))
      .find(Boolean);
  // Waits until the last card in the document is number 300 of the set. Its position comes from
  // the whole list and not from the number of cards drawn.
  await vi.waitFor(() => expect([...cards()].at(-1)?.ariaPosInSet).toBe('300'));

  // The focus is set near the top before scrolling away, so this card has to be kept although it
  // is far from the screen.
  linkOf('2')?.focus();
  const { scrollHeight } = document.documentElement;
  // Goes down twice and then back up, so cards have to be drawn in both directions. At each stop
  // the middle of the window must not be blank, and fewer than 50 of the 300 cards may exist.
  for (const place of [0.5, 0.9, 0.4]) {
    window.scrollTo(0, scrollHeight * place);
    await vi.waitFor(() => expect(inTheMiddle()).toBeTruthy());
    expect(cards().length).toBeLessThan(50);
  }

  // New posts come on top: nobody loses the card they read, or the focus.
  const read = inTheMiddle();
  // Two entries in front move every record two places down. `surround` repeats the tree of the
  // first render, so React updates the list instead of mounting a new one.
  await page.rerender(surround(feed([post('a'), post('b'), ...records])));
  await vi.waitFor(() => expect(linkOf('a')).not.toBeNull());
  // `isConnected` tells whether this very element is still in the document; a card drawn anew for
  // the same post would not count.
  expect(read?.isConnected).toBe(true);
  // Both sides must be the same element, so the link of post 2 was neither removed nor replaced.
  expect(document.activeElement).toBe(linkOf('2'));
  // Where Tab leads from there.
  expect(linkOf('3')).not.toBeNull();
});
