import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { LOGOUT_REASON } from '@/auth/session/types';
import { FlagMgr } from '@/core/flags';
import { getLogger } from '@/core/logger';
import { AppStorage, StorageKey } from '@/core/storage';
import { getEmbedModeLink, isWebAddress } from '@/core/ui/links';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { hasDialogOrPhoto } from '@/navigation/navigationUrlUtil';
import { _setAfterSigninURL } from '@/navigation/rules/afterSignin';
import type { NavigationData } from '@/navigation/types';
import './sharePoint.css';

const logger = getLogger('SharePointBridge');

interface Message {
  command: string;
  url?: string;
  data?: unknown;
}

/**
 * Links the client to the web part whose frame it fills: what would lead to another page opens in a dialog of the web
 * part, which in turn may lead the client elsewhere or sign it out.
 */
export function installSharePointBridge(): void {
  if (window.parent === window) {
    logger.warn('Unable to install postMessage communication to SharePoint web-part: no parent window.');
    return;
  }
  NavigationMgr.beforeNavigation = askForDialog;
  window.addEventListener('message', (event) => {
    if (event.source === window.parent) obey(event.data);
  });
  send({ command: 'register', url: location.href, data: { loggedIn: AuthMgr.hasUser() } });
}

/** The web part may live anywhere. */
const send = (message: Message): void => window.parent.postMessage(JSON.stringify(message), '*');

function askForDialog(address: string, data: NavigationData): boolean {
  // A question or a picture shows above the page that is already there.
  if (hasDialogOrPhoto(new URL(address).pathname)) return true;
  // The first navigation after a single sign-on only leads back to where the user was.
  const key = StorageKey.SkipSharePointDialog;
  if (FlagMgr.has(key) && AppStorage.getItem(key)) {
    AppStorage.setItem(key, null);
    return false;
  }
  const url = getEmbedModeLink(address, 'sharepoint-dialog');
  try {
    send({ command: 'openDialog', url, data });
  } catch {
    // Pages may hand over records that refer to themselves.
    send({ command: 'openDialog', url });
  }
  return false;
}

function obey(text: unknown): void {
  const { command, url, data } = read(text);
  if (command === 'setScrollbar') {
    const isVisible = (data as { visible?: unknown } | null | undefined)?.visible;
    if (data) document.documentElement.classList.toggle('embed-hide-scroll', isVisible !== true);
    return;
  }
  // Anybody may frame the client: an address must not run a script in the user's name.
  if (typeof url !== 'string' || !isWebAddress(url)) return;
  if (command === 'navigate' && url !== location.href) location.assign(url);
  if (command === 'kx_logout') void signOut(url);
}

/** Nothing for what is no message. */
function read(text: unknown): Partial<Message> {
  try {
    return (JSON.parse(String(text)) as Message | null) ?? {};
  } catch {
    return {};
  }
}

/** The next sign-in leads back to the web part. */
async function signOut(returnAddress: string): Promise<void> {
  try {
    await api.logout(LOGOUT_REASON.SHAREPOINT_POST_MSG);
  } catch {
    return; // The session goes on.
  }
  _setAfterSigninURL(returnAddress);
}
