import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { fetchTwice } from '@/core/on-demand';
import type { LoadablePage, NavigationData } from '../types';

/** One path on its way through the rules. */
export interface Visit {
  /** Without slashes at its ends. */
  path: string;
  segments: string[];
  /** The path with its leading slash. */
  url: string;
  data: NavigationData;
}

export interface Destination {
  page: LoadablePage | null;
  data?: NavigationData;
  /** What the address reads once the page shows. */
  target?: string;
}

/** A rule names the page of a path, deals with the path by itself ("handled"), or leaves it to the next rule. */
export type Answer = Destination | 'handled' | undefined;
export type Rule = (visit: Visit) => Answer | Promise<Answer>;

interface RoutedOptions {
  overlay?: boolean;
  target?: string;
  data?: NavigationData;
  id?: string;
}

/** Opens a page of the route table. */
export async function routed(visit: Visit, options: RoutedOptions = {}): Promise<Destination> {
  const { target = visit.url, overlay, id } = options;
  const { RoutedPageHost } = await fetchTwice(() => import('../pages/RoutedPageHost'));
  const data: NavigationData = { ...visit.data, ...options.data, url: target, forceOverlay: overlay };
  // Quick links switch between pages, they never stack them.
  if (data.from === 'quicklinks') data.forceOverlay = false;
  return { page: new RoutedPageHost(target, data, id), data, target };
}

/** Opens the page that has a row for this path. The row says who may see it, and where. */
export async function listed(visit: Visit): Promise<Answer> {
  const { findRoute } = await import('../pages/PageRouteTable');
  const row = findRoute(visit.url);
  if (!row || row.page === 'NotFoundPage' || (row.members && !isMember())) return undefined;
  const { id, target, overlay = onPhones } = row;
  return routed(visit, { id, target, overlay: overlay(visit.data) });
}

/** Opens one of the older page objects. */
export async function older(
  visit: Visit,
  loadPage: () => Promise<LoadablePage>,
  target?: string,
  data?: NavigationData,
): Promise<Destination> {
  return { page: await loadPage(), data: { ...visit.data, ...data }, target };
}

/** Adds "/page" to the address of a page that could also be an overlay. */
export const asPageSuffix = (asPage: boolean): string => (asPage ? '/page' : '');

export const onPhones = (): boolean => App.isMobile;

export const isMember = (): boolean => Boolean(AuthMgr.getUser());
