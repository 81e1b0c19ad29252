/*
 * Lets somebody pick another status for a task in a dialog. TaskStatusSelector is open as long as
 * it is given a request, and remembers the last one. TaskStatusOptions fetches the metadata of
 * that ticket, reads the permitted statuses from it and sends the chosen one. Success closes the
 * dialog through onClose, while a failure brings the options back under a banner.
 */
import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { z } from 'zod';
import { useTexts } from '@/core/adapters';
import { Banner, LoadingSpinner } from '@/design/system';
import { ExtList, ExtListItem } from '../hr/kit/ExtList';
import { ExtModal } from '../hr/kit/ExtModal';
import { celebrate } from './celebrate';
import { TICKET_STATUSES, type TicketStatus, textOf } from './statuses';
import { ticketMetadataQuery, useSetTicketStatus } from './ticketing';
import './userTasks.css';

const TEXTS = 'merge-dev.tasks.status-selector';

/** Asks for another status of a task. */
export interface TaskStatusRequest {
  ticketId: string;
  currentStatus: TicketStatus;
}

interface TaskStatusSelectorProps {
  selectedLinkedAccountId: string;
  /** Opens the selector. */
  requestInfo: TaskStatusRequest | null;
  /**
   * Has to set requestInfo to null, as the dialog depends on that alone for being open.
   */
  onClose: () => void;
}

/** Offers the statuses that the ticket system allows for a task. */
export function TaskStatusSelector({
  selectedLinkedAccountId,
  requestInfo,
  onClose,
}: TaskStatusSelectorProps) {
  const texts = useTexts();
  /** Stays while the dialog fades. */
  const [request, setRequest] = useState(requestInfo);
  // Setting state while rendering makes React start this component again before it renders the
  // children, so the options of the previous task don't flash up. On the second pass both are the
  // same object, which ends the loop; the owner must therefore keep one object per request and not
  // build it on each render. A null is passed over, so the last request remains.
  if (requestInfo && requestInfo !== request) setRequest(requestInfo);
  return (
    <ExtModal
      title={texts.get(`${TEXTS}.select-status`)}
      isOpen={requestInfo !== null}
      onClose={onClose}
      desktopCloseButtonText={texts.get('cancel')}
    >
      {request && (
        <TaskStatusOptions
          // What became of a change is told to nobody who asks about another task.
          key={request.ticketId}
          linkedAccountId={selectedLinkedAccountId}
          request={request}
          onDone={onClose}
        />
      )}
    </ExtModal>
  );
}

interface TaskStatusOptionsProps {
  linkedAccountId: string;
  request: TaskStatusRequest;
  onDone: () => void;
}

function TaskStatusOptions({ linkedAccountId, request, onDone }: TaskStatusOptionsProps) {
  const texts = useTexts();
  const { ticketId, currentStatus } = request;
  const metadata = useQuery(ticketMetadataQuery(linkedAccountId, ticketId));
  const { mutate, isPending, isError } = useSetTicketStatus(linkedAccountId);

  // React Query drops callbacks given to mutate if the component unmounts before the answer. A
  // late success for one task thus can't close the dialog once it shows another, because the key
  // has replaced this component by then.
  const choose = (newStatus: TicketStatus) =>
    mutate(
      { ticketId, newStatus },
      {
        onSuccess: () => {
          if (newStatus === 'CLOSED') celebrate();
          onDone();
        },
      },
    );

  if (isPending) return <Waiting text={texts.get(`${TEXTS}.changing-status`)} />;
  // Fetching, not just pending: statuses cached from an earlier opening aren't offered while a
  // newer answer is on its way.
  if (metadata.isFetching) return <Waiting text={texts.get(`${TEXTS}.loading-available-statuses`)} />;
  // A failed refetch keeps the earlier data, so this notice appears only if there is none at all.
  if (!metadata.data) {
    return <Notice>{texts.get(`${TEXTS}.something-went-wrong-while-fetching-available-statuses`)}</Notice>;
  }
  const statuses = readStatuses(metadata.data);
  if (statuses.length === 0) {
    return <Notice>{texts.get(`${TEXTS}.cant-change-status-of-this-task`)}</Notice>;
  }
  // The ref function is defined outside the component and so stays the same between renders. React
  // calls it when the options appear, not on each render, which would pull the focus back again
  // and again.
  return (
    <div className="ext-status-options" ref={isError ? focusFirstOption : undefined}>
      {isError && (
        <Banner variant="critical" role="alert">
          {texts.get(`${TEXTS}.something-went-wrong-while-updating-status`)}
        </Banner>
      )}
      <ExtList size="large">
        {statuses.map((status) => {
          // The current status is marked and has no handler, so pressing it sends nothing.
          const isCurrent = status === currentStatus;
          return (
            <ExtListItem
              key={status}
              variant={isCurrent ? 'selected' : 'base'}
              onClick={isCurrent ? undefined : () => choose(status)}
            >
              {textOf(status)}
            </ExtListItem>
          );
        })}
      </ExtList>
    </div>
  );
}

/** The option that was pressed had given way to the spinner. */
const focusFirstOption = (options: HTMLElement | null) => options?.querySelector('button')?.focus();

/**
 * The spinner already gives the text to screen readers; the visible copy is hidden from them so
 * that it isn't read twice.
 */
const Waiting = ({ text }: { text: string }) => (
  <div className="ext-centred">
    <LoadingSpinner a11yDescription={text} />
    <span aria-hidden="true">{text}</span>
  </div>
);

const Notice = ({ children }: { children: ReactNode }) => <p className="ext-notice">{children}</p>;

/** What the ticket system says about changing a ticket. */
const ticketMetadataSchema = z.object({
  requestSchema: z.object({
    properties: z.object({
      model: z.object({
        properties: z.object({ status: z.object({ enum: z.array(z.enum(TICKET_STATUSES)) }) }),
      }),
    }),
  }),
});

/** None when the system knows a status that the client doesn't. */
const readStatuses = (metadata: unknown): TicketStatus[] =>
  ticketMetadataSchema.safeParse(metadata).data?.requestSchema.properties.model.properties.status.enum ?? [];
