import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { AppStorage, StorageKey } from '@/core/storage';
import { isURL } from '@/core/text/addresses';
import { uiState } from '@/core/ui/state';
import { isPlatformAction } from '@/core/util/platformActions';
import { NavigationMgr } from '@/navigation/NavigationMgr';

const read = () => AppStorage.getText(StorageKey.AfterSigninUrl);
export const clearAfterSigninUrl = (): void => AppStorage.setItem(StorageKey.AfterSigninUrl, null);

/** Embedding hosts name the place in the address of the page; it always is a page of this system. */
export function setAfterSigninUrlBasedOnUrlParams(): void {
  const { embedMode, redirectAfterSignin } = uiState;
  if (!embedMode || !redirectAfterSignin) return;
  const { baseURL } = App.system;
  try {
    const { href, origin } = new URL(decodeURIComponent(redirectAfterSignin), baseURL);
    if (origin !== new URL(baseURL).origin || isPlatformAction(href)) return;
    AppStorage.setItem(StorageKey.AfterSigninUrl, href);
  } catch {
    // An address that cannot be read leads nowhere.
  }
}

/** Follows an address that the app itself does not show. Answers whether the page is being left. */
export function leaveForAfterSigninUrl(): boolean {
  const url = read();
  const isAdmin = url.includes('admin/');
  if (!isAdmin && !isURL(url)) return false;
  // The page that loads next would follow it again.
  clearAfterSigninUrl();
  if (isAdmin) redirectToUrl(url);
  else location.assign(url);
  return true;
}

/** Opens a path and query on this page's own origin, whatever host the address names. */
export function redirectToUrl(url: string): void {
  const { pathname, search } = new URL(url, location.origin);
  const address = new URL(location.href);
  address.pathname = pathname;
  address.search = search;
  location.assign(address);
}

/** Shows the place once the first page is there. */
export function openAfterSigninUrl(): void {
  const url = read();
  if (!AuthMgr.hasUser() || !url || url.includes('/admin/')) {
    // An overlay needs a page beneath it.
    if (!NavigationMgr.page && NavigationMgr.getPage()) goOn(App.homeLink);
    return;
  }
  if (AppStorage.getItem(StorageKey.OngoingConfirmation)) return;
  if (isURL(url)) {
    clearAfterSigninUrl();
    if (App.isWeb || App.isMobile) location.assign(url);
  }
  goOn(url);
}

/** A web part around the client would open a dialog for it, over the place where the user already is. */
function goOn(url: string): void {
  if (uiState.embedMode !== 'sharepoint') {
    NavigationMgr.goTo(url);
    return;
  }
  AppStorage.setItem(StorageKey.SkipSharePointDialog, null);
  NavigationMgr.redirect(url);
}
