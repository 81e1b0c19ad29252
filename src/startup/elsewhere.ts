import { api } from '@/api/legacy/client';
import { getStoreLink } from '@/auth/session/appLinks';
import { App } from '@/core/app';
import { PHONE_SIMULATION, we } from '@/core/device';

/** The app as on a phone, in a frame. */
export function showPhoneSimulation(): void {
  document.documentElement.classList.add('mobile-app-view');
  const address = new URL(location.href);
  address.searchParams.append('openSSOFlowInPopup', 'true');
  address.hash = PHONE_SIMULATION;
  const frame = document.createElement('iframe');
  frame.title = App.title;
  frame.src = address.href;
  frame.style.cssText =
    'position: fixed; inset: 0; width: min(100%, 390px); height: min(100%, 844px); margin: auto; border: none; box-shadow: 0 0 0 1px rgb(0 0 0 / 12%), 0 12px 40px rgb(0 0 0 / 16%)';
  document.body.replaceChildren(frame);
}

/** The native app takes the place of the page. */
export function leaveForStore(): void {
  api.debug({
    flagActive: true,
    appIsMobile: App.isMobile,
    weMobile: we.mobile,
    appIsNative: App.isNative,
    appIsInSimulationMode: App.isInSimulationMode,
    windowNavigatorUserAgent: navigator.userAgent,
  });
  // The platform of every browser is "web": only its operating system tells which store serves it.
  const isApple = we.os === 'ios';
  const links = App.branchSnapshot?.config?.whitelabelConfig;
  const link = isApple ? links?.iosStoreLink : links?.androidStoreLink;
  location.assign(link || getStoreLink(isApple ? 'ios' : 'android') || '/download');
}
