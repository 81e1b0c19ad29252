import { AppStorage, StorageKey } from '@/core/storage';
import { isURL } from '@/core/text/addresses';
import { withoutCredentials } from '../navigationUrlUtil';

/** Remembers where to go after the sign-in: a path of the client, or a full address that the caller vouches for. */
export function _setAfterSigninURL(address = ''): void {
  const isComplete = address.startsWith('/') || isURL(address);
  AppStorage.setItem(StorageKey.AfterSigninUrl, isComplete ? address : `/${address}`);
}

/** Anybody can send a link: whatever stands in it, after the sign-in it leads to a path of the client. */
export function rememberPath(path: string, search?: string): void {
  // The start page and the sign-in are nowhere in particular: a host that embeds the client, or the session that has
  // just ended, may have named a better place.
  if ((!path || path === 'login') && isURL(AppStorage.getText(StorageKey.AfterSigninUrl))) return;
  _setAfterSigninURL(`/${path}${withoutCredentials(search)}`);
}
