/*
 * Renders one notification as a link to its record, with a button that deletes it. Opening an
 * unread entry also marks it as read, and the link is followed without waiting for that. Both
 * changes go through mutations that read the inbox again on success, so the row gets its new state
 * from the refreshed entry.
 */
import { useTexts } from '@/core/adapters';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { CloseIcon, IconGhostButton, LoadingSpinner } from '@/design/system';
import type { InboxEntry } from '../inboxEntry';
import { RecordDateTime, useServiceNowLink } from '../parts';
import { useDeleteInboxEntry, useMarkInboxRead } from '../queries';
import { OverflowTooltipText } from './OverflowTooltipText';

/** Leads to the record that it tells about, and is read from then on. */
export function InboxRow({ entry }: { entry: InboxEntry }) {
  const texts = useTexts();
  const link = useServiceNowLink();
  const markRead = useMarkInboxRead();
  // Each row has its own mutation, so the spinner shows just on the entry that is being deleted.
  const deletion = useDeleteInboxEntry();
  const isUnread = entry.status.value !== 'read';
  const { message_heading, message } = entry.payload.value;
  // It stays so until the inbox has been read again without it.
  const isDeleting = deletion.isPending || deletion.isSuccess;
  const deleteTitle = texts.get(`widgets.service-now.${isDeleting ? 'deleting' : 'delete'}`);
  // The delete button is marked with `aria-disabled` and not disabled, so it can keep the focus
  // while the spinner turns. It therefore still takes clicks, and the handler has to turn down a
  // second one.
  return (
    <li ref={passFocusOn} className="service-now__row service-now__entry" data-unread={isUnread}>
      <a
        className="service-now__record service-now__note"
        href={link({ type: 'single', tableName: entry.target_table.value, id: entry.target.value })}
        target="_blank"
        rel="noreferrer"
        onClick={() => isUnread && markRead.mutate(entry)}
      >
        <OverflowTooltipText text={message_heading} />
        <OverflowTooltipText text={message} />
        <RecordDateTime date={entry.sys_created_on.value} />
      </a>
      {isUnread && <span className="service-now__dot" />}
      <IconGhostButton
        type="button"
        variant="secondary"
        className="service-now__delete"
        title={deleteTitle}
        aria-disabled={isDeleting}
        icon={isDeleting ? <LoadingSpinner sizing="12px" a11yDescription={deleteTitle} /> : <CloseIcon />}
        onClick={() => !isDeleting && deletion.mutate(entry)}
      />
    </li>
  );
}
