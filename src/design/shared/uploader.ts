import type { FileHandle } from '@/native/files';

interface Uploader {
  upload(file: FileHandle): Promise<unknown>;
}

let current: Uploader | undefined;

/** The media service registers itself, since the design floor does not know it. */
export function registerUploader(uploader: Uploader): void {
  current = uploader;
}

export function upload(file: FileHandle): Promise<unknown> {
  if (!current) throw new Error('No uploader has been registered.');
  return current.upload(file);
}
