import type { Integration } from '@/api/service/integrations';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { type SearchDiscovery, type SearchRequest, SearchType } from '../types';
import {
  filterTabsByDiscovery,
  isFilesSearchAvailable,
  isGoogleDriveSearchAvailable,
  isMs365SearchAvailable,
  isServiceNowKnowledgeAvailable,
} from './integrations';

/** What the older pages search for, each kind by itself. Connected systems bear the name of their search type. */
export type ResultKey =
  | 'apps'
  | 'installations'
  | 'posts'
  | 'users'
  | 'topResults'
  | 'files'
  | 'ms365'
  | 'googleWorkspace'
  | 'serviceNow';

/** By the key of the results. Systems that only a person's own list of them names have keys of their own. */
export type SectionRequests = Partial<Record<ResultKey, SearchRequest>> & Record<string, SearchRequest>;

/** As many hits as the older pages ask for at a time. */
export const PAGE_LENGTH = 31;

const withFilters = (isWanted = true) => ({
  include: { filterSuggestions: isWanted, filterDescriptions: isWanted },
});

export function buildSectionRequests(): SectionRequests {
  const files = FlagMgr.has('FILES_IN_SEARCH_RESULTS') ? [SearchType.files] : [];
  const ask = (...types: SearchType[]): SearchRequest => ({ types, limit: PAGE_LENGTH });
  return {
    apps: ask(SearchType.launchpadApp),
    installations: { ...ask(SearchType.installation), ...withFilters(FlagMgr.has('HASHTAGS')) },
    posts: { ...ask(SearchType.post), ...withFilters() },
    users: ask(SearchType.user),
    topResults: ask(SearchType.content, SearchType.launchpadApp, ...files),
    ...(files.length > 0 && { files: { ...ask(SearchType.files), ...withFilters() } }),
    ...(FlagMgr.has('MICROSOFT_INTEGRATION') && { ms365: ask(SearchType.ms365) }),
    ...(FlagMgr.has('GOOGLE_INTEGRATION') && { googleWorkspace: ask(SearchType.googleWorkspace) }),
    ...(FlagMgr.has('SERVICENOW_INTEGRATION') && { serviceNow: ask(SearchType.serviceNow) }),
  };
}

export interface ResultTab {
  key: ResultKey;
  /** The search type; absent for the tab with some of each. */
  type?: SearchType;
  /** The key of its text. */
  title: string;
  /** A connected system, where people may have to sign in first. */
  isSystem?: boolean;
}

interface Known {
  discovery?: SearchDiscovery;
  integrations: Integration[];
}

const isMember = () => !App.isPublic;

const TABS: Array<ResultTab & { isOffered?: (known: Known) => boolean }> = [
  { key: 'topResults', title: 'searchResult.tabs.all' },
  { key: 'installations', type: SearchType.installation, title: 'search.content-section' },
  { key: 'posts', type: SearchType.post, title: 'search.post' },
  { key: 'users', type: SearchType.user, title: 'search.user', isOffered: isMember },
  {
    key: 'files',
    type: SearchType.files,
    title: 'searchResult.tabs.files',
    isOffered: ({ discovery }) => isFilesSearchAvailable(discovery) && FlagMgr.has('FILES_IN_SEARCH_RESULTS'),
  },
  { key: 'apps', type: SearchType.launchpadApp, title: 'searchResult.tabs.apps', isOffered: isMember },
  {
    key: 'ms365',
    type: SearchType.ms365,
    title: 'ms365.title',
    isSystem: true,
    isOffered: ({ integrations }) => isMs365SearchAvailable(integrations),
  },
  {
    key: 'googleWorkspace',
    type: SearchType.googleWorkspace,
    title: 'googleWorkspace.title',
    isSystem: true,
    isOffered: ({ integrations }) => isGoogleDriveSearchAvailable(integrations),
  },
  {
    key: 'serviceNow',
    type: SearchType.serviceNow,
    title: 'serviceNow.title',
    isSystem: true,
    isOffered: ({ integrations }) => isServiceNowKnowledgeAvailable(integrations),
  },
];

/** The tabs of phones. */
export const phoneTabs = (known: Known): ResultTab[] =>
  filterTabsByDiscovery(
    TABS.filter(({ isOffered }) => !isOffered || isOffered(known)),
    known.discovery,
  );

/** The desktop has files before people, and people only where the tenant wants them found. */
export function desktopTabs(known: Known): ResultTab[] {
  const tabs = phoneTabs(known).filter(
    ({ key }) => key !== 'users' || FlagMgr.has('USERS_IN_SEARCH_RESULTS'),
  );
  const rank = ({ key }: ResultTab) => (key === 'files' ? 2.5 : TABS.findIndex((tab) => tab.key === key));
  return tabs.sort((one, other) => rank(one) - rank(other));
}
