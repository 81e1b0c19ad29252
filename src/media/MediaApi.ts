import { neverSettled } from '@/api/call-context';
import { noteSender } from '@/api/ended-session';
import { readErrorRecord } from '@/api/errors';
import { trackMedia, trackMediaWithBeacon } from '@/api/query/media';
import { createResumableUpload, getMediaMeta, requireContent } from '@/api/resumable-upload';
import { getRequestBuilder } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { ChunkReport } from '@/api/upload-progress';
import type { FileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import type { MediaUploadResult } from './values';

export interface MediaUploadOptions {
  /** Hears of each part that has arrived. With it the upload goes on after an interruption. */
  onUploadProgress?: (report: ChunkReport) => void;
  /** An upload that this has ended is forgotten by the platform, and its promise never settles. */
  abortSignal?: AbortSignal;
  /** For the entry into the media library, which follows an upload. */
  disableDefaultErrorHandling?: boolean;
}

/** Brings files into the platform's store. */
class MediaApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/media' });
  }

  async upload(file: FileHandle, options: MediaUploadOptions = {}): Promise<MediaUploadResult> {
    const { onUploadProgress, abortSignal } = options;
    await requireContent(await file.toBlob());
    if (onUploadProgress) return uploadInParts(file, onUploadProgress, abortSignal);
    const meta = getMediaMeta({ type: file.mimeType(), name: file.fileName() ?? '' });
    const headers = { 'Corvantel-Media-Meta': JSON.stringify(meta) };
    return this.post({ body: file, headers, signal: abortSignal });
  }

  track = trackMedia;
  trackUsingBeacon = trackMediaWithBeacon;
}

export const mediaApi = new MediaApi();

async function uploadInParts(
  file: FileHandle,
  onUploadProgress: (report: ChunkReport) => void,
  abortSignal?: AbortSignal,
): Promise<MediaUploadResult> {
  const content = new File([await file.toBlob()], file.fileName() ?? '', { type: file.mimeType() });
  let result: MediaUploadResult | undefined;
  const upload = await createResumableUpload(content, send, {
    isRemembered: false,
    onChunkComplete: (chunkSize, loaded, total) => onUploadProgress({ chunkSize, loaded, total }),
    onResult: (reply) => {
      result = reply;
    },
  });
  if (abortSignal?.aborted) return neverSettled();
  return new Promise((resolve, reject) => {
    // What cannot be taken back now, the platform forgets by itself.
    const abort = () => void upload.abort(true).catch(() => {});
    const settle = (action: () => void) => {
      abortSignal?.removeEventListener('abort', abort);
      action();
    };
    abortSignal?.addEventListener('abort', abort);
    upload.options.onError = (error) => settle(() => reject(error));
    upload.options.onSuccess = () =>
      settle(() => (result ? resolve(result) : reject(new Error('The upload has no result.'))));
    upload.start();
  });
}

/** The upload decides itself what to do about a failed reply: this road has no error handling of its own. */
async function send(
  path: string,
  { body, ...request }: { method: string; headers: Headers; body?: Blob; signal: AbortSignal },
): Promise<Response> {
  const mayRepeat = noteSender();
  const attempt = () => {
    const built = getRequestBuilder().buildRequest({ ...request, endpoint: path });
    return getRuntimeAdapter().fetch({ ...built, body });
  };
  const reply = await attempt();
  return !reply.ok && (await mayRepeat(await readErrorRecord(reply))) ? attempt() : reply;
}
