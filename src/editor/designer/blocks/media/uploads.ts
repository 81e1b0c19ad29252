import type { Editor } from '@tiptap/core';
import type { NodeViewProps } from '@tiptap/react';
import { useEffect, useSyncExternalStore } from 'react';
import { v4 } from 'uuid';
import { designerLog } from '../../document/log';

/** What the owner's service says of a stored file. */
export interface StoredMedium {
  id: string;
  url: string;
}

/** An upload that can be stopped; `start` ends with the stored file. */
export interface ResumableUploadHandle {
  start: () => Promise<StoredMedium | undefined>;
  abort: () => Promise<void>;
}

/** Reports per cent. */
export type UploadFile = (
  file: File,
  onProgress: (progress: number) => void,
) => Promise<StoredMedium | ResumableUploadHandle | undefined>;

export interface BlockUploadStatus {
  status: 'idle' | 'loading' | 'success' | 'error';
  /** Per cent, once it is known. */
  progress?: number;
}

/**
 * The files that blocks upload, beside the document: it is stored, shared and undone, and names them by a key only.
 * So an upload goes on when its block moves, and a copy of the block gets the same result.
 */
const uploads = new Map<string, BlockUpload>();

/** Answers the value of the block's attribute `file`. The upload begins when the block shows. */
export function keepForUpload(file: File): string {
  const key = v4();
  uploads.set(key, new BlockUpload(file));
  return key;
}

class BlockUpload {
  state: BlockUploadStatus = IDLE;
  medium?: StoredMedium;
  #handle?: ResumableUploadHandle;
  #isAborted = false;
  #listeners = new Set<() => void>();

  constructor(readonly file: File) {}

  subscribe = (listener: () => void) => {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  };

  async start(uploadFile: UploadFile): Promise<void> {
    if (this.state.status !== 'idle') return;
    this.#change({ status: 'loading' });
    try {
      const result = await uploadFile(this.file, (progress) => this.#report(progress));
      const medium = result && 'start' in result ? await this.#resume(result) : result;
      if (!medium?.url) throw new Error('The upload gave no address.');
      this.medium = medium;
      this.#change({ status: 'success' });
    } catch (error) {
      if (!this.#isAborted) designerLog(`Upload failed: ${error}`, 'warn');
      this.#change({ ...this.state, status: 'error' });
    }
  }

  /** What a lost connection has ended begins anew, unless nobody wants it any more. */
  again(uploadFile: UploadFile): void {
    if (this.state.status !== 'error' || this.#isAborted) return;
    this.#change(IDLE);
    void this.start(uploadFile);
  }

  /** Goes on while a copy of the block waits for the file. */
  abort(): void {
    if (this.#listeners.size > 1) return;
    this.#isAborted = true;
    // Whoever wanted it is gone.
    this.#handle?.abort().catch(() => {});
  }

  #resume(handle: ResumableUploadHandle): Promise<StoredMedium | undefined> {
    if (this.#isAborted) throw new Error('Dismissed');
    this.#handle = handle;
    this.#report(0);
    return handle.start();
  }

  #report(progress: number): void {
    if (this.state.status === 'loading') this.#change({ status: 'loading', progress });
  }

  #change(state: BlockUploadStatus): void {
    this.state = state;
    for (const listener of this.#listeners) listener();
  }
}

const IDLE: BlockUploadStatus = { status: 'idle' };
const nothing = () => () => {};

/** The upload of a block's file, which runs until the block has an address. */
export function useBlockUpload({ editor, node, getPos, extension }: NodeViewProps) {
  const key: string | null = node.attrs.file;
  const upload = uploads.get(key ?? '');
  const uploadStatus = useSyncExternalStore(upload?.subscribe ?? nothing, () => upload?.state ?? IDLE);
  const isWaiting = upload !== undefined && !node.attrs.url;
  const { upload: uploadFile } = extension.options;
  useEffect(() => {
    if (!isWaiting) return;
    void upload.start(uploadFile);
    const again = () => upload.again(uploadFile);
    window.addEventListener('online', again);
    return () => window.removeEventListener('online', again);
  }, [isWaiting, upload, uploadFile]);
  useEffect(() => {
    if (isWaiting && uploadStatus.status === 'success') store(editor, getPos(), key, upload.medium);
  }, [isWaiting, uploadStatus, editor, getPos, key, upload]);
  return { uploadStatus, file: upload?.file, abortUpload: () => upload?.abort() };
}

/** Nobody did this by hand: the first undo must not take the file away again. */
function store(
  editor: Editor,
  position: number | undefined,
  key: string | null,
  medium?: StoredMedium,
): void {
  const { tr, doc } = editor.state;
  if (!medium || position === undefined || doc.nodeAt(position)?.attrs.file !== key) return;
  tr.setNodeAttribute(position, 'mediumId', medium.id).setNodeAttribute(position, 'url', medium.url);
  editor.view.dispatch(tr.setMeta('addToHistory', false));
}
