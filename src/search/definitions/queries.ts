import { queryOptions } from '@tanstack/react-query';
import { IntegrationsApi } from '@/api/service/integrations';
import { SearchApi } from '../SearchApi';

const search = new SearchApi();
const integrations = new IntegrationsApi();

export const searchDiscoveryQuery = queryOptions({
  queryKey: ['search', 'discover'],
  queryFn: ({ signal }) => search.discover(signal),
});

export const searchSettingsQuery = queryOptions({
  queryKey: ['search', 'settings'],
  queryFn: ({ signal }) => search.settings(signal),
});

/** The key is shared by all who show connected systems: signing in at one of them refreshes the list. */
export const searchIntegrationsQuery = queryOptions({
  queryKey: ['integrations'],
  queryFn: ({ signal }) => integrations.getIntegrations(signal),
});
