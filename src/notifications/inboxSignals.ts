import { useSyncExternalStore } from 'react';
import { Emitter } from '@/core/emitter';
import type { NotificationEntry } from './NotificationsApi';

export type LoadType = 'reload' | 'loadMore' | 'loadUpdates';
type Load = { type: LoadType };

interface InboxEvents {
  startedLoading: [load: Load];
  /** Also after a failure. */
  finishedLoading: [load: Load];
  entriesUpdated: [change: { entries: NotificationEntry[]; updates: Array<{ id: string; index: number }> }];
  unseenCount: [count: { unseen: number }];
  pendingUpdates: [state: { hasPendingUpdates: boolean }];
  /** The unseen entries after each live update, the newest first. */
  newEntries: [news: { entries: NotificationEntry[] }];
}

/** What the frame follows of the inbox. The inbox itself, `notificationsMgr`, comes when the first page is there. */
class InboxSignals extends Emitter<InboxEvents> {
  unseen = 0;
}

export const inboxSignals = new InboxSignals();

const MOST_SHOWN = 9;

export function useUnseenCount(): { unseenCount: number; unseenLabel: string } {
  const unseenCount = useSyncExternalStore(followUnseen, () => inboxSignals.unseen);
  return { unseenCount, unseenLabel: unseenCount > MOST_SHOWN ? `${MOST_SHOWN}+` : String(unseenCount) };
}

const followUnseen = (changed: () => void) => inboxSignals.on('unseenCount', changed);
