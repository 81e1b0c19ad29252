/*
 * Turns rows of visits into one overall sum, a desktop and mobile split, and groups named after
 * where the links came from. sumVisits goes through the rows once and asks getTrafficSourceName
 * for the group of each. It keeps its sums in objects of its own, so one call leaves nothing
 * behind for the next.
 */
import { roundPercent } from './figures';

const TRAFFIC_PLATFORMS = ['desktop', 'mobile'] as const;
export type TrafficPlatform = (typeof TRAFFIC_PLATFORMS)[number];

/** Visits that share a platform and where their link came from. */
export interface VisitRow {
  platform?: string | null;
  utmSource?: string | null;
  utmMedium?: string | null;
  visits: number;
}

export interface TrafficSourceGroup extends Record<TrafficPlatform, number> {
  name: string;
  /** Of clients that are neither, too. */
  totalVisits: number;
}

export interface TrafficSources {
  total: number;
  platforms: Record<TrafficPlatform, { total: number; percentage: number }>;
  /** The largest first. */
  groups: TrafficSourceGroup[];
}

const PLATFORM_BY_CLIENT: Partial<Record<string, TrafficPlatform>> = {
  web: 'desktop',
  ios: 'mobile',
  android: 'mobile',
};

/** The first rule that fits names the group. */
const RULES: Array<[sources: string[], medium: string | undefined, name: string]> = [
  [['pelmora'], 'email-notification', 'newsletter.email-notification'],
  [['screencloud', 'screen-embedding'], 'qr', 'digital-signage.qr'],
  [['ms-sharepoint'], undefined, 'ms-sharepoint.sharepoint'],
  [['ms-teams'], undefined, 'ms-sharepoint.teams'],
  [['ms-teams-notifications'], 'teams-notification', 'ms-teams.notification'],
  [['ms-copilot'], 'copilot', 'ms-copilot.copilot'],
  [['servicenow'], 'widget', 'servicenow.widget'],
  [['copylink'], 'sharing', 'sharing.copylink'],
  [['facebook'], 'sharing', 'sharing.shareonfacebook'],
  [['linkedin'], 'sharing', 'sharing.shareonlinkedin'],
  [['x'], 'sharing', 'sharing.shareonx'],
  [['email'], 'sharing', 'sharing.shareonemail'],
  [['native-sharing'], 'sharing', 'sharing.shareonnative'],
];

/** Media that are a group of their own. */
const KNOWN_MEDIA = new Set([
  'bookmark',
  'comment',
  'comment-notification',
  'direct-link',
  'email-notification',
  'experiencetolvane',
  'feed',
  'feedwidget',
  'link',
  'linkplugin',
  'notificationcenter',
  'sharing',
  'profile',
  'push-notification',
  'qr',
  'quicklinkwidget',
  'rss-feed',
  'search',
  'sms',
  'stagewidget',
  'widget',
]);

/**
 * The rules compare source and medium exactly, and a rule without a medium takes whatever medium
 * comes. Source "pelmora" with medium "link" fits no rule, so the medium itself becomes the name.
 * A known medium is returned as the link wrote it; only the lookup is in lower case.
 */
export function getTrafficSourceName({ utmSource, utmMedium }: Omit<VisitRow, 'visits'>): string {
  const rule = RULES.find(
    ([sources, medium]) => sources.includes(utmSource ?? '') && (!medium || medium === utmMedium),
  );
  if (rule) return rule[2];
  return utmMedium && KNOWN_MEDIA.has(utmMedium.toLowerCase()) ? utmMedium : 'other';
}

export function sumVisits(rows: VisitRow[]): TrafficSources {
  const platforms = { desktop: { total: 0, percentage: 0 }, mobile: { total: 0, percentage: 0 } };
  const groups = new Map<string, TrafficSourceGroup>();
  let total = 0;
  for (const row of rows) {
    const name = getTrafficSourceName(row);
    const group = groups.get(name) ?? { name, desktop: 0, mobile: 0, totalVisits: 0 };
    const platform = PLATFORM_BY_CLIENT[row.platform ?? ''];
    groups.set(name, group);
    group.totalVisits += row.visits;
    total += row.visits;
    // By now the visit is in its group and in the overall sum; a client without a platform is
    // missing from the split alone.
    if (!platform) continue;
    group[platform] += row.visits;
    platforms[platform].total += row.visits;
  }
  // Without visits both shares stay 0, instead of desktop getting 100. Of 10 visits, 3 mobile, 6
  // desktop and 1 unknown, a mobile share of 30 leaves desktop 70.
  if (total > 0) {
    platforms.mobile.percentage = roundPercent(platforms.mobile.total, total);
    // What rounding leaves, and the visits of unknown clients.
    platforms.desktop.percentage = 100 - platforms.mobile.percentage;
  }
  // Groups of equal size stay in the order in which the rows first named them.
  const sorted = [...groups.values()].sort((a, b) => b.totalVisits - a.totalVisits);
  return { total, platforms, groups: sorted };
}
