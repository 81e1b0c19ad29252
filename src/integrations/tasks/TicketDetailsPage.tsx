import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { isBuilt, load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { sanitize } from '@/core/util/html';
import {
  Button,
  CalendarIcon,
  CheckCircleIcon,
  LoadingSpinner,
  PersonIcon,
  Pill,
  type PillProps,
  RefreshIcon,
} from '@/design/system';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { FormattedDate } from '../FormattedDate';
import { findListedTicket, type Ticket, type TicketStatus, ticketDetailsQuery } from '../hr/ticketing';
import { WarningEmptyState } from '../hr/WarningEmptyState';
import { TaskAttachments } from './TaskAttachments';
import './taskDetails.css';

const TEXTS = 'merge-dev.tasks';

/** Asks for another status of a task. */
export interface TaskStatusRequest {
  ticketId: string;
  currentStatus: TicketStatus;
}

export interface TaskStatusSelectorProps {
  selectedLinkedAccountId: string;
  /** Opens the selector. */
  requestInfo: TaskStatusRequest | null;
  onClose: () => void;
}

const TaskStatusSelector = onDemand<TaskStatusSelectorProps>(
  async () => (await load('taskStatusSelector')).TaskStatusSelector,
);

/** One task of a connected ticket system. */
export function TicketDetailsPage() {
  const { linkedAccountId = '', id = '' } = useRouteParameters<'linkedAccountId' | 'id'>();
  const texts = useTexts();
  const { setPageProperty, updatePageIdentifierInfo } = usePageContext();
  useEffect(() => {
    setPageProperty('id', 'user-task');
    updatePageIdentifierInfo();
  }, [setPageProperty, updatePageIdentifierInfo]);
  return (
    <>
      <PageHeader title={texts.get(`${TEXTS}.details.title`)} />
      <PageContent className="ext-task-page">
        <div className="ext-task-container" dir={isInterfaceRtl() ? 'rtl' : 'ltr'}>
          <TaskDetails linkedAccountId={linkedAccountId} taskId={id} />
        </div>
      </PageContent>
    </>
  );
}

function TaskDetails({ linkedAccountId, taskId }: { linkedAccountId: string; taskId: string }) {
  const texts = useTexts();
  const client = useQueryClient();
  const [request, setRequest] = useState<TaskStatusRequest | null>(null);
  const { data: task, isLoading } = useQuery({
    ...ticketDetailsQuery(linkedAccountId, taskId),
    placeholderData: () => findListedTicket(client, linkedAccountId, taskId),
  });
  if (isLoading) {
    return (
      <div className="ext-task-loading" aria-busy="true">
        <LoadingSpinner a11yDescription={texts.get(`${TEXTS}.loading`)} />
      </div>
    );
  }
  if (!task) {
    return <WarningEmptyState title={texts.get(`${TEXTS}.something-went-wrong-while-fetching-task`)} />;
  }
  const { name, status, creator, dueDate, description } = task;
  return (
    <>
      <section className="ext-task-details">
        <div className="ext-task-title">
          <h1>{name}</h1>
          <TaskStatusPill status={status} />
        </div>
        <div className="ext-task-facts">
          <Fact kind="reporter" icon={<PersonIcon />} label={texts.get(`${TEXTS}.reporter`)}>
            {creator?.name || texts.get(`${TEXTS}.no-reporter`)}
          </Fact>
          <Fact kind="due-date" icon={<CalendarIcon />} label={texts.get(`${TEXTS}.due-date`)}>
            {dueDate ? (
              <FormattedDate date={dueDate} format={DUE_DATE} locale={i18n.getClientLocaleForCorvantel()} />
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
        {isBuilt('taskStatusSelector') && (
          <StatusButton
            status={status}
            onClick={() => setRequest({ ticketId: task.id, currentStatus: status })}
          />
        )}
      </section>
      {isBuilt('taskStatusSelector') && (
        <TaskStatusSelector
          selectedLinkedAccountId={linkedAccountId}
          requestInfo={request}
          onClose={() => setRequest(null)}
        />
      )}
    </>
  );
}

const DUE_DATE: Intl.DateTimeFormatOptions = { day: 'numeric', month: 'short', year: '2-digit' };

interface FactProps {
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
  const content = useMemo(() => ({ __html: sanitize(html, 'basic') }), [html]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above
  return <div className="ext-task-description" dir="auto" dangerouslySetInnerHTML={content} />;
}

const VARIANTS = new Map<string, PillProps['variant']>([
  ['ON_HOLD', 'grey'],
  ['IN_PROGRESS', 'yellow'],
  ['CLOSED', 'green'],
]);

/** Outside systems may know further statuses, which are shown as they are. */
export function TaskStatusPill({ status }: { status?: Ticket['status'] }) {
  if (!status) return null;
  return (
    <Pill variant={VARIANTS.get(status) ?? 'blue'}>
      {i18n.get(`${TEXTS}.status.${status}`, null, status)}
    </Pill>
  );
}

function StatusButton({ status, onClick }: { status: Ticket['status']; onClick: () => void }) {
  const texts = useTexts();
  const isClosed = status === 'CLOSED';
  return (
    <Button
      type="button"
      className={isClosed ? 'ext-task-closed' : undefined}
      icon={isClosed ? <CheckCircleIcon /> : <RefreshIcon />}
      onClick={onClick}
    >
      {texts.get(isClosed ? `${TEXTS}.status.CLOSED` : `${TEXTS}.change-task-status`)}
    </Button>
  );
}
