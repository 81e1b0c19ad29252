import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { countOf } from '@/auth/unreads';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { actInPlace } from '@/core/ui/keepPlace';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { Announcement } from '@/design/shared/Announcement';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { HealingErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import type { LoadType } from '../inboxSignals';
import { notificationsMgr } from '../notificationsMgr';
import { EntryList } from './EntryList';
import './inbox.css';

interface NotificationInboxProps {
  /** What scrolls the list on phones; elsewhere it scrolls by itself. */
  scrollEl?: HTMLElement;
  /** In place of the store's own way to bring new entries. */
  refresh?: () => unknown;
  /** After a link into the client has been followed. */
  onNotificationClick?: () => void;
}

/** The notifications of the user, for as long as they are on the screen. */
export function NotificationInbox({ scrollEl, refresh, onNotificationClick }: NotificationInboxProps) {
  const box = useRef<HTMLDivElement>(null);
  const { entries, isLoading } = useInbox();
  const { isInitialized, hasMore } = notificationsMgr;

  const showNew = async () => {
    await (refresh ? refresh() : notificationsMgr.loadNew());
    const list = box.current?.querySelector('#notificationList');
    (scrollEl ?? list)?.scrollTo({ top: 0 });
    // The keyboard goes on with the first of them, which is there with the next drawing.
    requestAnimationFrame(() => {
      const { activeElement, body } = document;
      // Safari gives no focus to a button that is pressed, and leaves it on one that has just been hidden.
      if (activeElement !== body && !box.current?.contains(activeElement)) return;
      list?.querySelector<HTMLElement>('[data-index="0"] > a')?.focus({ preventScroll: true });
    });
  };
  return (
    <div
      ref={box}
      className={cx('notifications__inbox', App.isMobile && 'scroller')}
      data-testid="notifications_inbox"
      aria-busy={isLoading}
    >
      <NewEntriesBubble onClick={showNew} />
      <InboxCount unread={entries.filter(({ readAt }) => !readAt).length} hasMore={hasMore} />
      {!isInitialized && isLoading && <LoaderComponent className="in-progress-overlay" />}
      {!isInitialized && !isLoading && (
        <HealingErrorDetail onReloadClick={() => notificationsMgr.reload(true)} />
      )}
      {isInitialized && entries.length === 0 && !hasMore && !isLoading && <InboxBlankSlate />}
      {entries.length > 0 && (
        <EntryList {...{ entries, hasMore, isLoading, scrollEl }} onClick={onNotificationClick} />
      )}
    </div>
  );
}

/** Follows the store, and tells it that a list is open. */
function useInbox() {
  const entries = useSyncExternalStore(followEntries, () => notificationsMgr.entries);
  const [isLoading, setIsLoading] = useState(!notificationsMgr.isInitialized);
  const hasEntries = entries.length > 0;
  useEffect(() => {
    // Not every way here leads over the bell.
    if (hasEntries) void notificationsMgr.markAsSeen();
  }, [hasEntries]);
  useEffect(() => {
    // Live updates come and go without a sign.
    const follow =
      (isRunning: boolean) =>
      ({ type }: { type: LoadType }) => {
        if (type !== 'loadUpdates') setIsLoading(isRunning);
      };
    const ends = [
      notificationsMgr.on('startedLoading', follow(true)),
      notificationsMgr.on('finishedLoading', follow(false)),
    ];
    notificationsMgr.isInboxActive = true;
    // The start may still wait for the page, or have failed.
    if (!notificationsMgr.isInitialized) void notificationsMgr.reload(true);
    return () => {
      for (const end of ends) end();
      notificationsMgr.isInboxActive = false;
    };
  }, []);
  return { entries, isLoading };
}

const followEntries = (changed: () => void) => notificationsMgr.on('entriesUpdated', changed);

function InboxCount({ unread, hasMore }: { unread: number; hasMore: boolean }) {
  const texts = useTexts();
  const { isInitialized } = notificationsMgr;
  const count = countOf({ number: unread, hasMore });
  return <Announcement>{isInitialized ? texts.get('notifications.inbox.unread', count) : ''}</Announcement>;
}

/** Offers what an open list holds back. */
function NewEntriesBubble({ onClick }: { onClick: () => Promise<void> }) {
  const texts = useTexts();
  const [isShown, setIsShown] = useState(notificationsMgr.hasPendingUpdates);
  useEffect(
    () => notificationsMgr.on('pendingUpdates', ({ hasPendingUpdates }) => setIsShown(hasPendingUpdates)),
    [],
  );
  const label = texts.get('notifications.inbox.notify-new');
  return (
    <>
      <Announcement>{isShown ? label : ''}</Announcement>
      <button
        type="button"
        className="notifications__new-entries"
        hidden={!isShown}
        onClick={async (event) => {
          event.preventDefault();
          event.stopPropagation();
          actInPlace(() => setIsShown(false));
          await onClick();
          // After a failure they still wait.
          setIsShown(notificationsMgr.hasPendingUpdates);
        }}
      >
        <IconGlyph name="upArrow" />
        {label}
      </button>
    </>
  );
}

function InboxBlankSlate() {
  const texts = useTexts();
  return (
    <div className="page-content notifications-page-container">
      <div className="notifications-page-content">
        <span className="notifications-bell">
          <IconGlyph char="r" />
          <span className="unread-count" />
        </span>
        <h2 className="notifications-heading">{texts.get('notifications.blank-slate.heading')}</h2>
        <p className="notifications-sub-heading">{texts.get('notifications.blank-slate.subheading')}</p>
      </div>
    </div>
  );
}
