import { getChunkSize } from './resumable-upload';

/** What upload controls show. */
export interface UploadProgress {
  /** Whole per cent. */
  progress: number;
  /** Everything is sent and the platform is still at work. */
  processing: boolean;
  /** Bytes, as are those that the platform has accepted. */
  total: number;
  loaded: number;
}

/** Sent for each chunk that the platform has accepted. */
export interface ChunkReport {
  chunkSize: number;
  loaded: number;
  total: number;
}

/**
 * Turns the reports of one upload into what its control shows. The last chunk counts as processing once it has
 * taken longer than the one before it. `stop` ends the waiting for that.
 */
export function createUploadProgressHandler(onProgress: (progress: UploadProgress) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isProcessing = false;
  let reportedAt = Date.now();

  const report = ({ loaded, total }: ChunkReport) => {
    if (!isProcessing) {
      onProgress({ progress: Math.round((100 * loaded) / total), processing: false, total, loaded });
    }
    const now = Date.now();
    const elapsed = now - reportedAt;
    reportedAt = now;
    clearTimeout(timer);
    const chunkSize = getChunkSize(total);
    const remaining = Math.ceil(total / chunkSize) - Math.ceil(loaded / chunkSize);
    if (remaining !== 1) return;
    timer = setTimeout(() => {
      isProcessing = true;
      onProgress({ progress: 100, processing: true, total, loaded: total });
    }, elapsed);
  };
  return Object.assign(report, { stop: () => clearTimeout(timer) });
}
