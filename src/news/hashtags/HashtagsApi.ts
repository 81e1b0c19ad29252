import { infiniteQueryOptions, keepPreviousData, useInfiniteQuery } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { Breadcrumb } from '@/frame/breadcrumbs/breadcrumbs';
import { type PagedList, type PostRecord, PrimaryMediaLayout } from '../model/records';

/** A post as the search finds it. */
type PostSearchItem = Record<string, unknown>;

interface HashtagReply<Item> {
  data: Item[];
  total: number;
  /** Leads to the next items; absent when there are none. */
  cursor?: string;
}

/** A content page. Its way ends with the page itself. */
export interface HashtagPage {
  id?: string;
  title?: string;
  updatedAt?: string;
  breadcrumbs?: Breadcrumb[];
}

interface Paging {
  cursor?: string;
  limit: number;
}

/** Everything that carries a hashtag. */
export class HashtagsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/hashtags' });
  }

  getHashtagPosts(hashtag: string, paging: Paging, signal?: AbortSignal, sort?: string) {
    const queryParams = { query: hashtag, sourceType: 'post', sort, ...paging };
    return this.get<HashtagReply<PostSearchItem>>({ queryParams, signal });
  }

  getHashtagPages(hashtag: string, paging: Paging, signal?: AbortSignal, sort?: string) {
    const queryParams = { query: hashtag, sourceType: 'page', sort, ...paging };
    return this.get<HashtagReply<HashtagPage>>({ queryParams, signal });
  }
}

const api = new HashtagsApi();

type Load<Item> = (cursor: string | undefined, signal: AbortSignal) => Promise<HashtagReply<Item>>;

/** Another hashtag shows when it is there; until then the last one stays. */
const section = <Item>(name: 'posts' | 'pages', hashtag: string, load: Load<Item>) =>
  infiniteQueryOptions({
    queryKey: ['hashtag', name, hashtag],
    queryFn: ({ pageParam, signal }) => load(pageParam, signal),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: ({ cursor }) => cursor || undefined,
    placeholderData: keepPreviousData,
  });

export const useHashtagPosts = (hashtag: string) =>
  useInfiniteQuery(
    section('posts', hashtag, (cursor, signal) =>
      api.getHashtagPosts(hashtag, { cursor, limit: 50 }, signal, 'publishedAt_DESC'),
    ),
  );

export const useHashtagPages = (hashtag: string) =>
  useInfiniteQuery(
    section('pages', hashtag, (cursor, signal) =>
      api.getHashtagPages(hashtag, { cursor, limit: 4 }, signal, 'updatedAt_DESC'),
    ),
  );

/** The next visit asks again. */
export function forgetResults(): void {
  for (const name of ['posts', 'pages'])
    void appQueryClient.invalidateQueries({ queryKey: ['hashtag', name] });
}

/** The fields of a hit by those of a record. */
const HIT_FIELDS: Record<string, string> = {
  id: 'id',
  authorID: 'authorID',
  branchID: 'branchId',
  channelID: 'channelId',
  campaignId: 'campaignID',
  contents: 'contents',
  notificationChannels: 'notificationChannels',
  highlighted: 'isHighlighted',
  highlightingAllowed: 'isHighlightingAllowed',
  hashtags: 'hashtags',
  contentType: 'contentType',
  acknowledgingAllowed: 'isAcknowledgingAllowed',
  acknowledgingEnabled: 'isAcknowledgingEnabled',
  commentingAllowed: 'isCommentingAllowed',
  commentingEnabled: 'isCommentingEnabled',
  likingAllowed: 'isLikingAllowed',
  likingEnabled: 'isLikingEnabled',
  sharingAllowed: 'isSharingAllowed',
  sharingEnabled: 'isSharingEnabled',
  sharingURLs: 'sharingUrls',
  created: 'created',
  updated: 'updated',
  published: 'published',
  entityType: 'entityType',
};

/** Lets the hits of a search stand in feeds. */
export function mapSearchItemsToPostRecords(items?: PostSearchItem[] | null): PostRecord[] | undefined {
  return items?.map((item) => {
    const fields = Object.entries(HIT_FIELDS).map(([field, hitField]) => [field, item[hitField]]);
    const rest = {
      layout: { primaryMedia: PrimaryMediaLayout.Small },
      ...{ likes: [], comments: [], rights: [], links: {} },
    };
    // The table above names the fields of a record.
    return { ...Object.fromEntries(fields), ...rest } as unknown as PostRecord;
  });
}

export const getFirstPageTotal = (pages?: Array<Partial<PagedList<unknown>>>): number =>
  pages?.[0]?.total || 0;
