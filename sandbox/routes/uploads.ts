import { randomUUID } from 'node:crypto';
import type { Readable } from 'node:stream';
import { DataStore, ERRORS, Server, Upload } from '@tus/server';
import { refuse, router } from '../state';

interface StoredFile {
  bytes: Uint8Array<ArrayBuffer>;
  mimeType: string;
}

const MIME_TYPES: Record<string, string> = {
  gif: 'image/gif',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
  png: 'image/png',
  svg: 'image/svg+xml',
  webp: 'image/webp',
};
const MOST_FILES = 200;
const files = new Map<string, StoredFile>();

/** Keeps a file and describes it as the platform does. The name arrives URI-encoded. */
function store(origin: string, bytes: Uint8Array<ArrayBuffer>, type: string, name: string) {
  const id = randomUUID();
  const fileName = decodeURIComponent(name);
  const format = fileName.split('.').at(-1)?.toLowerCase() ?? '';
  const mimeType = MIME_TYPES[format] ?? 'application/octet-stream';
  files.set(id, { bytes, mimeType });
  const [oldest] = files.keys();
  if (files.size > MOST_FILES && oldest) files.delete(oldest);
  const url = `${origin}/api/media/uploads/${type}/upload/v1700000000/${id}.${format}`;
  return {
    id,
    fileName,
    created: new Date().toISOString(),
    resourceInfo: {
      url,
      bytes: bytes.length,
      width: 1200,
      height: 800,
      type,
      mimeType,
      format,
      publicID: id,
    },
  };
}

/** Resumable uploads on their way, kept in memory like everything here. */
class MemoryStore extends DataStore {
  override extensions = ['creation', 'termination'];
  readonly #uploads = new Map<string, { upload: Upload; bytes: Buffer<ArrayBuffer> }>();

  override async create(upload: Upload): Promise<Upload> {
    this.#uploads.set(upload.id, { upload, bytes: Buffer.alloc(0) });
    return upload;
  }

  override async getUpload(id: string): Promise<Upload> {
    const { upload, bytes } = this.#find(id);
    return new Upload({ ...upload, offset: bytes.length });
  }

  override async write(stream: Readable, id: string): Promise<number> {
    const entry = this.#find(id);
    for await (const chunk of stream) entry.bytes = Buffer.concat([entry.bytes, chunk]);
    return entry.bytes.length;
  }

  override async remove(id: string): Promise<void> {
    this.#find(id);
    this.#uploads.delete(id);
  }

  /** Hands over the whole file and forgets it. */
  take(id: string): Buffer<ArrayBuffer> {
    const { bytes } = this.#find(id);
    this.#uploads.delete(id);
    return bytes;
  }

  #find(id: string) {
    const entry = this.#uploads.get(id);
    if (!entry) throw ERRORS.FILE_NOT_FOUND;
    return entry;
  }
}

const unfinished = new MemoryStore();
const tus = new Server({
  path: '/api/media/tus',
  datastore: unfinished,
  onUploadFinish: async (request, { id, metadata }) => ({
    status_code: 200,
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(
      store(
        new URL(request.url).origin,
        unfinished.take(id),
        metadata?.type ?? 'raw',
        metadata?.fileName ?? 'file',
      ),
    ),
  }),
});

/** Files that people upload, in one piece or resumably. */
export const uploads = router();

uploads.all('/api/media/tus/*', (c) => tus.handleWeb(c.req.raw));
uploads.all('/api/media/tus', (c) => tus.handleWeb(c.req.raw));

uploads.post('/api/media', async (c) => {
  const meta = readMeta(c.req.header('Corvantel-Media-Meta'));
  if (!meta) return refuse(c, 400, 'InvalidParameterException', 4003);
  const bytes = new Uint8Array(await c.req.arrayBuffer());
  return c.json(store(new URL(c.req.url).origin, bytes, meta.type, meta.fileName));
});

uploads.get('/api/media/uploads/:type/upload/*', (c) => {
  const id = c.req.path.split('/').at(-1)?.split('.')[0] ?? '';
  const file = files.get(id);
  if (!file) return refuse(c, 404, 'NotFoundException');
  return c.body(file.bytes, 200, { 'Content-Type': file.mimeType });
});

function readMeta(header?: string): { type: string; fileName: string } | undefined {
  try {
    const { type, fileName } = JSON.parse(header ?? '');
    return ['image', 'video', 'raw'].includes(type) ? { type, fileName: String(fileName) } : undefined;
  } catch {
    return undefined;
  }
}
