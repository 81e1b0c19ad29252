/*
 * Lists the files attached to one task as links that open their download in a new tab.
 * TaskAttachments queries them by account and task and, depending on the outcome, shows nothing, a
 * warning with a retry, a notice or the links. AttachmentLink builds the address from the
 * attachment's own fields.
 */
import { useQuery } from '@tanstack/react-query';
import { segment } from '@/api/path';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { Banner, DownloadIcon, FileIcon, ImageFileIcon, PdfFileIcon } from '@/design/system';
import { WarningEmptyState } from '../hr/WarningEmptyState';
import { type TicketAttachment, ticketAttachmentsQuery } from './ticketing';

interface TaskAttachmentsProps {
  linkedAccountId: string;
  taskId: string;
}

export function TaskAttachments({ linkedAccountId, taskId }: TaskAttachmentsProps) {
  const texts = useTexts();
  const { data: attachments, isLoading, refetch } = useQuery(ticketAttachmentsQuery(linkedAccountId, taskId));
  if (isLoading) return null;
  // Has to come before the length is read. Data is absent after a failure, and also while the
  // query is paused offline, since isLoading is then false too. An empty list is a success and
  // gets the banner below.
  if (!attachments) {
    const title = texts.get('merge-dev.tasks.something-went-wrong-while-fetching-attachments');
    return <WarningEmptyState title={title} retry={refetch} />;
  }
  if (attachments.length === 0) {
    return <Banner variant="info">{texts.get('merge-dev.tasks.details.no-attachments')}</Banner>;
  }
  return (
    <div className="ext-task-attachments">
      {attachments.map((attachment) => (
        <AttachmentLink key={attachment.id} linkedAccountId={linkedAccountId} attachment={attachment} />
      ))}
    </div>
  );
}

interface AttachmentLinkProps {
  linkedAccountId: string;
  attachment: TicketAttachment;
}

/** The platform hands the file on. */
function AttachmentLink({ linkedAccountId, attachment }: AttachmentLinkProps) {
  const { id, fileName, contentType } = attachment;
  const path = `/api/merge-dev/${segment(linkedAccountId)}/ticketing/attachments/${segment(id)}/download`;
  // Both values are encoded, so that an & or # in a file name can't end the parameter early.
  const query = `mimeType=${encodeURIComponent(contentType ?? '')}&fileName=${encodeURIComponent(fileName ?? '')}`;
  const Icon = iconOf(contentType ?? '');
  return (
    <a
      className="ext-task-attachment"
      href={`${App.apiBaseUrl}${path}?${query}`}
      target="_blank"
      rel="noopener noreferrer"
    >
      <Icon width={24} height={24} />
      <span>
        {fileName}
        <small>{contentType}</small>
      </span>
      <DownloadIcon width={16} height={16} />
    </a>
  );
}

/**
 * Looks for a part of the type, so 'application/pdf' and 'image/png' both get their own icon. The
 * comparison minds case, and whatever fits neither gets the general icon.
 */
function iconOf(contentType: string) {
  if (contentType.includes('pdf')) return PdfFileIcon;
  return contentType.includes('image') ? ImageFileIcon : FileIcon;
}
