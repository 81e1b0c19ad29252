import { i18n } from '../i18n';
import { reach } from '../registry';
import { linkPatterns } from '../util/link-patterns';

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
