import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import { entryOf, type MediaEntry, type MediaUploadResult } from '../../values';
import { matchesFileTypeCategories } from './fileTypes';
import { type ListMeta, listKeys, type Page } from './queries';
import { DEFAULT_SORT } from './sorting';

type CachedList = InfiniteData<Page<MediaEntry>>;

interface ListFilter {
  search: string;
  categories: readonly string[];
  collectionId?: string;
}

/** Puts a new file in front of the lists that show it, until they are fetched anew. */
export function addToCachedLists(
  client: QueryClient,
  result: MediaUploadResult,
  { search, categories, collectionId }: ListFilter,
): void {
  if (!matchesFileTypeCategories(categories, result.resourceInfo.mimeType)) return;
  const entry = toLibraryEntry(result);
  const keys: unknown[][] = [[...listKeys.files, search, categories, DEFAULT_SORT]];
  if (collectionId) {
    keys.push([...listKeys.collectionEntries, collectionId, DEFAULT_SORT, categories, search]);
  }
  for (const queryKey of keys) {
    client.setQueriesData<CachedList>({ queryKey }, (list) => {
      const [first, ...others] = list?.pages ?? [];
      if (!list || !first) return list;
      const total = (first.total ?? 0) + 1;
      return { ...list, pages: [{ ...first, total, entries: [entry, ...first.entries] }, ...others] };
    });
  }
}

/**
 * Has the cached lists of files agree with the platform again, at the cost of one request for each on screen. Of
 * one with thousands of files only the beginning is fetched: there the new ones stand.
 */
export async function renewLists(client: QueryClient, queryKey: readonly unknown[]): Promise<void> {
  client.setQueriesData<CachedList>({ queryKey, type: 'inactive' }, (list) => list && onlyStart(list));
  const longLists = client.getQueryCache().findAll({
    queryKey,
    type: 'active',
    predicate: ({ state }) => ((state.data as CachedList | undefined)?.pages.length ?? 0) > 1,
  });
  const others = client.invalidateQueries({ queryKey, predicate: (query) => !longLists.includes(query) });
  const renewals = longLists.map(async ({ queryKey: key, meta }) => {
    const start = await (meta as ListMeta<MediaEntry>).loadStart();
    client.setQueryData<CachedList>(key, (list) => list && withStart(list, start));
  });
  // A list that could not be renewed stays as it was.
  await Promise.allSettled([others, ...renewals]);
}

const onlyStart = ({ pages, pageParams }: CachedList): CachedList => ({
  pages: pages.slice(0, 1),
  pageParams: pageParams.slice(0, 1),
});

/** Puts a newly fetched first page in place of the one before. What it has pushed out of the page follows it. */
export function withStart({ pages, pageParams }: CachedList, start: Page<MediaEntry>): CachedList {
  const fetched = new Set(start.entries.map(({ id }) => id));
  const remaining = (entries: MediaEntry[] = []) => entries.filter(({ id }) => !fetched.has(id));
  const last = start.entries.at(-1)?.id;
  const covered = pages.flatMap(({ entries }) => entries).findIndex(({ id }) => id === last) + 1;
  const [first, ...others] = pages;
  return {
    pages: [
      { ...start, entries: [...start.entries, ...remaining(first?.entries.slice(covered))] },
      ...others.map((page) => ({ ...page, entries: remaining(page.entries) })),
    ],
    pageParams,
  };
}

function toLibraryEntry(result: MediaUploadResult): MediaEntry {
  const { fileName = '', resourceInfo, transformations } = result;
  const { width, height, duration } = resourceInfo;
  const entry = entryOf(result);
  const preview = transformations?.t_preview?.resourceInfo;
  const isPicture = preview?.type === 'image';
  return {
    ...entry,
    isReplaceable: false,
    fileExtension: fileName.includes('.') ? extensionOf(fileName) : fileName && 'other',
    referenceCount: 0,
    original: { ...entry.original, width, height },
    duration: entry.type === 'video' ? duration : undefined,
    thumbnail: isPicture ? { url: preview.url, width: preview.width, height: preview.height } : undefined,
    playbackUrl: transformations?.t_mp4?.resourceInfo.url,
  };
}

const extensionOf = (fileName: string) => fileName.slice(fileName.lastIndexOf('.') + 1).toLowerCase();
