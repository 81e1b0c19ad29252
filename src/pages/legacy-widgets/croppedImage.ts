import { ImageUtils, type Size } from '@/core/images';
import { option } from './options';

/** The part of a picture that was chosen, in pixels of the whole picture. */
export interface Crop extends Size {
  x: number;
  y: number;
}

/** Values as they are stored. One that is missing would cut the picture to nothing: then it stays whole. */
export function toCrop(values: Partial<Record<keyof Crop, unknown>>): Crop | undefined {
  const read = (value: unknown) =>
    value === undefined || value === null || value === '' ? NaN : Number(value);
  const crop = {
    x: read(values.x),
    y: read(values.y),
    width: read(values.width),
    height: read(values.height),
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
