import { ImageUtils, type Size, type SizedImage } from '@/core/images';
import { getArticleImageSize } from '@/core/ui/content-images';
import type { PostModel } from '../model/PostModel';
import { PostMediaLayout } from '../model/records';

export interface PostImage {
  shown: SizedImage;
  /** The same picture for screens with twice the pixels. */
  denseUrl: string;
  /** For the full-screen viewer. */
  preview: SizedImage;
  /** Height over width of its box. */
  ratio: number;
  /** A tiny rendition, blurred behind a picture that leaves room in its box. */
  blurryUrl?: string;
}

interface Placement {
  layout: PostMediaLayout;
  /** The width in which the picture is shown, when that is known. */
  width?: number;
  /** Fills the height of the box, too. Small boxes do by themselves, large ones take the height of their picture. */
  fills?: boolean;
}

const { RATIO_9_16 } = ImageUtils;
/**
 * Outside sources do not always tell the size of a picture. One that is a little too high for its box is shown whole,
 * whatever its shape, with its own colours beside it.
 */
const UNKNOWN_SIZE: Size = { width: 1600, height: 901 };
const WIDTH_STEP = 300;
const LARGEST_WIDTH = 3000;

const isLarge = (layout: PostMediaLayout): boolean =>
  layout === PostMediaLayout.LARGE || layout === PostMediaLayout.DETAIL;

/** Chooses the renditions of a post's main picture for its place. */
export function getPostImage(post: PostModel, placement: Placement): PostImage | undefined {
  const { layout, width, fills = !isLarge(layout) } = placement;
  const { image, video } = post;
  // In a row of a minimal feed a picture stands for the film.
  const { url, width: fullWidth, height } = image?.crop ?? image?.original ?? video?.thumbnail ?? {};
  if (!url) return undefined;
  const source = { url, ...(fullWidth && height ? { width: fullWidth, height } : UNKNOWN_SIZE) };
  const box = width ? sizeFor(width) : layoutSize(post, layout);
  const shown = ImageUtils.fitImage(source, box, fills);
  const dense = width ? shown : ImageUtils.fitImage(source, double(box), fills);
  const largest = ImageUtils.getMaxScreenContentDimensions();
  const leavesRoom = isLarge(layout) && !ImageUtils.canUseBlurPad(source.url) && source.height > shown.height;
  return {
    shown,
    denseUrl: dense.url,
    preview: ImageUtils.fitImage(source, ImageUtils.getPreviewSizeDimensions(source, largest)),
    ratio: fills ? RATIO_9_16 : Math.min(RATIO_9_16, shown.height / shown.width || RATIO_9_16),
    blurryUrl: leavesRoom ? tiny(source.url) : undefined,
  };
}

/** Few widths, so that many screens share a rendition. */
export function sizeFor(width: number): Size {
  const steps = Math.floor((width * window.devicePixelRatio) / WIDTH_STEP) + 1;
  const target = Math.min(LARGEST_WIDTH, steps * WIDTH_STEP);
  return { width: target, height: target * RATIO_9_16 };
}

function layoutSize(post: PostModel, layout: PostMediaLayout): Size {
  const isMinimal = layout === PostMediaLayout.MINIMAL;
  return getArticleImageSize(
    post.contentType ?? '',
    false,
    isLarge(layout),
    undefined,
    undefined,
    undefined,
    isMinimal,
  );
}

const double = ({ width, height }: Size): Size => ({ width: 2 * width, height: 2 * height });

const tiny = (url: string): string =>
  ImageUtils.resizeImage(url, {
    width: 10,
    height: 10,
    adjustToRetina: true,
    cMode: 'fill',
    format: 'jpg',
  });
