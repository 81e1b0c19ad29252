/*
 * Turns a list of pictures into the gallery element that stands in the text, and such an element
 * back into the list. The data attributes, the size, the alt text and the title carry what is read
 * back; the count class, the small mark and the background are derived anew at each creation.
 * Whatever is added to a picture therefore has to be written and read here alike.
 */
import { ImageUtils } from '@/core/images';
import { type GalleryType as CountClass, getGalleryImageSize } from '@/core/ui/content-images';
import { background } from '@/core/ui/picture-elements';
import { plainText } from '@/core/util/html';

/** A picture of a gallery. Its size is 0 while nobody knows it. */
export interface GalleryImage {
  src: string;
  width: number;
  height: number;
  alt: string;
  title: string;
  /** The name of its file. */
  label: string;
}

/** How readers get to see it. */
export const GALLERY_TYPES = ['thumbnails', 'slideshow'] as const;
export type GalleryType = (typeof GALLERY_TYPES)[number];

/** By the number of pictures, and which of the further ones are too small for their place. */
const COUNTS: Array<[name: CountClass, smallBelow: number]> = [
  ['single', 520],
  ['one', 257],
  ['two', 257],
  ['three', 169],
  ['multiple', 125],
];
const FIRST_WIDTH = 520;

/**
 * A missing gallery, a missing attribute and an unknown value all give thumbnails.
 */
export const readGalleryType = (gallery?: Element | null): GalleryType =>
  gallery?.getAttribute('data-type') === 'slideshow' ? 'slideshow' : 'thumbnails';

export const readGallery = (gallery: Element): GalleryImage[] =>
  [...gallery.querySelectorAll('figure[data-src]')].map((figure) => {
    // A missing attribute reads as an empty string. For the size that parses to NaN, which becomes
    // 0, the sign for an unknown size.
    const read = (name: string) => figure.getAttribute(name) ?? '';
    const readText = (name: string) => plainText(read(name));
    return {
      src: read('data-src'),
      width: Number.parseInt(read('width'), 10) || 0,
      height: Number.parseInt(read('height'), 10) || 0,
      alt: readText('alt'),
      // Older ones have the name of the file, which nobody has written.
      title: read('title') === read('data-label') ? '' : readText('title'),
      label: read('data-label'),
    };
  });

export function createGallery(images: GalleryImage[], type: GalleryType): HTMLElement {
  // Three pictures take index 2, "two" with 257; six are capped at index 4, "multiple" with 125.
  // An empty list gives index -1, finds no entry and falls back to "single".
  const [countClass, smallBelow] = COUNTS[Math.min(images.length, COUNTS.length) - 1] ?? ['single', 0];
  const gallery = document.createElement('div');
  gallery.className = `picture-gallery plugin mceNonEditable ${countClass}`;
  for (const [name, value] of [
    ['contenteditable', 'false'],
    ['data-mce-contenteditable', 'false'],
    ['data-type', type],
  ] as const) {
    gallery.setAttribute(name, value);
  }
  images.forEach((image, index) => {
    // A first picture 400 wide is small, as 400 < 520. In second place of two, 257 is large enough
    // and 256 is not. Width 0 is unknown and stays unmarked.
    const isSmall = image.width > 0 && image.width < (index === 0 ? FIRST_WIDTH : smallBelow);
    const figure = document.createElement('figure');
    figure.className = `gallery-image${isSmall ? ' small' : ''}`;
    const attributes = {
      'data-src': image.src,
      alt: image.alt,
      title: image.title,
      'data-label': image.label,
      style: `${background(previewOf(image.src, countClass, index))};`,
      height: image.height || undefined,
      width: image.width || undefined,
    };
    for (const [name, value] of Object.entries(attributes)) {
      // An unknown size leaves its attribute out instead of writing 0 or "undefined".
      if (value !== undefined) figure.setAttribute(name, String(value));
    }
    gallery.append(figure);
  });
  return gallery;
}

/**
 * Just the background uses this address; data-src keeps the one that was given, so reading back
 * does not pick up the preview.
 */
const previewOf = (src: string, countClass: CountClass, index: number): string =>
  ImageUtils.resizeImage(src, {
    ...getGalleryImageSize(countClass, index),
    cMode: 'limit',
    adjustToRetina: true,
  });
