import { App, DistributionType } from '@/core/app';
import { getBranch, getSessionInfo } from './record';

/* What every page asks of the native app. Where people get it stands in `appLinks`. */

export const isUpdateAvailable = () =>
  App.isNative &&
  App.isDistributionModeDownloadPage(App.distributionType) &&
  getSessionInfo()?.app?.updateAvailable === true;

export function getABMRedemptionLink(region?: string): string {
  const parameters = new URLSearchParams({ slug: getBranch(true)?.slug ?? '' });
  if (region) parameters.set('region', region);
  return `${App.system.baseURL}/api/app/redeem?${parameters}`;
}

export const hasABMDistributionEnabled = () =>
  App.distConfigTypeAndLinks.some((group) => group.type === DistributionType.ABM);
