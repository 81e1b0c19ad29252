import { App } from '../app';
import { FlagMgr } from '../flags';
import { reach } from '../registry';
import { linkPatterns } from '../util/link-patterns';
import { uniqueArray } from '../util/lists';
import { scrollToElementByHash } from './scroll';
import { uiState } from './state';

const OPEN_LINK = '/openlink';

/**
 * The in-app path of a link, or null for one that leaves the client. Administration pages count as outside for
 * the client, and the other way round, unless `ignoreComponent` is set.
 */
export function parseInternalLink(
  element?: Element | null,
  address?: string | null,
  ignoreComponent = false,
): string | null {
  const written = address || element?.getAttribute('href');
  if (!written) return null;
  const [path = ''] = written.split('?', 1);
  const link = withoutAppScheme(tryMakingRelativeLink(path.toLowerCase() + written.slice(path.length)));
  const target = link.startsWith(`${OPEN_LINK}/`) ? link.slice(OPEN_LINK.length) : link;
  const isInternal = target.startsWith('/') || element?.classList.contains('internal-link');
  if (!isInternal || /\/(?:api|external)\//.test(target)) return null;
  return ignoreComponent === true || belongsToComponent(target) ? target : null;
}

/** Makes an address of the app relative; any other comes back unchanged. */
export function tryMakingRelativeLink(address: string): string {
  if (address.startsWith('#')) return location.pathname.replaceAll('/confirm-dialog', '') + address;
  for (const url of [reach('we.authMgr').getWebURL(), _getOrigin()]) {
    const home = url?.toLowerCase().replace(/\/$/, '');
    const rest = home && address.startsWith(home) ? address.slice(home.length) : null;
    if (rest !== null && /^(?:$|[/?#])/.test(rest)) return rest.startsWith('/') ? rest : `/${rest}`;
  }
  return address;
}

/** Prepares a link of rendered content: outside links open in a new window that knows nothing of this one. */
export function sanitizeLinkElAttributes(element: Element): void {
  const address = element.getAttribute('href');
  if (!address) return;
  const isInternal = address.startsWith('#') || parseInternalLink(element) !== null;
  element.classList.add('clickable');
  element.classList.toggle('internal-link', isInternal);
  element.classList.toggle('external-link', !isInternal);
  if (isInternal) {
    element.removeAttribute('target');
    element.removeAttribute('rel');
    return;
  }
  if (!element.hasAttribute('target')) element.setAttribute('target', '_blank');
  const sendsReferrer =
    element.getAttribute('target') === '_self' && FlagMgr.has('ALLOW_LINKS_WITH_REFERRER');
  const values = (element.getAttribute('rel') ?? '').split(' ');
  if (!sendsReferrer) values.push('noreferrer');
  values.push('noopener');
  element.setAttribute('rel', uniqueArray(values.filter(Boolean)).join(' '));
}

/** Answers "#" for an address that would run a script. Browsers read the scheme without line breaks and tabs. */
export function sanitizeURL(address: string): string {
  const read = String(address).replace(/[\t\r\n]/g, '');
  return /^[\s\p{Cc}]*javascript:/iu.test(read) ? '#' : address;
}

export function splitAnchorLink(address: string): { link: string; hash?: string } {
  const start = address.indexOf('#');
  if (start < 0) return { link: address };
  const fragment = address.slice(start);
  const [hash = ''] = fragment.split('/', 1);
  return { link: address.slice(0, start) + fragment.slice(hash.length), hash };
}

/** Whether the link leads to a place on the shown page. */
export function isLocalAnchorLink(address: string, pagePathSuffix?: string | null): boolean {
  const { link, hash } = splitAnchorLink(address);
  if (!hash) return false;
  if (!link) return true;
  if (parseInternalLink(null, link, true) === null) return false;
  const { pathname } = resolved(link);
  if (pathname === location.pathname) return true;
  return App.isMobile && Boolean(pagePathSuffix) && pathname.endsWith(pagePathSuffix as string);
}

export function handleLocalAnchorLink(address: string): void {
  const { hash } = splitAnchorLink(address);
  if (hash) void scrollToElementByHash(hash);
}

/** Keeps the embed mode when an embedded view opens an address elsewhere. */
export function getEmbedModeLink(address: string, mode: string = uiState.embedMode): string {
  if (!uiState.embedMode) return address;
  const url = new URL(address.split('photo-view', 1)[0] as string);
  url.searchParams.append('embedMode', mode);
  return url.href;
}

/** The app's own paths do not name the host that shows it; without it the app would come with a frame of its own. */
export function withHost(address: string): string {
  const url = new URL(address, location.origin);
  for (const name of ['embedMode', 'clientEmbedMode'] as const) {
    if (uiState[name]) url.searchParams.set(name, uiState[name]);
  }
  return url.href;
}

export function getShareURL(entity: { entityType?: string; id?: string }): string | undefined {
  if (entity.entityType !== 'post') return undefined;
  return `${reach('we.authMgr').getWebURL()}${OPEN_LINK}/content/news/post/${entity.id}`;
}

export function getAbsoluteURL(address: string): string {
  return resolved(address).href;
}

/** Whether a page can show the address; others open an app of the device, or would run a script. */
export const isWebAddress = (address: string): boolean => /^https?:/i.test(getAbsoluteURL(address));

export function _getOrigin(): string | undefined {
  return App.isWeb ? location.origin : undefined;
}

function withoutAppScheme(address: string): string {
  const path = address.replace(linkPatterns.APP_URL_SCHEME, '');
  return path === address || path.startsWith('/') ? path : `/${path}`;
}

function belongsToComponent(path: string): boolean {
  const isAdministration = path.startsWith('/admin') || path.startsWith('//');
  return !(isAdministration ? App.component === 'client' : App.component === 'admin');
}

/** The document's own reading of an address, which never fails. */
function resolved(address: string): HTMLAnchorElement {
  const anchor = document.createElement('a');
  anchor.href = address;
  return anchor;
}
