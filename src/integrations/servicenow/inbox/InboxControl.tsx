/*
 * Shows a bell with the number of unread notifications, which opens their list in a popup or in a
 * bottom sheet. InboxControl runs the queries and hands one object of results to both forms, so
 * they share the data while each opens on its own. Either form shows the list once there are
 * entries, and otherwise leaves it to NoEntries to choose between loading, failure and emptiness.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { type ComponentPropsWithRef, useId, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { EndOfList, type GrowingQuery } from '@/design/shared/EndOfList';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { BellIcon, IconButton, Popover } from '@/design/system';
import type { InboxEntry } from '../inboxEntry';
import { CountBadge, ServiceNowEmptyState, ServiceNowFailure, ServiceNowSheetHeader } from '../parts';
import { inboxQuery, joinPages } from '../queries';
import { ServiceNowNotificationsSkeleton } from '../skeletons';
import { InboxRow } from './InboxRow';

const TITLE = 'widgets.service-now.notifications.title';

/** The bell with what the instance has to tell. Both of its forms show the same, which is asked for once. */
export function InboxControl() {
  const list = useInfiniteQuery(inboxQuery(['new', 'read'], 100));
  // Counted by a query of its own, because the loaded pages of the list may hold just a part of
  // the unread entries. Its first page alone is used, so the count ends at 1000.
  const unread = useInfiniteQuery(inboxQuery(['new'], 1000));
  // Until the first answer, `entries` is empty and the count is 0. `retry` exists just as long as
  // the list has no data: when a later refetch fails, the entries that came before stay in view.
  const inbox = {
    entries: joinPages(list.data?.pages.map(({ result }) => result)),
    unreadCount: unread.data?.pages[0]?.result.length ?? 0,
    list,
    retry: list.data ? undefined : list.refetch,
  };
  return (
    <>
      <div className="service-now__wide">
        <InboxPopup {...inbox} />
      </div>
      <div className="service-now__narrow">
        <InboxSheet {...inbox} />
      </div>
    </>
  );
}

interface InboxProps {
  entries: InboxEntry[];
  unreadCount: number;
  list: GrowingQuery;
  /** While nothing has come. */
  retry?: () => unknown;
}

/**
 * The id names the popup through whichever heading is shown: the one above the list, or the title
 * of the empty state.
 */
function InboxPopup(inbox: InboxProps) {
  const texts = useTexts();
  const id = useId();
  const { entries, unreadCount } = inbox;
  return (
    <Popover.Root>
      <Popover.Trigger>
        <InboxBell unreadCount={unreadCount} />
      </Popover.Trigger>
      <Popover.Content align="end" sideOffset={8} className="service-now__popup" aria-labelledby={id}>
        {entries.length > 0 ? (
          <>
            <header className="service-now__popup-header">
              <h3 id={id}>{texts.get(TITLE)}</h3>
              <CountBadge count={unreadCount} />
            </header>
            <InboxList {...inbox} />
          </>
        ) : (
          <NoEntries {...inbox} id={id} />
        )}
      </Popover.Content>
    </Popover.Root>
  );
}

/**
 * Unlike the popup, the sheet needs its open state here, since the bell, the sheet itself and the
 * close button in its header all change it.
 */
function InboxSheet(inbox: InboxProps) {
  const texts = useTexts();
  const id = useId();
  const [isOpen, setIsOpen] = useState(false);
  const { entries, unreadCount } = inbox;
  const close = () => setIsOpen(false);
  return (
    <>
      <InboxBell unreadCount={unreadCount} aria-haspopup="dialog" onClick={() => setIsOpen(true)} />
      <ModalBottomSheet
        isOpen={isOpen}
        onClose={close}
        className="service-now__sheet service-now__inbox-sheet"
        aria-labelledby={id}
      >
        {entries.length > 0 ? (
          <>
            <ServiceNowSheetHeader id={id} title={texts.get(TITLE)} count={unreadCount} onClose={close} />
            <InboxList {...inbox} />
          </>
        ) : (
          <NoEntries {...inbox} id={id} />
        )}
      </ModalBottomSheet>
    </>
  );
}

/**
 * Further props come last, so a caller can add a click handler or replace the defaults. The count
 * is part of the label, as in "title (9)" for 9 and "title (9+)" for 12, and the badge is hidden
 * from screen readers so that it is not read twice.
 */
function InboxBell({ unreadCount, ...button }: ComponentPropsWithRef<'button'> & { unreadCount: number }) {
  const title = useTexts().get(TITLE);
  return (
    <span className="service-now__bell">
      <IconButton
        type="button"
        variant="secondary"
        className="service-now__control"
        title={title}
        aria-label={unreadCount > 0 ? `${title} (${unreadCount > 9 ? '9+' : unreadCount})` : title}
        icon={<BellIcon />}
        {...button}
      />
      <span aria-hidden="true">
        <CountBadge count={unreadCount} />
      </span>
    </span>
  );
}

/**
 * The order matters: a running retry still has `retry` set, so fetching is checked first and the
 * skeleton takes the place of the failure. The empty state is left for a list that has been
 * answered.
 */
function NoEntries({ list, retry, id }: InboxProps & { id: string }) {
  if (list.isFetching) return <ServiceNowNotificationsSkeleton />;
  if (retry) return <ServiceNowFailure retry={retry} />;
  return <ServiceNowEmptyState iconType="no-notifications" name="no-notifications" titleId={id} />;
}

/**
 * The ids can serve as keys because joinPages has removed repeats. The end of the list is an item
 * too, as a `ul` may hold nothing else, and it goes once no further page is expected.
 */
function InboxList({ entries, list }: InboxProps) {
  return (
    <ul className="service-now__inbox">
      {entries.map((entry) => (
        <InboxRow key={entry.sys_id.value} entry={entry} />
      ))}
      {list.hasNextPage && (
        <li>
          <EndOfList query={list} loader={<ServiceNowNotificationsSkeleton />} />
        </li>
      )}
    </ul>
  );
}
