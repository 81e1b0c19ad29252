import { isWriting } from '@/api/legacy/interruption';
import { appQueryClient } from '@/api/query/client';
import { IntegrationsApi } from '@/api/service/integrations';
import { App } from '@/core/app';
import { reach } from '@/core/registry';
import { withHost } from '@/core/ui/links';
import type { NativeTab } from '@/native/native-tab';
import { openSigninTab } from './sso/nativeTab';
import { getNativeSSOReturnURL } from './sso/returnAddress';

const WINDOW_CHECK_INTERVAL = 300;

const integrations = new IntegrationsApi();
const refreshViews = () => appQueryClient.invalidateQueries({ queryKey: ['integrations'] });

/**
 * Signs the person in at an outside system that the platform connects, such as their office suite. `whenBack` is for
 * views in browsers that do not follow the queries; native apps begin anew, unless somebody is writing.
 */
export async function openIntegrationLogin(
  target: string,
  title: string,
  whenBack?: () => unknown,
): Promise<NativeTab | undefined> {
  if (!App.isNative) {
    await openInBrowser(target, whenBack);
    return undefined;
  }
  const integrationLoginReturnURL = getNativeSSOReturnURL();
  const url = await integrations.createLoginUrl(target, integrationLoginReturnURL);
  const tab = await openSigninTab({
    url,
    title,
    pattern: `${integrationLoginReturnURL}*`,
    customUserAgent: browserAgent(),
  });
  tab.addListener('closed', () => {
    void refreshViews();
    if (!isWriting()) App.reload();
  });
  return tab;
}

/** Browsers open a window only in the turn of the press, and providers refuse the frames of a host. */
async function openInBrowser(target: string, whenBack?: () => unknown): Promise<void> {
  const provider = window.open('about:blank', 'popup');
  void refreshViews();
  try {
    const url = await integrations.createLoginUrl(target, currentAddress());
    // Where no window may open, the page itself goes there and comes back.
    (provider ?? window).location.assign(url);
  } catch (error) {
    provider?.close();
    throw error;
  }
  if (provider) followWindow(provider, whenBack);
}

/** The window has done its work when it comes back to the client, or is closed by hand. */
function followWindow(provider: Window, whenBack?: () => unknown): void {
  const timer = setInterval(() => {
    // Some providers cut the tie between both windows, which looks as if theirs were closed.
    const isOver = provider.closed ? document.visibilityState === 'visible' : isInClient(provider);
    if (!isOver) return;
    clearInterval(timer);
    provider.close();
    void refreshViews();
    whenBack?.();
  }, WINDOW_CHECK_INTERVAL);
}

function isInClient(provider: Window): boolean {
  try {
    const { origin, pathname } = provider.location;
    // What the platform itself has to say about the sign-in stays to be read.
    return origin === location.origin && !pathname.startsWith('/api/');
  } catch {
    return false; // The page of somebody else.
  }
}

/** On phones the browser's own address is mostly that of the first page. */
function currentAddress(): string {
  const path = App.isMobile ? reach('NavigationMgr').getTopPage()?.url : undefined;
  const isElsewhere = typeof path === 'string' && path !== location.pathname;
  return withHost(isElsewhere ? path : location.href);
}

/** Some providers refuse web views: the tab names itself like the device's browser on a desktop. */
const browserAgent = () =>
  ['; wv', 'Android', 'iPhone;'].reduce((agent, part) => agent.replace(part, ''), navigator.userAgent);
