import { AuthMgr } from '@/auth/session/AuthMgr';
import { isSigninAction } from '@/core/util/url-parameters';
import type { NavigationData } from './types';

const PLACEHOLDER_ORIGIN = 'https://app.invalid';

export const SURROUNDING_SLASHES = /^\/+|\/+$/g;
export const TRAILING_SLASHES = /\/+$/;
/** The segments that open dialogs and the photo viewer add to the address. */
export const DIALOG_AND_PHOTO_SEGMENTS = /(^|\/)(alert-dialog|confirm-dialog|select-dialog|photo-view)/g;

/*
 * `replace` and `match` read a global pattern from its start; `test` would go on where its last use ended.
 * The functions below are therefore the way to ask.
 */
export const stripSlashes = (path: string): string => path.replace(SURROUNDING_SLASHES, '');
export const stripDialogAndPhoto = (path: string): string =>
  path.replace(DIALOG_AND_PHOTO_SEGMENTS, '') || '/';
export const hasDialogOrPhoto = (path: string): boolean => path.search(DIALOG_AND_PHOTO_SEGMENTS) >= 0;

/** Parses an in-app path or a full address; only its path, query and hash mean anything. */
export function toNavigationURL(url: string): URL {
  // A path that begins with several slashes would otherwise be read as a host.
  return new URL(url.replace(/^\/{2,}/, '/'), PLACEHOLDER_ORIGIN);
}

export const urlToPath = ({ pathname, search, hash }: Pick<URL, 'pathname' | 'search' | 'hash'>): string =>
  pathname + search + hash;

export const isWithin = (path: string, outer?: string): boolean =>
  outer !== undefined && `${path}/`.startsWith(`${outer}/`);

/** Appends a segment to the path of an address; query and hash stay behind it. */
export function appendPathSegment(url: string, segment: string): string {
  const address = toNavigationURL(url);
  const bare = stripSlashes(segment);
  if (bare) address.pathname = `${address.pathname.replace(TRAILING_SLASHES, '')}/${bare}`;
  return urlToPath(address);
}

export function setSearchParamIfDefined(address: URL, name: string, value?: string | null): void {
  if (value !== undefined && value !== null) address.searchParams.set(name, value);
}

/** Joins two queries; the parameters of the second replace those of the first. */
export function mergeSearch(search: string, preferred = ''): string {
  const merged = new URLSearchParams(search);
  const replacing = new URLSearchParams(preferred);
  for (const name of new Set(replacing.keys())) merged.delete(name);
  for (const [name, value] of replacing) merged.append(name, value);
  return merged.size > 0 ? `?${merged}` : '';
}

/** Query and hash travel in the record, the address has the path alone. */
export interface Target {
  path: string;
  data: NavigationData;
}

export function splitAddress(url: string, data: NavigationData = {}): Target {
  const { pathname, search, hash } = toNavigationURL(url);
  const navigation = { ...data, hash: data.hash || hash };
  if (search) navigation.search = mergeSearch(search, data.search);
  return { path: pathname, data: navigation };
}

/** The address that decides whether the page changes: dialogs and photos do not count. */
export function comparedPath(pathname: string): string {
  const path = stripDialogAndPhoto(toNavigationURL(pathname).pathname);
  return `/${(AuthMgr.isClient() ? path : path.replace(/\/1$/, '')).replace(/^\//, '')}`;
}

/** Addresses in e-mails carry what signs a user in: it must not be stored or logged. */
const SIGN_IN_PARAMETERS = ['action', 'identifier', 'password', 'recoveryCode', 'company', 'code'];

export function withoutCredentials(search = ''): string {
  const parameters = new URLSearchParams(search);
  if (!isSigninAction(parameters.get('action'))) return search;
  for (const name of SIGN_IN_PARAMETERS) parameters.delete(name);
  return parameters.size > 0 ? `?${parameters}` : '';
}

export const getLocationSearchParam = (name: string, search = window.location.search): string | null =>
  new URLSearchParams(search).get(name);
