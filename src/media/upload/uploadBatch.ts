import type { UploadProgress } from '@/api/upload-progress';
import type { FileHandle } from '@/native/files';
import type { MediaUploadResult } from '../values';

/** How far one file is. */
export interface UploadStatus extends UploadProgress {
  id: string;
  upload: Promise<MediaUploadResult>;
  finished: boolean;
  fileHandle: FileHandle;
}

type Statuses = readonly UploadStatus[];

export const withUpload = (
  statuses: Statuses,
  upload: Pick<UploadStatus, 'id' | 'upload' | 'fileHandle'>,
): Statuses => {
  const total = upload.fileHandle.fileSize();
  return [...statuses, { ...upload, progress: 0, processing: false, total, loaded: 0, finished: false }];
};

export const withProgress = (statuses: Statuses, id: string, progress: UploadProgress): Statuses =>
  statuses.map((status) => (status.id === id ? { ...status, ...progress } : status));

/** The list is emptied when nothing runs any more. What has ended, in whatever way, no longer waits. */
export function withEnd(statuses: Statuses, id: string): Statuses {
  const next = statuses.map((status) =>
    status.id === id ? { ...status, finished: true, loaded: status.total } : status,
  );
  return next.every(({ finished }) => finished) ? [] : next;
}

/** All files as one upload. */
export function summarize(statuses: Statuses) {
  const running = statuses.filter(({ finished }) => !finished);
  const sum = (field: 'loaded' | 'total') => statuses.reduce((total, status) => total + status[field], 0);
  return {
    isUploading: running.length > 0,
    isProcessing: running.length > 0 && running.every(({ processing }) => processing),
    progress: Math.round((100 * sum('loaded')) / (sum('total') || 1)),
  };
}
