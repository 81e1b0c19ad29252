import { App } from '@/core/app';
import { ImageUtils } from '@/core/images';
import { addressOfBackground } from '@/core/ui/picture-elements';
import { parseInert } from '@/core/util/dom';
import type { ProgressStore } from '../UploadPlaceholder';

/** A picture, film or file of the strip below a text. */
export interface MediaItem {
  id: number;
  type: 'img' | 'video' | 'attachment';
  /** The element as it is stored. Only what somebody changes about it is changed. */
  stored: string;
  /** Address of the small picture; empty where there is none. */
  preview: string;
  src: string;
  title: string;
  alt?: string;
  width?: number;
  height?: number;
}

type Description = Omit<MediaItem, 'id'>;

/** What the strip shows of an element; a gallery is as many pictures as it has. */
export function readMedia(element: HTMLElement): Description[] {
  if (element.localName === 'img') return [readImage(element as HTMLImageElement)];
  if (element.localName === 'figure') return [readImage(toImage(element))];
  if (!['div', 'a'].includes(element.localName)) return [];
  const title = element.getAttribute('title') ?? '';
  const stored = element.outerHTML;
  if (element.matches('.video, .video-wrapper')) {
    const src = element.getAttribute('data-url') ?? '';
    return [{ type: 'video', stored, title, src, preview: addressOfBackground(element) }];
  }
  if (element.matches('.attachment')) {
    const preview = addressOfBackground(element.querySelector<HTMLElement>('.preview'));
    const name = element.querySelector('.inner .title')?.textContent ?? '';
    return [{ type: 'attachment', stored, title: name, src: element.getAttribute('href') ?? '', preview }];
  }
  if (!element.matches('.picture-gallery')) return [];
  return [...element.querySelectorAll('figure')].flatMap(readMedia);
}

function readImage(image: HTMLImageElement): Description {
  const src = image.getAttribute('src') ?? '';
  const sizeOf = (name: 'width' | 'height') =>
    Number.parseInt(image.getAttribute(name) ?? '', 10) ||
    image[name === 'width' ? 'naturalWidth' : 'naturalHeight'];
  return {
    type: 'img',
    stored: image.outerHTML,
    preview: toThumb(src),
    src,
    title: image.title,
    alt: image.alt,
    width: sizeOf('width'),
    height: sizeOf('height'),
  };
}

const IMAGE_ATTRIBUTES = ['height', 'width', 'title', 'alt', 'data-original-width', 'data-original-height'];

/** A picture of a gallery, as one of its own. */
function toImage(figure: HTMLElement): HTMLImageElement {
  const image = figure.ownerDocument.createElement('img');
  image.alt = '';
  for (const name of IMAGE_ATTRIBUTES) {
    const value = figure.getAttribute(name);
    if (value) image.setAttribute(name, value);
  }
  const src = figure.getAttribute('data-src') ?? '';
  image.setAttribute('src', src);
  image.setAttribute('data-src', src);
  return image;
}

/** The picture after it was cut, or given another text. */
export function updateImage(item: MediaItem, changes: Record<string, string | null>): MediaItem {
  const image = parseInert(item.stored).firstElementChild as HTMLImageElement;
  for (const [name, value] of Object.entries(changes)) {
    if (value === null) image.removeAttribute(name);
    else image.setAttribute(name, value);
  }
  return { ...readImage(image), id: item.id };
}

const THUMB_SIZE = 91;

export function toThumb(address: string): string {
  const side = App.isMobile && ImageUtils.isHighDpiMode ? 2 * THUMB_SIZE : THUMB_SIZE;
  return ImageUtils.resizeImage(address, {
    width: side,
    height: side,
    cMode: 'fill',
    focusFaces: false,
    cleanTransformations: false,
    bg: 'ffffff',
  });
}

/** A file on its way into the strip. */
export interface PlaceholderItem {
  id: string;
  progress: ProgressStore;
}

export type StripItem = MediaItem | PlaceholderItem;

export const isPlaceholder = (item: StripItem): item is PlaceholderItem => 'progress' in item;
