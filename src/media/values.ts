import { ImageUtils, type Size } from '@/core/images';

/** One rendition of a picture. */
export interface ImageVariant {
  url: string;
  width?: number;
  height?: number;
  /** Bytes. */
  size?: number;
  /** The file extension. */
  format?: string | null;
  mimeType?: string | null;
  created?: string;
}

/** The renditions that are made of each picture, by the names under which content stores them. */
export const IMAGE_VARIANT_SIZES = {
  original_scaled: { width: 2000, height: 2000 },
  wide_first: { width: 1900, height: 1069 },
  wide: { width: 700, height: 394 },
  compact_first: { width: 800, height: 450 },
  compact: { width: 400, height: 225 },
  thumb: { width: 240, height: 135 },
} as const;

const { original_scaled: SCALED, ...WIDE_SIZES } = IMAGE_VARIANT_SIZES;
type WideVariant = keyof typeof WIDE_SIZES;

export type ImageVariantName = 'original' | 'crop' | keyof typeof IMAGE_VARIANT_SIZES;

/** A picture as posts, pages and profiles store it. Without a crop its `crop` is null. */
export interface ImageValue extends Partial<Record<ImageVariantName, ImageVariant | null>> {
  publicID?: string;
}

/** A film as posts, blocks and short films store it. */
export interface VideoValue {
  /** What is played. */
  url: string;
  width?: number;
  height?: number;
  /** Seconds. */
  duration?: number;
  /** Bytes. */
  size?: number;
  format?: string;
  publicId?: string;
  /** The picture that stands for the film. */
  thumbnail?: Partial<Size> & { url?: string };
  title?: string;
  /** The film as an element of a text. */
  html?: string;
}

export type MediaKind = 'image' | 'video' | 'pdf' | 'raw';

/** An entry of the media library. */
export interface MediaEntry {
  id: string;
  fileName: string;
  /** Empty when unknown, as is the MIME type. */
  fileExtension: string;
  mimeType: string;
  type: MediaKind | (string & {});
  original: Partial<Size> & { url: string; size: number };
  created: string;
  updated?: string;
  createdBy: object | null;
  /** Another file may take its place. */
  isReplaceable?: boolean;
  /** How many places use the file. */
  referenceCount?: number;
  /** Seconds. */
  duration?: number;
  thumbnail?: Partial<Size> & { url: string };
  /** Where a film is played from. */
  playbackUrl?: string;
}

/** A file in the platform's store. */
export interface MediaResource extends Partial<Size> {
  url: string;
  bytes: number;
  type?: string;
  mimeType?: string;
  format?: string;
  duration?: number;
  publicID?: string;
}

/** The platform's answer to an upload. */
export interface MediaUploadResult {
  id: string;
  fileName?: string;
  created: string;
  resourceInfo: MediaResource;
  /** Of a film the form that browsers play; of films and PDFs a picture. */
  transformations?: Partial<Record<'t_mp4' | 't_preview', { resourceInfo: MediaResource }>>;
}

/**
 * The renditions in 16:9: filled, with an eye on faces, or padded, so that a crop shows whole. The transformation
 * follows those that the address already has.
 */
export function wideVariantsOf(address: string, cMode: 'fill' | 'pad'): Record<WideVariant, ImageVariant> {
  const variants = Object.entries(WIDE_SIZES).map(([name, size]) => [
    name,
    { url: ImageUtils.resizeImage(address, { ...size, cMode, focusFaces: true }), ...size },
  ]);
  return Object.fromEntries(variants);
}

/** The whole picture, no larger than any screen needs it. */
export function scaledOriginalOf({ url, width, height }: ImageVariant): ImageVariant {
  const size = { width: width ?? SCALED.width, height: height ?? SCALED.height };
  return {
    url: ImageUtils.resizeImage(url, { ...SCALED, cMode: 'limit' }),
    ...ImageUtils.getPreviewSizeDimensions(size, SCALED),
  };
}

export function imageValueFromLibraryEntry(entry: MediaEntry): ImageValue {
  const { original, fileExtension, mimeType, created } = entry;
  const { url, width, height, size } = original;
  return {
    original: { url, width, height, size, format: fileExtension.toLowerCase(), mimeType, created },
    crop: null,
    original_scaled: scaledOriginalOf(original),
    ...wideVariantsOf(url, 'fill'),
  };
}

export function videoValueFromLibraryEntry(entry: MediaEntry): VideoValue {
  const { original, playbackUrl = '', duration, thumbnail } = entry;
  const { width, height, size } = original;
  return {
    url: playbackUrl,
    width,
    height,
    size,
    duration,
    thumbnail: { url: thumbnail?.url, width: thumbnail?.width, height: thumbnail?.height },
  };
}

/** A film is in the library before there is a form of it that browsers play. */
export const isPlayable = ({ type, playbackUrl }: MediaEntry): boolean =>
  type !== 'video' || Boolean(playbackUrl);

export async function libraryEntryFromUpload(
  pendingResult: PromiseLike<MediaUploadResult>,
  kind: MediaKind,
): Promise<MediaEntry> {
  const result = await pendingResult;
  const entry = entryOf(result);
  switch (kind) {
    case 'image':
      return libraryEntryFromImageUpload(result);
    case 'video':
      return { ...entry, ...playbackOf(result), ...thumbnailOf(result) };
    case 'pdf':
      return { ...entry, ...thumbnailOf(result) };
    default:
      return { ...entry, type: 'raw' };
  }
}

export function libraryEntryFromImageUpload(result: MediaUploadResult): MediaEntry {
  const entry = entryOf(result);
  const size = result.resourceInfo.type === 'image' ? sizeOf(result.resourceInfo) : {};
  return { ...entry, original: { ...entry.original, ...size } };
}

/** What every upload tells of its file. */
export function entryOf({ id, fileName = '', created, resourceInfo }: MediaUploadResult): MediaEntry {
  const { url, bytes, type = '', mimeType = '', format = '' } = resourceInfo;
  return {
    id,
    fileName,
    fileExtension: format,
    mimeType,
    type,
    original: { url, size: bytes },
    created,
    createdBy: null,
  };
}

function playbackOf({ resourceInfo, transformations }: MediaUploadResult): Partial<MediaEntry> {
  const film = transformations?.t_mp4?.resourceInfo;
  if (!film) throw new Error('Video response without mp4 transformation.');
  return {
    original: { url: resourceInfo.url, size: resourceInfo.bytes, ...sizeOf(resourceInfo) },
    playbackUrl: film.url,
    duration: film.type === 'video' ? film.duration : undefined,
  };
}

function thumbnailOf({ transformations }: MediaUploadResult): Pick<MediaEntry, 'thumbnail'> {
  const picture = transformations?.t_preview?.resourceInfo;
  if (!picture) return {};
  return { thumbnail: { url: picture.url, ...(picture.type === 'image' && sizeOf(picture)) } };
}

const sizeOf = ({ width, height }: Partial<Size>): Partial<Size> => ({ width, height });

/** Compares the values as they are stored, the order of their fields included. */
export function mediaValuesEqual(first: unknown, second: unknown): boolean {
  return first === second || JSON.stringify(first ?? null) === JSON.stringify(second ?? null);
}
