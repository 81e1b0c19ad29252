/*
 * Rewrites the pictures of a piece of HTML in two passes. The first works on a string: it
 * sanitises, takes src away, works out a Change for each picture and writes it with apply, then
 * returns the markup. The second runs once that markup is in the page: it preloads the real
 * rendition, sets the final size and drops the class 'loading'. The passes share only attributes
 * and classes on the elements, so names such as data-original-src and 'optimized' have to match on
 * both sides. Size tables and address helpers make up the rest.
 */
import { we } from '../device';
import { i18n } from '../i18n';
import { type ImageTransformOptions, ImageUtils, type Size } from '../images';
import { parseInert } from '../util/dom';
import { sanitize } from '../util/html';
import { getWindowSize } from '../window-size';
import { background, mediaAddress, sharpened, sizeOf } from './picture-elements';

/** Attributes to set; null removes one. */
type Changes = Record<string, string | number | null | undefined>;
interface Change {
  attributes: Changes;
  classes?: string[];
}

const PLACEHOLDER = { width: 10, height: 10 };
const PRINT = { width: 2000, height: 2000 };
const FOCUSED: ImageTransformOptions = { cMode: 'fill', focusFaces: true };
const CLICKABLE = { tabindex: 0, role: 'button' };
const WAITING = ['loading', 'optimized'];
const WIDGETS = '.content-widget, div[data-widget-src]';
/** Nothing is left for `loadImages` either. */
const WITHOUT_PICTURE: Change = { attributes: { 'data-original-src': null, 'data-src': null } };

/**
 * Prepares content before it enters the document: pictures wait as tiny placeholders for `loadImages`, or come
 * in their print size.
 */
export function optimizeImages(html: string, contentType?: string, print = false): string {
  const body = prepare(html);
  for (const image of body.querySelectorAll('img')) apply(image, imageChange(image, contentType, print));
  for (const gallery of body.querySelectorAll('.picture-gallery')) {
    const type = getGalleryType(gallery);
    // The index starts anew in each gallery, because the first picture can have a size of its own.
    gallery.querySelectorAll('.gallery-image').forEach((element, index) => {
      apply(element, galleryChange(element, contentType, getGalleryImageSize(type, index), print));
    });
  }
  return body.innerHTML;
}

/** Sanitised content whose pictures do not load. */
export function prepareImages(html: string): string {
  return prepare(html).innerHTML;
}

function prepare(html: string): HTMLElement {
  const body = parseInert(sanitize(html));
  for (const image of body.querySelectorAll('img[src]')) {
    // Content that has been through here before already carries the real address, and its src may
    // be a mere placeholder, so the older value wins.
    if (!image.hasAttribute('data-original-src')) {
      image.setAttribute('data-original-src', image.getAttribute('src') as string);
    }
    image.removeAttribute('src');
  }
  // The selector wants exactly this class and no other. Figures that already carry 'loading
  // optimized' beside it keep the backgrounds they were given.
  for (const figure of body.querySelectorAll('figure[class="gallery-image"]'))
    figure.removeAttribute('style');
  return body;
}

function imageChange(image: Element, contentType: string | undefined, print: boolean): Change {
  const source = mediaAddress(image.getAttribute('data-original-src') || image.getAttribute('src'));
  if (!source) return WITHOUT_PICTURE;
  const isTransformable = ImageUtils.imgIsTransformable(source);
  const size = sizeOf(image);
  // The size set in the content is applied first, and the renditions below are made from that
  // result. A picture without a size starts from its plain address.
  const sized = size ? ImageUtils.resizeImage(source, size) : source;
  if (print) {
    const src = ImageUtils.resizeImage(sized, { ...PRINT, cMode: 'limit' });
    return { attributes: { src, 'data-original-src': null } };
  }
  const isUpdate = contentType === 'updates';
  // Signs beside a link are hidden from screen readers, and no stop for the keyboard either.
  const isSign = image.getAttribute('aria-hidden') === 'true';
  const isNamed = isSign || image.getAttribute('alt') || image.getAttribute('title') || image.closest('a');
  const attributes: Changes = {
    ...(isSign ? {} : CLICKABLE),
    // Whoever comes to it by keyboard hears at least what it does. A link says that by itself.
    ...(isNamed ? {} : { alt: null, 'aria-label': i18n.get('post.meta.header.image.label') }),
    'data-base-src': isUpdate ? source : undefined,
  };
  // Without transformations there is no small rendition to wait with, so the picture is shown at
  // once. As it does not get the class 'optimized', loadImages passes it over.
  if (!isTransformable) return { attributes: { ...attributes, src: source, 'data-original-src': null } };
  const { width, height } = getMaxImagePreviewDimensions();
  return {
    attributes: {
      ...attributes,
      ...photoViewerChanges(image, source),
      'data-original-src': ImageUtils.resizeImage(sized, {
        width,
        height: _skipImageHeightOptimization(image) ? undefined : height,
        cMode: 'limit',
        adjustToRetina: true,
      }),
      src: ImageUtils.resizeImage(sized, { ...PLACEHOLDER, ...(isUpdate ? FOCUSED : { cMode: 'limit' }) }),
    },
    classes: WAITING,
  };
}

/** The rendition for the full-screen photo viewer, when the editor has noted the picture's full size. */
export function photoViewerChanges(image: Element, source: string): Changes {
  const full = sizeOf(image, 'data-original-');
  if (!full) return {};
  // The picture is fitted into the largest screen box. In a box of 3840 by 3000, a picture of 9000
  // by 3000 is limited by its width and becomes 3840 by 1280.
  const preview = ImageUtils.getPreviewSizeDimensions(full, ImageUtils.getMaxScreenContentDimensions());
  const { width, height } = sharpened(preview, full);
  return {
    'data-preview-src': ImageUtils.resizeImage(source, { ...preview, cMode: 'limit', adjustToRetina: true }),
    'data-preview-width': width,
    'data-preview-height': height,
  };
}

function galleryChange(
  element: Element,
  contentType: string | undefined,
  size: Size | undefined,
  print: boolean,
): Change {
  const source = mediaAddress(element.getAttribute('data-src'));
  if (!source) return WITHOUT_PICTURE;
  // An undefined box, as in a gallery of unknown type, spreads to nothing, and the rendition is
  // then asked for without width or height.
  const render = (box: Size | undefined, adjustToRetina: boolean) =>
    ImageUtils.resizeImage(source, {
      ...box,
      ...FOCUSED,
      adjustToRetina,
      cleanTransformations: true,
      bg: 'ffffff',
    });
  // Print has no second pass, so the final picture is the only background and data-src goes, which
  // keeps loadImages away.
  if (print) return { attributes: { style: background(render(size, false)), 'data-src': null } };
  const attributes = { ...CLICKABLE, 'data-base-src': contentType === 'updates' ? source : undefined };
  if (!ImageUtils.imgIsTransformable(source)) {
    return { attributes: { ...attributes, style: background(source) } };
  }
  // The style holds the picture for the page, with the placeholder beneath it. The rendition in
  // data-src is larger, limited only by the screen box.
  return {
    attributes: {
      ...attributes,
      'data-src': ImageUtils.resizeImage(source, {
        ...ImageUtils.getMaxScreenContentDimensions(),
        cMode: 'limit',
        adjustToRetina: true,
      }),
      style: background(render(size, true), render(PLACEHOLDER, false)),
    },
    classes: WAITING,
  };
}

function apply(element: Element, { attributes, classes = [] }: Change): void {
  if (classes.length > 0) element.classList.add(...classes);
  for (const [name, value] of Object.entries(attributes)) {
    // An undefined value leaves the element as it is. That lets a Change name data-base-src for
    // updates and skip it for other content.
    if (value === null) element.removeAttribute(name);
    else if (value !== undefined) element.setAttribute(name, String(value));
  }
}

/** Loads the pictures of optimised content in the document and gives them their final size. */
export function loadImages(container?: Element | null, includeWidgets = false): void {
  // The search for a widget begins at the parent, so an element that is itself marked as one is
  // not left out by its own mark. A missing container gives an empty list.
  const own = (selector: string) =>
    [...(container?.querySelectorAll(selector) ?? [])].filter(
      (element) => includeWidgets === true || !element.parentElement?.closest(WIDGETS),
    );
  for (const image of own('img.optimized')) {
    // Finished pictures keep the class 'optimized' but lose data-original-src. A second call
    // therefore falls back to their src and sizes them afresh.
    const address = image.getAttribute('data-original-src') || image.getAttribute('src');
    if (address) preloadImg(address, (loaded) => complete(image, loaded, address));
  }
  for (const element of own('.picture-gallery .gallery-image[data-src]')) {
    const size = sizeOf(element);
    const box = ImageUtils.getMaxScreenContentDimensions();
    // The background loads by itself, so a known size can be applied at once. Only an unknown one
    // has to be read from the loaded picture.
    if (size) applySize(element, ImageUtils.getPreviewSizeDimensions(size, box), size);
    else preloadImg(element.getAttribute('data-src'), (loaded) => complete(element, loaded));
  }
}

function complete(element: Element, loaded: HTMLImageElement, address?: string): void {
  const box = ImageUtils.getMaxScreenContentDimensions();
  // Failed pictures arrive here too, with a natural size of 0. Sizes noted on the element take
  // precedence over the natural ones.
  const full = sizeOf(element) ?? { width: loaded.naturalWidth, height: loaded.naturalHeight };
  const ownHeight = Number.parseInt(element.getAttribute('height') ?? '', 10) || loaded.naturalHeight;
  const height = _skipImageHeightOptimization(element) ? ownHeight : box.height;
  applySize(element, ImageUtils.getPreviewSize(full.width, full.height, box.width, height), full, address);
}

function applySize(element: Element, size: Size, full: Size, address?: string): void {
  // The negated test also turns away NaN, which a comparison with 0 alone would let through. The
  // class 'loading' then stays, and by it reloadFailedImages finds the picture when the connection
  // is back.
  if (!(size.width > 0 && size.height > 0)) return;
  const { width, height } = sharpened(size, full);
  // An alt that is there but empty is kept, as it marks a picture without meaning. Only a missing
  // one is replaced, by the title or else by the general word.
  const alt = element.getAttribute('alt') ?? (element.getAttribute('title') || i18n.get('media.image'));
  const source = address ? { src: address, 'data-original-src': null } : {};
  apply(element, { attributes: { width, height, role: 'img', alt, ...source } });
  element.classList.remove('loading');
}

/** Whether the editor has asked to keep the picture's own height. */
export function _skipImageHeightOptimization(element: Element): boolean {
  return element.classList.contains('do-not-optimize-height') && !(we.mobile && we.compact);
}

const GALLERY_TYPES = ['multiple', 'three', 'two', 'one', 'single'] as const;
export type GalleryType = (typeof GALLERY_TYPES)[number];

const square = (side: number): Size => ({ width: side, height: side });
const WIDE = { width: 520, height: 314 };
/**
 * The class of the gallery picks the row, and the position of the picture picks the column: the
 * second picture of 'three' is 169 by 169.
 */
const GALLERY_SIZES: Record<GalleryType, [first: Size, others: Size]> = {
  multiple: [WIDE, square(125)],
  three: [WIDE, square(169)],
  two: [WIDE, square(257)],
  one: [square(257), square(257)],
  single: [WIDE, WIDE],
};

export function getGalleryType(element: Element): GalleryType | undefined {
  // The first match in the order of GALLERY_TYPES wins, not the order of the classes on the
  // element.
  return GALLERY_TYPES.find((type) => element.classList.contains(type));
}

export function getGalleryImageSize(type: string | undefined, index: number): Size | undefined {
  return GALLERY_SIZES[type as GalleryType]?.[index === 0 ? 0 : 1];
}

export function getMaxImagePreviewDimensions(): Size {
  const { width } = getWindowSize();
  // On phones the window's width is taken up to the next step: 600 gives 800, 500 stays 500, and
  // above 800 the value is the desktop's.
  return { width: !we.mobile || width > 800 ? 1000 : width > 500 ? 800 : 500, height: 1000 };
}

/**
 * A copy, so that a caller who changes it leaves PRINT alone.
 */
export const getMaxPrintContentDimensions = (): Size => ({ ...PRINT });

export function getMaxMobileCroppingDimensions(): Size {
  return square(ImageUtils.isHighDpiMode ? 2000 : 1000);
}

type Widths = [compact: number, wide: number, desktop: number];
const LARGE: Widths = [500, 800, 1000];
const SMALLER_IN_FEED: Record<'articles' | 'pictures', Widths> = {
  articles: [142, 178, 178],
  pictures: [500, 400, 500],
};
const SMALL_SCREEN = 360;
const SMALL_SCREEN_WIDTH = 101;
const MINIMAL_WIDTH = 140;

/** The size of a post's picture, by its place: alone, first in a feed, or further down. */
export function getArticleImageSize(
  contentType: string,
  single?: boolean | null,
  first?: boolean | null,
  mobile?: boolean | null,
  compact?: boolean | null,
  smallScreen?: boolean | null,
  minimal?: boolean | null,
): Size {
  const kind = contentType === 'pictures' ? 'pictures' : 'articles';
  // The number is the position in Widths: 0 compact, 1 wide, 2 desktop. An explicit false counts
  // as an answer, and only null or undefined asks the device.
  const device = !(mobile ?? we.mobile) ? 2 : (compact ?? we.compact) ? 0 : 1;
  const isSmall = smallScreen ?? getWindowSize().width <= SMALL_SCREEN;
  const isLarge = single || first;
  // Example: an article further down the feed, on a compact phone 320 wide, gets 101 instead of
  // 142, and a height of 57.
  const isTiny = !isLarge && kind === 'articles' && device === 0 && isSmall;
  const usual = isTiny ? SMALL_SCREEN_WIDTH : (isLarge ? LARGE : SMALLER_IN_FEED[kind])[device];
  const width = Math.min(minimal ? MINIMAL_WIDTH : usual, getMaxImagePreviewDimensions().width);
  return { width, height: Math.round(width * ImageUtils.RATIO_9_16) };
}

/** Calls back with the picture when it has loaded or failed. */
export function preloadImg(
  address: string | null | undefined,
  callback: (image: HTMLImageElement) => void,
): void {
  if (address) void preloadImgProm(address).then(callback, callback);
}

export function preloadImgProm(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image();
    // The natural size decides, not the event: a picture that loads without dimensions is rejected
    // like a failed one. Both ways hand over the image element.
    image.onload = image.onerror = () =>
      (image.naturalWidth && image.naturalHeight ? resolve : reject)(image);
    image.src = mediaAddress(address) ?? '';
  });
}

/** The values of an address's first transformation, such as `{c: 'crop', w: '100', h: '80'}`. */
export function getImageTransformationData(address?: string | null): Record<string, string> | undefined {
  if (!address) return undefined;
  const prefix = ImageUtils.mediaServerUrlRegex.exec(address)?.[0];
  if (!prefix) return {};
  const [segment = ''] = address.slice(prefix.length).split('/', 1);
  const pairs = segment.split(',').map((item) => item.split('_'));
  // Parts without an underscore have no value and drop out. An address that goes on with 'v1'
  // right after the prefix thus gives an empty object.
  const data = Object.fromEntries(pairs.filter(([, value]) => value !== undefined));
  // The zeros come first, so an x or y from the address replaces them.
  return data.c === 'crop' ? { x: '0', y: '0', ...data } : data;
}
