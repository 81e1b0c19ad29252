/** How a file travels when it is sent alone: as the whole body, or as the one field of a form. */
export type UploadMethod = 'raw' | MultipartMethod;

interface MultipartMethod {
  fieldName: string;
}

/** A picked file, wherever it came from. */
export interface FileHandle {
  readonly type: 'FileHandle';
  readonly uploadMethod: UploadMethod;
  fileSize(): number;
  mimeType(): string;
  fileName(): string | null;
  /** An object address of the content, for previews. */
  previewUri(): Promise<string>;
  toBlob(): Promise<Blob>;
  setUploadMethod(method: UploadMethod): void;
}

/** What the runtime's `fetch` takes: the platform's options with an address and bodies that hold file handles. */
export interface RuntimeRequest extends Omit<RequestInit, 'body'> {
  url: URL | string;
  body?: BodyInit | RuntimeFormData | FileHandle | null;
}

const UNKNOWN_TYPE = 'application/octet-stream';

export const multipart = (fieldName: string): MultipartMethod => ({ fieldName });

export const isFileHandle = (value: unknown): value is FileHandle => hasType(value, 'FileHandle');

export const isRuntimeFormData = (value: unknown): value is RuntimeFormData =>
  hasType(value, 'RuntimeFormData');

export const isWebFileHandle = (value: unknown): value is WebFileHandle =>
  isFileHandle(value) && (value as WebFileHandle).content instanceof Blob;

export class WebFileHandle implements FileHandle {
  readonly type = 'FileHandle';
  readonly content: Blob;
  uploadMethod: UploadMethod = 'raw';

  constructor(
    content: Blob,
    readonly name?: string | null,
  ) {
    // Many browsers do not know the pictures of phones, which file choosers offer nevertheless.
    const isUnknown = !content.type && /\.heic$/i.test(name ?? '');
    this.content = isUnknown ? content.slice(0, content.size, 'image/heic') : content;
  }

  fileSize(): number {
    return this.content.size;
  }

  mimeType(): string {
    return this.content.type;
  }

  fileName(): string | null {
    return this.name || null;
  }

  async previewUri(): Promise<string> {
    return URL.createObjectURL(this.content);
  }

  async toBlob(): Promise<Blob> {
    return new Blob([this.content], { type: this.content.type });
  }

  setUploadMethod(method: UploadMethod): void {
    this.uploadMethod = method;
  }

  /** Turns file handles and runtime forms into bodies that the platform's fetch sends. */
  static addToRequest({ body, headers, ...request }: Omit<RuntimeRequest, 'url'>): RequestInit {
    if (isRuntimeFormData(body)) return { ...request, headers, body: formOf(body) };
    if (!isWebFileHandle(body)) return { ...request, headers, body: body as BodyInit };
    if (body.uploadMethod === 'raw') {
      const typed = new Headers(headers);
      typed.set('Content-Type', body.mimeType() || UNKNOWN_TYPE);
      return { ...request, headers: typed, body: body.content };
    }
    const form = new FormData();
    form.append(body.uploadMethod.fieldName, body.content);
    return { ...request, headers, body: form };
  }
}

type FormValue = FileHandle | Blob | string;

/** Form data whose values may be file handles. The same value stands only once under a key. */
export class RuntimeFormData {
  readonly type = 'RuntimeFormData';
  #values = new Map<string, Set<FormValue>>();

  /** `name` is the field under which a file handle travels when it is later sent alone. */
  append(key: string, value: FormValue, name = 'file'): void {
    if (isFileHandle(value)) value.setUploadMethod(multipart(name));
    this.#values.set(key, (this.#values.get(key) ?? new Set()).add(value));
  }

  set(key: string, value: FormValue, name?: string): void {
    this.delete(key);
    this.append(key, value, name);
  }

  delete(key: string): void {
    this.#values.delete(key);
  }

  has(key: string): boolean {
    return this.#values.has(key);
  }

  get(key: string): FormValue | null {
    return this.getAll(key)[0] ?? null;
  }

  getAll(key: string): FormValue[] {
    return [...(this.#values.get(key) ?? [])];
  }

  forEach(
    callback: (value: FormValue, key: string, form: RuntimeFormData) => void,
    receiver?: unknown,
  ): void {
    for (const [key, values] of this.#values) {
      for (const value of values) callback.call(receiver, value, key, this);
    }
  }
}

function formOf(source: RuntimeFormData): FormData {
  const form = new FormData();
  source.forEach((value, key) => {
    if (!isWebFileHandle(value)) {
      form.append(key, value as Blob | string);
      return;
    }
    const { content } = value;
    const typed = content.type ? content : content.slice(0, content.size, UNKNOWN_TYPE);
    const name = value.fileName();
    if (name) form.append(key, typed, name);
    else form.append(key, typed);
  });
  return form;
}

function hasType(value: unknown, type: string): boolean {
  return typeof value === 'object' && value !== null && (value as { type?: unknown }).type === type;
}
