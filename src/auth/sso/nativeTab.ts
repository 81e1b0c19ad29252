import { FlagMgr } from '@/core/flags';
import type { NativeTab } from '@/native/native-tab';
import { getRuntimeAdapter, type TabOptions } from '@/native/runtime';

/** Opens an outside sign-in: in the device's own browser, which shares its sign-ins, or in a tab of the app. */
export function openSigninTab(options: TabOptions): Promise<NativeTab> {
  const runtime = getRuntimeAdapter();
  return FlagMgr.has('OPEN_SSO_FLOW_IN_SAFARI_OR_CHROME_TABS_WEBVIEW')
    ? runtime.openLoginTab({ url: options.url })
    : runtime.openTab(options);
}
