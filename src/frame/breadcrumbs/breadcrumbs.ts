import { queryOptions } from '@tanstack/react-query';
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import type { NavigablePage } from '@/navigation/types';

export const BREADCRUMBS_ID = 'breadcrumbs';

/** One step on the way to a page. The title may hold character references. */
export interface Breadcrumb {
  title: string;
  link: string;
}

/** What the platform knows the way to: an entry of the menu or an installation, such as a news channel. */
interface BreadcrumbTarget {
  type: 'menu' | 'installations';
  id: string;
}

/** What tells where a page belongs. */
export type PageAnchor = Pick<NavigablePage, 'id' | 'menuItemID' | 'installationID' | 'channelID' | 'post'>;

/** These belong nowhere: the whole company is in them. */
const PAGES_WITHOUT = ['chat', 'network'];

export function getBreadcrumbTarget(page?: PageAnchor | null): BreadcrumbTarget | null {
  if (!page || PAGES_WITHOUT.includes(page.id ?? '')) return null;
  if (page.menuItemID) return { type: 'menu', id: page.menuItemID };
  const id = page.installationID || page.channelID || page.post?.channelID;
  return id ? { type: 'installations', id } : null;
}

class BreadcrumbsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api' });
  }

  /** From the top of the menu to the page. */
  getBreadcrumbs(type: BreadcrumbTarget['type'], id: string, signal?: AbortSignal): Promise<Breadcrumb[]> {
    return this.get({ endpoint: `/${type}/${segment(id)}/breadcrumbs`, signal });
  }
}

const api = new BreadcrumbsApi();

export const breadcrumbsQuery = (target: BreadcrumbTarget | null) =>
  queryOptions({
    queryKey: [BREADCRUMBS_ID, target],
    queryFn: ({ signal }) => (target ? api.getBreadcrumbs(target.type, target.id, signal) : []),
    enabled: target !== null,
  });

/** Begins the way at the home page, which by itself shows none. */
export function withHome(trail: Breadcrumb[], home = homeBreadcrumb()): Breadcrumb[] {
  if (trail.length === 0 || !home) return trail;
  if (trail[0]?.link !== home.link) return [home, ...trail];
  return trail.length === 1 ? [] : trail;
}

function homeBreadcrumb(): Breadcrumb | undefined {
  const home = AuthMgr.getHomeMenuItem();
  const title = i18n.getContent(home?.config?.localization)?.title;
  const link = home?.target?.url;
  return title && link ? { title, link } : undefined;
}
