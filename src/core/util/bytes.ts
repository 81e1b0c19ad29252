/**
 * Turns byte counts into text and back, and keeps the upload limits as text that the getters parse
 * on each call.
 */
const UNITS = { GB: 1024 ** 3, MB: 1024 ** 2, KB: 1024 };

/** A byte count to read, such as "25.0 MB"; nothing for no bytes. */
export function formatBytes(count?: number | null): string | undefined {
  if (!count) return undefined;
  // Relies on the order of UNITS, largest first: 26214400 is below a GB, so MB is found and gives
  // "25.0 MB".
  const unit = Object.entries(UNITS).find(([, size]) => count >= size);
  return unit ? `${(count / unit[1]).toFixed(1)} ${unit[0]}` : `${count} B`;
}

export function unformatBytes(text: string): number | undefined {
  const [count, unit, ...rest] = text.split(' ');
  if (!count || !unit || rest.length > 0) return undefined;
  // An unknown unit, and so also "B", counts as single bytes.
  return Number.parseFloat(count) * (UNITS[unit.toUpperCase() as keyof typeof UNITS] ?? 1);
}

const UPLOAD_LIMITS = { file: '25 MB', attachment: '2 GB', video: '4 GB', scannedFile: '100 MB' };

const limit = (kind: keyof typeof UPLOAD_LIMITS) => unformatBytes(UPLOAD_LIMITS[kind]) as number;

export const getMaxFileUploadSize = (): number => limit('file');
export const getMaxAttachmentUploadSize = (): number => limit('attachment');
export const getMaxVideoUploadSize = (): number => limit('video');
export const getMaxFileUploadSizeForMalwareScan = (): number => limit('scannedFile');
/**
 * The text as written, "4 GB", where formatBytes would give "4.0 GB".
 */
export const getMaxVideoUploadSizeString = (): string => UPLOAD_LIMITS.video;
