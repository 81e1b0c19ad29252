import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { parseInternalLink, sanitizeURL } from '@/core/ui/links';
import { mediaAddress } from '@/core/ui/picture-elements';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { firstContentValue } from './firstContentValue';
import type { NotificationEntry } from './NotificationsApi';
import { notificationsMgr } from './notificationsMgr';

/** The receipt follows the live update that has announced the entries. */
const SEEN_DELAY = 300;

/** Shows new entries of the inbox as notifications of the browser. */
export class DesktopNotifier {
  /** Undefined until the first live update: what was in the inbox before it is not new. */
  #earlierEntryIds?: Set<string>;
  readonly #shownEntryIds = new Set<string>();

  async init(): Promise<void> {
    if (App.isMobile || !('Notification' in window) || !isNotificationCenterAvailable()) return;
    if ((await this.requestPermission()) === 'granted') notificationsMgr.on('newEntries', this.#show);
  }

  async requestPermission(): Promise<NotificationPermission> {
    if (Notification.permission === 'granted') return 'granted';
    // Some browsers ask only in answer to a gesture. What is granted then counts from the next page load on.
    if (asksOnGestureOnly()) document.addEventListener('click', () => void Notification.requestPermission());
    return Notification.requestPermission();
  }

  readonly #show = ({ entries }: { entries: NotificationEntry[] }): void => {
    if (Notification.permission !== 'granted') {
      notificationsMgr.off('newEntries', this.#show);
      return;
    }
    this.#earlierEntryIds ??= new Set(notificationsMgr.entries.map(({ id }) => id));
    for (const entry of entries) {
      if (this.#earlierEntryIds.has(entry.id) || this.#shownEntryIds.has(entry.id)) continue;
      this.#shownEntryIds.add(entry.id);
      showNotification(entry);
    }
    const areAllShown = entries.every(({ id }) => this.#shownEntryIds.has(id));
    // The receipt is for all that is unseen. What waited before, or came meanwhile, keeps its place in the bell.
    setTimeout(() => {
      if (areAllShown && notificationsMgr.unseen <= entries.length) void notificationsMgr.markAsSeen();
    }, SEEN_DELAY);
  };
}

function asksOnGestureOnly(): boolean {
  const { userAgent } = navigator;
  return userAgent.includes('Firefox') || (userAgent.includes('Safari') && !userAgent.includes('Chrome'));
}

function showNotification({ id, content }: NotificationEntry): void {
  const title = firstContentValue(content.caption) ?? i18n.get('notifications.entry.default-caption');
  const notification = new Notification(title, {
    body: firstContentValue(content.text),
    icon: mediaAddress(firstContentValue(content.image)?.href) ?? '',
    requireInteraction: true,
    // Each open tab shows it: the browser keeps one.
    tag: id,
  });
  notification.addEventListener('click', (event) => {
    event.preventDefault();
    if (content.link) open(content.link);
    notification.close();
  });
}

function open(link: string): void {
  const path = parseInternalLink(null, link);
  if (path && document.visibilityState === 'visible') NavigationMgr.goTo(path);
  else window.open(path ?? sanitizeURL(link), '_blank', 'noopener');
}
