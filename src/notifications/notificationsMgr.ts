import { UnreadsMgr } from '@/auth/unreads';
import { i18n } from '@/core/i18n';
import { register } from '@/core/registry';
import { timeSince } from '@/core/util/common';
import { showGrowl } from '@/design/legacy/Growl';
import { inboxSignals, type LoadType } from './inboxSignals';
import { applyUpdates } from './inboxUpdates';
import {
  type InboxQuery,
  type InboxResponse,
  type NotificationEntry,
  notificationsApi,
} from './NotificationsApi';

const LIVE_UPDATE_INTERVAL = 30_000;
const REFRESH_THROTTLE = 1000;
const UPDATES_LIMIT = 10;

/** The inbox of the signed-in user, and the loop that keeps it up to date. */
class NotificationsMgr {
  /** The frame has been listening since before this code came. */
  readonly on = inboxSignals.on.bind(inboxSignals);
  readonly off = inboxSignals.off.bind(inboxSignals);
  readonly emit = inboxSignals.emit.bind(inboxSignals);

  /** Newest first. */
  entries: NotificationEntry[] = [];
  /** Entries have come at least once. */
  isInitialized = false;
  /** How high (px) the list drew each entry, for the next time that it opens. */
  readonly rowHeightCache = new Map<string, number>();
  /** New entries that an open list does not show yet. */
  #held: NotificationEntry[] = [];
  #cursor?: string | null;
  #newestId?: string;
  /** The latest change that has been taken over. */
  #lastUpdated?: NotificationEntry;
  /** Counts the receipts that the platform has taken. */
  #receipts = 0;
  /** The latest receipt of an entry, with what it says, and the latest for all that was seen. */
  readonly #readReceipts = new Map<string, { receipt: number; readAt?: string }>();
  #seenReceipt = 0;
  #lastRefresh = 0;
  #isInboxActive = false;
  #hasPendingNewEntries = false;
  #hasPendingReload = false;
  #isLive = false;
  #isRequestInProgress = false;
  #timer?: number;

  get hasMore(): boolean {
    return Boolean(this.#cursor);
  }

  get unseen(): number {
    return inboxSignals.unseen;
  }

  set unseen(unseen: number) {
    if (unseen === this.unseen) return;
    inboxSignals.unseen = unseen;
    this.emit('unseenCount', { unseen });
    if (this.#isInboxActive && unseen > 0) this.hasPendingNewEntries = true;
  }

  /** A list is on the screen: nothing new comes between its entries by itself. */
  get isInboxActive(): boolean {
    return this.#isInboxActive;
  }

  set isInboxActive(isActive: boolean) {
    if (isActive === this.#isInboxActive) return;
    this.#isInboxActive = isActive;
    this.#announcePending();
    if (isActive) return;
    if (this.#hasPendingReload) void this.reload();
    else if (this.#hasPendingNewEntries) void this.forceRefreshUpdates();
  }

  get hasPendingNewEntries(): boolean {
    return this.#hasPendingNewEntries;
  }

  set hasPendingNewEntries(hasPending: boolean) {
    if (hasPending === this.#hasPendingNewEntries) return;
    this.#hasPendingNewEntries = hasPending;
    this.#announcePending();
  }

  get hasPendingUpdates(): boolean {
    return this.#isInboxActive && this.#hasPendingNewEntries;
  }

  /** The position of an entry that is not loaded is -1. */
  getEntryById(id: string): { entry?: NotificationEntry; index: number } {
    const index = this.entries.findIndex((entry) => entry.id === id);
    return { entry: this.entries[index], index };
  }

  /** Loads the first page anew. An open list only learns that there is something new, until it closes or asks. */
  async reload(force = false): Promise<void> {
    if (this.#isInboxActive && this.entries.length > 0 && !force) {
      this.#hasPendingReload = true;
      await this.refreshUpdates();
      return;
    }
    await this.#load('reload', async () => {
      const { data = [], ...reply } = await this.#ask({ orderBy: 'created' }, !force);
      this.#cursor = reply.cursor;
      this.#newestId = reply.newestId;
      this.#lastUpdated = data[0];
      this.#held = [];
      this.#hasPendingReload = false;
      // The count changes that of the menus, which would ask for a refresh at once.
      this.#lastRefresh = Date.now();
      this.setEntries(data);
      this.unseen = reply.unseen ?? 0;
      this.hasPendingNewEntries = false;
    });
  }

  /** Adds the next older page, and answers false when it did not come. */
  async loadMore(): Promise<boolean> {
    const cursor = this.#cursor;
    if (!cursor) return true;
    return this.#load('loadMore', async () => {
      const { data = [], ...reply } = await this.#ask({ orderBy: 'created', cursor });
      // After a reload it belongs to a list that is gone.
      if (cursor !== this.#cursor) return;
      this.#cursor = reply.cursor;
      this.#hasPendingReload = false;
      this.setEntries([...this.entries, ...data.filter(({ id }) => this.getEntryById(id).index < 0)]);
    });
  }

  /** Lets an open list show what it has held back. */
  async loadNew(): Promise<void> {
    if (!this.#isInboxActive) return;
    await this.forceRefreshUpdates();
    await this.markAsSeen();
  }

  /** Asks what has changed. What nobody asked for stays quiet without a connection. */
  async refreshUpdates(force = false): Promise<void> {
    if (!force && timeSince(this.#lastRefresh) < REFRESH_THROTTLE) return;
    if (this.entries.length === 0) await this.reload(force);
    else await this.#load('loadUpdates', () => this.#loadUpdates(force));
  }

  async forceRefreshUpdates(): Promise<void> {
    if (this.#hasPendingReload) await this.reload(true);
    else await this.refreshUpdates(true);
    this.#continueLiveUpdate();
  }

  /** Begins the live updates, with the first one at once unless forced. */
  async startLiveUpdate(force = false): Promise<void> {
    this.#isLive = true;
    if (!force) {
      if (this.#isRequestInProgress) return;
      this.#isRequestInProgress = true;
      await this.refreshUpdates();
      this.#isRequestInProgress = false;
    }
    this.#continueLiveUpdate();
  }

  restartLiveUpdate(): void {
    clearTimeout(this.#timer);
    this.#timer = window.setTimeout(() => this.startLiveUpdate(), LIVE_UPDATE_INTERVAL);
  }

  stopLiveUpdate(): void {
    this.#isLive = false;
    clearTimeout(this.#timer);
  }

  async markEntryAsRead(id: string): Promise<void> {
    const { entry } = this.getEntryById(id);
    if (!entry || entry.readAt) return;
    try {
      await notificationsApi.markAsRead(id);
      this.#keepReceipt(id, new Date().toISOString());
    } catch {
      showError('notifications.entry.mark-as-read.error');
    }
  }

  async markEntryAsUnread(id: string): Promise<void> {
    if (!this.getEntryById(id).entry?.readAt) return;
    try {
      await notificationsApi.markAsUnread(id);
      this.#keepReceipt(id);
    } catch {
      showError('notifications.entry.mark-as-unread.error');
    }
  }

  async markAsSeen(): Promise<void> {
    const newestId = this.#newestId;
    if (this.unseen === 0 || !newestId) return;
    // One receipt is enough.
    this.#newestId = undefined;
    try {
      await notificationsApi.markAsSeen(newestId);
      this.#seenReceipt = ++this.#receipts;
      this.unseen = 0;
    } catch {
      this.#newestId ??= newestId;
      showError('notifications.mark-as-seen.error');
    }
  }

  setEntries(entries: NotificationEntry[], updatedIds: string[] = []): void {
    this.entries = entries;
    this.isInitialized = true;
    for (const id of updatedIds) this.rowHeightCache.delete(id);
    const updates = updatedIds.map((id) => ({ id, index: this.getEntryById(id).index }));
    this.emit('entriesUpdated', { entries, updates });
  }

  updateEntry(id: string, changes: Partial<NotificationEntry>): void {
    const { entry, index } = this.getEntryById(id);
    if (entry) this.setEntries(this.entries.with(index, { ...entry, ...changes }), [id]);
  }

  #keepReceipt(id: string, readAt?: string): void {
    this.#readReceipts.set(id, { receipt: ++this.#receipts, readAt });
    this.updateEntry(id, { readAt });
  }

  /** Of what the user has done while an answer was on its way, it may know nothing. */
  async #ask(query: InboxQuery, isQuiet?: boolean): Promise<InboxResponse> {
    const known = this.#receipts;
    const { data = [], unseen, ...reply } = await notificationsApi.inbox(query, isQuiet);
    const withReceipt = (entry: NotificationEntry) => {
      const { receipt = 0, readAt } = this.#readReceipts.get(entry.id) ?? {};
      return receipt > known ? { ...entry, readAt } : entry;
    };
    // Of one whose content is gone there is nothing to tell.
    const entries = data.filter(({ content }) => content).map(withReceipt);
    return { ...reply, data: entries, unseen: this.#seenReceipt > known ? 0 : unseen };
  }

  #announcePending(): void {
    this.emit('pendingUpdates', { hasPendingUpdates: this.hasPendingUpdates });
  }

  /** The loop may have been stopped during a request. */
  #continueLiveUpdate(): void {
    if (this.#isLive) this.restartLiveUpdate();
  }

  async #load(type: LoadType, request: () => Promise<void>): Promise<boolean> {
    this.emit('startedLoading', { type });
    try {
      await request();
      return true;
    } catch {
      return false;
    } finally {
      this.emit('finishedLoading', { type });
    }
  }

  /** Walks through what has changed, the latest first, until it meets what is known. */
  async #loadUpdates(force: boolean): Promise<void> {
    const known = this.#lastUpdated;
    const isKnown = (entry?: NotificationEntry) =>
      entry?.id === known?.id && entry?.updatedAt === known?.updatedAt;
    const isOld = ({ updatedAt }: NotificationEntry) => known !== undefined && updatedAt < known.updatedAt;
    const updates: NotificationEntry[] = [];
    let unseenCount = 0;
    let cursor: string | null | undefined;
    do {
      const query = { orderBy: 'updated', limit: UPDATES_LIMIT, cursor } as const;
      const { data = [], unseen = 0, ...reply } = await this.#ask(query, !force);
      if (!cursor) {
        this.#lastRefresh = Date.now();
        unseenCount = unseen;
        await this.#refreshUnseen(unseen, reply.newestId);
        const isUnchanged = data.length === 0 || isKnown(data[0]);
        if (isUnchanged && !(force && this.#hasPendingNewEntries)) {
          this.#announceUnseen(unseen);
          return;
        }
      }
      updates.push(...data);
      const isComplete = data.length === 0 || data.some((entry) => isKnown(entry) || isOld(entry));
      cursor = isComplete ? null : reply.cursor;
    } while (cursor);
    this.#announceUnseen(unseenCount, updates);
    this.#apply(updates, force);
  }

  /** Unseen are those that were created last, whatever has been changed since. */
  #announceUnseen(unseen: number, updates: NotificationEntry[] = []): void {
    const known = new Map([...this.entries, ...this.#held, ...updates].map((entry) => [entry.id, entry]));
    const newestFirst = [...known.values()].sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
    this.emit('newEntries', { entries: newestFirst.slice(0, unseen) });
  }

  #apply(updates: NotificationEntry[], force: boolean): void {
    const holdsBack = this.#isInboxActive && !force;
    const { entries, held, changed } = applyUpdates(this.entries, this.#held, updates, holdsBack);
    this.#held = held;
    this.#lastUpdated = updates[0] ?? this.#lastUpdated;
    this.hasPendingNewEntries = held.length > 0;
    if (!holdsBack || changed.length > 0) this.setEntries(entries, changed);
  }

  /** A receipt refers to the entry created last, which only the other order tells. */
  async #refreshUnseen(unseen: number, newestId?: string): Promise<void> {
    if (unseen === 0) {
      this.#newestId = undefined;
      this.unseen = 0;
      return;
    }
    const isKnown = newestId === this.#newestId || newestId === this.#lastUpdated?.id;
    if (unseen === this.unseen && isKnown) return;
    try {
      const latest = await this.#ask({ orderBy: 'created', limit: 1 }, true);
      this.#newestId = latest.newestId;
      this.unseen = latest.unseen ?? 0;
    } catch {
      // The count stays until the next update.
    }
  }
}

declare module '@/core/registry' {
  interface Registered {
    'we.notificationsMgr': NotificationsMgr;
  }
}

export const notificationsMgr = register('we.notificationsMgr', new NotificationsMgr());

UnreadsMgr.on('hasUnreadsChanged', () => notificationsMgr.refreshUpdates());

const showError = (key: string) => showGrowl(i18n.get(key), { type: 'error' });
