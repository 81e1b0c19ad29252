import { ImageUtils, type Size } from '@/core/images';
import { option } from './options';

/** The part of a picture that was chosen, in pixels of the whole picture. */
export interface Crop extends Size {
  x: number;
  y: number;
}

/** Reads the stored values. One that is missing would cut the picture to nothing: then it stays whole. */
export function readCrop(read: (name: string) => unknown): Crop | undefined {
  const number = (name: string) => Number(String(read(name) ?? '') || NaN);
  const crop = {
    x: number('crop-origin-x'),
    y: number('crop-origin-y'),
    width: number('crop-width'),
    height: number('crop-height'),
  };
  const isWhole = Object.values(crop).every(Number.isFinite) && crop.width > 0 && crop.height > 0;
  return isWhole ? crop : undefined;
}

/** The place in a picture that stays in sight where its sides are cut off, in per cent from the left. */
export const readFocus = option.within(0, 100, 50);

const cutImage = (address: string, crop?: Crop): string =>
  crop ? ImageUtils.resizeImage(address, { ...crop, cMode: 'crop' }) : address;

/** The chosen part, as large as it is shown. */
export function croppedImage(address: string, crop: Crop | undefined, box: Size): string {
  if (!crop) return address;
  const size = ImageUtils.getPreviewSizeDimensions(crop, box);
  return ImageUtils.resizeImage(cutImage(address, crop), { ...size, cMode: 'limit', adjustToRetina: true });
}
