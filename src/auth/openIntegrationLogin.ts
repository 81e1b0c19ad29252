import { appQueryClient } from '@/api/query/client';
import { IntegrationsApi } from '@/api/service/integrations';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';
import type { NativeTab } from '@/native/native-tab';
import { openSigninTab } from './sso/nativeTab';
import { getNativeSSOReturnURL } from './sso/returnAddress';

/** Signs the person in at an outside system that the platform connects, such as their office suite. */
export async function openIntegrationLogin(target: string, title: string): Promise<NativeTab | undefined> {
  const integrations = new IntegrationsApi();
  const refreshViews = () => appQueryClient.invalidateQueries({ queryKey: ['integrations'] });
  if (!App.isNative) {
    void refreshViews();
    const url = await integrations.createLoginUrl(target, currentAddress());
    window.open(url, FlagMgr.has('USE_MOBILE_APP') ? 'popup' : '_self');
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
    App.reload();
  });
  return tab;
}

/** On phones the browser's own address is mostly that of the first page. */
function currentAddress(): string {
  const path = App.isMobile ? reach('NavigationMgr').getPage()?.url : undefined;
  const isElsewhere = typeof path === 'string' && path !== location.pathname;
  return isElsewhere ? new URL(path, location.origin).href : location.href;
}

/** Some providers refuse web views: the tab names itself like the device's browser on a desktop. */
const browserAgent = () =>
  ['; wv', 'Android', 'iPhone;'].reduce((agent, part) => agent.replace(part, ''), navigator.userAgent);
