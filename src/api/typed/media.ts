/*
 * Names the media operations of the platform: single files, the media library and resumable
 * uploads. The first two are tables of rows that become operations once bound to a client.
 * `chunkedMedia` instead answers a `ChunkedUpload`, which lets the tus library cut the file into
 * chunks but sends each request through the same client. Its caller creates it, then calls
 * `start`, and may call `abort` at any time.
 */
import type { Upload } from 'tus-js-client';
import type { MediaUploadResult } from '@/media/values';
import { HTTPError } from '../errors';
import { createResumableUpload, getMediaMeta, getMediaType, requireContent } from '../resumable-upload';
import { createUploadProgressHandler, type UploadProgress } from '../upload-progress';
import type { QueryRecord } from './fetch-client';
import { json, nothing, type ResourceClient, reply, via } from './resource';

/**
 * For routes that are asked about a medium by its address: `url` becomes the query. The route must
 * hold no `{id}`, because its type is a plain string and the record would be taken for the id.
 */
const aboutAddress = (route: string) =>
  via(
    json(route, 'query'),
    (send) =>
      <Value = unknown>(url: string, signal?: AbortSignal) =>
        send<Value>({ url }, signal),
  );

export const media = {
  get: json('GET /api/media/{id}'),
  upload: (client: ResourceClient) => (file: File, signal?: AbortSignal) => {
    // These headers depend on the file, so the row is made anew for each call. The type is set
    // here because files get none from `operation`, and `file.type` is empty when the browser does
    // not know it.
    const headers = {
      'Corvantel-Media-Meta': JSON.stringify(getMediaMeta(file)),
      'Content-Type': file.type || 'application/octet-stream',
    };
    return json('POST /api/media', 'body', { headers })(client)<MediaUploadResult>(file, signal);
  },
  delete: nothing('DELETE /api/media/{id}'),
  getMediaConfiguration: json('GET /api/media/configuration'),
  getSupportedMediaTypes: json('GET /api/media/mediatypes'),
  getSupportedVideoMimeTypes: json('GET /api/media/mimetypes/video'),
  metadata: aboutAddress('GET /api/media/metadata'),
  getMediumMetadata: json('GET /api/media/medium/{id}/metadata'),
  getChangelog: via(
    json('GET /api/media/{id}/changelog', 'query'),
    (send) =>
      <Value = unknown>(id: string, options: { query?: QueryRecord; signal?: AbortSignal } = {}) =>
        send<Value>(id, options.query, options.signal),
  ),
  totalPlays: aboutAddress('GET /api/media/analytics/totalplays'),
  uniquePlays: aboutAddress('GET /api/media/analytics/uniqueplays'),
  playTime: aboutAddress('GET /api/media/analytics/playtime'),
  track: nothing('POST /api/media/track', 'body'),
  updateMedia: via(
    nothing('PUT /api/media/{id}', 'body'),
    (send) => (id: string, change: { file: File; note: string }) => send(id, formData(change)),
  ),
  // Wrapped, because binding calls each function of a table with the client; `getMediaType` itself
  // would receive the client as its file.
  getType: () => getMediaType,
};

export function formData(fields: Record<string, string | Blob>): FormData {
  // Form data is sent without a Content-Type from us, as the browser has to add the boundary
  // between the parts.
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  return form;
}

export const medialibrary = {
  list: json('POST /api/medialibrary/entries', 'body, query'),
  listAll: json('POST /api/medialibrary/entries/all', 'body, query'),
  add: reply('PUT /api/medialibrary/entries/{id}'),
  createCollection: json('POST /api/medialibrary/collections', 'body'),
  getAllCollections: json('GET /api/medialibrary/collections/all', 'query'),
  getCollections: json('GET /api/medialibrary/collections', 'query'),
  getCollection: json('GET /api/medialibrary/collections/{id}'),
  getCollectionEntries: json('POST /api/medialibrary/collections/{id}/entries/search', 'body, query'),
  deleteCollection: reply('DELETE /api/medialibrary/collections/{id}'),
  updateCollection: json('PUT /api/medialibrary/collections/{id}', 'body'),
  removeEntriesFromCollection: reply('POST /api/medialibrary/collections/{id}/entries/delete', 'body'),
  addEntriesToCollection: json('POST /api/medialibrary/collections/{id}/entries', 'body'),
  discover: json('GET /api/medialibrary/discover'),
  getFileUsage: json('GET /api/medialibrary/{id}/usage'),
};

export const chunkedMedia = {
  uploadInChunks:
    (client: ResourceClient) =>
    (file: File, onProgress?: (progress: UploadProgress) => void): Promise<ChunkedUpload> =>
      ChunkedUpload.create(client, file, onProgress),
};

/** One resumable upload. After a failure `start` goes on where it stopped. */
export class ChunkedUpload {
  /**
   * Set by `create`, not by a constructor, so an instance made in another way cannot be used.
   */
  #upload!: Upload;
  #file!: File;
  #stopReporting = () => {};
  #result?: MediaUploadResult;
  #isStored = false;
  /** There while the upload runs. */
  #fail?: (reason: unknown) => void;

  static async create(
    client: ResourceClient,
    file: File,
    onProgress: (progress: UploadProgress) => void = () => {},
  ): Promise<ChunkedUpload> {
    const upload = new ChunkedUpload();
    upload.#file = file;
    const report = createUploadProgressHandler(onProgress);
    upload.#upload = await createResumableUpload(
      file,
      (path, request) => sendThrough(client, path, request),
      {
        isRemembered: true,
        // Counts chunks that the platform has accepted, not bytes that have merely left the
        // browser.
        onChunkComplete: (chunkSize, loaded, total) => report({ chunkSize, loaded, total }),
        // The result arrives apart from the success, so it is kept until `onSuccess` resolves with
        // it. Without one `start` resolves with undefined.
        onResult: (result) => {
          upload.#result = result;
        },
      },
    );
    upload.#stopReporting = report.stop;
    return upload;
  }

  start(): Promise<MediaUploadResult | undefined> {
    return new Promise((resolve, reject) => {
      // Clears itself first, so that a later `abort` does not reject again and only cleans up.
      this.#fail = (reason) => {
        this.#fail = undefined;
        this.#stopReporting();
        reject(reason);
      };
      // Set on each `start`, since a second attempt has a promise of its own to settle.
      this.#upload.options.onSuccess = () => {
        this.#fail = undefined;
        this.#isStored = true;
        resolve(this.#result);
      };
      this.#upload.options.onError = this.#fail;
      requireContent(this.#file).then(() => {
        // It may have been ended meanwhile.
        if (this.#fail) this.#upload.start();
      }, this.#fail);
    });
  }

  async hasPreviousUploads(): Promise<boolean> {
    return (await this.#upload.findPreviousUploads()).length > 0;
  }

  /** Ends the upload, also a failed one, and has the platform forget what it has received. A stored file stays. */
  async abort(): Promise<void> {
    // Without this the `abort(true)` below would also ask for a finished file to be removed.
    if (this.#isStored) return;
    // Rejects before the request below, so the caller of `start` need not wait for the platform.
    // After a failure there is nothing left to reject.
    this.#fail?.(new DOMException('Upload aborted', 'AbortError'));
    // With `true` tus also sends a request that ends the upload on the platform, instead of only
    // pausing it here.
    await this.#upload.abort(true);
  }
}

/** The upload wants to see failed replies: it decides by their status whether to try again. */
async function sendThrough(client: ResourceClient, path: string, request: RequestInit): Promise<Response> {
  try {
    return await client.request(path, request);
  } catch (error) {
    // `FetchClient` throws for each reply that is no success; here the reply is taken out again.
    // Other errors, such as a lost connection, go on as they are.
    if (error instanceof HTTPError) return error.response;
    throw error;
  }
}
