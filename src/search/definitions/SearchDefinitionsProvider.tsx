/*
 * Fetches the search settings, the discovery and the connected systems, and offers them to the
 * components below as one set of definitions through a context. The three replies go through
 * `createDefinitions`, which also supplies the empty set for the time before them. Settings and
 * discovery decide between success and error, whereas the connected systems can only delay the
 * result.
 */
import { useQuery } from '@tanstack/react-query';
import { createContext, type ReactNode, useContext, useMemo } from 'react';
import type { Integration } from '@/api/service/integrations';
import { withoutNulls } from '@/api/withoutNulls';
import type { Localized } from '@/core/i18n';
import type { SearchDiscovery, SearchSettings, SearchTexts } from '../types';
import { FILTER_PARSERS, type SearchFilterDefinition } from './filters';
import { searchDiscoveryQuery, searchIntegrationsQuery, searchSettingsQuery } from './queries';
import { createSections, type SearchSection } from './sections';

/** How the tenant's search is set up. Until that is known there are no sections and no filters. */
export interface SearchDefinitions {
  sections: SearchSection[];
  filters: Record<string, SearchFilterDefinition>;
  integrations: Integration[];
  settings: { showFlyout: boolean; redirectUrl: string; redirectUrlMobile: string };
  localizations: Localized<SearchTexts>;
  status: 'pending' | 'error' | 'success';
  /** Asks again for what could not be fetched. */
  retry: () => unknown;
}

/**
 * Components outside the provider get this value: pending for good, without sections, and with a
 * retry that does nothing.
 */
const Definitions = createContext<SearchDefinitions>({
  ...createDefinitions(),
  status: 'pending',
  retry: () => {},
});

export const useSearchDefinitions = (): SearchDefinitions => useContext(Definitions);

export function SearchDefinitionsProvider({ children }: { children: ReactNode }) {
  const settings = useQuery(searchSettingsQuery);
  const discovery = useQuery(searchDiscoveryQuery);
  // Without them the search goes on: connected systems then offer their sign-in.
  const integrations = useQuery(searchIntegrationsQuery);
  const replies = [settings, discovery];
  const hasFailed = replies.some(({ isError }) => isError);
  // A failed fetch of the integrations is no longer pending, so the status can still be success,
  // with an empty list.
  const isPending = [...replies, integrations].some((reply) => reply.isPending);
  // An error outranks waiting: if the settings fail while the discovery is under way, the status
  // is already error.
  const status = hasFailed ? 'error' : isPending ? 'pending' : 'success';
  const definitions = useMemo(
    () => createDefinitions(settings.data, discovery.data, integrations.data?.data),
    [settings.data, discovery.data, integrations.data],
  );
  // Fetches only what failed; a reply that has arrived is kept.
  const retry = () => replies.filter(({ isError }) => isError).map(({ refetch }) => refetch());
  return <Definitions value={{ ...definitions, status, retry }}>{children}</Definitions>;
}

function createDefinitions(
  settings?: SearchSettings,
  discovery?: SearchDiscovery,
  integrations: Integration[] = [],
): Omit<SearchDefinitions, 'status' | 'retry'> {
  // Defaults in destructuring stand in for undefined but not for null, so nulls have to go first.
  const general = withoutNulls(settings?.general ?? {});
  const { showFlyout = true, redirectUrl = '', redirectUrlMobile = '', localizations = {} } = general;
  // Both replies are needed, and the discovery must name its types. Until then sections and
  // filters stay empty, though the general settings already apply.
  const isKnown = settings && discovery?.types;
  // A filter without an entry in `FILTER_PARSERS` gets an undefined parser, and its chosen values
  // then go into the request unchanged.
  const filters = Object.entries((isKnown && discovery.filters) || {});
  return {
    sections: isKnown ? createSections(settings, discovery, integrations) : [],
    filters: Object.fromEntries(
      filters.map(([key, { id, title }]) => [key, { id, title, parser: FILTER_PARSERS[key] }]),
    ),
    integrations,
    settings: { showFlyout, redirectUrl, redirectUrlMobile },
    localizations,
  };
}
