import { json, type ResourceClient } from '../resource';

// The rows of the tree that the first page needs. They stand apart, so that it does not load all the others.

export const publicProfiles = { get: json('GET /api/profiles/public/{id}') };

export const quicklinks = {
  get: json('GET /api/quicklinks', 'query', {
    headers: { Accept: 'application/vnd.corvantel.quicklinks.quicklink-list.v2+json' },
    usePublicAreaToken: false,
  }),
};

/** Which of the tenant's themes is wanted. */
export const ThemeKind = {
  EMAIL: 'application/vnd.corvantel.theming.theme.email+json',
  DESKTOP: 'application/vnd.corvantel.theming.theme.desktop+json',
  MOBILE: 'application/vnd.corvantel.theming.theme.mobile+json',
} as const;

export const discoverTheme =
  (client: ResourceClient) =>
  <Value = unknown>(kind: keyof typeof ThemeKind, signal?: AbortSignal) =>
    json('GET /api/theming/discover', 'none', { headers: { Accept: ThemeKind[kind] } })(client)<Value>(
      signal,
    );
