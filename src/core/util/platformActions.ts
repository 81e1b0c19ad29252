import type { UponSanitizeAttributeHookEvent } from 'dompurify';
import { getClientAdapter } from '../adapters';

/** Each answers a plain request, and some change something: one of them signs the reader out. */
const ACTIONS = /^\/(?:api(?!\/media\/|\/integrations\/ms365-external\/video-thumbnail$)|auth)\//i;

/** Whether an address calls the platform's own services. Its media and the pictures of films are none of them. */
export const isPlatformAction = (address: string): boolean => ACTIONS.test(pathOfPlatform(address) ?? '');

/** The path of an address on the platform's own host, as servers read it. */
export function pathOfPlatform(address: string): string | undefined {
  try {
    const { host, pathname } = new URL(address, document.baseURI);
    // Of the same host whatever the scheme: browsers go on from "http" to "https" by themselves.
    const hosts = [location.host, new URL(getClientAdapter().system.baseURL).host];
    return hosts.includes(host) ? new URL(asServersRead(pathname), location.origin).pathname : undefined;
  } catch {
    return undefined;
  }
}

/** They may read "%61pi" and "api;a" as "api", and two slashes as one. */
const asServersRead = (path: string): string =>
  path
    .replace(/%([\da-f]{2})/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)))
    .replace(/;[^/\\]*|[?#]/g, '')
    .replace(/[/\\]+/g, '/');

/** Browsers load these as soon as a text shows, and others only when somebody presses them. */
const LOADED = /^(?:src|srcset|poster|background)$|^(?:link|image|use|feimage) (?:xlink:)?href$/i;

/** For the cleaning of stored texts: none of their pictures, films, frames and styles calls the platform. */
export function dropPlatformActions(element: Element, attribute: UponSanitizeAttributeHookEvent): void {
  const { attrName, attrValue } = attribute;
  if (attrName === 'style') {
    attribute.attrValue = withoutPlatformActions(attrValue);
  } else if (LOADED.test(attrName) || LOADED.test(`${element.localName} ${attrName}`)) {
    // A set names several, each with its size.
    const addresses = attrName === 'srcset' ? attrValue.split(/[\s,]+/) : [attrValue];
    if (addresses.some(isPlatformAction)) attribute.keepAttr = false;
  }
}

/**
 * Comments, which are passed over, then quoted texts and bare addresses. Letters of "url" may be escaped. A blank that
 * ends an escape does not end the address, nor do blanks that CSS does not know as such.
 */
const CSS_PARTS =
  /\/\*.*?(?:\*\/|$)|"((?:\\.|[^\\"\n])+)|'((?:\\.|[^\\'\n])+)|(?:\\?u|\\0*[57]5\s?)(?:\\?r|\\0*[57]2\s?)(?:\\?l|\\0*[46]c\s?)\(\s*((?:\\[\da-f]{1,6}\s?|\\.|[^\\"'() \t\n])+)/gis;

/** Styles, without the addresses that call the platform. */
export const withoutPlatformActions = (css: string): string =>
  css.replace(/\r\n?|\f/g, '\n').replace(CSS_PARTS, (part: string, ...addresses: string[]) => {
    const address = addresses.slice(0, 3).find(Boolean);
    return address && isPlatformAction(unescapeCss(address)) ? part.slice(0, -address.length) : part;
  });

const unescapeCss = (text: string): string =>
  text.replace(/\\(?:([\da-f]{1,6})\s?|\n|(.))/gis, (_, code?: string, character = '') =>
    code ? toCharacter(Number.parseInt(code, 16)) : character,
  );

const toCharacter = (code: number): string => (code > 0x10ffff ? '\ufffd' : String.fromCodePoint(code));
