import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { AppStorage, StorageKey } from '@/core/storage';
import { isURL } from '@/core/text/addresses';
import { uiState } from '@/core/ui/state';
import { isPlatformAction } from '@/core/util/platformActions';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';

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

/**
 * The first page is there: leads on to where somebody wanted to go before the sign-in, and sees to it that there is a page
 * to go back to. After a reload, or with a new version, the first page is the one that was open.
 */
export function goOn(firstPage: NavigablePage | null): void {
  const url = AuthMgr.hasUser() && !read().includes('/admin/') ? read() : '';
  if (url && AppStorage.getItem(StorageKey.OngoingConfirmation)) return;
  if (isURL(url)) {
    clearAfterSigninUrl();
    if (App.isWeb || App.isMobile) location.assign(url);
  }
  // The app may be on its way there already, as it is to the start page.
  const isComing = ['/', '/login', pathOf(NavigationMgr.places.getPlace())].includes(pathOf(url));
  const place = isComing ? '' : url;
  // An overlay needs a page beneath it. It may have been closed by now.
  if (!NavigationMgr.page && firstPage) {
    if (place) openAbove(place);
    open(App.homeLink);
  } else if (place) open(place);
}

const pathOf = (address: string) => new URL(address, location.origin).pathname;

/** As soon as the page beneath is there. */
function openAbove(place: string): void {
  const stop = NavigationMgr.on('onNavigate', () => {
    stop();
    open(place);
  });
}

/** A web part around the client would open a dialog for it, over the place where the user already is. */
function open(url: string): void {
  if (uiState.embedMode !== 'sharepoint') {
    NavigationMgr.goTo(url);
    return;
  }
  AppStorage.setItem(StorageKey.SkipSharePointDialog, null);
  NavigationMgr.redirect(url);
}
