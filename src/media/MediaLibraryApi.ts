/*
 * Talks to the platform's media library: it enters stored files, asks for what can be discovered
 * and reports how the library is used. Uploading takes two steps, since mediaApi first stores the
 * file and the id in its reply is then entered here. The requests share one path prefix, and
 * callers share one instance.
 */
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import { getLogger } from '@/core/logger';
import type { FileHandle } from '@/native/files';
import { type MediaUploadOptions, mediaApi } from './MediaApi';
import type { MediaUploadResult } from './values';

/** What the platform hears of the library's use. */
export const MyFilesTrackingEvent = {
  MyFilesAddFilesButtonClicked: 'FileManagerAddFilesButtonClicked',
  MyFilesOpened: 'FileManagerOpened',
} as const;
type MyFilesTrackingEvent = (typeof MyFilesTrackingEvent)[keyof typeof MyFilesTrackingEvent];

/** The user's own files. */
class MediaLibraryApi extends RestApiBase {
  readonly #logger = getLogger('MediaLibraryApi');

  constructor() {
    super({ pathPrefix: '/api/medialibrary' });
  }

  /** Nobody waits for it, and nobody is told when it fails. */
  track(eventType: MyFilesTrackingEvent, payload: object, signal?: AbortSignal): void {
    this.#logger.debug(`Tracking MediaLibrary event: '${eventType}' ${JSON.stringify(payload)}`);
    const body = { eventType, payload };
    // The catch ends the chain: a failed report lands in the log instead of becoming an unhandled
    // rejection.
    this.post({ endpoint: '/event', body, signal, disableDefaultErrorHandling: true }).catch(
      (error: unknown) => this.#logger.error(`Unable to track MediaLibrary event: '${eventType}' ${error}`),
    );
  }

  /** Enters a stored file. */
  register(id: string, signal?: AbortSignal, disableDefaultErrorHandling = false): Promise<unknown> {
    return this.put({ endpoint: `/entries/${segment(id)}`, signal, disableDefaultErrorHandling });
  }

  /**
   * The order is fixed, as the id exists only after the upload. If the entry fails, the promise
   * rejects although the file is already stored. `disableDefaultErrorHandling` affects the entry
   * alone; the upload does not read it.
   */
  async uploadAndRegister(file: FileHandle, options: MediaUploadOptions = {}): Promise<MediaUploadResult> {
    const result = await mediaApi.upload(file, options);
    await this.register(result.id, options.abortSignal, options.disableDefaultErrorHandling);
    return result;
  }

  discover(signal?: AbortSignal): Promise<unknown> {
    return this.get({ endpoint: '/discover', signal });
  }
}

export const mediaLibraryApi = new MediaLibraryApi();
