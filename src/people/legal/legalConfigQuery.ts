import { queryOptions } from '@tanstack/react-query';
import { AppApiClient } from '@/api/typed/client';
import type { LegalConfig } from '@/auth/session/types';

/** The legal documents that the tenant publishes. */
export const legalConfigQuery = queryOptions({
  queryKey: ['legal', 'config'],
  queryFn: ({ signal }) => AppApiClient.auth.legal.get<LegalConfig>(signal),
});
