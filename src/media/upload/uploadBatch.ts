import type { UploadProgress } from '@/api/upload-progress';

/** How far one file is. */
export interface UploadStatus extends UploadProgress {
  id: string;
  finished: boolean;
}

type Statuses = readonly UploadStatus[];

export const withUpload = (statuses: Statuses, id: string, total: number): Statuses => [
  ...statuses,
  { id, progress: 0, processing: false, total, loaded: 0, finished: false },
];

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
