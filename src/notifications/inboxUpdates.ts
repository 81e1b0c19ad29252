import type { NotificationEntry } from './NotificationsApi';

interface Inbox {
  entries: NotificationEntry[];
  held: NotificationEntry[];
  /** The ids of the shown entries that have changed. */
  changed: string[];
}

/**
 * Takes updates over, the latest first: changed entries stay in their places, new ones come to the top or, with
 * `holdsBack`, to those that are held for later. All lists begin with the newest entry.
 */
export function applyUpdates(
  shown: NotificationEntry[],
  held: NotificationEntry[],
  updates: NotificationEntry[],
  holdsBack: boolean,
): Inbox {
  const latest = new Map([...held, ...updates.toReversed()].map((entry) => [entry.id, entry]));
  const known = new Set(shown.map(({ id }) => id));
  const entries = shown.map((entry) => latest.get(entry.id) ?? entry);
  const changed = [...known].filter((id) => latest.has(id));
  // What is older than the list begins comes with one of its next pages.
  const newest = shown[0]?.createdAt ?? '';
  const added = [...latest.values()]
    .filter(({ id, createdAt }) => !known.has(id) && createdAt >= newest)
    .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
  return holdsBack
    ? { entries, held: added, changed }
    : { entries: [...added, ...entries], held: [], changed };
}
