import { createUploadProgressHandler, type UploadProgress } from '@/api/upload-progress';
import type { FileHandle } from '@/native/files';
import { mediaLibraryApi } from './MediaLibraryApi';
import type { MediaUploadResult } from './values';

/** Uploads into the media library. Whoever asked for it tells the user of a failure. */
export async function uploadMediaWithProgress(
  file: FileHandle,
  onProgress: (progress: UploadProgress) => void,
  abortSignal?: AbortSignal,
): Promise<MediaUploadResult> {
  const onUploadProgress = createUploadProgressHandler(onProgress);
  try {
    return await mediaLibraryApi.uploadAndRegister(file, {
      onUploadProgress,
      abortSignal,
      disableDefaultErrorHandling: true,
    });
  } finally {
    onUploadProgress.stop();
  }
}
