import type { UponSanitizeAttributeHookEvent } from 'dompurify';
import { getClientAdapter } from '../adapters';

/** Each answers a plain request, and some change something: one of them signs the reader out. */
const ACTIONS = /^\/(?:api(?!\/media\/|\/integrations\/ms365-external\/video-thumbnail$)|auth)\//i;

/** Whether an address calls the platform's own services. Its media and the pictures of films are none of them. */
export const isPlatformAction = (address: string): boolean => ACTIONS.test(pathOfPlatform(address) ?? '');

/**
 * The address of a frame that a text or a menu names, if it may show. The client's own pages and the files that people
 * upload would have the powers of whoever reads there: of the platform only PDF files show.
 */
export function frameAddress(address: string): string | undefined {
  const path = pathOfPlatform(address);
  return path === undefined || /^\/api\/media\/.+\.pdf$/i.test(path) ? address : undefined;
}

/** Where the platform would look for an address; nothing when that leads elsewhere. */
export function pathOfPlatform(address: string): string | undefined {
  if (!URL.canParse(address, document.baseURI)) return undefined;
  const url = new URL(address, document.baseURI);
  const hosts = [location, new URL(getClientAdapter().system.baseURL)].map(hostOf);
  if (!hosts.includes(hostOf(url))) return undefined;
  return new URL(asServersRead(url.pathname), location.origin).pathname;
}

/** The same whatever the scheme: browsers go on from "http://a" to "https://a" by themselves, as from "http://a:443". */
const hostOf = ({ host }: URL | Location): string => host.replace(/:(?:80|443)$/, '');

/** They may read "%61pi" and "api;a" as "api", and two slashes as one. */
const asServersRead = (path: string): string =>
  path
    .replace(/%([\da-f]{2})/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)))
    .replace(/;[^/\\]*|[?#]/g, '')
    .replace(/[/\\]+/g, '/');

/** Browsers load these as soon as a text shows, and others only when somebody presses them. */
const LOADED =
  /^(?:(?:data-(?:\w+-)?)?src|(?:image)?srcset|poster|background)$|^(?:link|image|use|feimage) (?:xlink:)?href$/i;

/** For the cleaning of stored texts: none of their pictures, films, frames and styles calls the platform. */
export function dropPlatformActions(
  element: Element,
  attribute: Pick<UponSanitizeAttributeHookEvent, 'attrName' | 'attrValue' | 'keepAttr'>,
): void {
  const { attrName, attrValue } = attribute;
  // Drawings have attributes that are styles, such as "fill".
  if (attrName === 'style' || element instanceof SVGElement)
    attribute.attrValue = withoutAddresses(attrValue);
  if (element.localName === 'iframe' && attrName === 'src') {
    if (!frameAddress(attrValue)) attribute.keepAttr = false;
  } else if (LOADED.test(attrName) || LOADED.test(`${element.localName} ${attrName}`)) {
    // A set names several, each with its size.
    const addresses = attrName.endsWith('srcset') ? attrValue.split(/[\s,]+/) : [attrValue];
    if (addresses.some(isPlatformAction)) attribute.keepAttr = false;
  }
}

/** A blank that follows a code belongs to it. */
const ESCAPE = String.raw`\\(?:[\da-f]{1,6}[ \t\n]?|.)`;
const letter = (name: string, codes: string) => String.raw`(?:\\?${name}|\\0{0,4}${codes}[ \t\n]?)`;
const URL_NAME = letter('u', '[57]5') + letter('r', '[57]2') + letter('l', '[46]c');

/**
 * Comments, quoted texts, bare addresses, which end with their bracket, and all other words. Whoever passed one of them
 * over would take the next quote for the beginning of a text that is its end.
 */
const CSS_PARTS = new RegExp(
  [
    String.raw`/\*.*?(?:\*/|$)|<!--`,
    String.raw`(["'])((?:${ESCAPE}|(?!\1)[^\\\n])*)\1?`,
    String.raw`${URL_NAME}\([ \t\n]*(?![ \t\n"'])((?:${ESCAPE}|[^\\)])+)`,
    String.raw`[#@]?(?:(?!\\\n)${ESCAPE}|[-\w\x80-\uffff])+`,
  ].join('|'),
  'gis',
);

/** Styles without some of the addresses that they name: those that call the platform, unless told otherwise. */
export const withoutAddresses = (css: string, isUnwanted = isPlatformAction): string =>
  css
    .replace(/\r\n?|\f/g, '\n')
    .replace(CSS_PARTS, (part: string, _quote?: string, quoted?: string, bare?: string) => {
      const address = quoted || bare;
      return address && isUnwanted(unescapeCss(address)) ? part.replace(address, '') : part;
    });

const unescapeCss = (text: string): string =>
  text.replace(/\\(?:([\da-f]{1,6})[ \t\n]?|\n|(.))/gis, (_, code?: string, character = '') =>
    code ? String.fromCodePoint(Math.min(Number.parseInt(code, 16), 0x10ffff)) : character,
  );
