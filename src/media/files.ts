import { FlagMgr } from '@/core/flags';
import {
  getMaxAttachmentUploadSize,
  getMaxFileUploadSize,
  getMaxFileUploadSizeForMalwareScan,
  getMaxVideoUploadSize,
} from '@/core/util/bytes';
import type { FileHandle } from '@/native/files';
import type { MediaKind } from './values';

/** What an upload control accepts. */
export interface FileRestrictions {
  /** Absent: any kind. */
  types?: MediaKind[];
  /** The most files; absent: any number. */
  number?: number;
}

/** The places whose pictures have an alternative text of their own. */
export const ARTICLE_POST_RENDER_ENVIRONMENT = 'article post';
export const PICTURE_POST_RENDER_ENVIRONMENT = 'picture post';

const ACCEPTED: Partial<Record<MediaKind, string>> = { image: 'image/*,.heic', video: 'video/*' };

export function mediaKindOfFile(file: Pick<FileHandle, 'mimeType'>): MediaKind {
  const mimeType = file.mimeType();
  return (['image', 'video', 'pdf'] as const).find((kind) => mimeType.includes(kind)) ?? 'raw';
}

/** A list of kinds can let in pictures and films only. */
export function isMediaKindAllowed(kind: string, types?: readonly string[]): boolean {
  return !types || (['image', 'video'].includes(kind) && types.includes(kind));
}

/** Bytes. Files that are scanned for malware have a limit of their own. */
export function uploadLimitOf(mimeType: string, isScanned = FlagMgr.has('MALWARE_SCAN_ENFORCED')): number {
  if (mimeType.includes('image')) return getMaxFileUploadSize();
  if (mimeType.includes('video')) return getMaxVideoUploadSize();
  return isScanned ? getMaxFileUploadSizeForMalwareScan() : getMaxAttachmentUploadSize();
}

export function exceedsUploadLimit(mimeType: string, size: number, isScanned?: boolean): boolean {
  return size > uploadLimitOf(mimeType, isScanned);
}

/** What the file chooser offers; an empty text means everything. */
export function acceptStringFor(fileRestrictions?: FileRestrictions): string {
  return (fileRestrictions?.types ?? []).map((type) => ACCEPTED[type] ?? '').join();
}
