import { App } from '@/core/app';

/** The value of the header `Corvantel-App`, which tells the platform what kind of client is asking. */
export function appInfo(platform: string = App.platform): string {
  return [
    App.branchSlug || 'corvantel',
    `version=${App.version ?? ''}`,
    `platform=${platform}`,
    `component=${App.component}`,
    `native=${App.isNative}`,
    App.extendedNativeVersion && `extendedNativeVersion=${App.extendedNativeVersion}`,
    App.osVersion && `osVersion=${App.osVersion}`,
    `distMode=${App.distributionType}`,
  ]
    .filter(Boolean)
    .join('; ');
}

/** The form of the session that the client reads, for the header `Accept`. */
export const DISCOVERY = 'application/vnd.corvantel.auth.discovery.v2+json';

/** Only requests that change something carry the token against forged ones. */
export const isChange = (method: string): boolean => !['GET', 'HEAD', 'OPTIONS'].includes(method);

/** What every request of the newer roads carries: who asks, an id for the logs, and the token that lets it change things. */
export function setAppHeaders(
  headers: Headers,
  method: string,
  values: { corvantelApp: string; requestId?: string; csrfToken?: string | null },
): void {
  headers.set('Corvantel-App', values.corvantelApp);
  if (values.requestId) headers.set('X-Request-Id', values.requestId);
  if (values.csrfToken && isChange(method)) headers.set('X-Csrf-Token', values.csrfToken);
}
