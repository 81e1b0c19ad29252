import type { HttpRequest, HttpResponse, Upload } from 'tus-js-client';
import type { MediaUploadResult } from '@/media/values';

interface MediaMeta {
  type: 'image' | 'video' | 'raw';
  fileName: string;
}

/** How the requests of an upload travel. Failed replies are answers, too; only a lost request fails. */
type SendRequest = (
  path: string,
  request: { method: string; headers: Headers; body?: Blob; signal: AbortSignal },
) => Promise<Response>;

interface UploadSettings {
  /** Keeps in mind where the upload stands, for `findPreviousUploads` after a reload. */
  isRemembered: boolean;
  /** After each chunk that the platform accepted. */
  onChunkComplete(chunkSize: number, accepted: number, total: number): void;
  /** The platform describes the stored file in its answer to the last chunk. */
  onResult(result: MediaUploadResult): void;
}

const CHUNK_SIZE = 2 * 1024 * 1024;
const SMALL_FILE = 50 * 1024;
const MEDIA_PATH = '/api/media';

export function getMediaType(file: Pick<File, 'type'>): MediaMeta['type'] {
  return (['image', 'video'] as const).find((type) => file.type.includes(type)) ?? 'raw';
}

export function getMediaMeta(file: Pick<File, 'type' | 'name'>): MediaMeta {
  const type = getMediaType(file);
  return { type, fileName: encodeURIComponent(file.name || type) };
}

/** Files below the usual chunk still go in four parts, so that their progress is seen. */
export function getChunkSize(fileSize: number): number {
  return fileSize > SMALL_FILE && fileSize < CHUNK_SIZE ? Math.ceil(fileSize / 4) : CHUNK_SIZE;
}

/**
 * Fails for what holds nothing to send: an empty file, a folder, or a file that was changed or moved since it was
 * chosen. Browsers would call the latter a lost connection, and another attempt would not help.
 */
export async function requireContent(file: Blob): Promise<void> {
  const start = await file
    .slice(0, 1)
    .arrayBuffer()
    .catch(() => undefined);
  if (!start?.byteLength) throw new UnreadableFileError('The file has no content that can be read.');
}

/** Prepares an upload that goes on where it was interrupted. */
export async function createResumableUpload(
  file: File,
  send: SendRequest,
  { isRemembered, onChunkComplete, onResult }: UploadSettings,
): Promise<Upload> {
  const { Upload } = await import('tus-js-client');
  return new Upload(file, {
    endpoint: `${MEDIA_PATH}/tus`,
    retryDelays: [1000, 3000, 5000],
    metadata: { ...getMediaMeta(file) },
    uploadSize: file.size,
    chunkSize: getChunkSize(file.size),
    // Also where the browser believes to be offline: the connection may be back by the next attempt.
    onShouldRetry: (error) => isWorthAnotherTry(error.originalResponse?.getStatus()),
    storeFingerprintForResuming: isRemembered,
    removeFingerprintOnSuccess: true,
    httpStack: {
      getName: () => 'tus-corvantel',
      createRequest: (method, url) => new TusHttpRequest(send, method, url),
    },
    onChunkComplete,
    onAfterResponse: (request, reply) => {
      if (request.getMethod() !== 'PATCH' || ![200, 202].includes(reply.getStatus())) return;
      onResult(JSON.parse(reply.getBody()));
    },
  });
}

/** A refusal stays one, unless the upload was merely locked or stood elsewhere than expected. */
function isWorthAnotherTry(status = 0): boolean {
  return status < 400 || status >= 500 || status === 409 || status === 423;
}

class UnreadableFileError extends Error {
  /** Names the text that the user gets to read. */
  readonly type = 'FileUpload.unreadable';
}

class TusHttpRequest implements HttpRequest {
  readonly #transport: SendRequest;
  readonly #headers = new Headers();
  readonly #controller = new AbortController();
  #onProgress?: (bytesSent: number) => void;

  constructor(
    transport: SendRequest,
    readonly method: string,
    readonly url: string,
  ) {
    this.#transport = transport;
  }

  getMethod = () => this.method;
  getURL = () => this.url;
  getHeader = (name: string) => this.#headers.get(name) ?? '';
  getUnderlyingObject = () => undefined;

  setHeader(name: string, value: string): void {
    this.#headers.set(name, value);
  }

  setProgressHandler(handler: (bytesSent: number) => void): void {
    this.#onProgress = handler;
  }

  /** Whatever host the platform names in the address, the request takes the app's own road. */
  async send(body?: Blob | null): Promise<HttpResponse> {
    const start = this.url.indexOf(MEDIA_PATH);
    const response = await this.#transport(start < 0 ? this.url : this.url.slice(start), {
      method: this.method,
      headers: this.#headers,
      body: body ?? undefined,
      signal: this.#controller.signal,
    });
    const text = await response.text();
    if (response.ok && body) this.#onProgress?.(body.size);
    return {
      getStatus: () => response.status,
      getHeader: (name) => response.headers.get(name) ?? '',
      getBody: () => text,
      getUnderlyingObject: () => response,
    };
  }

  async abort(): Promise<void> {
    this.#controller.abort();
  }
}
