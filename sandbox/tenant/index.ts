import { type Branch, createBranch } from './branch';
import { createMenu, type MenuNode } from './menu';
import { createPeople, type Person } from './people';
import { createPosts, type Post } from './posts';

/** One company's data. Every sign-in gets a copy of its own and may change it freely. */
export interface Tenant {
  origin: string;
  branch: Branch;
  people: Person[];
  menu: { etag: number; nodes: MenuNode[] };
  posts: Post[];
  /** What the client has reported: activities, events, page views. */
  events: Array<Record<string, unknown>>;
}

export function createTenant(origin: string): Tenant {
  return {
    origin,
    branch: createBranch(origin),
    people: createPeople(origin),
    menu: { etag: 1, nodes: createMenu(origin) },
    posts: createPosts(origin),
    events: [],
  };
}
