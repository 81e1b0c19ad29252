import { FlagMgr } from '@/core/flags';
import { ImageUtils } from '@/core/images';
import { getMaxImagePreviewDimensions } from '@/core/ui/content-images';
import { sanitize } from '@/core/util/html';
import { isAudioAttachment } from '@/media/audio/isAudioAttachment';
import type { PostModel } from '../model/PostModel';
import type { PreviewImage } from './ImagePreviewGallery';

/** A picture, a film or a file; the layout adds tiles that stand for those it does not show. */
export interface GalleryItem {
  type?: 'image' | 'video' | 'attachment' | 'more' | 'collapse';
  /** The address of the picture, or of the preview of a file. */
  filename?: string;
  /** The prepared element of a film or a file. */
  el?: HTMLElement;
  width?: number;
  height?: number;
  aspectRatio?: number;
  title?: string;
  alt?: string;
  classExtensions?: string[];
  /** The post that a film belongs to. */
  postId?: string;
}

export interface GalleryTile extends GalleryItem {
  aspectRatio: number;
  /** How many items a tile stands for. */
  count?: number;
  moreURL?: string;
  /** The place of a picture among the pictures of the gallery. */
  previewIndex?: number;
}

export interface GalleryRow {
  items: GalleryTile[];
  aspectRatio: number;
}

interface GalleryLayout {
  /** A row is full when its tiles are together this wide for their height. */
  maxRowAspectRatio: number;
  collapsible?: boolean;
  isCollapsed?: boolean;
  preventCollapse?: boolean;
  /** Shows everything, however long. */
  full?: boolean;
  moreURL?: string;
}

const LOWEST_FIRST = 1.333;
const UNKNOWN_SIDE = 1000;

/** What stands apart from the text of an update. Its films tell whose they are. */
export const galleryOf = ({ id, mediaBox }: PostModel): GalleryItem[] | undefined =>
  mediaBox?.map((item) => (item.type === 'video' ? { ...item, postId: id } : item));

/** Leaves out what cannot be shown and gives every other item its proportions. */
export function prepareItems(data: GalleryItem[], maxRowAspectRatio: number): GalleryTile[] {
  const hasPlayer = FlagMgr.hasOne(['PREVIEW_AUDIO_VIEWER', 'NATIVE_PODCAST_PLAYER']);
  let pictures = 0;
  return data
    .filter((item) => item.filename || item.el || item.type === 'more')
    .filter(({ width, height, aspectRatio }) => aspectRatio || (width && height))
    .map((item) => {
      const isPlayer = hasPlayer && item.type === 'attachment' && isAudioAttachment(item.el);
      const own = item.aspectRatio || (item.width || UNKNOWN_SIDE) / (item.height || UNKNOWN_SIDE);
      const fixed = item.type === 'video' ? ImageUtils.RATIO_16_9 : isPlayer && maxRowAspectRatio;
      return {
        ...item,
        aspectRatio: fixed || own,
        ...(item.type === 'image' && { previewIndex: pictures++ }),
      };
    });
}

/** The first item stands alone, the others share rows. A long gallery ends after its second row. */
export function layoutGalleryRows(items: GalleryTile[], layout: GalleryLayout): GalleryRow[] {
  const { maxRowAspectRatio, collapsible, isCollapsed, preventCollapse, full, moreURL } = layout;
  const rows: GalleryTile[][] = [[]];
  const current = () => rows.at(-1) as GalleryTile[];

  for (const [position, item] of items.entries()) {
    const remaining = items.length - position - 1;
    // A picture never ends a gallery on a row of its own.
    if (remaining === 0 && current().length === 0 && rows.length > 1 && !isWide(item)) rows.pop();
    current().push(item);

    if (position === 0 && remaining !== 1) {
      rows[0] = [{ ...item, aspectRatio: Math.max(item.aspectRatio, LOWEST_FIRST) }];
      rows.push([]);
      continue;
    }
    if (remaining === 0) {
      if (collapsible && !preventCollapse && !isCollapsed)
        current().push({ type: 'collapse', aspectRatio: 1 });
      break;
    }
    if (ratioOf(current()) < maxRowAspectRatio) continue;
    if (rows.length === 2) {
      if (remaining === 1) continue;
      const isCut = collapsible ? isCollapsed : !full;
      if (isCut) {
        const { filename, aspectRatio } = item;
        const type = collapsible ? 'collapse' : 'more';
        current().splice(-1, 1, { type, moreURL, filename, aspectRatio, count: remaining + 1 });
        break;
      }
    }
    rows.push([]);
  }
  return rows.filter((row) => row.length > 0).map((row) => ({ items: row, aspectRatio: ratioOf(row) }));
}

const isWide = ({ type }: GalleryTile): boolean => type === 'video' || type === 'attachment';

const ratioOf = (row: GalleryTile[]): number => row.reduce((sum, { aspectRatio }) => sum + aspectRatio, 0);

/** The address of a tile's picture in the size in which its row shows it. */
export function getTileSource(tile: GalleryTile, tilesInRow: number, isFirstRow: boolean): string {
  const { filename, aspectRatio } = tile;
  if (!filename) return '';
  const width = getMaxImagePreviewDimensions().width / Math.max(1, tilesInRow / aspectRatio);
  const size = { width, height: width / aspectRatio };
  const source = { url: filename, width: tile.width ?? 0, height: tile.height ?? 0 };
  const isPadded = isFirstRow && ImageUtils.shouldUseBlurPad(source, size, true);
  return ImageUtils.resizeImage(filename, {
    ...size,
    cMode: isPadded ? 'blurpad' : 'limit',
    adjustToRetina: true,
    bg: '#ffffff',
  });
}

/** All pictures of the gallery for the full-screen viewer, also those that no tile shows. */
export function getPreviewImages(items: GalleryTile[]): PreviewImage[] {
  return items
    .filter(({ type }) => type === 'image')
    .map(({ filename = '', width = UNKNOWN_SIDE, aspectRatio, title, alt, ...item }) => {
      const height = item.height ?? Math.round(width / aspectRatio);
      return {
        src: ImageUtils.resizeImage(filename, { cMode: 'limit', width, height }),
        w: width,
        h: height,
        title: sanitize(title, 'flat'),
        alt: sanitize(alt, 'flat'),
      };
    });
}
