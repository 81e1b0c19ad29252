import { i18n } from '../i18n';
import { reach } from '../registry';
import { parseInternalLink } from '../ui/links';
import { emailValidation, linkPatterns } from '../util/link-patterns';
import { isPlatformAction } from '../util/platformActions';

/** Whether the text is one web or e-mail address and nothing else. */
export function isURL(text?: string | null): boolean {
  return Boolean(text) && text?.match(linkPatterns.URL_OR_EMAIL_PATTERN)?.[0] === text?.trim();
}

export function hasProtocol(text: string): boolean {
  return linkPatterns.PROTOCOL_PATTERN.test(text);
}

export function stripProtocol(text: string): string {
  return text.replace(linkPatterns.LEADING_PROTOCOL_PATTERN, '');
}

/** Turns the addresses in plain text into links. */
export function parseURLs(text: string): string {
  return text?.replace(linkPatterns.URL_OR_EMAIL_PATTERN, toLink);
}

function toLink(match: string): string {
  // Encoded characters such as "&lt;" belong to the text around the address.
  const entity = match.search(/&[a-z0-9]{1,2};/i);
  const found = entity < 0 ? match : match.slice(0, entity);
  const endsOutside = found.endsWith('.') || (found.endsWith(')') && !found.includes('('));
  const address = endsOutside ? found.slice(0, -1) : found;
  const path = parseInternalLink(null, address);
  const isInternal = linkPatterns.APP_URL_SCHEME.test(address) && path !== address;
  const classes = `clickable ${isInternal ? 'internal-link' : 'link-external'}`;
  const target = path ?? targetPrefix(address) + address;
  // Whoever presses it would be signed out, say.
  if (isPlatformAction(target)) return match;
  const link = `<a class="${classes}" href="${target}" target="_blank" rel="noopener noreferrer">${address}</a>`;
  return link + match.slice(address.length);
}

function targetPrefix(address: string): string {
  if (address.includes('://')) return '';
  const isWebAddress = /^(?:www\d*|ftp)\./i.test(address);
  return !isWebAddress && emailValidation.test(address) ? 'mailto:' : 'http://';
}

/** The full web address of a path or of an address in the app's own scheme. */
export function prependDomain(path: string): string {
  const webURL = reach('we.authMgr').getWebURL();
  if (path.startsWith('/')) return webURL + path;
  return path.replace(linkPatterns.APP_URL_SCHEME, `${webURL}/`);
}

/** The file name or extension in an address; without a file name the address itself. */
export function getUrlFileParts(address: unknown, part: 'url' | 'name' | 'extension' = 'url'): string {
  if (typeof address !== 'string') return '';
  const [file = ''] = address.slice(address.lastIndexOf('/') + 1).split('?', 1);
  if (file && part === 'name') return file;
  if (file && part === 'extension')
    return file.slice(file.lastIndexOf('.') + 1) || i18n.get('rendering.attachment');
  return address;
}
