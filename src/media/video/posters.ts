import { ImageUtils, type Size } from '@/core/images';
import type { MediaResource, VideoValue } from '../values';

export type Poster = NonNullable<VideoValue['thumbnail']>;

const MOST = { width: 1000, height: 1000 };

/** How the picture of a film is made, from a frame as from another picture. */
export const VIDEO_POSTER_PRESET = { cMode: 'limit', ...MOST, bg: 'ffffff', format: 'jpg' } as const;

/** A frame of an uploaded film, taken at a part of its running time. */
export function frameOf({ url = '', width, height }: Partial<VideoValue>, percent: number): Poster {
  return {
    url: ImageUtils.resizeImage(url, { ...VIDEO_POSTER_PRESET, so: `${percent}p` }),
    ...fitted({ width, height }),
  };
}

export function posterOf({ url, width, height }: MediaResource): Poster {
  return { url: ImageUtils.resizeImage(url, VIDEO_POSTER_PRESET), ...fitted({ width, height }) };
}

function fitted({ width, height }: Partial<Size>): Partial<Size> {
  return width && height ? ImageUtils.getPreviewSize(width, height, MOST.width, MOST.height) : {};
}
