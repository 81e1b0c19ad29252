/*
 * Shows somebody's tasks in a widget, or a description of its data source while the widget is
 * being edited. UserTasks checks that the selected account is among the person's accounts before
 * anything asks for tickets. SimpleTaskListView then holds the state of the search: the header
 * changes it, and TaskListByStatus receives the resulting query. TaskDataSourceInfo turns the two
 * ids of the source into names for both the editor and the header.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { retryFailed } from '@/api/query/retryFailed';
import { useTexts } from '@/core/adapters';
import { defaultOnError } from '@/core/ui/forms';
import { useDebounce } from '@/design/shared/hooks';
import { FilterIcon, IconGhostButton, RefreshIcon, SearchInput } from '@/design/system';
import { myAccountsQuery } from '../hr/accounts';
import { Pulse } from '../hr/kit/Loading';
import { TitleWithActions } from '../hr/kit/TitleWithActions';
import { GeneralErrorState, NotConfiguredState } from '../hr/WarningEmptyState';
import { TaskListByStatus } from './TaskListByStatus';
import type { TasksDataSource } from './tasksDataSource';
import { recentTicketsQuery, ticketingCollectionsQuery, ticketingKey } from './ticketing';
import './userTasks.css';

const TEXTS = 'merge-dev.tasks';

interface UserTasksProps {
  dataSource: TasksDataSource;
  isInEditor: boolean;
}

/** The tasks of somebody in one project of a connected ticket system. */
export function UserTasks({ dataSource, isInEditor }: UserTasksProps) {
  const { data: accounts, isPending, refetch } = useQuery(myAccountsQuery('Task Management'));
  // Stands after the hook, because hooks must run in the same order on each render, but before the
  // outcome of the query is looked at. The editor thus gets its view even if the accounts can't be
  // loaded.
  if (isInEditor) return <EditorView {...dataSource} />;
  if (isPending) return <Pulse height={440} />;
  if (!accounts) return <GeneralErrorState retry={refetch} />;
  // The account comes from the data source and needn't be one of this person's. Without this check
  // the list would ask for the tickets of an account that the person hasn't linked.
  const isLinked = accounts.some(({ accountId }) => accountId === dataSource.selectedLinkedAccountId);
  return isLinked ? <SimpleTaskListView {...dataSource} /> : <NotConfiguredState />;
}

function EditorView(source: TasksDataSource) {
  const texts = useTexts();
  return (
    <section>
      <h2>{texts.get('widgets.user-tasks.in-editor.title')}</h2>
      <p>{texts.get('widgets.user-tasks.in-editor.body')}</p>
      <hr />
      <p>
        {texts.get('widgets.user-tasks.in-editor.data-source-description')}
        <br />
        <strong>
          <TaskDataSourceInfo {...source} />
        </strong>
      </p>
    </section>
  );
}

/** Names the account and the project. */
function TaskDataSourceInfo({ selectedLinkedAccountId, selectedCollectionId }: TasksDataSource) {
  const texts = useTexts();
  // The same query as in UserTasks, so both read one entry of the cache.
  const accounts = useQuery(myAccountsQuery('Task Management'));
  const collections = useQuery(ticketingCollectionsQuery(selectedLinkedAccountId, 'PROJECT'));
  if (accounts.isPending || collections.isPending) {
    return texts.get(`${TEXTS}.data-source-information.loading`);
  }
  const account = accounts.data?.find(({ accountId }) => accountId === selectedLinkedAccountId);
  const collection = collections.data?.find(({ id }) => id === selectedCollectionId);
  // Covers failed requests as well as ids that the answers don't contain.
  if (!account || !collection) return texts.get(`${TEXTS}.data-source-information.error`);
  // An account without a name goes by its integration, and a collection by its id. Because of ||
  // this holds for empty names too.
  return texts.get(
    `${TEXTS}.data-source-information`,
    account.name || account.integration,
    collection.name || collection.id,
  );
}

/**
 * In milliseconds. The field shows searchText at once, while the list is filtered by the delayed
 * copy and so isn't filtered anew at each keystroke.
 */
const SEARCH_DELAY = 150;

function SimpleTaskListView(source: TasksDataSource) {
  const client = useQueryClient();
  const [isSearchOpen, setIsSearchOpen] = useState(false);
  /** Is there again when the search is opened once more. */
  const [searchText, setSearchText] = useState('');
  const searchQuery = useDebounce(searchText, SEARCH_DELAY);
  const refresh = () => {
    const { selectedLinkedAccountId, selectedCollectionId } = source;
    // Only the key is needed. Taking it from the query that the list uses keeps the two from
    // drifting apart.
    const { queryKey } = recentTicketsQuery(selectedLinkedAccountId, selectedCollectionId);
    // The name of the project may be missing.
    void retryFailed(client, ticketingKey(selectedLinkedAccountId));
    // Without throwOnError the promise would resolve even if the refetch failed, and the catch
    // would never run. With cancelRefetch off, a fetch already under way goes on instead of being
    // dropped and started again, for instance when refresh is pressed twice.
    const options = { throwOnError: true, cancelRefetch: false };
    client.invalidateQueries({ queryKey }, options).catch(defaultOnError);
  };
  // The two children get different forms of the search. The header has the text as typed, or
  // undefined while closed; the list has the delayed one, or an empty one while closed. Closing
  // the search therefore brings back all tasks without delay, though the text is kept.
  return (
    <section className="ext-simple-task-list-view">
      <TaskListHeader
        source={source}
        searchQuery={isSearchOpen ? searchText : undefined}
        onSearch={setSearchText}
        onSearchToggleClick={() => setIsSearchOpen(!isSearchOpen)}
        onRefresh={refresh}
      />
      <TaskListByStatus {...source} searchQuery={isSearchOpen ? searchQuery : ''} />
    </section>
  );
}

interface TaskListHeaderProps {
  source: TasksDataSource;
  /** Absent while the search is closed. */
  searchQuery?: string;
  onSearch: (text: string) => void;
  onSearchToggleClick: () => void;
  onRefresh: () => void;
}

function TaskListHeader(props: TaskListHeaderProps) {
  const { source, searchQuery, onSearch, onSearchToggleClick, onRefresh } = props;
  const texts = useTexts();
  const refresh = texts.get(`${TEXTS}.refresh-tasks`);
  const filter = texts.get(`${TEXTS}.filter-tasks`);
  const search = texts.get(`${TEXTS}.search-tasks`);
  // Compared with undefined, because an empty text means a search that is open with nothing typed
  // yet. A plain truth test would close the field when its last character is deleted.
  const isOpen = searchQuery !== undefined;
  return (
    <div>
      <TitleWithActions title={texts.get(`${TEXTS}.title`)} subTitle={<TaskDataSourceInfo {...source} />}>
        <IconGhostButton type="button" title={refresh} icon={<RefreshIcon />} onClick={onRefresh} />
        <IconGhostButton
          type="button"
          title={filter}
          aria-expanded={isOpen}
          icon={<FilterIcon />}
          onClick={onSearchToggleClick}
        />
      </TitleWithActions>
      {isOpen && (
        <div className="ext-tasks-list-filter">
          <SearchInput
            autoFocus
            width="100%"
            placeholder={search}
            aria-label={search}
            value={searchQuery}
            onChange={({ currentTarget }) => onSearch(currentTarget.value)}
          />
        </div>
      )}
    </div>
  );
}
