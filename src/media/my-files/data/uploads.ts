import type { Query } from '@tanstack/react-query';
import { useCallback, useMemo, useRef, useState } from 'react';
import { AppApiClient } from '@/api/typed/client';
import type { ChunkedUpload } from '@/api/typed/media';
import { defaultOnError } from '@/core/ui/forms';
import { useLatest } from '@/design/shared/hooks';
import { exceedsUploadLimit } from '../../files';
import { describeUploadError } from '../../uploadErrors';
import type { MediaUploadResult } from '../../values';
import { effectiveCategories, useFilterSearchSortContext } from '../state/filters';
import { MyFilesFlag, useAuthContext } from '../state/session';
import { addToCachedLists, renewLists } from './cachedLists';
import { listKeys, myFilesQueryClient } from './queries';
import { DEFAULT_SORT } from './sorting';

/** A file on its way into the library, or one that did not get there. */
export interface UploadItem {
  /** Counts on: the list keeps the order in which files were chosen. */
  id: number;
  file: File;
  created: string;
  /** Per cent of its bytes. */
  progress: number;
  /** Everything is sent, and the platform is still at work. */
  processing: boolean;
  error: boolean;
  /** The platform has refused it as harmful. */
  malware: boolean;
  canceled: boolean;
  /** It was not sent, or not taken. */
  tooBig: boolean;
  /** The collection in which it was started, and which it joins. */
  collectionId?: string;
  chunkedUpload: ChunkedUpload;
}

export interface UploadManager {
  uploads: UploadItem[];
  uploadInProgress: boolean;
  startUpload: (file: File, collectionId?: string) => Promise<void>;
  /** Goes on where a failed upload stopped, or begins anew. */
  retryUpload: (item: UploadItem) => Promise<void>;
  removeUpload: (id: number) => void;
}

export const isStopped = ({ canceled, error, tooBig }: UploadItem): boolean => canceled || error || tooBig;
/** Trying again would change nothing. */
export const isFinal = ({ canceled, tooBig, malware }: UploadItem): boolean => canceled || tooBig || malware;

let lastId = 0;

/** Several files that end together cause one request. */
const REFETCH_DELAY = 3000;

/** The uploads of one library. They go on when it is closed. */
export function useUploadManager(): UploadManager {
  const isScanned = useAuthContext().featureFlags.has(MyFilesFlag.MALWARE_SCAN_ENFORCED);
  const filters = useLatest(useFilterSearchSortContext());
  const [uploads, setUploads] = useState<UploadItem[]>([]);
  const refetch = useRef<ReturnType<typeof setTimeout>>(undefined);

  const change = useCallback((id: number, values: Partial<UploadItem>) => {
    setUploads((list) => list.map((item) => (item.id === id ? { ...item, ...values } : item)));
  }, []);
  const removeUpload = useCallback((id: number) => {
    setUploads((list) => list.filter((item) => item.id !== id));
  }, []);

  const operations = useMemo(() => {
    const addToCollection = async (collectionId: string, id: string) => {
      await AppApiClient.medialibrary
        .addEntriesToCollection(collectionId, { entries: [id] })
        .catch(defaultOnError);
      // The lists show the file already: only the platform knows whether it is there.
      await Promise.all([
        myFilesQueryClient.invalidateQueries({ queryKey: listKeys.collections }),
        renewLists(myFilesQueryClient, listKeys.collectionEntries),
      ]);
    };

    const send = async ({ id, chunkedUpload, collectionId }: UploadItem) => {
      // There the new file stands first.
      filters.current.setFilesSortBy(DEFAULT_SORT);
      let result: MediaUploadResult;
      try {
        result = await store(chunkedUpload);
      } catch (error) {
        if (describeUploadError(error) === 'unreadable') {
          // Nothing can be done about it but to choose it again.
          removeUpload(id);
          defaultOnError(error);
        } else change(id, failureOf(error));
        return;
      }
      // A list that was asked for before knows nothing of the file. One that does not show yet is renewed soon.
      const predicate = ({ state }: Query) => state.data !== undefined;
      await myFilesQueryClient.cancelQueries({ queryKey: listKeys.files, predicate });
      removeUpload(id);
      clearTimeout(refetch.current);
      refetch.current = setTimeout(() => void renewLists(myFilesQueryClient, listKeys.files), REFETCH_DELAY);
      const { search } = filters.current;
      const categories = effectiveCategories(filters.current);
      addToCachedLists(myFilesQueryClient, result, { search, categories, collectionId });
      if (collectionId) await addToCollection(collectionId, result.id);
    };

    const store = async (chunkedUpload: ChunkedUpload) => {
      const result = await chunkedUpload.start();
      if (!result) throw new Error('The platform has not described the stored file.');
      await AppApiClient.medialibrary.add(result.id);
      return result;
    };

    const startUpload = async (file: File, collectionId?: string) => {
      const id = ++lastId;
      const chunkedUpload = await AppApiClient.chunkedMedia.uploadInChunks(file, ({ progress, processing }) =>
        change(id, { progress, processing }),
      );
      const item: UploadItem = {
        id,
        file,
        created: new Date().toISOString(),
        progress: 0,
        processing: false,
        error: false,
        malware: false,
        canceled: false,
        tooBig: exceedsUploadLimit(file.type, file.size, isScanned),
        collectionId,
        chunkedUpload,
      };
      setUploads((list) => [...list, item].sort((a, b) => a.id - b.id));
      if (!item.tooBig) await send(item);
    };

    const retryUpload = async (item: UploadItem) => {
      if (await item.chunkedUpload.hasPreviousUploads()) {
        change(item.id, { error: false });
        return send(item);
      }
      removeUpload(item.id);
      return startUpload(item.file, item.collectionId);
    };
    return { startUpload, retryUpload };
  }, [isScanned, filters, change, removeUpload]);

  const uploadInProgress = uploads.some((item) => !isStopped(item));
  return { uploads, uploadInProgress, removeUpload, ...operations };
}

function failureOf(error: unknown): Partial<UploadItem> {
  if (error instanceof Error && error.name === 'AbortError') return { canceled: true };
  const reason = describeUploadError(error);
  return reason === 'tooBig' ? { tooBig: true } : { error: true, malware: reason === 'malware' };
}
