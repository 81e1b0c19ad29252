import { App } from '@/core/app';
import type { SearchSettings } from './types';

type Redirects = Pick<NonNullable<SearchSettings['general']>, 'redirectUrl' | 'redirectUrlMobile'>;

/** Where the tenant's own search looks for a text. Most tenants have none, and phones may have another one. */
export function redirectAddress(settings: Redirects | undefined, query: string): string | undefined {
  const address = App.isMobile ? settings?.redirectUrlMobile : settings?.redirectUrl;
  return address?.replace('{query}', encodeURIComponent(query)) || undefined;
}
