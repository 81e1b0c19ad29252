/*
 * Keeps an account and a project together as one JSON text in the widget's value. The account also
 * lives in local state, because picking another one empties the value until the project select
 * reports a choice. The account decides which projects are asked for, and both selects take back a
 * choice that their loaded options do not contain.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import type { StylesConfig } from 'react-select';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { selectComponentOverrides, tallSelectStyles } from '@/design/shared/controls/selectStyles';
import { selectTexts } from '@/design/shared/controls/selectTexts';
import { ValueSelect } from '@/design/shared/controls/ValueSelect';
import { accountSupportsFeature, accountsQuery } from '@/integrations/hr/accounts';
import { parseTasksDataSource } from '@/integrations/tasks/tasksDataSource';
import { ticketingCollectionsQuery } from '@/integrations/tasks/ticketing';

interface TasksSourcePickerProps {
  /** JSON, as the widget keeps it. */
  value?: string;
  /** Gets nothing while no project is chosen. */
  onChange: (value?: string) => void;
}

const TEXTS = 'widgets.config.user-tasks';

/** Chooses a linked account, and then the project whose tasks a widget shows. */
export function TasksSourcePicker({ value, onChange }: TasksSourcePickerProps) {
  const source = parseTasksDataSource(value);
  // The value gives only the first state. Later the select alone changes it, so the account stays
  // chosen after `onChange(undefined)` has emptied the value.
  const [accountId, setAccountId] = useState(source?.selectedLinkedAccountId ?? null);
  // A project counts only with its own account. If the value holds account `a` with project `p`
  // and the state moves on to `b`, this is null. Without a source it is null too, as undefined
  // never equals null.
  const projectId = source?.selectedLinkedAccountId === accountId ? source.selectedCollectionId : null;
  const accounts = useQuery(accountsQuery());
  // Called for a null account as well, since hooks may not be skipped; the project select is not
  // drawn then.
  const projects = useQuery(ticketingCollectionsQuery(accountId, 'PROJECT'));

  const chooseProject = (id: string | null) =>
    onChange(JSON.stringify({ selectedLinkedAccountId: accountId, selectedCollectionId: id }));
  return (
    <Selects>
      <SourceSelect
        name="source-linked-account"
        label={`${TEXTS}.source-linked-account`}
        loadingLabel={`${TEXTS}.linked-account-selector.loading`}
        isLoading={accounts.isLoading}
        options={accounts.data?.entries
          ?.filter((account) => accountSupportsFeature(account, 'Task Management'))
          .map((account) => ({ value: account.accountId, label: account.name || account.integration }))}
        value={accountId}
        onChange={(id) => {
          // The old pair is dropped at once, as its project belongs to the former account. The key
          // on the project select gives the new account a fresh one.
          setAccountId(id);
          onChange(undefined);
        }}
      />
      {accountId !== null && (
        <SourceSelect
          key={accountId}
          name="source-collection"
          label={`${TEXTS}.source-collection`}
          loadingLabel={`${TEXTS}.collection-selector.loading`}
          isLoading={projects.isLoading}
          options={projects.data?.map(({ id, name }) => ({ value: id, label: name }))}
          value={projectId}
          onChange={chooseProject}
        />
      )}
    </Selects>
  );
}

interface SourceSelectProps {
  name: string;
  label: string;
  loadingLabel: string;
  isLoading: boolean;
  /** Absent while nobody knows them: a choice then stays as it is. */
  options?: Array<{ value: string; label: string }>;
  value: string | null;
  onChange: (value: string | null) => void;
}

function SourceSelect(props: SourceSelectProps) {
  const { name, label, loadingLabel, isLoading, options, value, onChange } = props;
  const texts = useTexts();
  // Absent options prove nothing, so the choice stays while they load. With value `p` and options
  // `a` and `b` it is gone, and so it is with an empty list.
  const isGone = value !== null && options !== undefined && !options.some((option) => option.value === value);
  // biome-ignore lint/correctness/useExhaustiveDependencies: taken back once, when it turns out to be gone
  useEffect(() => {
    // For the account this empties the whole value and hides the project select; for the project
    // it clears only the project's id.
    if (isGone) onChange(null);
  }, [isGone]);
  const text = texts.get(isLoading ? loadingLabel : label);
  return (
    <ValueSelect
      {...selectTexts(texts)}
      components={selectComponentOverrides as object}
      name={name}
      aria-label={text}
      placeholder={text}
      isLoading={isLoading}
      isSearchable
      isClearable
      options={options ?? []}
      value={value}
      onChange={(next) => onChange(next ?? null)}
      styles={tallSelectStyles as unknown as StylesConfig<{ value: string; label: React.ReactNode }, false>}
    />
  );
}

const Selects = styled.div`
  display: grid;
  gap: 12px;
`;
