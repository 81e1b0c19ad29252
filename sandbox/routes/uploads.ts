/*
 * Takes in files by three roads, a resumable protocol, a single request and an older form for
 * pictures, and serves them again. All three check the name with refusalOf and then call store,
 * which keeps the bytes and returns a record with addresses. Those addresses carry the file's id
 * and, if wanted, transformation steps, which the download route carries out when asked. Bytes,
 * records and unfinished uploads stay in memory.
 */
import { randomUUID } from 'node:crypto';
import type { Readable } from 'node:stream';
import { DataStore, ERRORS, Server, Upload } from '@tus/server';
import { drawPicture } from '../pictures';
import { drawRendition, type Picture, readPictureSize } from '../renditions';
import { refuse, router, sendBytes } from '../state';

/**
 * type is the kind that appears in the address, such as image, video, raw or pdf; the MIME type is
 * held apart from it.
 */
interface StoredFile extends Picture {
  bytes: Uint8Array<ArrayBuffer>;
  type: string;
}

const MIME_TYPES: Record<string, string> = {
  gif: 'image/gif',
  heic: 'image/heic',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  m4a: 'audio/mp4',
  mov: 'video/quicktime',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
  png: 'image/png',
  svg: 'image/svg+xml',
  wav: 'audio/wav',
  webm: 'video/webm',
  webp: 'image/webp',
};
/** Formats of pictures whose size can be read, and which can therefore be transformed. */
const DRAWABLE = ['image/png', 'image/jpeg', 'image/gif', 'image/svg+xml'];
const NOT_ALLOWED = ['bat', 'exe', 'js', 'msi', 'sh'];
const USUAL_SIZE = { width: 1200, height: 800 };
/**
 * Films are not measured: each one is described with these values.
 */
const FILM = { width: 1280, height: 720, duration: 14 };
/** Everything is kept in memory: the oldest files make room. */
const MOST_BYTES = 600 * 1024 ** 2;
/**
 * A Map keeps the order of insertion, which is how keep finds the oldest file.
 */
const files = new Map<string, StoredFile>();

/** What the platform says of an upload. */
interface UploadRecord {
  id: string;
  fileName: string;
  created: string;
  resourceInfo: { url: string; bytes: number; mimeType: string; width: number; height: number };
  transformations: Partial<Record<'t_mp4' | 't_preview', { resourceInfo: { url: string } }>>;
}
/**
 * Records outlive their bytes: when a file has made room, its record is still found here while its
 * address answers 404.
 */
const records = new Map<string, UploadRecord>();
export const uploadedFile = (id: string): UploadRecord | undefined => records.get(id);

/** What the platform answers when it refuses a file. A name that begins with "malware" shows that road. */
function refusalOf(name: string): string | undefined {
  const fileName = decodeURIComponent(name).toLowerCase();
  if (fileName.startsWith('malware')) return 'The file did not pass the anti-malware check.';
  // The last extension decides, in any case: "Setup.EXE" is refused, "setup.exe.txt" is not.
  const isAllowed = !NOT_ALLOWED.includes(fileName.split('.').at(-1) ?? '');
  return isAllowed ? undefined : 'Media type has been rejected.';
}

/**
 * Keeps a file and describes it as the platform does. The name arrives URI-encoded. The media host shows the pictures of
 * phones in all browsers: here another one is drawn in their place.
 */
function store(
  origin: string,
  bytes: Uint8Array<ArrayBuffer>,
  sentType: string,
  name: string,
  unnamedType = 'application/octet-stream',
): UploadRecord {
  const id = randomUUID();
  const fileName = decodeURIComponent(name);
  const format = fileName.split('.').at(-1)?.toLowerCase() ?? '';
  // A known extension outranks the type that the client sent.
  const mimeType = MIME_TYPES[format] ?? unnamedType;
  // A PDF gets its own kind whatever the client called it; the preview below depends on that.
  const type = format === 'pdf' ? 'pdf' : sentType;
  const size = readPictureSize(bytes) ?? USUAL_SIZE;
  // For heic the drawn picture replaces the bytes and also supplies the size, so the record fits
  // what is served.
  const file = format === 'heic' ? drawPicture(fileName) : { bytes, mimeType, ...size };
  const { width, height } = file;
  keep(id, { ...file, type });

  const folder = `${origin}/api/media/uploads/${type}/upload`;
  // The download route reads the last two segments as id and name, so this order must stay, with
  // any steps in front.
  const stem = `v1700000000/${id}/${encodeURIComponent(fileName.replace(/\.[^.]*$/, ''))}`;
  const about = { url: `${folder}/${stem}.${format}`, bytes: bytes.length, type, mimeType, format };
  const picture = { url: `${folder}/so_10p/${stem}.jpg`, type: 'image', ...FILM };
  const isFilm = type === 'video';
  // The address ends in mp4 but leads to the same stored bytes, since files are found by id.
  const film = { ...about, ...FILM, url: `${folder}/${stem}.mp4`, format: 'mp4', publicID: id };
  const resourceInfo = { ...about, ...(isFilm ? FILM : { width, height }), publicID: id };
  const transformations = {
    ...(isFilm && { t_mp4: { resourceInfo: film } }),
    ...((isFilm || type === 'pdf') && { t_preview: { resourceInfo: picture } }),
  };
  const record = { id, fileName, created: new Date().toISOString(), resourceInfo, transformations };
  records.set(id, record);
  return record;
}

function keep(id: string, file: StoredFile): void {
  files.set(id, file);
  let total = [...files.values()].reduce((sum, { bytes }) => sum + bytes.length, 0);
  // Removes from the oldest on until the total fits: 250, 200 and 200 MB make 650, so the first
  // goes and 400 remain. The new file stays even if it exceeds the limit alone.
  for (const [oldest, { bytes }] of files) {
    if (total <= MOST_BYTES || oldest === id) return;
    files.delete(oldest);
    total -= bytes.length;
  }
}

/** Resumable uploads on their way. */
class MemoryStore extends DataStore {
  override extensions = ['creation', 'termination'];
  readonly #uploads = new Map<string, { upload: Upload; parts: Buffer[]; offset: number }>();

  override async create(upload: Upload): Promise<Upload> {
    this.#uploads.set(upload.id, { upload, parts: [], offset: 0 });
    return upload;
  }

  override async getUpload(id: string): Promise<Upload> {
    const { upload, offset } = this.#find(id);
    // The current offset tells a returning client where to go on.
    return new Upload({ ...upload, offset });
  }

  override async write(stream: Readable, id: string): Promise<number> {
    const entry = this.#find(id);
    for await (const part of stream) {
      // Part and offset are recorded together as data arrives, so after a broken connection both
      // agree and the upload can resume.
      entry.parts.push(part);
      entry.offset += part.length;
    }
    return entry.offset;
  }

  override async remove(id: string): Promise<void> {
    // Called for its exception: deleting an unknown id would otherwise pass silently.
    this.#find(id);
    this.#uploads.delete(id);
  }

  /** Hands over the whole file and forgets it. */
  take(id: string): Buffer<ArrayBuffer> {
    const { parts } = this.#find(id);
    this.#uploads.delete(id);
    return Buffer.concat(parts);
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
  onUploadFinish: async (request, { id, metadata }) => {
    // Taken before the name is checked, so that a refused file leaves the memory as well.
    const bytes = unfinished.take(id);
    const name = metadata?.fileName ?? 'file';
    const message = refusalOf(name);
    const answer = message
      ? { type: 'MediaException', identifier: 40003, message }
      : store(new URL(request.url).origin, bytes, metadata?.type ?? 'raw', name);
    // Replaces the protocol's usual empty answer with the record or the refusal as JSON.
    return {
      status_code: message ? 400 : 200,
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(answer),
    };
  },
});

/** Files that people upload, in one piece or resumably. */
export const uploads = router();

uploads.all('/api/media/tus/*', (c) => tus.handleWeb(c.req.raw));
uploads.all('/api/media/tus', (c) => tus.handleWeb(c.req.raw));

uploads.post('/api/media', async (c) => {
  const meta = readMeta(c.req.header('Corvantel-Media-Meta'));
  if (!meta) return refuse(c, 400, 'InvalidParameterException', 4003);
  // The name is checked before the body is read, so a refused file is not loaded.
  const message = refusalOf(meta.fileName);
  if (message) return refuse(c, 400, 'MediaException', 40003, { message });
  const bytes = new Uint8Array(await c.req.arrayBuffer());
  // Used as the MIME type if the extension is unknown.
  const sentType = c.req.header('Content-Type');
  return c.json(store(new URL(c.req.url).origin, bytes, meta.type, meta.fileName, sentType));
});

/** The older road for pictures. */
uploads.post('/upload/images', async (c) => {
  const { image, type } = await c.req.parseBody();
  if (!(image instanceof File) || !image.type.startsWith('image/') || !type) {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  // refusalOf and store decode the name, so it has to be encoded here; a raw "50% off.png" would
  // make decoding fail.
  const name = encodeURIComponent(image.name);
  const message = refusalOf(name);
  if (message) return refuse(c, 400, 'MediaException', 40003, { message });
  const bytes = new Uint8Array(await image.arrayBuffer());
  const { url, width, height } = store(new URL(c.req.url).origin, bytes, 'image', name).resourceInfo;
  // Builds an address and draws nothing yet. The thumb gets "c_fill,w_240,h_135" right after the
  // first "/upload/".
  const rendition = (mode: string, w: number, h: number) => ({
    url: url.replace('/upload/', `/upload/c_${mode},w_${w},h_${h}/`),
    width: w,
    height: h,
  });
  return c.json({
    original: { url, width, height },
    wide: rendition('fill', 700, 394),
    compact: rendition('fill', 400, 225),
    thumb: rendition('fill', 240, 135),
  });
});

uploads.get('/api/media/uploads/:type/upload/*', (c) => {
  const segments = c.req.path.split('/upload/')[1]?.split('/') ?? [];
  const [id = '', name = ''] = segments.slice(-2);
  const file = files.get(id);
  if (!file) return refuse(c, 404, 'NotFoundException');
  // Steps begin with letters and an underscore: "c_fill,w_240,h_135" stays, the version segment
  // "v1700000000" drops out.
  const steps = segments.slice(0, -2).filter((segment) => /^[a-z]+_/.test(segment));
  // For the drawn answers below; stored bytes are sent with their own type.
  c.header('Content-Type', 'image/svg+xml');
  // Opened by itself it would run with the powers of the client, as a page or as a script of one. Browsers show PDF files
  // without that policy only.
  c.header('X-Content-Type-Options', 'nosniff');
  if (file.mimeType !== 'application/pdf') c.header('Content-Security-Policy', 'sandbox');
  // A still picture of a film or of a document.
  if (name.endsWith('.jpg') && file.type !== 'image')
    return c.body(drawPicture(`wind-${id}-${steps.join()}`).bytes);
  // Steps on a format outside DRAWABLE are ignored, and the stored bytes go out unchanged.
  if (steps.length > 0 && DRAWABLE.includes(file.mimeType)) return c.body(drawRendition(file, steps));
  // A script goes out as plain text, so that a page cannot load it as code.
  return sendBytes(c, file.bytes, /script/.test(file.mimeType) ? 'text/plain' : file.mimeType);
});

function readMeta(header?: string): { type: string; fileName: string } | undefined {
  try {
    const { type, fileName } = JSON.parse(header ?? '');
    // "pdf" is not accepted from the client, because store derives it from the extension. A
    // missing header or broken JSON ends in undefined too, which the caller answers with 400.
    return ['image', 'video', 'raw'].includes(type) ? { type, fileName: String(fileName) } : undefined;
  } catch {
    return undefined;
  }
}
