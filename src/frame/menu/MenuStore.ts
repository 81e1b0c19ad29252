import { appQueryClient } from '@/api/query/client';
import type { RootMenu } from '@/auth/session/types';
import { Emitter } from '@/core/emitter';
import { MenuItem, type MenuNodeRecord } from './MenuItem';
import { menuItemQuery, rootMenuQuery, seedMenuItemQueries } from './menuQueries';

export const MENU_EVENTS = { MENU_CHANGED: 'menuChanged' } as const;

const ROOT_ITEM = 'root';

/**
 * The menu for everything that shows it. The session manager asks for the root again and again; a new entity tag
 * there means that the menu has changed.
 */
class MenuCache extends Emitter<{ menuChanged: [] }> {
  /** The children of each loaded node. */
  readonly cache = new Map<string, MenuItem[]>();
  /** One load for each node at a time. */
  readonly calls = new Map<string, Promise<unknown>>();
  etag: string | undefined = '';

  getRootMenuItems(): MenuItem[] | undefined {
    return this.cache.get(ROOT_ITEM);
  }

  async getOrFetchRootMenuItems(): Promise<MenuItem[] | undefined> {
    return this.getRootMenuItems() ?? this.fetchRootMenuItems();
  }

  async fetchRootMenuItems(): Promise<MenuItem[] | undefined> {
    await this.fetchRootMenuItem();
    return this.getRootMenuItems();
  }

  fetchRootMenuItem(silentFail?: boolean): Promise<RootMenu> {
    return this.fetchMenuItem(ROOT_ITEM, async () => {
      const root = await appQueryClient.fetchQuery({ ...rootMenuQuery, staleTime: 0, meta: { silentFail } });
      if (root.etag !== this.etag) {
        this.etag = root.etag;
        if (root.etag !== '') this.#takeMenu(root);
      }
      return root;
    });
  }

  /** Reading a sub-menu loads the next level, so that it is there when its flyout opens. */
  getSubMenuItems(id: string, prefetch = true): MenuItem[] | undefined {
    const items = this.cache.get(id);
    if (items && prefetch) this.prefetchChildren(items);
    return items;
  }

  async fetchSubMenuItems(id: string): Promise<MenuItem[]> {
    await this.fetchMenuItem(id, async () => {
      const record = await appQueryClient.fetchQuery({ ...menuItemQuery(id), staleTime: 0 });
      seedMenuItemQueries(appQueryClient, record.children?.data);
      this.cache.set(id, getChildren(record));
    });
    return this.cache.get(id) ?? [];
  }

  /** Shares a running load of the same node. */
  fetchMenuItem<Result>(key: string, loader: () => Promise<Result>): Promise<Result> {
    const running = this.calls.get(key) as Promise<Result> | undefined;
    if (running) return running;
    const call = loader().finally(() => {
      // A changed menu forgets the running loads; the entry may belong to a later one.
      if (this.calls.get(key) === call) this.calls.delete(key);
    });
    this.calls.set(key, call);
    return call;
  }

  prefetchChildren(items: MenuItem[]): void {
    for (const { id, hasChildren } of items) {
      // Whoever opens the folder loads it again and tells of the failure.
      if (hasChildren && !this.cache.has(id)) this.fetchSubMenuItems(id).catch(() => {});
    }
  }

  #takeMenu(root: RootMenu): void {
    this.cache.clear();
    this.calls.clear();
    seedMenuItemQueries(appQueryClient, root.children?.data);
    this.cache.set(ROOT_ITEM, getChildren(root));
    this.emit(MENU_EVENTS.MENU_CHANGED);
  }
}

function getChildren({ children }: Pick<MenuNodeRecord, 'children'>): MenuItem[] {
  return (children?.data ?? []).map(MenuItem.fromResponseItem);
}

export const MenuStore = new MenuCache();
