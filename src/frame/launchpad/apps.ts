import { queryOptions } from '@tanstack/react-query';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { Localized } from '@/auth/session/types';
import { i18n } from '@/core/i18n';
import type { ImageTransformOptions } from '@/core/images';
import { sanitizeURL } from '@/core/ui/links';
import { plainText } from '@/core/util/html';
import { linkPatterns } from '@/core/util/link-patterns';

/** An app as the platform sends it: an outside tool, a web address or a page of the client. */
interface AppRecord {
  id: string;
  url?: string | null;
  enforceNewWindow?: boolean;
  image?: string;
  /** How often the user opened it. */
  usage?: number;
  content?: Localized<{ title?: string; description?: string }>;
}

/** An app prepared for its tile. */
export interface LaunchpadApp extends Pick<AppRecord, 'id' | 'enforceNewWindow' | 'image'> {
  url?: string;
  usage: number;
  label: string;
  description: string;
}

export type SortMode = 'mostUsed' | 'alphabetical';

export const launchpadConstants = {
  MENU_ITEM_ID: 'launchpad',
  ROUTE: '/launchpad',
  ICON_OPTIONS: {
    width: 50,
    height: 50,
    cMode: 'limit',
    adjustToRetina: true,
  } satisfies ImageTransformOptions,
} as const;

export class LaunchpadApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/launchpad' });
  }

  getApps(signal?: AbortSignal): Promise<{ data?: AppRecord[] } | null> {
    return this.get({ endpoint: '/apps', signal });
  }
}

const api = new LaunchpadApi();

/** Header and page share the list. */
export const appsQuery = queryOptions({
  queryKey: ['apps'],
  queryFn: async ({ signal }) => {
    const reply = await api.getApps(signal);
    return (reply?.data ?? []).filter(isValidLaunchpadApp).map(fromResponseApp);
  },
});

/** An app may come without an address, but not with one that leads nowhere or runs a script. */
export function isValidLaunchpadApp({ url }: Pick<AppRecord, 'url'>): boolean {
  if (url === undefined) return true;
  return linkPatterns.LINK_PATTERN.test(url ?? '') && sanitizeURL(url ?? '') === url;
}

export function fromResponseApp(record: AppRecord): LaunchpadApp {
  const { id, url, enforceNewWindow, image, usage = 0 } = record;
  const content = i18n.getContent(record.content);
  return {
    id,
    url: url ?? undefined,
    enforceNewWindow,
    image,
    usage,
    label: plainText(content?.title),
    description: plainText(content?.description),
  };
}

/** The apps whose name or description holds the text, in the order of the mode. */
export function listApps(apps: LaunchpadApp[], mode: SortMode, search: string): LaunchpadApp[] {
  const wanted = search.toLowerCase();
  const order = {
    mostUsed: (a: LaunchpadApp, b: LaunchpadApp) => b.usage - a.usage,
    alphabetical: (a: LaunchpadApp, b: LaunchpadApp) => a.label.localeCompare(b.label),
  }[mode];
  return apps
    .filter(({ label, description }) =>
      [label, description].some((text) => text.toLowerCase().includes(wanted)),
    )
    .sort(order);
}
