import { queryOptions, useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { hasChangedSince } from '@/api/query/changeCached';
import { appQueryClient } from '@/api/query/client';
import { clientStore, selectPost, updatePost, useClientStore } from '@/api/store';
import { FlagMgr } from '@/core/flags';
import { MenuApi } from '@/frame/menu/MenuApi';
import type { ChannelRecord, PagedList, PostRecord } from '../model/records';
import { keepListedChannels } from './installations';
import { NEWS_QUERY_KEYS, newsKey } from './keys';
import { newsApi } from './NewsApi';
import { pagedQuery } from './pagedQuery';

const HOUR = 3_600_000;

const menuApi = new MenuApi();

/** Makes the newest copies of posts known to every view: cards, post pages and buttons far apart. */
export function keepPosts(posts: PostRecord[], askedAt = Date.now()): void {
  for (const post of posts.map(keepTranslation)) {
    const queryKey = newsKey('SINGLE_POST', post.id);
    if (hasChangedSince(queryKey, askedAt)) continue;
    appQueryClient.setQueryData(queryKey, post, { updatedAt: askedAt });
    clientStore.dispatch(updatePost(post));
  }
  keepListedChannels(posts.flatMap((post) => post.channel ?? []));
}

/** Shows a post everywhere as it is handed over: translated or not, as its reviewers see it, deleted. */
export function showPost(post: PostRecord): void {
  const queryKey = newsKey('SINGLE_POST', post.id);
  appQueryClient.setQueryData<PostRecord>(queryKey, (known) => known && post);
  clientStore.dispatch(updatePost(post));
}

/** Changes what every view knows of a post. */
export function changePost(id: string, changes: Partial<PostRecord>): void {
  const known = findPost(id) ?? appQueryClient.getQueryData<PostRecord>(newsKey('SINGLE_POST', id));
  if (known) showPost({ ...known, ...changes });
}

const findPost = (id: string) => selectPost<PostRecord>(clientStore.getState(), id);

/** The platform answers a post as it was written; the reader's translation stays until that text changes. */
function keepTranslation(post: PostRecord): PostRecord {
  const known = findPost(post.id);
  const original = known?.links?.original;
  if (!original || known.updated !== post.updated) return post;
  const translations = Object.entries(known.contents ?? {}).filter(([, content]) => content.translated);
  const { translate: _translate, ...links } = post.links ?? {};
  return {
    ...post,
    contents: { ...post.contents, ...Object.fromEntries(translations) },
    links: { ...links, original },
  };
}

export const newsPostQuery = (id = '', enabled = true) =>
  queryOptions({
    queryKey: newsKey('SINGLE_POST', id),
    queryFn: async ({ signal }) => {
      const askedAt = Date.now();
      const post = await newsApi.getPost(id, signal);
      keepPosts([post], askedAt);
      return appQueryClient.getQueryData<PostRecord>(newsKey('SINGLE_POST', id)) ?? post;
    },
    enabled: enabled && id !== '',
  });

/** One post. What a list has delivered is there without a request. */
export const useNewsPost = (id?: string, enabled = true) => useQuery(newsPostQuery(id, enabled));

/** A post as it is shown now: since it was fetched, it may have been confirmed, translated or deleted. */
export const useShownPost = <Fetched extends PostRecord | undefined>(
  id: string,
  fetched: Fetched,
): PostRecord | Fetched => useClientStore((state) => selectPost<PostRecord>(state, id)) ?? fetched;

export const useChannelPosts = (channelId: string, limit?: number, offset?: number, enabled = true) =>
  useInfiniteQuery(
    pagedQuery({
      queryKey: newsKey('CHANNEL_POST_LIST', channelId, { limit, offset }),
      firstPage: (signal) => newsApi.getClientChannelPosts(channelId, { limit, offset }, signal),
      onPage: keepFeedPage,
      enabled,
      gcTime: HOUR,
    }),
  );

/** The newest posts of all channels of a news page. */
export const newsPageRecentQuery = (
  newsPageId: string,
  limit?: number,
  offset?: number,
  postType?: string | string[],
  enabled = true,
) =>
  pagedQuery({
    queryKey: newsKey('RECENT', newsPageId, { limit, offset, postType }),
    firstPage: (signal) => newsApi.getClientNewsPagePosts(newsPageId, { limit, offset, postType }, signal),
    onPage: keepFeedPage,
    enabled,
    gcTime: HOUR,
  });

/** The channels of a news page, each with its first posts. */
export const newsPageDashboardQuery = (newsPageId: string, postLimit?: number) =>
  pagedQuery({
    queryKey: newsKey('DASHBOARD', newsPageId, postLimit),
    firstPage: (signal) =>
      menuApi.getNewsPageDashboard<PagedList<ChannelRecord>>(newsPageId, { postLimit }, signal),
    onPage: ({ data }, askedAt) => {
      keepListedChannels(data);
      for (const channel of data) {
        if (channel.articles?.data) keepFeedPage(channel.articles, askedAt);
      }
    },
    gcTime: HOUR,
  });

export const useNewsPageRecent = (...query: Parameters<typeof newsPageRecentQuery>) =>
  useInfiniteQuery(newsPageRecentQuery(...query));

export const useNewsPageDashboard = (...query: Parameters<typeof newsPageDashboardQuery>) =>
  useInfiniteQuery(newsPageDashboardQuery(...query));

function keepFeedPage({ data }: PagedList<PostRecord>, askedAt: number): void {
  keepPosts(data, askedAt);
  if (FlagMgr.has('NEWS_REPOSTING')) for (const post of data) void attachRepost(post);
}

async function attachRepost(post: PostRecord): Promise<void> {
  if (!post.repostId) return;
  try {
    post.repostObject = await appQueryClient.fetchQuery(newsPostQuery(post.repostId));
  } catch {
    // The card says so in its place.
  }
}

/** What the user may do on a news page. */
export const useNewsPageRights = (newsPageId: string) =>
  useQuery({
    queryKey: newsKey('NEWSPAGE_RIGHTS', newsPageId),
    queryFn: () => newsApi.getRightsToNewsPage(newsPageId),
    enabled: newsPageId !== '',
  });

/** Loads the feeds in use again, one kind after the other, and the others when they are next shown. */
export async function invalidateNewsFeeds(): Promise<void> {
  for (const name of ['DASHBOARD', 'CHANNEL_POST_LIST', 'RECENT'] as const) {
    await appQueryClient.invalidateQueries({ queryKey: NEWS_QUERY_KEYS[name] });
  }
}
