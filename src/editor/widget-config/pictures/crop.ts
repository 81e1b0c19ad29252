import { ImageUtils, type Size } from '@/core/images';

/** A part of a picture, in its own pixels. */
export interface CropInfo extends Size {
  x: number;
  y: number;
}

/** The largest part of that ratio, from the middle. */
export function getCropInfo({ width, height }: Size, ratio: number): CropInfo {
  if (width / height > ratio) {
    const cutWidth = height * ratio;
    return { x: (width - cutWidth) / 2, y: 0, width: cutWidth, height };
  }
  const cutHeight = width / ratio;
  return { x: 0, y: (height - cutHeight) / 2, width, height: cutHeight };
}

/** Older widgets have kept some of the numbers only: such a picture shows whole. */
export const isCropInfo = (crop?: Partial<CropInfo> | null): crop is CropInfo =>
  [crop?.x, crop?.y, crop?.width, crop?.height].every(Number.isFinite);

const PREVIEW = { width: 900, height: 900 };

/** The cut picture, no larger than a form shows it. */
export function previewOf(imageUrl: string, crop?: CropInfo | null): string {
  const cut = isCropInfo(crop) ? ImageUtils.resizeImage(imageUrl, { cMode: 'crop', ...crop }) : imageUrl;
  return ImageUtils.resizeImage(cut, { cMode: 'limit', ...PREVIEW });
}

/** The natural size of the picture at an address. */
export async function loadSize(url: string): Promise<Size> {
  const image = new Image();
  image.src = url;
  await image.decode();
  return { width: image.naturalWidth, height: image.naturalHeight };
}
