/*
 * Reads, creates and deletes bookmarks over the REST API, and offers the reading part as query
 * hooks. `BookmarksApi` only sends requests and touches no cache. The hooks share one instance of
 * it and keep two separate kinds of entries: the bookmark of a single target, and the paged list.
 */
import { infiniteQueryOptions, useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { fillPath } from '@/api/path';
import type { QueryParams } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import { App } from '@/core/app';
import type { PostRecord } from '@/news/model/records';

export interface BookmarkRecord {
  id: string;
  targetID: string;
  /** Only posts can be bookmarked so far. */
  targetType: string;
  /** Absent when the platform no longer shows it. */
  target?: PostRecord | null;
}

interface BookmarkPage {
  data?: BookmarkRecord[];
  total?: number;
  limit?: number;
  offset?: number;
}

export class BookmarksApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api' });
  }

  list(limit: number, offset = 0, signal?: AbortSignal) {
    return this.get<BookmarkPage>({ endpoint: '/bookmarks', queryParams: { limit, offset }, signal });
  }

  async getBookmarkForTarget(
    targetId: string,
    targetType: string,
    signal?: AbortSignal,
  ): Promise<BookmarkRecord | null> {
    const queryParams: QueryParams = { targetId, targetType, limit: 1 };
    const page = await this.get<BookmarkPage | null>({
      endpoint: '/bookmarks',
      queryParams,
      signal,
      disableDefaultErrorHandling: true,
    });
    // Checks the answer against the question, so that a bookmark of another target is never taken
    // for the wanted one. Note the spelling: the record says `targetID`, the query parameter
    // `targetId`.
    const isWanted = (bookmark: BookmarkRecord) =>
      bookmark.targetID === targetId && bookmark.targetType === targetType;
    return page?.data?.find(isWanted) ?? null;
  }

  async createBookmark(targetId: string, targetType: string, signal?: AbortSignal): Promise<BookmarkRecord> {
    // As the method is async, this arrives as a rejected promise, before any request is sent.
    if (targetType !== 'post') {
      throw new Error(`Creating a bookmark for targetType ${targetType} is not supported.`);
    }
    const endpoint = fillPath('/posts/{id}/bookmark', [targetId]);
    return this.post({ endpoint, signal, disableDefaultErrorHandling: true });
  }

  /**
   * Takes the id of the bookmark itself, whereas `createBookmark` takes that of the post.
   */
  deleteBookmark(id: string, signal?: AbortSignal): Promise<unknown> {
    const endpoint = fillPath('/bookmarks/{id}', [id]);
    return this.delete({ endpoint, signal, disableDefaultErrorHandling: true });
  }
}

/**
 * The first part differs from the 'bookmarks' that starts the list key, so invalidating the lists
 * does not reach these entries.
 */
export const bookmarkQueryKeys = {
  isBookmarked: (targetId: string, targetType: string) =>
    ['bookmarks/is-bookmarked', targetId, targetType] as const,
};

/** The lists of all page sizes. */
export const bookmarksListQueryKey = ['bookmarks', 'list', 'infinite'] as const;

const bookmarksApi = new BookmarksApi();

/** The reader's bookmark of a post, or null. */
export const useIsBookmarked = (targetId: string, targetType: string, enabled = true) =>
  useQuery({
    queryKey: bookmarkQueryKeys.isBookmarked(targetId, targetType),
    queryFn: ({ signal }) => bookmarksApi.getBookmarkForTarget(targetId, targetType, signal),
    enabled,
  });

/** Everything that the reader has bookmarked, page by page. */
export const useBookmarksList = () => useInfiniteQuery(bookmarksQuery(App.isMobile ? 15 : 25));

/**
 * The page size is part of the key, since pages of different lengths cannot be joined into one
 * list.
 */
const bookmarksQuery = (pageSize: number) =>
  infiniteQueryOptions({
    queryKey: [...bookmarksListQueryKey, pageSize],
    queryFn: ({ pageParam, signal }) => bookmarksApi.list(pageSize, pageParam, signal),
    initialPageParam: 0,
    // What the platform reports goes before what was asked. If it cuts a page of 25 down to 10,
    // the next offset is 10 and nothing is skipped. With 15 a page and a total of 40 the offsets
    // are 0, 15 and 30, and 45 ends the list. A missing total counts as 0 and ends it after the
    // first page.
    getNextPageParam: ({ total = 0, limit = pageSize, offset }, _pages, asked) => {
      const next = (offset ?? asked) + limit;
      return next < total ? next : undefined;
    },
  });
