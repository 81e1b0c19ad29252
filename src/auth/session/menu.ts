import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { uiState } from '@/core/ui/state';
import { copy, wait } from '@/core/util/common';
import { sessionEvents } from './events';
import { getToken, getUser, hasUser, isClient } from './record';
import type { MenuNode, RootMenu } from './types';

const ACTIVE_INTERVAL = 30_000;
const PAUSED_INTERVAL = 900_000;
/** Without a menu there is hardly anywhere to go. A server that stays down is asked no more than usual. */
const MISSING_INTERVAL = 5000;
const URGENT_TIME = 120_000;
const PAUSES_AT_START = [0, 0, 1000, 2000];

interface MenuIndex {
  nodes: Map<string, MenuNode>;
  home: MenuNode | null;
}

let menu: RootMenu['children'];
let index: MenuIndex = createMenuIndex([]);
let announcedEtag: string | null | undefined = null;
let refreshing: Promise<RootMenu | undefined> | null = null;
let nextRefresh: number | undefined;

export function getMenu(): MenuNode[] {
  const source = !hasUser() && App.hasPublicArea ? getToken()?.menuNodes : menu;
  return source?.data ?? [];
}

export async function getMenuAsync(): Promise<MenuNode[]> {
  // The first page follows from the menu: lost requests shall not lead to another one.
  for (const pause of PAUSES_AT_START) {
    if (getMenu().length > 0 || !getUser()) break;
    await wait(pause);
    // Another caller may have got it meanwhile. An answer without entries is one as well.
    if (getMenu().length > 0 || (await refreshMenu())) break;
  }
  return getMenu();
}

export const getMenuItem = (id: string): MenuNode | null => index.nodes.get(id) ?? null;
/** The entry that leads to a channel or another installation. */
export const findMenuItem = (installationId?: string): MenuNode | undefined =>
  [...index.nodes.values()].find(({ installationID }) => installationID && installationID === installationId);
export const getHomeMenuItem = (): MenuNode | undefined => index.home ?? menu?.data?.[0];

export function overwriteMenu(next: { data: MenuNode[] }): void {
  menu = next;
  indexMenu(next.data);
}

export function indexMenu(nodes: MenuNode[]): void {
  index = createMenuIndex(nodes);
}

/** Asks for the menu again, and keeps asking while somebody is signed in. Callers share a running refresh. */
export function refreshMenu(): Promise<RootMenu | null | undefined> {
  if (!refreshing && getUser()) {
    refreshing = fetchMenu().then((root) => {
      refreshing = null;
      const isMissing = !root && !menu;
      const isFetchedElsewhere =
        (App.isMobile && FlagMgr.has('KIV_MOBILE_MENU')) || Boolean(uiState.clientEmbedMode);
      const isUrgent = isMissing && (performance.now() < URGENT_TIME || !navigator.onLine);
      if (isMissing || !isFetchedElsewhere) scheduleRefresh(isUrgent ? MISSING_INTERVAL : ACTIVE_INTERVAL);
      return root;
    });
  }
  return refreshing ?? Promise.resolve(null);
}

async function fetchMenu(): Promise<RootMenu | undefined> {
  try {
    const { MenuStore } = await load('menuStore');
    return takeMenu(await MenuStore.fetchRootMenuItem(true));
  } catch {
    return undefined; // The known menu stays; the next refresh follows.
  }
}

function takeMenu(root: RootMenu): RootMenu {
  if (getUser()?.status === 'pending') return root;
  menu = root.children;
  if (!isClient() || !menu) return root;
  const nodes = menu.data ?? [];
  indexMenu(nodes);
  if (root.etag !== announcedEtag) {
    announcedEtag = root.etag;
    sessionEvents.emitAsync('menuChanged', nodes);
  }
  sessionEvents.emitAsync('menuRefreshed', root);
  return root;
}

function scheduleRefresh(activeDelay: number): void {
  clearTimeout(nextRefresh);
  if (!isClient()) return;
  const delay = we.appState === 'active' ? activeDelay : PAUSED_INTERVAL;
  nextRefresh = window.setTimeout(refreshMenu, delay);
}

/** The first node of an id wins; the first of all is the home page. */
function createMenuIndex(list: MenuNode[]): MenuIndex {
  const nodes = new Map<string, MenuNode>();
  let home: MenuNode | null = null;
  const walk = (children: MenuNode[], parent: MenuNode | null) => {
    for (const node of children) {
      if (node.id) {
        node.parent = parent;
        home ??= node;
        if (!nodes.has(node.id)) nodes.set(node.id, node);
      }
      if (node.nodeType === 'folder' && node.children?.data) walk(node.children.data, node);
    }
  };
  walk(copy(list), null);
  return { nodes, home };
}
