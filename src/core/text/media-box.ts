/*
 * Turns the pictures, attachments and videos in a post's markup into tiles for a media grid, and
 * its pictures also into items for a photo viewer. getMediaBoxFragments finds the elements in a
 * parsed copy of the markup; getMediaBoxData then removes those it shows from that copy and hands
 * each to the builder for its kind. Pictures are described by data alone, while the other tiles
 * carry a finished element. Tiles share their proportions logic, which falls back to 16:9 where no
 * size is known.
 */
import { i18n } from '../i18n';
import { ImageUtils, type Size } from '../images';
import { getImageTransformationData } from '../ui/content-images';
import { addressOfBackground, background, sharpened, sizeOf } from '../ui/picture-elements';
import { DomUtil, parseInert } from '../util/dom';
import { linkPatterns } from '../util/link-patterns';
import { getUrlFileParts, isURL } from './addresses';

/** A tile of the grid that shows a post's media above its text. */
export interface MediaBoxEntry {
  /** Absent on the tile that counts further media. */
  type?: 'image' | 'attachment' | 'video';
  /**
   * For an attachment this is its preview picture or, without one, the address of the file; for a
   * video it is empty.
   */
  filename?: string;
  aspectRatio: number;
  /**
   * Width and height are set together or not at all.
   */
  width?: number;
  height?: number;
  classExtensions?: string[];
  /** A prepared element to place in the tile. */
  el?: HTMLElement;
  figureTagName?: string;
  title?: string;
  alt?: string;
  /**
   * The position among the shown fragments, not among the pictures: a picture behind one
   * attachment has 1, though it is the first item for the viewer. The item carries the same
   * number, which ties the two together.
   */
  dataId?: number;
}

export interface PhotoViewerItem {
  src: string;
  w?: number;
  h?: number;
  dataId: number;
  title: string;
  alt: string;
}

export const mediaBoxFragmentSelector = 'img, .picture-gallery figure, .attachment, .video';

/**
 * Includes the tile that counts further media.
 */
const MAX_TILES = 6;

/**
 * The elements come in document order and still hang in the parsed content, which getMediaBoxData
 * relies on when it removes them.
 */
export function getMediaBoxFragments(html: string): HTMLElement[] {
  return [...parseInert(html).querySelectorAll<HTMLElement>(mediaBoxFragmentSelector)];
}

/** Takes the media out of a post's content; the element for further media, if any, becomes the last tile. */
export function getMediaBoxData(
  fragments: HTMLElement[],
  more?: HTMLElement | null,
  all = false,
): { imageData: MediaBoxEntry[]; forPreview: PhotoViewerItem[] } {
  const overflows = !all && fragments.length > MAX_TILES;
  const hasMoreTile = overflows && Boolean(more);
  // The counting tile takes one place: seven fragments give five tiles and "+2". Without an
  // element for it six are shown and the seventh gets no tile.
  const shown = overflows ? fragments.slice(0, hasMoreTile ? MAX_TILES - 1 : MAX_TILES) : fragments;
  const imageData: MediaBoxEntry[] = [];
  const forPreview: PhotoViewerItem[] = [];
  shown.forEach((fragment, dataId) => {
    // Happens before the kind is known, so a figure that yields no tile disappears from the
    // content too. Fragments beyond the shown ones stay.
    fragment.remove();
    // The order decides where several selectors fit: a figure with both "data-src" and "href" is a
    // picture.
    if (fragment.matches('img, figure[data-src]')) {
      const { entry, item } = imageTile(fragment, dataId);
      imageData.push(entry);
      forPreview.push(item);
    } else if (fragment.matches('figure[href], .attachment')) imageData.push(attachmentTile(fragment));
    else if (fragment.matches('.video')) imageData.push(videoTile(fragment));
  });
  // hasMoreTile is true only if the element exists, hence the cast.
  if (hasMoreTile) imageData.push(moreTile(more as HTMLElement, fragments.length - shown.length));
  return { imageData, forPreview };
}

/** Pictures of galleries are figures that name their source in "data-src". */
function imageTile(element: HTMLElement, dataId: number): { entry: MediaBoxEntry; item: PhotoViewerItem } {
  // An absent attribute reads as an empty string, so "||" moves on to the next source where "??"
  // would not.
  const src = attribute(element, 'data-original-src') || attribute(element, 'data-src');
  const alt = attribute(element, 'alt');
  const title = attribute(element, 'title');
  // A size written in the address goes before that of the element, but only if it has both width
  // and height.
  const { w, h } = getImageTransformationData(src) ?? {};
  const size = w && h ? { width: Number(w), height: Number(h) } : sizeOf(element);
  const preview = size && largestPreview(size);
  return {
    entry: {
      type: 'image',
      filename: attribute(element, 'data-base-src') || src,
      classExtensions: ['item', 'img', 'clickable'],
      ...proportions(size),
      title,
      alt,
      dataId,
    },
    item: { src, w: preview?.width, h: preview?.height, dataId, title, alt },
  };
}

/**
 * Fits the picture into the largest area for content, then adapts the result to the screen, with
 * the picture's own size at hand in both steps. At a pixel ratio of 1, 4000 by 3000 becomes 3840
 * by 2880.
 */
function largestPreview(size: Size): Size {
  const box = ImageUtils.getMaxScreenContentDimensions();
  return sharpened(ImageUtils.getPreviewSizeDimensions(size, box), size);
}

/** For style sheets. Any other end of an address could be one of the client's own classes, and cover the page. */
const FILE_TYPES = /^(?:pdf|docx?|xlsx?|pptx?|txt|csv|zip|png|jpe?g|gif|tiff|webp|mp[34])$/i;

/**
 * Builds a link to the file. Its label is the title or, failing that, the extension in capitals or
 * the translated word for an attachment.
 */
function attachmentTile(element: HTMLElement): MediaBoxEntry {
  const href = attribute(element, 'href');
  const written =
    (element.querySelector('.title') ?? element.querySelector('.inner small'))?.textContent ?? '';
  // A title that is itself an address is reduced to the name of the file.
  const title = isURL(written) ? getUrlFileParts(written, 'name') : written;
  const extension = getUrlFileParts(href, 'extension') || i18n.get('rendering.attachment');
  const preview = addressOfBackground(element.querySelector<HTMLElement>('.preview'));
  // The expression is anchored at both ends, so the result is one known type or nothing; "PDF"
  // becomes "pdf". Only this result may become a class, not the raw extension.
  const type = FILE_TYPES.exec(extension)?.[0].toLowerCase();
  const classes = [...(type ? [type] : []), ...(preview ? [] : ['no-bg'])];
  const attributes = { href, title, target: '_blank' };
  const el = DomUtil.createEl('a', ['clickable', ...classes].join(' '), null, attributes);
  DomUtil.text(title || extension.toUpperCase(), DomUtil.createEl('span', 'label', null, null, el));
  return {
    type: 'attachment',
    filename: preview || href,
    classExtensions: ['item', 'attachment', 'clickable', ...classes],
    ...proportions(sizeOf(element)),
    el,
    figureTagName: 'div',
    title,
  };
}

function videoTile(element: HTMLElement): MediaBoxEntry {
  const named = addressOfBackground(element);
  const [picture = ''] = named.split('?', 1);
  // The complete address is tested for a service that can transform it, and the part before "?"
  // for a picture's ending: "b.JPG?c" is tested as "b.JPG". Anything else counts as no preview.
  const isPicture =
    ImageUtils.imgIsTransformable(named) || linkPatterns.IMAGE_THUMBNAIL_PATTERN.test(picture);
  const preview = isPicture ? named : '';
  const classes = ['item', 'video', 'clickable'];
  const title = attribute(element, 'title');
  // Without a preview the spread adds no attributes, and "no-bg" marks the element instead.
  const el = DomUtil.createEl('div', [...classes, ...(preview ? [] : ['no-bg'])].join(' '), null, {
    title,
    'data-url': attribute(element, 'data-url'),
    'data-html': attribute(element, 'data-html'),
    ...(preview && { 'data-preview': preview, style: background(preview) }),
  });
  const label = DomUtil.createEl('span', 'label', null, null, el);
  const play = { 'aria-label': i18n.get('video.play'), type: 'button' };
  DomUtil.createEl('button', 'we-icon we-icon-play no-styles', '|', play, label);
  return {
    type: 'video',
    filename: '',
    classExtensions: classes,
    ...proportions(sizeOf(element)),
    el,
    figureTagName: 'div',
    title,
  };
}

/**
 * Changes the caller's element in place and appends a label at each call, so it expects a fresh
 * element. The entry has no type, which tells it from real media.
 */
function moreTile(el: HTMLElement, count: number): MediaBoxEntry {
  const label = DomUtil.createEl('span', 'label', null, null, el);
  DomUtil.createEl('span', null, `+${count}`, null, label);
  label.append(document.createElement('br'), i18n.get('rendering.more'));
  el.classList.add('more', 'item');
  return { aspectRatio: ImageUtils.RATIO_16_9, el, figureTagName: 'div' };
}

/**
 * Meant to be spread into an entry: without a size the keys for width and height are left out.
 */
function proportions(size?: Size): Pick<MediaBoxEntry, 'aspectRatio' | 'width' | 'height'> {
  return size ? { aspectRatio: ImageUtils.getRatio(size), ...size } : { aspectRatio: ImageUtils.RATIO_16_9 };
}

function attribute(element: Element, name: string): string {
  return element.getAttribute(name) ?? '';
}
