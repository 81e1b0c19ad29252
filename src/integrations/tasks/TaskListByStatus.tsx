/*
 * Shows the recent tasks of one collection in tabs, one for each status that occurs among them.
 * TaskListByStatus fetches the tickets, narrows them by the search, groups them and draws a
 * TaskRow for each. A row merely reports that a change is wanted. The request is kept in state
 * here and handed to the one TaskStatusSelector beneath the tabs, whose closing clears it.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { segment } from '@/api/path';
import { retryFailed } from '@/api/query/retryFailed';
import { useTexts } from '@/core/adapters';
import {
  CheckIcon,
  ChevronRightIcon,
  EditIcon,
  EmptyState,
  IconButton,
  IconGhostButton,
} from '@/design/system';
import { InAppLink } from '@/navigation/InAppLink';
import { Loading } from '../hr/kit/Loading';
import { ScrollableTabs } from '../hr/kit/ScrollableTabs';
import { WarningEmptyState } from '../hr/WarningEmptyState';
import { TaskCards } from './illustration';
import { rankOf, textOf } from './statuses';
import { type TaskStatusRequest, TaskStatusSelector } from './TaskStatusSelector';
import type { TasksDataSource } from './tasksDataSource';
import { recentTicketsQuery, type Ticket, ticketingKey } from './ticketing';

const TEXTS = 'merge-dev.tasks';

interface TaskListByStatusProps extends TasksDataSource {
  searchQuery: string;
}

export function TaskListByStatus(props: TaskListByStatusProps) {
  const { selectedLinkedAccountId: accountId, selectedCollectionId, searchQuery } = props;
  const texts = useTexts();
  // While this is null the selector is closed; a new object from a row opens it for that task.
  const [request, setRequest] = useState<TaskStatusRequest | null>(null);
  const client = useQueryClient();
  const { data, isPending, isFetching } = useQuery(recentTicketsQuery(accountId, selectedCollectionId));
  // Pending lasts only until the first data or error. A later refetch therefore leaves the list in
  // place and adds just the small refreshing mark.
  if (isPending) return <Loading text={texts.get(`${TEXTS}.loading`)} height={380} />;
  if (!data) {
    const title = texts.get(`${TEXTS}.something-went-wrong-while-fetching-tasks`);
    return <WarningEmptyState title={title} retry={() => retryFailed(client, ticketingKey(accountId))} />;
  }
  // Asked before the search is applied. Otherwise somebody without any tasks would be told that
  // the search found nothing.
  if (data.length === 0) return <TasksEmptyState name="no-tasks-state" />;
  const found = data.filter(({ name }) => matches(name, searchQuery));
  if (found.length === 0) return <TasksEmptyState name="no-tasks-state-after-search" />;
  // Tasks without a status belong to no group, so this can be empty although something was found.
  // The tabs are then left out.
  const groups = groupByStatus(found);
  return (
    <>
      {groups.length > 0 && (
        <ScrollableTabs
          renderHiddenToDOM={false}
          contents={groups.map(([status, tasks]) => ({
            id: status,
            name: textOf(status),
            afterName: <span className="ext-count">{tasks.length}</span>,
            content: (
              <div className="ext-tasks">
                {isFetching && <span className="ext-refreshing" />}
                {/* biome-ignore lint/a11y/noRedundantRoles: without bullets some screen readers take it for no list */}
                <ul role="list">
                  {tasks.map((task) => (
                    <TaskRow
                      key={task.id}
                      linkedAccountId={accountId}
                      task={task}
                      onTaskStatusChangeRequested={() =>
                        setRequest({ ticketId: task.id, currentStatus: task.status })
                      }
                    />
                  ))}
                </ul>
              </div>
            ),
          }))}
        />
      )}
      <TaskStatusSelector
        selectedLinkedAccountId={accountId}
        requestInfo={request}
        onClose={() => setRequest(null)}
      />
    </>
  );
}

/**
 * Without a search everything matches, even a task that has no name. Otherwise case doesn't
 * matter, so 'REP' finds 'Monthly report', and a missing name never matches.
 */
const matches = (name: string | null | undefined, search: string): boolean =>
  search === '' || Boolean(name?.toLowerCase().includes(search.toLowerCase()));

/**
 * Within a group the tickets keep the order in which they came, and the groups are sorted by the
 * rank of their status, lowest first. Tickets without a status are dropped beforehand, as the
 * status serves as the id and name of a tab.
 */
function groupByStatus(tasks: Ticket[]): Array<[status: string, tasks: Ticket[]]> {
  const groups = Map.groupBy(
    tasks.filter(({ status }) => status),
    ({ status }) => status,
  );
  return [...groups].sort(([a], [b]) => rankOf(a) - rankOf(b));
}

interface TaskRowProps {
  linkedAccountId: string;
  task: Ticket;
  onTaskStatusChangeRequested: () => void;
}

/**
 * Counted without the dots: a title of 60 characters stays whole, while one of 61 is cut to 60 and
 * gets three dots, 63 in all.
 */
const LONGEST_NAME = 60;

function TaskRow({ linkedAccountId, task, onTaskStatusChangeRequested }: TaskRowProps) {
  const texts = useTexts();
  const { id, name, status } = task;
  const change = texts.get(`${TEXTS}.change-task-status`);
  // With || rather than ??, a name made only of spaces gets the substitute as well, since trimming
  // leaves it empty.
  const title = name?.trim() || texts.get(`${TEXTS}.no-title`);
  const shownName = title.length > LONGEST_NAME ? `${title.slice(0, LONGEST_NAME)}...` : title;
  // Shared by both looks of the button. The label adds the name of the task, because the title
  // alone would sound the same in every row to a screen reader.
  const button = {
    type: 'button',
    title: change,
    'aria-label': `${change}: ${shownName}`,
    onClick: onTaskStatusChangeRequested,
  } as const;
  return (
    <li className="ext-task-row">
      {status === 'CLOSED' ? (
        <IconButton {...button} icon={<CheckIcon />} />
      ) : (
        <IconGhostButton {...button} icon={<EditIcon />} />
      )}
      <InAppLink href={`/merge-dev/${segment(linkedAccountId)}/task/${segment(id)}`}>
        <span>{shownName}</span>
        <ChevronRightIcon className="ext-chevron" width={12} height={12} />
      </InAppLink>
    </li>
  );
}

/**
 * The name is also a part of the text keys, so another state needs both a title and a body among
 * the texts.
 */
function TasksEmptyState({ name }: { name: 'no-tasks-state' | 'no-tasks-state-after-search' }) {
  const texts = useTexts();
  return (
    <div className="ext-empty-state">
      <EmptyState
        icon={<TaskCards />}
        iconSize="96px"
        title={texts.get(`${TEXTS}.${name}.title`)}
        body={texts.get(`${TEXTS}.${name}.body`)}
      />
    </div>
  );
}
