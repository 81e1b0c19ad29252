import type { Size } from '@/core/images';
import { getImageTransformationData } from '@/core/ui/content-images';

/** The part of a picture that an address shows, in pixels of the picture. */
export interface Crop {
  pos: { x: number; y: number };
  size: Size;
}

/** Without a crop of its own an address shows the whole picture, where its size is known. */
export function readCrop(address: string, fallback?: Size): Crop | undefined {
  const { x, y, w, h } = getImageTransformationData(address) ?? {};
  if (x && y && w && h) {
    return {
      pos: { x: Number.parseInt(x, 10), y: Number.parseInt(y, 10) },
      size: { width: Number.parseInt(w, 10), height: Number.parseInt(h, 10) },
    };
  }
  return fallback && { pos: { x: 0, y: 0 }, size: fallback };
}
