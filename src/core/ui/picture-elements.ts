import { ImageUtils, isPlatformAddress, type Size } from '../images';
import { isPlatformAction } from '../util/platformActions';

/** Twice the size on high-density displays, as far as the picture has it. */
export function sharpened(size: Size, full: Size): Size {
  const [width = 0, height = 0] = ImageUtils.adjustToRetina(size.width, size.height);
  return { width: Math.min(width, full.width), height: Math.min(height, full.height) };
}

export function sizeOf(element: Element, prefix = ''): Size | undefined {
  const [width, height] = ['width', 'height'].map((side) =>
    Number.parseInt(element.getAttribute(prefix + side) ?? '', 10),
  );
  return width && height ? { width, height } : undefined;
}

/**
 * The address of a picture or film that a record names. People can write there what they like, also about themselves:
 * nobody's browser calls an action of the platform for it.
 */
export const mediaAddress = (address?: string | null): string | undefined =>
  address && !isPlatformAction(address) ? address : undefined;

/**
 * The picture of a person, a group or a comment, which anybody can set: uploads lie on the platform's own hosts. Any
 * other host would learn who reads, and could lead on to wherever it likes.
 */
export function uploadedPicture(address?: string | null): string | undefined {
  const picture = mediaAddress(address);
  if (!picture || !URL.canParse(picture, document.baseURI)) return undefined;
  const { href, host } = new URL(picture, document.baseURI);
  // Without a host nothing is asked for: such an address holds the picture itself.
  return !host || host === location.host || isPlatformAddress(href) ? picture : undefined;
}

/** An address in a style. What would end it, each kind of line break included, is encoded: no further style follows. */
export const cssUrl = (address: string): string =>
  mediaAddress(address) ? `url("${address.replace(/["\\\n\r\f]/g, encodeURIComponent)}")` : 'none';

/** A style of its own, the first address on top. */
export const background = (...addresses: string[]): string =>
  `background-image: ${addresses.map(cssUrl).join(', ')}`;

/** The address that such a style holds; empty where there is none. */
export const addressOfBackground = (element?: HTMLElement | null): string =>
  /url\((["']?)(.*?)\1\)/.exec(element?.style.backgroundImage ?? '')?.[2] ?? '';
