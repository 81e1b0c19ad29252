import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import type { MediaEntry, MediaUploadResult } from '../../values';
import { matchesFileTypeCategories } from './fileTypes';
import { listKeys, type Page } from './queries';
import { DEFAULT_SORT } from './sorting';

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
    client.setQueriesData<InfiniteData<Page<MediaEntry>>>({ queryKey }, (list) => {
      const [first, ...others] = list?.pages ?? [];
      if (!list || !first) return list;
      const total = (first.total ?? 0) + 1;
      return { ...list, pages: [{ ...first, total, entries: [entry, ...first.entries] }, ...others] };
    });
  }
}

function toLibraryEntry({ id, fileName = '', created, ...result }: MediaUploadResult): MediaEntry {
  const { url, width, height, bytes, mimeType = '', type = '', duration } = result.resourceInfo;
  const preview = result.transformations?.t_preview?.resourceInfo;
  const isPicture = preview?.type === 'image';
  return {
    id,
    isReplaceable: false,
    fileName,
    fileExtension: fileName.includes('.') ? extensionOf(fileName) : fileName && 'other',
    createdBy: null,
    referenceCount: 0,
    mimeType,
    original: { url, width, height, size: bytes },
    created,
    type,
    duration: type === 'video' ? duration : undefined,
    thumbnail: isPicture ? { url: preview.url, width: preview.width, height: preview.height } : undefined,
    playbackUrl: result.transformations?.t_mp4?.resourceInfo.url,
  };
}

const extensionOf = (fileName: string) => fileName.slice(fileName.lastIndexOf('.') + 1).toLowerCase();
