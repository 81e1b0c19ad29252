/*
 * Plays a series of live updates to the notifier and checks which entries appear and when they
 * count as seen. Fake timers control the delay of the receipt, and a replacement for the browser's
 * Notification class records what would be shown.
 */
import { expect, test, vi } from 'vitest';
import { FlagMgr } from '@/core/flags';
import { DesktopNotifier } from './DesktopNotifier';
import type { NotificationEntry } from './NotificationsApi';
import { notificationsMgr } from './notificationsMgr';

const entry = (id: string, caption?: string): NotificationEntry => ({
  id,
  createdAt: '2027-01-01T08:00:00Z',
  updatedAt: '2027-01-01T08:00:00Z',
  content: { caption: caption ? { en_US: caption } : null, text: { en_US: `Text of ${id}` } },
});

test('each new entry shows once, those of the start never, and only what was shown counts as seen', async () => {
  vi.useFakeTimers();
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const markAsSeen = vi.spyOn(notificationsMgr, 'markAsSeen').mockResolvedValue();
  const shown: string[] = [];
  // Extends EventTarget because the notifier adds a click listener to each notification it
  // creates.
  class Notice extends EventTarget {
    static permission = 'granted';
    constructor(title: string, { body, requireInteraction, tag }: NotificationOptions) {
      super();
      shown.push(`${title}: ${body} ${requireInteraction} ${tag}`);
    }
  }
  vi.stubGlobal('Notification', Notice);
  notificationsMgr.setEntries([entry('old', 'Old')]);
  await new DesktopNotifier().init();

  notificationsMgr.emit('newEntries', { entries: [entry('a', 'News'), entry('old', 'Old')] });
  vi.advanceTimersByTime(300);
  // The first update held an entry from the start, which is never shown, so it brings no receipt.
  // In this one both entries have been shown, a by the earlier update, so one receipt follows
  // after 300 ms.
  notificationsMgr.emit('newEntries', { entries: [entry('b'), entry('a', 'News')] });
  expect(shown).toEqual(['News: Text of a true a', 'notifications.entry.default-caption: Text of b true b']);
  expect(markAsSeen).not.toHaveBeenCalled();
  vi.advanceTimersByTime(300);
  expect(markAsSeen).toHaveBeenCalledOnce();

  // An update without permission makes the notifier unsubscribe. Granting it again does not bring
  // it back, so neither c nor d is shown.
  Notice.permission = 'denied';
  notificationsMgr.emit('newEntries', { entries: [entry('c')] });
  Notice.permission = 'granted';
  notificationsMgr.emit('newEntries', { entries: [entry('d')] });
  expect(shown).toHaveLength(2);
  vi.useRealTimers();
});
