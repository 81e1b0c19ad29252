import { type ReactNode, useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { actionProperties } from '@/design/shared/keyboard';
import { useChatApi } from '../data/ChatApi';
import type { ChatUser, ChatUserGroup } from '../data/types';
import { getGroupTitle } from '../format/people';
import { CenteredSpinner } from '../parts/states';
import { themeColor } from '../theme';
import { ContactSearch } from './ContactSearch';
import { byLastName, RecipientList } from './RecipientList';
import { useUserGroups, useUsers } from './useRecipients';

interface RecipientPickerProps {
  userElementRender: (user: ChatUser) => ReactNode;
  userGroupElementRender: (group: ChatUserGroup) => ReactNode;
  numberOfSelectedUsers: number;
  numberOfSelectedUserGroups: number;
  onInitialFetchFinished: () => void;
}

/** Several recipients at once: people on one tab, user groups on the other. */
export function RecipientPicker(props: RecipientPickerProps) {
  const { userElementRender, userGroupElementRender, onInitialFetchFinished } = props;
  const texts = useTexts();
  const { preferredLocale } = useChatApi();
  const [users, groups] = [useUsers(), useUserGroups()];
  const [isShowingGroups, setIsShowingGroups] = useState(false);
  const [isReady, setIsReady] = useState(false);
  const hasFinished = !users.isFetching && !groups.isFetching;

  useEffect(() => {
    if (isReady || !hasFinished) return;
    setIsReady(true);
    onInitialFetchFinished();
  }, [isReady, hasFinished, onInitialFetchFinished]);

  if (!isReady) return <CenteredSpinner />;
  const hasNoGroups = groups.entries.length === 0 && !groups.query && !groups.isFetching && !groups.hasFailed;
  const { query, search } = isShowingGroups ? groups : users;
  const tabs = [
    {
      isActive: !isShowingGroups,
      text: texts.get('users'),
      label: texts.get('conversation.new.show-users'),
      count: props.numberOfSelectedUsers,
      testId: 'selected-users',
    },
    {
      isActive: isShowingGroups,
      text: texts.get('user-groups'),
      label: texts.get('conversation.new.show-user-groups'),
      count: props.numberOfSelectedUserGroups,
      testId: 'selected-user-groups',
    },
  ];
  return (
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
          recipientRender={userGroupElementRender}
        />
      ) : (
        <RecipientList
          key="users"
          recipients={users}
          sectionHeaderValue={byLastName}
          recipientRender={userElementRender}
        />
      )}
    </Container>
  );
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
