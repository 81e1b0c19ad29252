import { queryOptions } from '@tanstack/react-query';
import { type Integration, IntegrationsApi } from '@/api/service/integrations';
import { searchApi } from '../SearchApi';

const integrations = new IntegrationsApi();

export const searchDiscoveryQuery = queryOptions({
  queryKey: ['search', 'discover'],
  queryFn: ({ signal }) => searchApi.discover(signal),
});

export const searchSettingsQuery = queryOptions({
  queryKey: ['search', 'settings'],
  queryFn: ({ signal }) => searchApi.settings(signal),
});

/** The key is shared by all who show connected systems: signing in at one of them refreshes the list. */
export const searchIntegrationsQuery = queryOptions({
  queryKey: ['integrations'],
  queryFn: ({ signal }) => integrations.getIntegrations(signal),
});

export const isIntegrationSignedIn = (records: Integration[], target: string): boolean =>
  records.some((record) => record.target === target && Boolean(record.credentials));
