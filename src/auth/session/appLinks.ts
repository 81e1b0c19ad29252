/*
 * Works out where the native app can be downloaded or updated. `getAppLinks` starts from the
 * configured groups, replaces the links that depend on the session, narrows them to one platform
 * where that is known, and drops groups left empty. Unless the distribution type is 'web', only
 * the group of that same type remains. The other functions pick single links from this or from the
 * session's app data, and keep track of which update has been announced.
 */
import { App, DistributionType } from '@/core/app';
import { we } from '@/core/device';
import { AppStorage, StorageKey } from '@/core/storage';
import { getABMRedemptionLink, isUpdateAvailable } from './nativeApp';
import { getRedirectURL, getSessionInfo } from './record';
import type { AppLink, AppLinkGroup } from './types';

const IOS_MANIFEST = 'itms-services://?action=download-manifest&url=';

const isPhonePlatform = (platform?: string): platform is AppLink['platform'] =>
  platform === 'ios' || platform === 'android';

/** Where the native app can be had, by the kind of distribution; only kinds that have a link. */
export function getAppLinks(platform: string | undefined = undefined): AppLinkGroup[] {
  // An explicit platform wins. Without one, a phone platform stands for itself, and anything else
  // leaves this undefined, which on a desktop means links for both platforms.
  const wanted = platform ?? (isPhonePlatform(App.platform) ? App.platform : undefined);
  // Inside the native app, fresh download links matter only when there is an update; otherwise the
  // group keeps its configured links.
  const offersDownload = !App.isNative || isUpdateAvailable();
  const isNarrowed = App.isMobile || isPhonePlatform(wanted);
  return App.distConfigTypeAndLinks
    .map((group): AppLinkGroup => {
      // On an Android phone only the Android link is built; on a desktop both are, and a platform
      // without a link is left out.
      if (group.type === DistributionType.DLPage && offersDownload)
        return { ...group, links: downloadPageLinks(App.isMobile ? [wanted] : ['ios', 'android']) };
      if (group.type === DistributionType.ABM && !App.isNative)
        return { ...group, links: group.links.map(toRedemptionLink) };
      return group;
    })
    .map((group) => ({
      ...group,
      links: isNarrowed
        ? group.links.filter((link) => link.platform === (wanted ?? App.platform))
        : group.links,
    }))
    .filter((group) => group.links.length > 0)
    .filter((group) => App.distributionType === 'web' || group.type === App.distributionType);
}

export function getDirectDownloadPageAppLink(platform?: string, type = ''): Partial<AppLink> {
  const isOffered =
    (platform === 'ios' && App.isDownloadPageIOSEnabled) ||
    (platform === 'android' && App.isDownloadPageAndroidEnabled);
  // An unknown or switched-off platform gives an empty object, and `link` may be undefined too;
  // `downloadPageLinks` filters out both.
  return isOffered ? { platform, link: getAppLink(type, undefined, platform) } : {};
}

export function getAppLink(
  type: string,
  fallback?: string,
  platform: string = App.platform,
): string | undefined {
  const custom = App.isDistributionModeDownloadPage(type) && getCustomDownloadLink(platform);
  // The fallback applies when the type is not a download page as well as when no custom link is
  // configured.
  if (!custom) return fallback;
  // A browser is sent to the download page, such as "/download/ios", and not to the file itself;
  // only the native app gets the custom link.
  if (!App.isNative) return `/download/${platform}`;
  return App.isIOS ? getRedirectURL(custom) : custom;
}

/** An iOS device installs an app only through the address of its manifest. */
export function getCustomDownloadLink(platform: string = we.platform): string | undefined {
  const app = getSessionInfo()?.app;
  // Every platform but 'ios' gets the Android link, 'web' included.
  if (platform !== 'ios') return app?.androidCustomDownloadLink;
  const link = app?.iosCustomDownloadLink;
  // A link that already contains the prefix is returned as it is, so it is never added twice. A
  // missing link stays missing.
  return link && !link.includes(IOS_MANIFEST) ? IOS_MANIFEST + link : link;
}

export function getStoreLink(platform: string = we.platform): string | undefined {
  const groups = getAppLinks(platform);
  if (platform === 'web') return '/download';
  // Several kinds of distribution need the page where one can choose; a single kind leads straight
  // to its first link, and none gives undefined.
  return groups.length > 1 ? `/download/${platform}` : groups[0]?.links[0]?.link;
}

export function getRecommendedAppVersion(platform: string = we.platform): string | undefined {
  const app = getSessionInfo()?.app;
  return platform === 'ios' ? app?.recommendedIosVersion : app?.recommendedAndroidVersion;
}

/**
 * Falsy without an update, otherwise the recommended version, which may be undefined as well; test
 * the result before using it as text.
 */
export const getUpdateVersion = (platform: string = we.platform) =>
  isUpdateAvailable() && getRecommendedAppVersion(platform);

/**
 * No version counts as seen, as there is nothing to announce. Versions are compared for equality
 * only, so any other version than the stored one is new, even a lower one.
 */
export const hasSeenUpdateNotification = (version?: string) =>
  !version || AppStorage.getItem(StorageKey.LastSeenUpdate) === version;

export function markUpdateNotificationSeen(version?: string): void {
  if (version) AppStorage.setItem(StorageKey.LastSeenUpdate, version);
}

function downloadPageLinks(platforms: Array<string | undefined>): AppLink[] {
  return platforms
    .map((platform) => getDirectDownloadPageAppLink(platform, DistributionType.DLPage))
    .filter((link): link is AppLink => Boolean(link.link));
}

/**
 * Copies the link instead of changing it, because the original belongs to the app's configuration.
 * Android links pass through untouched.
 */
function toRedemptionLink(link: AppLink): AppLink {
  return link.platform === 'ios' ? { ...link, link: getABMRedemptionLink() } : link;
}
