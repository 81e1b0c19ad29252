/*
 * Lets one choose people and user groups together, with a search field, two tabs and one list at a
 * time. The choice belongs to the caller: rows read `chosen`, and a click hands a complete new
 * choice to `onChoose`. Both recipient queries live here side by side, each with its own search
 * text, and the active tab decides which of them the field and the list use. Nothing but a spinner
 * is shown until both first loads have ended.
 */
import { type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { actionProperties } from '@/design/shared/keyboard';
import { useChatApi } from '../data/ChatApi';
import { getGroupTitle } from '../format/people';
import { CenteredSpinner } from '../parts/states';
import type { ChosenRecipients } from '../store';
import { themeColor } from '../theme';
import { ContactSearch } from './ContactSearch';
import { byLastName, RecipientList } from './RecipientList';
import { SelectableUserGroupRow, SelectableUserRow } from './selectableRows';
import { useUserGroups, useUsers } from './useRecipients';

interface RecipientPickerProps {
  chosen: ChosenRecipients;
  /**
   * Gets the whole new choice, both kinds included, and not just the entry that was clicked.
   */
  onChoose: (chosen: ChosenRecipients) => void;
  /** They take part already. */
  members?: readonly { id: string }[];
  /** Stands below the lists once these are there. */
  children?: ReactNode;
}

/** Several recipients at once: people on one tab, user groups on the other. */
export function RecipientPicker({ chosen, onChoose, members = [], children }: RecipientPickerProps) {
  const texts = useTexts();
  const { preferredLocale } = useChatApi();
  // Both hooks run whichever tab is shown, so the groups are loaded before their tab is opened and
  // each search survives a change of tab.
  const [users, groups] = [useUsers(), useUserGroups()];
  const [isShowingGroups, setIsShowingGroups] = useState(false);
  const [isReady, setIsReady] = useState(false);
  // Setting state while rendering makes React render again at once, before anything is painted.
  // The flag never goes back: each new search fetches again, and without the latch the spinner
  // would then replace the search field while somebody is typing in it. A failed request that has
  // come to rest counts as ready too.
  if (!isReady && !users.isFetching && !groups.isFetching) setIsReady(true);
  if (!isReady) return <CenteredSpinner />;
  // The tabs disappear only when the unfiltered list of groups came back empty. A search without a
  // hit, a running request or a failure keeps them, since groups may well exist then.
  const hasNoGroups = groups.entries.length === 0 && !groups.query && !groups.isFetching && !groups.isError;
  // Builds the state and the click handler that both kinds of rows share; `kind` picks the set of
  // ids that is read and changed.
  const row = (kind: keyof ChosenRecipients, id: string) => ({
    isChecked: chosen[kind].has(id),
    isAlreadyAdded: members.some((member) => member.id === id),
    // The other kind is carried over untouched, so choosing a group keeps the people chosen on the
    // other tab.
    onClick: () => onChoose({ ...chosen, [kind]: toggled(chosen[kind], id) }),
  });
  const { query, search } = isShowingGroups ? groups : users;
  // The order matters: the click handler below takes index 1 for the groups. The counts come from
  // the choice and not from the loaded entries, so a search does not alter them.
  const tabs = [
    {
      isActive: !isShowingGroups,
      text: texts.get('users'),
      label: texts.get('conversation.new.show-users'),
      count: chosen.users.size,
      testId: 'selected-users',
    },
    {
      isActive: isShowingGroups,
      text: texts.get('user-groups'),
      label: texts.get('conversation.new.show-user-groups'),
      count: chosen.groups.size,
      testId: 'selected-user-groups',
    },
  ];
  return (
    <>
      <Container>
        <ContactSearch value={query} onChange={search} />
        {!hasNoGroups && (
          <TabContainer>
            {tabs.map(({ isActive, text, label, count, testId }, index) => (
              <Tab
                key={testId}
                aria-label={count > 0 ? `${label} (${count})` : label}
                aria-pressed={isActive}
                {...actionProperties(() => setIsShowingGroups(index === 1))}
              >
                {count > 0 && <span data-testid={testId}>({count})</span>}
                {text}
              </Tab>
            ))}
          </TabContainer>
        )}
        {isShowingGroups ? (
          <RecipientList
            key="groups"
            recipients={groups}
            sectionHeaderValue={(group) => getGroupTitle(group, preferredLocale)}
            recipientRender={(group) => (
              <SelectableUserGroupRow userGroup={group} {...row('groups', group.id)} />
            )}
          />
        ) : (
          <RecipientList
            key="users"
            recipients={users}
            sectionHeaderValue={byLastName}
            recipientRender={(user) => <SelectableUserRow user={user} {...row('users', user.id)} />}
          />
        )}
      </Container>
      {children}
    </>
  );
}

/**
 * Returns a new set and leaves the given one alone, because that one belongs to the caller's
 * state. `delete` tells whether the id was there: from {a, b}, toggling b gives {a}, while
 * toggling c finds nothing to delete and gives {a, b, c}.
 */
function toggled(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  const next = new Set(ids);
  if (!next.delete(id)) next.add(id);
  return next;
}

const Container = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  min-height: 0;
  overflow: hidden auto;
  overscroll-behavior: contain;
`;

const TabContainer = styled.div`
  display: flex;
  flex: none;
`;

const Tab = styled.div`
  display: flex;
  flex: 1;
  gap: 3px;
  align-items: center;
  justify-content: center;
  height: 40px;
  border-bottom: 2px solid transparent;
  color: ${themeColor('textSecondary')};
  font-weight: 700;
  font-size: 12px;
  text-transform: uppercase;
  cursor: pointer;

  &[aria-pressed='true'] {
    border-color: ${themeColor('clientPrimaryA11y')};
    color: ${themeColor('clientPrimaryA11y')};
  }

  &:focus-visible {
    outline-offset: -2px;
  }
`;
