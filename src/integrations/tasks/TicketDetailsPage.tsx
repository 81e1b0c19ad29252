/*
 * Shows a single task with its reporter, due date, description and attachments, and lets its
 * status be changed. The page takes the ids of the account and the task from the route, and
 * TaskDetails queries the task, making do with the copy from the list until the answer comes.
 * StatusButton puts a request into the state of TaskDetails, which opens the TaskStatusSelector;
 * closing that clears the request.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useMemo, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { OUTSIDE_RULES, sanitize } from '@/core/util/html';
import {
  Button,
  CalendarIcon,
  CheckCircleIcon,
  EditIcon,
  LoadingSpinner,
  PersonIcon,
  Pill,
} from '@/design/system';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { FormattedDate } from '../FormattedDate';
import { HrPage } from '../hr/HrPage';
import { WarningEmptyState } from '../hr/WarningEmptyState';
import { colourOf, textOf } from './statuses';
import { TaskAttachments } from './TaskAttachments';
import { type TaskStatusRequest, TaskStatusSelector } from './TaskStatusSelector';
import { findListedTicket, type Ticket, ticketDetailsQuery } from './ticketing';
import './taskDetails.css';

const TEXTS = 'merge-dev.tasks';

/** One task of a connected ticket system. */
export function TicketDetailsPage() {
  const { linkedAccountId = '', id = '' } = useRouteParameters<'linkedAccountId' | 'id'>();
  const texts = useTexts();
  return (
    <HrPage id="user-task" title={texts.get(`${TEXTS}.details.title`)}>
      <TaskDetails linkedAccountId={linkedAccountId} taskId={id} />
    </HrPage>
  );
}

function TaskDetails({ linkedAccountId, taskId }: { linkedAccountId: string; taskId: string }) {
  const texts = useTexts();
  const client = useQueryClient();
  const [request, setRequest] = useState<TaskStatusRequest | null>(null);
  const {
    data: task,
    isLoading,
    refetch,
  } = useQuery({
    ...ticketDetailsQuery(linkedAccountId, taskId),
    // With a listed ticket at hand the query counts as successful at once, so the spinner is
    // skipped. A placeholder isn't written to the cache, and the full ticket is still fetched. If
    // that fails, the placeholder goes away and the warning below takes its place.
    placeholderData: () => findListedTicket(client, linkedAccountId, taskId),
  });
  if (isLoading) {
    return (
      <div className="ext-task-loading" aria-busy="true">
        <LoadingSpinner a11yDescription={texts.get(`${TEXTS}.loading`)} />
      </div>
    );
  }
  // Reached without data after a failure, or while the query is paused offline, so the fields
  // below can be read without further checks.
  if (!task) {
    const title = texts.get(`${TEXTS}.something-went-wrong-while-fetching-task`);
    return <WarningEmptyState title={title} retry={refetch} />;
  }
  const { name, status, creator, dueDate, description } = task;
  // Name, reporter and due date have substitute texts, whereas the status pill and the description
  // are left out if absent. The selector stands outside the section and stays mounted while
  // closed, so that it can keep its content as it fades.
  return (
    <>
      <section className="ext-task-details">
        <div className="ext-task-title">
          <h1>{name?.trim() || texts.get(`${TEXTS}.no-title`)}</h1>
          {status && <Pill variant={colourOf(status)}>{textOf(status)}</Pill>}
        </div>
        <div className="ext-task-facts">
          <Fact kind="reporter" icon={<PersonIcon />} label={texts.get(`${TEXTS}.reporter`)}>
            {creator?.name || texts.get(`${TEXTS}.no-reporter`)}
          </Fact>
          <Fact kind="due-date" icon={<CalendarIcon />} label={texts.get(`${TEXTS}.due-date`)}>
            {dueDate ? (
              <FormattedDate
                date={dueDate}
                format={{ ...DUE_DATE, timeZone: isMereDay(dueDate) ? 'UTC' : undefined }}
                locale={i18n.getClientLocaleForCorvantel()}
              />
            ) : (
              texts.get(`${TEXTS}.no-due-date`)
            )}
          </Fact>
        </div>
        {description && (
          <div>
            <h2>{texts.get(`${TEXTS}.description`)}</h2>
            <Description html={description} />
          </div>
        )}
        <div>
          <h2>{texts.get(`${TEXTS}.attachments`)}</h2>
          <TaskAttachments linkedAccountId={linkedAccountId} taskId={taskId} />
        </div>
        <StatusButton
          status={status}
          onClick={() => setRequest({ ticketId: task.id, currentStatus: status })}
        />
      </section>
      <TaskStatusSelector
        selectedLinkedAccountId={linkedAccountId}
        requestInfo={request}
        onClose={() => setRequest(null)}
      />
    </>
  );
}

/**
 * The time zone is added where this is used, since it depends on the date: UTC for a mere day,
 * otherwise undefined, which for Intl means the zone of the viewer.
 */
const DUE_DATE: Intl.DateTimeFormatOptions = { day: 'numeric', month: 'short', year: '2-digit' };
/**
 * In milliseconds: 86,400,000.
 */
const DAY = 24 * 60 * 60 * 1000;

/** A day without a time reads as its midnight in UTC, when America still has the day before. */
const isMereDay = (date: string) => Date.parse(date) % DAY === 0;

interface FactProps {
  /**
   * Becomes a part of the class name: 'due-date' gives ext-task-due-date.
   */
  kind: 'reporter' | 'due-date';
  icon: ReactNode;
  label: string;
  children: ReactNode;
}

const Fact = ({ kind, icon, label, children }: FactProps) => (
  <div className={`ext-task-fact ext-task-${kind}`}>
    <span className="ext-task-fact-icon">{icon}</span>
    <span>
      <small>{label}</small>
      {children}
    </span>
  </div>
);

function Description({ html }: { html: string }) {
  // Cleaning is repeated only when the text changes, not when the selector opens or closes. The
  // text comes from the outside system and is inserted as markup, so it must not get there except
  // through sanitize.
  const content = useMemo(() => ({ __html: sanitize(html, OUTSIDE_RULES) }), [html]);
  // Its direction comes after the text, as in comments: a long mail would hold up the page.
  // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above
  return <div className="ext-task-description" dangerouslySetInnerHTML={content} dir="auto" />;
}

/**
 * A closed task shows its status in place of the invitation to change it. The button works all the
 * same and opens the selector, where another status can be chosen if the system offers one.
 */
function StatusButton({ status, onClick }: { status: Ticket['status']; onClick: () => void }) {
  const texts = useTexts();
  const isClosed = status === 'CLOSED';
  return (
    <Button
      type="button"
      className={isClosed ? 'ext-task-closed' : undefined}
      icon={isClosed ? <CheckCircleIcon /> : <EditIcon />}
      onClick={onClick}
    >
      {isClosed ? textOf(status) : texts.get(`${TEXTS}.change-task-status`)}
    </Button>
  );
}
