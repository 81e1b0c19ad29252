import { findDrafts, openFiles, readDraft } from '@/api/legacy/interruption';
import { inTurn } from '@/api/sent';
import { type FileHandle, WebFileHandle } from '@/native/files';
import type { AttachmentHandle } from '../data/types';

/** How the drafts of all that was not sent begin. They name its files. */
export const UNSENT = 'comment_draft_chat_unsent_';

const addressOf = (id: string) => `/chat-files/${id}`;

const DAY = 24 * 60 * 60 * 1000;
/** Films would fill a phone. */
const LARGEST = 100_000_000;

let count = 0;

/**
 * A chosen or recorded file, ready to be shown and sent. Until then the browser keeps it: the page may end meanwhile.
 * The ids tell the order.
 */
export async function attach(file: FileHandle): Promise<AttachmentHandle> {
  const place = String(count++).padStart(4, '0');
  const id = `${Date.now()}-${place}-${crypto.randomUUID()}`;
  // Other tabs wait for all of it.
  void inTurn(id, () => keep(id, file));
  return { id, file, previewUri: await file.previewUri() };
}

async function keep(id: string, file: FileHandle): Promise<void> {
  try {
    const files = await openFiles();
    const awaited = JSON.stringify(findDrafts(UNSENT).map(readDraft));
    for (const { url } of await files.keys()) {
      const known = url.split('/').at(-1) ?? '';
      // Its page ended before it could let go of it. A new file has no draft yet.
      if (Number.parseInt(known, 10) < Date.now() - DAY && !awaited.includes(known)) await files.delete(url);
    }
    if (file.fileSize() <= LARGEST) await files.put(addressOf(id), new Response(await file.toBlob()));
  } catch {
    // Without room it waits for as long as the page is open.
  }
}

/** What the text of a draft says of a file: `keep` has what is in it. */
export interface KeptFile {
  id: string;
  name: string | null;
}

export const toKeptFile = ({ id, file }: AttachmentHandle): KeptFile => ({ id, name: file.fileName() });

/** A file of a page that was left. One that is gone stays as an empty one: nobody shall send a message without it. */
export async function findFile({ id, name }: KeptFile): Promise<AttachmentHandle> {
  const kept = await openFiles()
    .then((files) => files.match(addressOf(id)))
    .then((reply) => reply?.blob())
    .catch(() => undefined);
  const file = new WebFileHandle(kept ?? new Blob(), name);
  return { id, file, previewUri: await file.previewUri() };
}

/** They were sent, or are no longer wanted. */
export function free(attachments: readonly AttachmentHandle[] = []): void {
  for (const { id, previewUri } of attachments) {
    URL.revokeObjectURL(previewUri);
    void openFiles()
      .then((files) => files.delete(addressOf(id)))
      .catch(() => {});
  }
}
