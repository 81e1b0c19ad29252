import { AnalyticsMgr } from '@/core/tracking';
import { NavigationMgr } from '@/navigation/NavigationMgr';

/** Widgets that show content of Microsoft 365. */
export const ms365Elements =
  'ms365-teams-feed, ms365-teams-overview, ms365-teams-townhall, ms365-files, ms365-file-viewer, ms365-planner, ' +
  'ms365-document-library, ms365-viva-communities, ms365-calendar, ms365-sites';

interface PageClick {
  path?: unknown;
  targetType: 'link' | 'button' | 'article';
  targetTitle?: string | null;
  targetURL?: string | null;
}

/** Counts what is pressed on content pages; elsewhere nobody asks. */
export function trackPageClick(click: PageClick): void {
  const page = NavigationMgr.getPage();
  if (page?.id === 'staticPage') AnalyticsMgr.trackActivity('PageClick', { path: page.url, ...click });
}
