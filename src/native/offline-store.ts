/*
 * Keeps saved pages, their contents and the last feature flags in the shell's key-value store.
 * Each user has one list of entries, while every content lies under a key of its own, which is
 * also the entry's `id`. Changes to the list and to the flags read, alter and write back a whole
 * value, so they pass through one shared queue. The exported readers turn a failing store into an
 * empty answer, whereas changes to the page list let the failure through.
 */
import { AppStorage, StorageKey } from '@/core/storage';
import { bridge } from './bridge';

/**
 * The beginning of the key; `pagesKey` adds the user's id.
 */
export const OFFLINE_PAGES_KEY = 'mobile_offline_pages_list';
/**
 * One record for the device, whoever is signed in.
 */
export const OFFLINE_FLAGS_KEY = 'offline_feature_flags';

/** A content page that the user keeps for reading without a connection. `id` is the key of its content. */
export interface OfflinePageEntry {
  id: string;
  title: string;
  showPageBackground?: boolean;
}

type FlagKind = 'deployedFlags' | 'branchFlags';
type OfflineFlagsRecord = { [Kind in FlagKind]?: string[] };

export interface StoredState {
  hasKey: boolean;
  updatedAt?: string;
}

/**
 * Encrypts whatever it stores; the flags bypass it because they are written unencrypted.
 */
export async function setOfflineItem(
  key: string,
  value: string,
  handleAssets = false,
  overwriteFiles = false,
): Promise<void> {
  await bridge.setItem({ key, value, encrypt: true, handleAssets, overwriteFiles });
}

export async function getOfflineItem(key: string): Promise<string | undefined> {
  try {
    // A missing value, an empty one and a failed read all come out as undefined. Where a failure
    // has to be told apart, as in `readPages`, the bridge is asked directly.
    return (await bridge.getItem({ key })).value || undefined;
  } catch {
    return undefined;
  }
}

export async function hasOfflineItem(key: string): Promise<StoredState> {
  try {
    return await bridge.hasKey({ key });
  } catch {
    return { hasKey: false };
  }
}

/** Whether the page has changed since it was stored. */
export function checkUpdateNecessary(stored: StoredState, changedAt?: string | null): boolean {
  if (!changedAt || !stored.hasKey || !stored.updatedAt) return false;
  // Compares moments, so differing time zones do no harm. A date that cannot be parsed becomes
  // NaN, and the comparison is false.
  return Date.parse(stored.updatedAt) < Date.parse(changedAt);
}

/**
 * For showing the list; changes go through `readPages`, which does not hide a failure.
 */
export async function getOfflinePages(): Promise<OfflinePageEntry[]> {
  try {
    return await readPages();
  } catch {
    return [];
  }
}

/**
 * Drops an older entry with the same id and appends the new one: a, b and then a again gives b, a.
 */
export const addOfflinePage = (entry: OfflinePageEntry): Promise<void> =>
  changePages((pages) => [...pages.filter(({ id }) => id !== entry.id), entry]);

export const setOfflinePageContent = (key: string, content: string, overwriteFiles: boolean): Promise<void> =>
  setOfflineItem(key, content, true, overwriteFiles);

/**
 * User u1 and page 7 give `offline_page_content_u1_7`.
 */
export const getOfflinePageContentKey = ({ userId, pageId }: { userId: string; pageId: string }): string =>
  `offline_page_content_${userId}_${pageId}`;

export async function saveOfflinePage(
  entry: OfflinePageEntry,
  key: string,
  content: string,
  overwriteFiles: boolean,
): Promise<void> {
  // If the list cannot be changed, this throws and no content is stored.
  await addOfflinePage(entry);
  await setOfflinePageContent(key, content, overwriteFiles);
}

export async function deleteOfflinePageById(key: string): Promise<void> {
  // The list goes first: if that fails, the content stays in place along with its entry.
  await changePages((pages) => pages.filter(({ id }) => id !== key));
  await bridge.removeItem({ key, handleAssets: true });
}

/** Keeps the flags of the last session for a start without a connection. */
export function persistFlagsOnNative(flags: string[], kind: FlagKind): Promise<void> {
  // An empty list leaves the flags stored earlier as they are.
  if (flags.length === 0) return Promise.resolve();
  return inTurn(async () => {
    const stored = await getOfflineRecord();
    // The spread carries over the other kind, which this call does not know.
    const value = JSON.stringify({ ...stored, [kind]: flags });
    await bridge.setItem({ key: OFFLINE_FLAGS_KEY, value, encrypt: false });
  }).catch(() => {});
}

export async function getOfflineFlags(): Promise<string[] | undefined> {
  const stored = await getOfflineRecord();
  // Undefined means that no readable record exists; otherwise the deployed flags come before those
  // of the branch.
  return stored && [...(stored.deployedFlags ?? []), ...(stored.branchFlags ?? [])];
}

async function getOfflineRecord(): Promise<OfflineFlagsRecord | undefined> {
  const stored = await getOfflineItem(OFFLINE_FLAGS_KEY);
  return parsed(stored) as OfflineFlagsRecord | undefined;
}

/** A failed read fails the change too: written back as an empty list, it would cost the user every saved page. */
function changePages(change: (pages: OfflinePageEntry[]) => OfflinePageEntry[]): Promise<void> {
  // Both keys are worked out before the first wait within the turn, so a change of user during the
  // read cannot put one user's pages into another's list.
  return inTurn(async () => setOfflineItem(pagesKey(), JSON.stringify(change(await readPages()))));
}

/**
 * Rejects when the store fails, but takes missing or damaged text, or anything that is not a list,
 * as empty.
 */
async function readPages(): Promise<OfflinePageEntry[]> {
  const list = parsed((await bridge.getItem({ key: pagesKey() })).value);
  return Array.isArray(list) ? list : [];
}

const pagesKey = (): string => `${OFFLINE_PAGES_KEY}_${AppStorage.getItem(StorageKey.UserId) || 'anonymous'}`;

function parsed(text?: string): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}

/**
 * The end of the queue. It never rejects, since `inTurn` stores a version with the failure
 * swallowed.
 */
let lastChange: Promise<unknown> = Promise.resolve();

/** Runs changes that read what they write one after another, so that none undoes another's. */
function inTurn<Value>(change: () => Promise<Value>): Promise<Value> {
  const result = lastChange.then(change);
  // The caller still sees a failure through `result`; the queue does not, so the next change runs
  // regardless.
  lastChange = result.catch(() => {});
  return result;
}
