import { App, PLATFORM_DOMAIN } from './app';
import { ClientErrorReporter } from './error-reporter';
import { i18n } from './i18n';
import { escapeRegExp, isDefined } from './util/common';
import { isPlatformAction } from './util/platformActions';
import { decode } from './util/url-parameters';
import { getWindowSize } from './window-size';

export interface Size {
  width: number;
  height: number;
}

export interface SizedImage extends Size {
  url: string;
}

export interface ImageTransformOptions {
  cMode?: 'fill' | 'lfill' | 'limit' | 'crop' | 'pad' | 'blurpad' | 'thumb';
  /** True for the middle of the faces, or a gravity; only "fill", "crop" and "thumb" look at faces. */
  focusFaces?: boolean | string;
  /** False takes the flag away that "lfill" otherwise gets. */
  fl_force_aspect_ratio?: boolean;
  width?: number;
  height?: number;
  x?: number;
  y?: number;
  /** Where in a video the still picture is taken, such as "10p". */
  so?: string;
  bg?: string;
  quality?: string | number;
  /** A new file extension. */
  format?: string;
  /** Doubles the size on high-density displays. */
  adjustToRetina?: boolean;
  /** Drops the transformations that the address already has. */
  cleanTransformations?: boolean;
}

/** A protected file: it is fetched with the person's credentials or a media token. */
export const SECURE_MEDIA_URL_REGEX = /upload\/(?:[^/]*\/)*v\d{10}\/sec_[^/]*\/|secure\/external\/v2/;

const RATIO_16_9 = 16 / 9;
const LARGEST_RENDITION = 30720;
const FACE_MODES = ['fill', 'crop', 'thumb'];

const domain = escapeRegExp(PLATFORM_DOMAIN);
/** Patterns of the hosts that transform pictures on the fly. A build can name more, separated by blanks. */
const MEDIA_HOSTS = [
  `(?:\\w{2}-)?media\\.${domain}`,
  `(?:\\w{2}-)?cdn\\.${domain}`,
  `secure-media\\.${domain}`,
  `images\\.${domain}`,
  `(?:media|cdn|securecdn)-(?:main-)?[a-z]+\\d*\\.${domain}`,
  ...(import.meta.env.VITE_MEDIA_HOSTS ?? '').split(' '),
];
const DEVELOPMENT_HOSTS = ['127\\.0\\.0\\.1:4000', 'localhost:4000'];

/** The rules of media addresses: which can be transformed, and how a rendition is named. */
export const ImageUtils = {
  RATIO_16_9,
  RATIO_9_16: 0.5625,
  PERCENTAGE_16_9_HEIGHT: 56.25,
  BLUR_PAD_ALLOWED_IMAGE_FORMATS: /(?:png|jpe?g)$/i,
  MAXIMUM_MAXIMUM_IMAGE_RESOLUTION: 2000,

  /** Matches the part of a media address before its transformations. */
  get mediaServerUrlRegex(): RegExp {
    const system = `${escapeRegExp(App.system.baseURL.replace(/^.*?\/\//, ''))}/api/media`;
    return new RegExp(`^https?://(?:${[...mediaHosts(), system].join('|')})/.*/\\w+/(?:upload|t_preview)/`);
  },

  get isHighDpiMode(): boolean {
    return window.devicePixelRatio >= 1.5;
  },

  imgIsTransformable(address?: string | null): address is string {
    return Boolean(address) && !/\.svg$/i.test(address as string) && isMediaAddress(address as string);
  },

  /**
   * The address of a rendition. Transformations chain: a new one applies to the result of the earlier. What is no
   * picture but an action of the platform has none.
   */
  resizeImage(address: string, options: ImageTransformOptions): string {
    if (address && isPlatformAction(address)) return '';
    const { x, y, format } = options;
    const sizes = [options.width, options.height, x, y];
    if (!ImageUtils.imgIsTransformable(address)) return address;
    if (sizes.some((size) => isDefined(size) && !Number.isFinite(size))) return address;
    const [width, height] = (
      options.adjustToRetina
        ? ImageUtils.adjustToRetina(options.width, options.height)
        : [options.width, options.height]
    ).map(getIntegerValue);
    const segment = toSegment({ ...options, width, height, x: getIntegerValue(x), y: getIntegerValue(y) });
    const source = options.cleanTransformations ? ImageUtils.getImageBaseURL(address) : address;
    const { prefix, suffix } = ImageUtils.splitMediaServerUrl(source);
    const resized = segment ? `${prefix}${segment}/${suffix}` : source;
    checkForResizeError(width, height);
    return format ? replaceFileFormat(resized, format) : resized;
  },

  /** Fits a picture into a box: padded with its own blurred edges, forced to fill, or only made smaller. */
  fitImage(image: SizedImage, box: Size, fillY = false): SizedImage {
    const target = ImageUtils.getPreviewSizeDimensions(
      ImageUtils.getOuterBoxDimensions(image, ImageUtils.getRatio(box)),
      box,
    );
    const scaled = ImageUtils.getPreviewSizeDimensions(image, target);
    const render = (size: Size, options: ImageTransformOptions) => ({
      url: ImageUtils.resizeImage(image.url, { ...size, ...options }),
      ...size,
    });
    if (!ImageUtils.canUseBlurPad(image.url)) return render(target, { cMode: 'lfill', bg: '#ffffff' });
    const sized = { url: image.url, ...scaled };
    if (!ImageUtils.shouldUseBlurPad(sized, target, true, fillY)) return render(scaled, { cMode: 'limit' });
    const padded = ImageUtils.getBlurPadTargetDimensions(scaled, target, true, fillY);
    return render(padded, { cMode: 'blurpad', bg: '#ffffff' });
  },

  /** The address up to and with its transformations, and the rest. */
  splitMediaServerUrl(address: string): { prefix: string; suffix: string } {
    const start = ImageUtils.mediaServerUrlRegex.exec(address)?.[0] ?? '';
    const segments = address.slice(start.length).split('/').slice(0, -1);
    const end = segments.findIndex((segment) => !/[_,]/.test(segment) || segment.startsWith('sec_'));
    const transformations = end < 0 ? segments : segments.slice(0, end);
    const prefix = start + transformations.map((segment) => `${segment}/`).join('');
    return { prefix, suffix: address.slice(prefix.length) };
  },

  getImageBaseURL(address: string): string {
    const start = ImageUtils.mediaServerUrlRegex.exec(address)?.[0];
    if (!start) return address;
    if (address.includes('/secure/external/v2/')) return start + address.slice(address.lastIndexOf('/') + 1);
    const version = /\/(v\d+(?:\/.*)?)$/.exec(address.slice(start.length - 1))?.[1];
    return version ? start + version : address;
  },

  /** The size made smaller to fit the maximum, never larger; a missing maximum is no bound. */
  getPreviewSize(width: number, height: number, maxWidth?: number, maxHeight?: number): Size {
    const scale = Math.min(1, (maxWidth || width) / width, (maxHeight || height) / height);
    return { width: Math.round(width * scale) || 0, height: Math.round(height * scale) || 0 };
  },

  getPreviewSizeOf(image: HTMLImageElement, maxWidth?: number, maxHeight?: number): Size {
    return ImageUtils.getPreviewSize(image.naturalWidth, image.naturalHeight, maxWidth, maxHeight);
  },

  getPreviewSizeDimensions(size: Size, box: Size): Size {
    return ImageUtils.getPreviewSize(size.width, size.height, box.width, box.height);
  },

  getRatio: ({ width, height }: Size): number => width / height,

  getDimensionsFor: (width: number, ratio = RATIO_16_9): Size => ({ width, height: width / ratio }),

  /** The smallest box of a ratio that holds the size. */
  getOuterBoxDimensions({ width, height }: Size, ratio = RATIO_16_9): Size {
    return width / height > ratio ? { width, height: width / ratio } : { width: height * ratio, height };
  },

  /** The largest rendition that is of use on this screen. */
  getMaxScreenContentDimensions(factor?: number): Size {
    const { width, height } = getWindowSize();
    if (App.isMobile) {
      const side = Math.round(Math.min(Math.max(width, height), 1000));
      return { width: side, height: side };
    }
    const scale = Math.abs(Number.isFinite(factor) ? (factor as number) : 3);
    const side = (length: number) => Math.round(Math.max(length, 1000) * scale);
    return { width: side(width), height: side(height) };
  },

  adjustToRetina(width?: number, height?: number): [number | undefined, number | undefined] {
    const factor = ImageUtils.isHighDpiMode ? 2 : 1;
    return [width && width * factor, height && height * factor];
  },

  canUseBlurPad(address?: string | null): boolean {
    return ImageUtils.imgIsTransformable(address) && ImageUtils.BLUR_PAD_ALLOWED_IMAGE_FORMATS.test(address);
  },

  shouldUseBlurPad(image: SizedImage, box: Size, fillX = false, fillY = false): boolean {
    if (!ImageUtils.canUseBlurPad(image.url)) return false;
    const leavesRoom = (fillX && box.width > image.width) || (fillY && box.height > image.height);
    return leavesRoom || ImageUtils.getRatio(image) < RATIO_16_9;
  },

  getBlurPadTargetDimensions(image: Size, box: Size, fillX = false, fillY = false): Size {
    if (!fillX && !fillY) return { width: image.width, height: image.height };
    const fillsHeight = ImageUtils.getRatio(image) < RATIO_16_9 && image.height >= box.height;
    return { width: box.width, height: fillsHeight || fillY ? box.height : image.height };
  },

  getAltTextFromImageUrl(address: string): string {
    if (!ImageUtils.imgIsTransformable(address)) return i18n.get('media.image');
    const file = address.slice(address.lastIndexOf('/') + 1);
    return decode(file.replace(/\.[^.]*$/, ''));
  },

  getIntegerValue,
  isFocusFaceAllowed,
  checkForResizeError,
  replaceFileFormat,
};

/** Whether the address is served by the platform itself, which may then see a person's token. */
export function isPlatformAddress(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { host } = new URL(address);
  return (
    host === new URL(App.system.baseURL).host || new RegExp(`^(?:${mediaHosts().join('|')})$`).test(host)
  );
}

function mediaHosts(): string[] {
  return [...MEDIA_HOSTS, ...(App.isProduction ? [] : DEVELOPMENT_HOSTS)].filter(Boolean);
}

function isMediaAddress(address: string): boolean {
  return ImageUtils.mediaServerUrlRegex.test(address);
}

/** Stored content holds these segments: the order of the parameters is part of the format. */
function toSegment(options: ImageTransformOptions): string {
  const { cMode, focusFaces, width, height, x, y, so, bg, quality } = options;
  const gravity = focusFaces === true ? 'center' : focusFaces;
  return [
    gravity && isFocusFaceAllowed(cMode) && `g_faces:${gravity}`,
    cMode && `c_${cMode}`,
    cMode === 'lfill' && options.fl_force_aspect_ratio !== false && 'fl_force_aspect_ratio',
    width && `w_${width}`,
    height && `h_${height}`,
    x && `x_${x}`,
    y && `y_${y}`,
    so && `so_${so}`,
    bg && `b_rgb:${bg.replace('#', '')}`,
    quality && `q_${quality}`,
  ]
    .filter(Boolean)
    .join(',');
}

function getIntegerValue(value?: number): number | undefined {
  return Math.trunc(value ?? 0) || undefined;
}

function isFocusFaceAllowed(cMode?: string): boolean {
  return FACE_MODES.includes(cMode ?? '');
}

function checkForResizeError(width = 0, height = 0): void {
  if (Math.max(width, height) <= LARGEST_RENDITION) return;
  ClientErrorReporter.handleError(new Error(`Too big image dimensions! w_${width},h_${height}`));
}

function replaceFileFormat(address: string, format: string): string {
  const url = new URL(address);
  url.pathname = url.pathname.replace(/\.[a-z0-9]+$/i, `.${format}`);
  return url.href;
}
