import type { ReactNode } from 'react';
import type { Integration } from '@/api/service/integrations';
import { withoutNulls } from '@/api/withoutNulls';
import type { FeatureFlag } from '@/core/feature-flags';
import { FlagMgr } from '@/core/flags';
import { mediaAddress } from '@/core/ui/picture-elements';
import { AppsIcon, CalendarIcon, FileIcon, FormIcon, NewsIcon, PageIcon, PersonIcon } from '@/design/system';
import type { SearchDiscovery, SearchEntry, SearchSettings, SectionSetting } from '../types';
import { isIntegrationSignedIn } from './queries';
import { localizedText } from './texts';

/** A part of the results, as the tenant has set it up. */
export interface SearchSection extends SectionSetting, SectionDefaults {
  displayTitle: string;
  /** The keys of the filters that it offers. */
  availableFilters: string[];
  /** False for a connected system at which the person has not signed in. */
  isAuthenticated: boolean;
}

interface SectionDefaults {
  icon?: ReactNode;
  /** Always part of its requests. */
  filters?: Record<string, string[]>;
  /** Sorts out hits that the platform cannot tell apart. */
  filter?: (entry: Pick<SearchEntry, 'type' | 'link'>) => boolean;
}

/** Installations with a place of their own, and those without anything to read. */
const NO_PAGES = [
  'chat',
  'network',
  'form',
  'surveys',
  'calendar',
  'eventregistration',
  'mealplan',
  'quizcalendar',
  'office365.calendar',
  'link',
];

const DEFAULTS: Record<string, SectionDefaults & { flag?: FeatureFlag }> = {
  news: { icon: <NewsIcon /> },
  people: { icon: <PersonIcon />, flag: 'USERS_IN_SEARCH_RESULTS' },
  pages: { icon: <PageIcon />, filters: { excludePlugins: NO_PAGES } },
  forms: { icon: <FormIcon /> },
  events: { icon: <CalendarIcon /> },
  files: { icon: <FileIcon />, flag: 'FILES_IN_SEARCH_RESULTS' },
  apps: {
    icon: <AppsIcon />,
    filter: ({ type, link = '' }) => type === 'launchpadApp' || link.startsWith('http'),
  },
};

/** Those of the platform first, then those of connected systems, each in the order of the settings. */
export function createSections(
  { internalSections, integrationSections }: SearchSettings,
  { types = [] }: SearchDiscovery,
  integrations: Integration[],
): SearchSection[] {
  const filtersOf = (isKind: (id: string) => boolean) =>
    types
      .find(({ id }) => isKind(id))
      ?.filters?.filter((key) => !['plugins', 'excludePlugins'].includes(key)) ?? [];
  return [
    ...(internalSections ?? [])
      .filter(({ enabled }) => enabled)
      .map(withoutNulls)
      .map((setting) => ({
        ...defaultsOf(setting.id),
        ...setting,
        displayTitle: localizedText(setting.title),
        availableFilters: filtersOf((id) => setting.metaTypes.includes(id)),
        isAuthenticated: true,
      })),
    ...(integrationSections ?? [])
      .filter(({ enabled, searchable }) => enabled && searchable)
      .map(withoutNulls)
      .map((setting) => ({
        ...setting,
        iconUrl: mediaAddress(setting.iconUrl),
        displayTitle: localizedText(setting.title),
        availableFilters: filtersOf((id) => id.includes(setting.metaTypes[0] ?? setting.id)),
        isAuthenticated: isIntegrationSignedIn(integrations, setting.integration ?? ''),
      })),
  ];
}

function defaultsOf(id: string): SectionDefaults {
  const { flag, ...defaults } = DEFAULTS[id] ?? {};
  return flag && !FlagMgr.has(flag) ? {} : defaults;
}
