/*
 * Fetches what the library shows and keeps it in the React Query cache. Lists run through
 * usePages, which loads them page by page; the hooks for files, collection entries and collections
 * add their key and request. Whatever a list takes from the shared filter state is part of its
 * key, so a change there leads to another cached list. addToCachedLists and renewLists rely on
 * these keys, and renewLists on the meta as well.
 */
import { type InfiniteData, useInfiniteQuery, useQueries, useQuery } from '@tanstack/react-query';
import { AppQueryClient, appQueryClient } from '@/api/query/client';
import type { MediaMetadata } from '@/api/query/media';
import type { PublicProfile } from '@/api/query/profiles';
import { AppApiClient } from '@/api/typed/client';
import { withoutNulls } from '@/api/withoutNulls';
import { withoutRepeats } from '@/core/util/lists';
import type { MediaEntry } from '../../values';
import { effectiveCategories, useFilterSearchSortContext } from '../state/filters';
import type { ListState } from '../state/viewState';

export interface Page<Entry> {
  entries: Entry[];
  /** Leads to the next page; missing at the end. */
  cursor?: string | null;
  /** Over all pages. */
  total?: number;
}

export interface Collection {
  id: string;
  name: string;
  /** Users, groups, or the whole branch. */
  adminIds: string[];
  mediumCount: number;
  createdAt: string;
}

export interface FileUsage {
  title: string;
  description?: string;
  /**
   * Any string is accepted; written this way, editors can still suggest the two known names.
   */
  type: 'page' | 'post' | (string & {});
  link?: string;
  thumbnailName?: string;
  thumbnailUrl?: string;
  updatedAt?: string;
  authorId?: string;
}

/** What all libraries of the page have loaded. It stays when they close. */
export const myFilesQueryClient = new AppQueryClient({ defaultOptions: appQueryClient.getDefaultOptions() });

const MY_FILES_PAGE_SIZE = 40;

/** Each begins the keys of several cached lists. */
export const listKeys = {
  files: ['medialibrary', ' entries'],
  collections: ['medialibrary', 'collections'],
  collectionEntries: ['medialibrary', 'collection', 'entries'],
} as const;

/**
 * Without a cursor the first page is meant.
 */
type Load<Entry> = (query: { cursor?: string; limit: number }, signal?: AbortSignal) => Promise<Page<Entry>>;

/** What `renewLists` needs of a list. */
export interface ListMeta<Entry> extends Record<string, unknown> {
  /**
   * Asks for the first page alone, with the same filters as the list. renewLists merges the result
   * into the cache itself, so a long list need not be fetched page by page.
   */
  loadStart: () => Promise<Page<Entry>>;
}

/**
 * The key must hold all that load depends on, because the cache tells lists apart by the key and
 * does not look into the function.
 */
function usePages<Entry>(queryKey: readonly unknown[], load: Load<Entry>, enabled = true) {
  return useInfiniteQuery({
    queryKey,
    queryFn: ({ pageParam: cursor, signal }) => load({ cursor, limit: MY_FILES_PAGE_SIZE }, signal),
    initialPageParam: undefined as string | undefined,
    // A cursor that is null or missing becomes undefined, by which React Query knows that there is
    // no next page.
    getNextPageParam: ({ cursor }: Page<Entry>) => cursor ?? undefined,
    enabled,
    meta: { loadStart: () => load({ limit: MY_FILES_PAGE_SIZE }) } satisfies ListMeta<Entry>,
  });
}

export type PagesQuery<Entry> = ReturnType<typeof usePages<Entry>>;

/** What came in between shifts the pages after it: an entry may stand in two of them. */
export const loadedEntries = <Entry extends { id: string }>(data?: InfiniteData<Page<Entry>>): Entry[] =>
  withoutRepeats(data?.pages.flatMap((page) => page.entries) ?? []);

/** What is asked for with each list of files. */
function useListRequest() {
  const filters = useFilterSearchSortContext();
  const { search, filesSortBy } = filters;
  const categories = effectiveCategories(filters);
  const body = { sortBy: filesSortBy, filters: [{ id: 'fileTypeCategory', values: categories }] };
  // Sort and categories travel in the body, the search beside cursor and limit; an empty search
  // sends no q at all.
  return { search, categories, filesSortBy, body, words: search ? { q: search } : {} };
}

export function useFilesQuery(enabled = true) {
  // The key goes on with search, categories and sort, the order that addToCachedLists builds. With
  // another order here, new uploads would not show until the next fetch.
  const { search, categories, filesSortBy, body, words } = useListRequest();
  return usePages<MediaEntry>(
    [...listKeys.files, search, categories, filesSortBy, MY_FILES_PAGE_SIZE],
    (page, signal) => AppApiClient.medialibrary.list<Page<MediaEntry>>(body, { ...page, ...words }, signal),
    enabled,
  );
}

export function useCollectionEntriesQuery(collectionId = '') {
  // Here the sort comes before categories and search, and addToCachedLists follows that order too.
  // Without an id the query is disabled.
  const { search, categories, filesSortBy, body, words } = useListRequest();
  return usePages<MediaEntry>(
    [...listKeys.collectionEntries, collectionId, filesSortBy, categories, search, MY_FILES_PAGE_SIZE],
    (page, signal) =>
      AppApiClient.medialibrary.getCollectionEntries<Page<MediaEntry>>(
        collectionId,
        body,
        { ...page, ...words },
        signal,
      ),
    collectionId !== '',
  );
}

/** The files of a list: those of the open collection, or all. */
export function useMediaListQuery(state: ListState) {
  const isCollection = state.modalType === 'collection';
  // Both hooks run in each render, as React demands, but only one is enabled. The files are also
  // loaded while the collections are in view.
  const entries = useCollectionEntriesQuery(isCollection ? state.selectedCollection.id : undefined);
  const files = useFilesQuery(!isCollection);
  return isCollection ? entries : files;
}

export function useCollectionsQuery(enabled = true) {
  const { collectionsSortBy: sortBy } = useFilterSearchSortContext();
  return usePages<Collection>(
    [...listKeys.collections, MY_FILES_PAGE_SIZE, sortBy],
    (page, signal) => AppApiClient.medialibrary.getCollections<Page<Collection>>({ ...page, sortBy }, signal),
    enabled,
  );
}

/** Those that have loaded, in the order of the ids. */
export function useProfilesQuery(ids: string[]): PublicProfile[] {
  // Each profile is cached by its id, so cards with the same admin share one request.
  return useQueries({
    queries: ids.map((id) => ({
      queryKey: ['profiles', 'detail', id],
      queryFn: ({ signal }: { signal: AbortSignal }) =>
        AppApiClient.profiles.public.get<PublicProfile>(id, signal),
    })),
    // Profiles without data are left out: of a, b and c with b still loading, a and c come back.
    // The result can be shorter than ids, so match by id and not by position.
    combine: (results) => results.flatMap(({ data }) => data ?? []),
  });
}

export type MediumMetadata = MediaMetadata & { type?: string; replacedAt?: string };

export function useMediumMetadataQuery(id: string) {
  return useQuery({
    queryKey: ['media', 'metadata', id],
    // The cache holds the answer as withoutNulls returns it, not the raw one.
    queryFn: async ({ signal }) =>
      withoutNulls(await AppApiClient.media.getMediumMetadata<MediumMetadata>(id, signal)),
  });
}

/**
 * The first part of the key is itself a list, so a filter that begins with the plain word
 * medialibrary does not match these queries.
 */
export function useFileUsageQuery(id: string) {
  return useQuery({
    queryKey: [['medialibrary', 'usage'], id],
    queryFn: ({ signal }) =>
      AppApiClient.medialibrary.getFileUsage<{ data: FileUsage[]; partialResult?: boolean }>(id, signal),
  });
}
