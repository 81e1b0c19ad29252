import { FlagMgr } from '@/core/flags';
import { ImageUtils } from '@/core/images';
import { getMaxImagePreviewDimensions } from '@/core/ui/content-images';
import { sanitize } from '@/core/util/html';
import { isAudioAttachment } from '@/media/audio/isAudioAttachment';
import type { PostModel } from '../model/PostModel';
import type { GalleryItem, GalleryTile } from './galleryRows';
import type { PreviewImage } from './ImagePreviewGallery';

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
