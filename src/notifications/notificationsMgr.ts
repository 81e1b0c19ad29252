import { useSyncExternalStore } from 'react';
import { Emitter } from '@/core/emitter';
import { register } from '@/core/registry';

interface InboxEvents {
  /** After every load of the inbox. */
  finishedLoading: [load: { type: string }];
  unseenCount: [count: { unseen: number }];
}

/** The inbox of the signed-in user. It is not loaded yet, so that nothing in it is unseen. */
class NotificationsMgr extends Emitter<InboxEvents> {
  unseen = 0;

  startLiveUpdate(): void {}
}

declare module '@/core/registry' {
  interface Registered {
    'we.notificationsMgr': NotificationsMgr;
  }
}

export const notificationsMgr = register('we.notificationsMgr', new NotificationsMgr());

const MOST_SHOWN = 9;

export function useUnseenCount(): { unseenCount: number; unseenLabel: string } {
  const unseenCount = useSyncExternalStore(followUnseen, () => notificationsMgr.unseen);
  return { unseenCount, unseenLabel: unseenCount > MOST_SHOWN ? `${MOST_SHOWN}+` : String(unseenCount) };
}

const followUnseen = (changed: () => void) => notificationsMgr.on('unseenCount', changed);
